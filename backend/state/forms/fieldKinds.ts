import { parse } from "node-html-parser";
import type { FieldKind, ReferralFormField } from "../../../src/js/common/records/forms/ReferralForm";

/** Which typed answer belongs to each kind; the last three ask for none. */
const VALUE_FIELDS: Record<FieldKind, ReferralFormField["valueField"]> = {
  Text: "textValue",
  LongText: "textValue",
  ExtraLongText: "textValue",
  Number: "numericValue",
  Date: "dateValue",
  Checkbox: "booleanValue",
  Confirmation: "booleanValue",
  Select: "textValue",
  Radios: "textValue",
  MultiCheckbox: "textValue",
  MultiDropdown: "textValue",
  StaticText: undefined,
  FileUpload: undefined,
  ThankPageText: undefined,
};

/** By these reports know a unit and a tick box. */
const TYPES = { textValue: "text", numericValue: "number", booleanValue: "checkbox", dateValue: "date" };

export const FIELD_KINDS = Object.keys(VALUE_FIELDS) as FieldKind[];

/** With what follows from its kind and its prompt. */
export function complete<Field extends Omit<ReferralFormField, "id">>(field: Field): Field {
  const valueField = VALUE_FIELDS[field.componentType];
  return {
    ...field,
    cleanedName: textOf(field.name),
    fieldKey: field.componentType,
    ...(valueField && { valueField, type: TYPES[valueField] }),
  };
}

const textOf = (html = ""): string => parse(html).structuredText.replace(/\s+/g, " ").trim();
