import type { FieldAnswer, ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import type { Persistent } from "../store/persistent";

export type FormLayout = "desktop" | "mobile";

/** The keys that place a field in each layout. */
export const PLACEMENT_KEYS = {
  desktop: { row: "row", col: "col", rowSpan: "rowSpan", colSpan: "colSpan" },
  mobile: { row: "rowMobile", col: "colMobile", rowSpan: "rowSpanMobile", colSpan: "colSpanMobile" },
} as const;

/** The track lists of each layout. */
export const TRACK_KEYS = {
  desktop: { rows: "gridTemplateRows", columns: "gridTemplateCols" },
  mobile: { rows: "gridTemplateRowsMobile", columns: "gridTemplateColsMobile" },
} as const;

/** Of a row or column that was just added: as high or wide as what lies in it. */
export const NEW_TRACK = "0fr";

export function isPlaced(field: Persistent<ReferralFormField>, layout: FormLayout): boolean {
  const { row, col } = PLACEMENT_KEYS[layout];
  return Boolean(field.get(row) && field.get(col));
}

/** Whether they share a cell. */
export function isOver(
  one: Persistent<ReferralFormField>,
  other: Persistent<ReferralFormField>,
  layout: FormLayout,
): boolean {
  const { row, col, rowSpan, colSpan } = PLACEMENT_KEYS[layout];
  const meet = (start: typeof row | typeof col, span: typeof rowSpan | typeof colSpan): boolean => {
    const [first, second] = [one, other].map((field) => ({ from: field.get(start) ?? 0, size: field.get(span) || 1 }));
    return (
      first !== undefined &&
      second !== undefined &&
      first.from < second.from + second.size &&
      second.from < first.from + first.size
    );
  };
  return isPlaced(one, layout) && isPlaced(other, layout) && meet(row, rowSpan) && meet(col, colSpan);
}

/** The sizes in a track list of a form; without any there is one track. */
export function tracksOf(list: string | null | undefined): string[] {
  const sizes = list?.split(/\s+/).filter(Boolean);
  return sizes?.length ? sizes : ["1fr"];
}

/** The last one that any of these fields reaches; 0 when none has a place. */
export function lowestRow(fields: Iterable<Persistent<ReferralFormField>>, layout: FormLayout): number {
  const { row, rowSpan } = PLACEMENT_KEYS[layout];
  const endOf = (field: Persistent<ReferralFormField>): number => {
    const start = field.get(row);
    return start ? start + (field.get(rowSpan) || 1) - 1 : 0;
  };
  return Math.max(0, ...Array.from(fields, endOf));
}

/** With new rows at its end, should it have fewer. */
export function withRows(form: Persistent<ReferralForm>, layout: FormLayout, count: number): Persistent<ReferralForm> {
  const { rows } = TRACK_KEYS[layout];
  const tracks = tracksOf(form.get(rows));
  const missing = count - tracks.length;
  return missing > 0 ? form.set(rows, [...tracks, ...Array<string>(missing).fill(NEW_TRACK)].join(" ")) : form;
}

/** Every line is an option, blank ones too. */
export function optionsOf(description: string | null | undefined): string[] {
  return description ? [...new Set(description.split("\n"))] : [];
}

export type AnswerChange = {
  id: ReferralFormField["id"];
  value: FieldAnswer;
  valueField?: ReferralFormField["valueField"];
};

/** The form with this answer in it. Several may come in one turn: always give the current form. */
export function withAnswer(
  form: Persistent<ReferralForm>,
  { id, value, valueField }: AnswerChange,
): Persistent<ReferralForm> {
  const answered = (field: Persistent<ReferralFormField>): Persistent<ReferralFormField> => {
    const changed = field.set("value", value);
    return valueField ? changed.set(valueField, value) : changed;
  };
  return form.update("fields", (fields) => {
    const index = fields.findIndex((field) => field.get("id") === id);
    return index < 0 ? fields : fields.update(index, (field) => field && answered(field));
  });
}

/** The form as it was before anybody answered it. */
export function withoutAnswers(form: Persistent<ReferralForm>): Persistent<ReferralForm> {
  return form.update("fields", (fields) =>
    fields.map((field) => field.deleteAll(["value", field.get("valueField") ?? "value"])),
  );
}
