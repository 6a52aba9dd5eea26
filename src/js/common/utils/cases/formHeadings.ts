import type { FieldValue, ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { checkIfShowByDependentField } from "../dependentFieldUtil";
import { isInReports } from "./formRows";
import { isSameField } from "./isSameField";

export type AnsweredField = ReferralFormField & { answer?: FieldValue };

/** For whoever fills the form in: "For a suspected melanoma use the urgent pathway." */
const INSTRUCTION = /^(\S+\s+){7,}\S+[.!]$/;

/** What the text begins with tells: an instruction may stand below a heading, in the same field. */
function isInstruction({ name = "" }: ReferralFormField): boolean {
  const [first = ""] = name
    .split(/<\/(?:p|h\d|li)>|<br/)
    .map((line) => line.replace(/<[^>]*>|&nbsp;/g, " ").trim())
    .filter(Boolean);
  return INSTRUCTION.test(first);
}

export const isHeading = (field: AnsweredField): boolean =>
  field.componentType === "StaticText" && !field.answer && Boolean(field.cleanedName);

/**
 * The headings and questions of a form, with these answers. Undefined if it has no headings, or if it is not the one that
 * was answered: each answer must have its one place there.
 */
export function fieldsWithHeadings(form: ReferralForm | null | undefined, answers: FieldValue[]) {
  const fields = (form?.fields ?? []).map((field): AnsweredField => {
    const answer = answers.find((one) => isSameField(one.field, field));
    return { ...field, value: answer?.value, answer };
  });
  const found = fields.flatMap(({ answer }) => answer ?? []);
  if (found.length !== answers.length || new Set(found).size !== answers.length) return undefined;
  const isShownHeading = (field: AnsweredField): boolean =>
    isHeading(field) && !isInstruction(field) && checkIfShowByDependentField(field, fields);
  const isShown = (field: AnsweredField): boolean =>
    isInReports(field) && (field.componentType !== "StaticText" || isShownHeading(field));
  const shown = fields.filter((field) => field.answer || isShown(field));
  return shown.some(isHeading) ? shown : undefined;
}
