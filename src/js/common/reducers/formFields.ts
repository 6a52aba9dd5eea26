import type { List } from "immutable";
import type { ReferralForm, ReferralFormField } from "../records/forms/ReferralForm";
import {
  type FormLayout,
  isPlaced,
  lowestRow,
  PLACEMENT_KEYS,
  TRACK_KEYS,
  tracksOf,
  withRows,
} from "../utils/cases/referralForm";
import { type Persistent, persist } from "../utils/store/persistent";

type Form = Persistent<ReferralForm>;
type Field = Persistent<ReferralFormField>;
type Fields = List<Field>;

/** A row of one of the two layouts, by the key that places fields in it. */
export type FormRow = { rowName: "row" | "rowMobile"; insertRow: number };

const ID_RANGE = 10_000_000;

/** Not a whole number: those are the server's. */
const newFieldId = (): number => Math.random() * ID_RANGE;

/** Without a place in either layout. */
export function newField(): Field {
  return persist<ReferralFormField>({
    id: newFieldId(),
    name: "Sample prompt...",
    componentType: "Text",
    fieldKey: "text",
    description: "Sample description",
    placeholder: "Sample description",
    type: "Text",
    colSpan: 1,
    rowSpan: 1,
    colSpanMobile: 1,
    rowSpanMobile: 1,
    required: true,
    hideOnReport: false,
  });
}

/** For a row that has been added below this one. */
export function withRowBelow(fields: Fields, { rowName, insertRow }: FormRow): Fields {
  return fields.map((field) => {
    const row = field.get(rowName);
    return row && row > insertRow ? field.set(rowName, row + 1) : field;
  });
}

/** The fields of the row that has gone lose their place. */
export function withoutRow(fields: Fields, { rowName, insertRow }: FormRow): Fields {
  return fields.map((field) => {
    const row = field.get(rowName);
    if (!row || row < insertRow) return field;
    return field.set(rowName, row === insertRow ? null : row - 1);
  });
}

/**
 * With a copy below all others. Should the edited layout have no row left, its designer sees there that the copy has no
 * place; the other layout, which they don't see, gets a row for it. What is answered to the field itself must not stand
 * under its copy as well.
 */
export function withCopyOf(form: Form, field: Field, edited: FormLayout): Form {
  const other = edited === "desktop" ? "mobile" : "desktop";
  const fields = form.get("fields");
  const below = Math.max(1, lowestRow(fields, edited)) + 1;
  const hasRoom = below <= tracksOf(form.get(TRACK_KEYS[edited].rows)).length;
  const copy = placedIn(field.set("id", newFieldId()).delete("originalFieldId"), edited, hasRoom ? below : null);
  if (!isPlaced(field, other)) return form.set("fields", fields.push(copy));
  const whole = fields.push(placedIn(copy, other, lowestRow(fields, other) + 1));
  return withRows(form.set("fields", whole), other, lowestRow(whole, other));
}

function placedIn(field: Field, layout: FormLayout, row: number | null): Field {
  const keys = PLACEMENT_KEYS[layout];
  return field.set(keys.row, row).set(keys.col, row && 1);
}

/** For another form: what has gone with the former one, or is asked there, keeps its ids. */
export function withNewIds(fields: Fields): Fields {
  const ids = new Map(fields.map((field) => [String(field.get("id")), newFieldId()]));
  return fields.map((field) => {
    const awaited = ids.get(String(field.get("dependentFieldId")));
    const renewed = field.set("id", ids.get(String(field.get("id"))) as number).delete("originalFieldId");
    return awaited === undefined ? renewed : renewed.set("dependentFieldId", awaited);
  });
}
