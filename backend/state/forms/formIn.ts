import type { FieldPicture, ReferralForm, ReferralFormField } from "../../../src/js/common/records/forms/ReferralForm";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { anyId, count, flag, listOf, oneOf, optionalText, recordOf, text } from "../../readers";
import { Refusal } from "../Refusal";
import { FIELD_KINDS } from "./fieldKinds";

/** As it was typed. */
const bound = (given: unknown) => (typeof given === "number" ? given : text(given));

const pictureIn = recordOf({ id: (given): Id | null => anyId(given) ?? null, data: optionalText });
const picture = (given: unknown): FieldPicture | null => (given ? pictureIn(given) : null);

/** What a page may say of a field; the rest follows from it, or is an answer and no part of the form. */
const fieldIn = recordOf({
  id: anyId,
  originalFieldId: anyId,
  name: optionalText,
  componentType: (given) => oneOf(...FIELD_KINDS)(given ?? "") ?? "Text",
  description: text,
  placeholder: text,
  required: flag,
  hideOnReport: flag,
  unit: text,
  numericValueMin: bound,
  numericValueMax: bound,
  row: count,
  col: count,
  rowSpan: count,
  colSpan: count,
  rowMobile: count,
  colMobile: count,
  rowSpanMobile: count,
  colSpanMobile: count,
  pictureDesktop: picture,
  pictureMobile: picture,
  dependentFieldId: anyId,
  dependentValue: text,
  thirdPartyDataKey: text,
});

const readForm = recordOf({
  name: optionalText,
  fields: listOf(fieldIn),
  gridTemplateCols: text,
  gridTemplateRows: text,
  gridTemplateColsMobile: text,
  gridTemplateRowsMobile: text,
});

/** A form whose fields may still have ids of a page's own. */
export type GivenForm = Omit<ReferralForm, "id">;

export function formIn(given: unknown): GivenForm {
  if (!Array.isArray(Object(given).fields)) throw new Refusal(400, "This is no form.");
  const { fields, name = "", ...tracks } = readForm(given);
  const ids = new Set(fields.map(({ id }) => String(id)));
  if (ids.size < fields.length) throw new Refusal(400, "Two fields can't be told apart.");
  return { ...withoutBlanks(tracks), name, fields: fields.map((field) => withoutBlanks(field) as ReferralFormField) };
}

/** What was emptied is as unset as what was never there: nobody is told that such a form has changed. */
const withoutBlanks = (given: object): object =>
  Object.fromEntries(
    Object.entries(given).filter(([, value]) => value !== undefined && value !== null && value !== ""),
  );
