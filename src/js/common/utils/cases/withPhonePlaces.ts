import { List } from "immutable";
import type { ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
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
  const fields = form.get("fields");
  if (!fields?.some((field) => isPlaced(field, "desktop") && isPlaced(field, "mobile"))) return form;
  const isFree = (field: Field): boolean => !fields.some((other) => other !== field && isOver(field, other, "desktop"));
  return fields
    .filter((field) => isPlaced(field, "desktop") && !isPlaced(field, "mobile") && isFree(field))
    .sortBy((field) => placeIn(field, "desktop"))
    .reduce(withPhoneRowFor, form);
}

function withPhoneRowFor(form: Form, field: Field): Form {
  const insertRow = phoneRowAbove(field, form.get("fields"));
  const rows = List(tracksOf(form.get("gridTemplateRowsMobile"))).insert(insertRow, NEW_TRACK);
  const wholeRow = {
    rowMobile: insertRow + 1,
    colMobile: 1,
    rowSpanMobile: 1,
    colSpanMobile: tracksOf(form.get("gridTemplateColsMobile")).length,
  };
  return form
    .set("gridTemplateRowsMobile", rows.join(" "))
    .update("fields", (fields) =>
      withRowBelow(fields, { rowName: "rowMobile", insertRow }).map((one) =>
        one.get("id") === field.get("id") ? patch(one, wholeRow) : one,
      ),
    );
}

/** The last one that is taken by what the field follows at a desk: below headings side by side, in its own columns. */
function phoneRowAbove(field: Field, fields: List<Field>): number {
  const placed = fields.filter((other) => isPlaced(other, "desktop") && isPlaced(other, "mobile"));
  const before = placed.filter((other) => placeIn(other, "desktop") < placeIn(field, "desktop"));
  const above = before.filter((other) => isOver(other, field.set("row", other.get("row")), "desktop"));
  const followed = hasHeadingsAbreast(fields, "desktop") && !above.isEmpty() ? above : before;
  const nearest = followed.maxBy((other) => other.get("row") ?? 0)?.get("row");
  const lowest = lowestRow(
    followed.filter((other) => other.get("row") === nearest),
    "mobile",
  );
  // It takes the whole width: nothing may reach further down beside it.
  return placed
    .sortBy((other) => other.get("rowMobile"))
    .reduce(
      (row, other) => ((other.get("rowMobile") ?? 0) <= row ? Math.max(row, lowestRow([other], "mobile")) : row),
      lowest,
    );
}

/** Row by row, from left to right. */
export function placeIn(field: Field, layout: FormLayout): number {
  const { row, col } = PLACEMENT_KEYS[layout];
  return (field.get(row) ?? 0) + (field.get(col) ?? 0) / 1000;
}

/** What stands below such headings is read column by column. */
export function hasHeadingsAbreast(fields: List<Field>, layout: FormLayout): boolean {
  const headings = fields.filter((field) => field.get("componentType") === "StaticText" && isPlaced(field, layout));
  return headings.countBy((heading) => heading.get(PLACEMENT_KEYS[layout].row)).some((count) => count > 1);
}
