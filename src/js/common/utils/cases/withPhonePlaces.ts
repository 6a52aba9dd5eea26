import { List } from "immutable";
import type { ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import type { Id } from "../../records/people/UserRecord";
import { withRowBelow } from "../../reducers/formFields";
import { type Persistent, patch } from "../store/persistent";
import { type FormLayout, isOver, isPlaced, lowestRow, NEW_TRACK, PLACEMENT_KEYS, tracksOf } from "./referralForm";

type Form = Persistent<ReferralForm>;
type Field = Persistent<ReferralFormField>;

/**
 * What a manager has placed at a desk alone stands below the same question on phones, in a row of its own, and what follows
 * moves down. A form that nobody has laid out for phones stays as it is.
 */
export function withPhonePlaces(form: Form): Form {
  const fields = List(form.get("fields"))
    .filter((field) => isPlaced(field, "desktop"))
    .sortBy((field) => placeIn(field, "desktop"));
  const isAlone = (field: Field): boolean =>
    !isPlaced(field, "mobile") && !fields.some((other) => other !== field && isOver(field, other, "desktop"));
  const alone = fields.filter(isAlone);
  if (alone.isEmpty() || !fields.some((field) => isPlaced(field, "mobile"))) return form;
  const pathOf = pathsAtDesk(fields);
  return alone.reduce((changed, field) => withPhoneRowFor(changed, field, pathOf), form);
}

/**
 * Sorted by these, fields stand heading by heading: a character for each heading above, and one for the field itself. Where
 * some headings stand side by side, each has its own columns, unless it stands alone in its row.
 */
function pathsAtDesk(fields: List<Field>): (field: Field) => string {
  const hasColumns = hasHeadingsAbreast(fields, "desktop");
  const inRow = fields.countBy((field) => field.get("row"));
  const isForAll = (heading: Field): boolean => !hasColumns || inRow.get(heading.get("row")) === 1;
  const isAbove = (heading: Field, field: Field): boolean =>
    isHeading(heading) &&
    placeIn(heading, "desktop") < placeIn(field, "desktop") &&
    (isForAll(heading) || isOver(heading, field.set("row", heading.get("row")), "desktop"));
  const paths = new Map<Id | undefined, string>();
  fields.forEach((field, index) => {
    const heading = isHeading(field) && isForAll(field) ? undefined : fields.findLast((one) => isAbove(one, field));
    paths.set(field.get("id"), (paths.get(heading?.get("id")) ?? "") + String.fromCharCode(index));
  });
  return (field) => paths.get(field.get("id")) ?? "";
}

/** Below the last row under the same heading. A heading itself follows all that is read before it. */
function withPhoneRowFor(form: Form, field: Field, pathOf: (field: Field) => string): Form {
  const placed = form.get("fields").filter((other) => isPlaced(other, "desktop") && isPlaced(other, "mobile"));
  const before = placed.filter((other) => pathOf(other) < pathOf(field)).sortBy(pathOf);
  const heading = pathOf(field).slice(0, -1);
  const beside = before.filter((other) => [pathOf(other), pathOf(other).slice(0, -1)].includes(heading));
  const followed = isHeading(field) ? before : beside.filter((other) => other.get("row") === beside.last()?.get("row"));
  let insertRow = lowestRow(followed, "mobile");
  // Nothing may reach further down beside it.
  while (placed.some((other) => (other.get("rowMobile") ?? 0) <= insertRow && lowestRow([other], "mobile") > insertRow))
    insertRow++;
  const rows = List(tracksOf(form.get("gridTemplateRowsMobile"))).insert(insertRow, NEW_TRACK);
  const above = hasHeadingsAbreast(placed, "mobile") ? followed.last() : undefined;
  const place = {
    rowMobile: insertRow + 1,
    colMobile: above?.get("colMobile") ?? 1,
    rowSpanMobile: 1,
    colSpanMobile: above ? above.get("colSpanMobile") : tracksOf(form.get("gridTemplateColsMobile")).length,
  };
  const fields = withRowBelow(form.get("fields"), { rowName: "rowMobile", insertRow });
  return patch(form, {
    gridTemplateRowsMobile: rows.join(" "),
    fields: fields.map((one) => (one.get("id") === field.get("id") ? patch(one, place) : one)),
  });
}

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
