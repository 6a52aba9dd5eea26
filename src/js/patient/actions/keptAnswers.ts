import type { FieldAnswer } from "../../common/records/forms/ReferralForm";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import type { AnswerChange } from "../../common/utils/cases/referralForm";

/*
 * Phones load a page again whenever they need its room, as many do while their camera is open. The answers to a link's
 * questionnaire wait in the tab until its patient has entered the date of birth again. Those about further files go with
 * the files, which a tab can't keep: it only knows that there were some.
 */

/** Beside the answers, which go by their field's number. */
const FILES = "files";

const storedAs = (code: string): string => `answers ${code}`;

function keptAnswers(code: string): Record<string, FieldAnswer> {
  return JSON.parse(globalThis.sessionStorage?.getItem(storedAs(code)) ?? "{}");
}

/** With each change: a page that dies is told nothing before. */
export function keepAnswer(code: string, { id, value }: AnswerChange): void {
  globalThis.sessionStorage?.setItem(storedAs(code), JSON.stringify({ ...keptAnswers(code), [id]: value }));
}

/** Whether any are chosen now. */
export const noteFiles = (code: string, value: boolean): void => keepAnswer(code, { id: FILES, value });

export const hadFiles = (code: string): boolean => keptAnswers(code)[FILES] === true;

export function forgetAnswers(code: string): void {
  globalThis.sessionStorage?.removeItem(storedAs(code));
}

/** For a link that its patient has just opened. */
export function withKeptAnswers(link: PatientInteraction): PatientInteraction {
  const { code = "", questionnaire } = link;
  if (!questionnaire) return link;
  const answers = keptAnswers(code);
  const fields = questionnaire.fields.map((field) =>
    field.id in answers ? { ...field, value: answers[field.id] } : field,
  );
  return { ...link, questionnaire: { ...questionnaire, fields } };
}
