import type { FieldValue, ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { checkIfShowByDependentField } from "../dependentFieldUtil";
import { type AnsweredField, answeredFields } from "./answeredFields";
import { isInReports } from "./formRows";

/** "For a suspected melanoma use the urgent pathway." */
const SENTENCE = /^(\S+\s+){7,}\S+[.!]$/;

export const isHeading = (field: AnsweredField): boolean =>
  field.componentType === "StaticText" && !field.answer && Boolean(field.cleanedName);

/**
 * The headings and questions of a form, with these answers. Undefined if it has no headings, or if it is not the one that
 * was answered: each answer must have its one place there.
 */
export function fieldsWithHeadings(form: ReferralForm | null | undefined, answers: FieldValue[]) {
  const fields = answeredFields(form, answers);
  const found = fields.flatMap(({ answer }) => answer ?? []);
  if (found.length !== answers.length || new Set(found).size !== answers.length) return undefined;
  const isShown = (field: AnsweredField): boolean =>
    isInReports(field) && Boolean(field.cleanedName) && checkIfShowByDependentField(field, fields);
  const shown = fields.filter((field) => field.answer || isShown(field));
  const headings = shown.filter(isHeading);
  return headings.length > 1 || headings.some((heading) => !isInstruction(heading, shown)) ? shown : undefined;
}

/**
 * Whole sentences above everything are for whoever fills the form in. Further below, or beside a short line, they may tell
 * what the next answers are about.
 */
function isInstruction({ name = "", row }: ReferralFormField, fields: ReferralFormField[]): boolean {
  const lines = name
    .split(/<\/(?:p|h\d|li)>|<br/)
    .map((line) => line.replace(/<[^>]*>|&nbsp;/g, " ").trim())
    .filter(Boolean);
  const isFirst = fields.every((field) => (row ?? 0) <= (field.row ?? Number.POSITIVE_INFINITY));
  return isFirst && lines.every((line) => SENTENCE.test(line));
}
