import type { List } from "immutable";
import type { ReferralForm, ReferralFormField } from "../records/forms/ReferralForm";
import { type FormLayout, PLACEMENT_KEYS, TRACK_KEYS, tracksOf } from "../utils/cases/referralForm";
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
 * In the row below all others, or without a place when there is none. What is answered to the field itself must not stand
 * under its copy as well.
 */
export function copyOfField(field: Field, form: Form, layout: FormLayout): Field {
  const { row, col } = PLACEMENT_KEYS[layout];
  const lowest = Math.max(1, ...form.get("fields").map((other) => other.get(row) ?? 0));
  const hasRoom = lowest < tracksOf(form.get(TRACK_KEYS[layout].rows)).length;
  return field
    .set("id", newFieldId())
    .delete("originalFieldId")
    .set(row, hasRoom ? lowest + 1 : null)
    .set(col, hasRoom ? 1 : null);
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
