import { List } from "immutable";
import type { ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { withRowBelow } from "../../reducers/formFields";
import { type Persistent, patch } from "../store/persistent";
import { type FormLayout, isOver, isPlaced, lowestRow, NEW_TRACK, PLACEMENT_KEYS, tracksOf } from "./referralForm";

type Form = Persistent<ReferralForm>;
type Field = Persistent<ReferralFormField>;

/** A field, and the heading that it stands below at a desk. */
type Read = { field: Field; heading?: Field };

/**
 * What a manager has placed at a desk alone stands below the same question on phones, in a row of its own, and what follows
 * moves down. A form that nobody has laid out for phones stays as it is.
 */
export function withPhonePlaces(form: Form): Form {
  const fields = form.get("fields");
  if (!fields?.some((field) => isPlaced(field, "desktop") && isPlaced(field, "mobile"))) return form;
  const isFree = (field: Field): boolean => !fields.some((other) => other !== field && isOver(field, other, "desktop"));
  const alone = fields.filter((field) => isPlaced(field, "desktop") && !isPlaced(field, "mobile") && isFree(field));
  if (alone.isEmpty()) return form;
  const order = asReadAtDesk(fields.filter((field) => isPlaced(field, "desktop")));
  return alone
    .sortBy((field) => placeIn(field, "desktop"))
    .reduce((changed, field) => withPhoneRowFor(changed, field, order), form);
}

/** Heading by heading. Where some stand side by side, each has its own columns, unless it stands alone in its row. */
function asReadAtDesk(fields: List<Field>): List<Read> {
  const hasColumns = hasHeadingsAbreast(fields, "desktop");
  const inRow = fields.countBy((field) => field.get("row"));
  const isForAll = (heading: Field): boolean => !hasColumns || inRow.get(heading.get("row")) === 1;
  const headings = fields.filter(isHeading).sortBy((heading) => placeIn(heading, "desktop"));
  const isBelow = (field: Field, heading: Field): boolean =>
    placeIn(heading, "desktop") < placeIn(field, "desktop") &&
    (isForAll(heading) || isOver(heading, field.set("row", heading.get("row")), "desktop"));
  const headingOf = (field: Field): Field | undefined =>
    isHeading(field) && isForAll(field) ? undefined : headings.findLast((heading) => isBelow(field, heading));
  const pathTo = (field: Field | undefined): string =>
    field ? `${pathTo(headingOf(field))} ${placeIn(field, "desktop").toFixed(3).padStart(8, "0")}` : "";
  return fields.sortBy(pathTo).map((field) => ({ field, heading: headingOf(field) }));
}

function withPhoneRowFor(form: Form, field: Field, order: List<Read>): Form {
  const placed = form.get("fields").filter((other) => isPlaced(other, "desktop") && isPlaced(other, "mobile"));
  const followed = followedBy(field, order, placed);
  const insertRow = freeRowBelow(lowestRow(followed, "mobile"), placed);
  const rows = List(tracksOf(form.get("gridTemplateRowsMobile"))).insert(insertRow, NEW_TRACK);
  const above = hasHeadingsAbreast(placed, "mobile") ? followed.at(-1) : undefined;
  const place = {
    rowMobile: insertRow + 1,
    colMobile: above?.get("colMobile") ?? 1,
    rowSpanMobile: 1,
    colSpanMobile: above ? above.get("colSpanMobile") : tracksOf(form.get("gridTemplateColsMobile")).length,
  };
  return form
    .set("gridTemplateRowsMobile", rows.join(" "))
    .update("fields", (fields) =>
      withRowBelow(fields, { rowName: "rowMobile", insertRow }).map((one) =>
        one.get("id") === field.get("id") ? patch(one, place) : one,
      ),
    );
}

/** The last row below the same heading. A heading itself follows all that is read before it. */
function followedBy(field: Field, order: List<Read>, placed: List<Field>): Field[] {
  const onPhones = new Map(placed.map((other) => [other.get("id"), other]));
  const before = order.takeUntil((read) => read.field === field).filter((read) => onPhones.has(read.field.get("id")));
  const heading = order.find((read) => read.field === field)?.heading;
  const beside = before.filter((read) => read.field === heading || read.heading === heading);
  const row = beside.last()?.field.get("row");
  const followed = isHeading(field) ? before : beside.filter((read) => read.field.get("row") === row);
  return [...followed].flatMap((read) => onPhones.get(read.field.get("id")) ?? []);
}

/** Nothing may reach further down beside it. */
const freeRowBelow = (lowest: number, placed: List<Field>): number =>
  placed
    .sortBy((other) => other.get("rowMobile"))
    .reduce(
      (row, other) => ((other.get("rowMobile") ?? 0) <= row ? Math.max(row, lowestRow([other], "mobile")) : row),
      lowest,
    );

/** Row by row, from left to right. */
export function placeIn(field: Field, layout: FormLayout): number {
  const { row, col } = PLACEMENT_KEYS[layout];
  return (field.get(row) ?? 0) + (field.get(col) ?? 0) / 1000;
}

const isHeading = (field: Field): boolean => field.get("componentType") === "StaticText";

/** What stands below such headings is read column by column. */
export function hasHeadingsAbreast(fields: List<Field>, layout: FormLayout): boolean {
  const headings = fields.filter((field) => isHeading(field) && isPlaced(field, layout));
  return headings.countBy((heading) => heading.get(PLACEMENT_KEYS[layout].row)).some((count) => count > 1);
}
