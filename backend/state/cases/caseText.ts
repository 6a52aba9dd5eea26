import type { FieldValue } from "../../../src/js/common/records/ReferralForm";
import type { Case } from "./Case";
import type { Report } from "./Exchange";

/** What was answered on a case, to be read outside the application. */
export function textOfCase({ id, patient, questionnaire, exchange: { report, questions } }: Case): string {
  return [
    `Case ${id}: ${patient.fullName}`,
    ...(questionnaire?.answer ? [textOfAnswers(questionnaire.answer.fieldValues)] : []),
    ...(report ? [textOfReport(report)] : []),
    ...questions.flatMap(({ text: question, answer }) => (answer ? [question, textOfReport(answer)] : [])),
  ].join("\n\n");
}

const textOfReport = ({ entry, choice, outcome, fieldValues }: Report): string =>
  [entry.person?.fullname, choice.service.name, outcome?.name, textOfAnswers(fieldValues)].filter(Boolean).join("\n");

export const textOfAnswers = (values: FieldValue[]): string =>
  values.map(({ field, value }) => `${field.cleanedName}: ${value}`).join("\n");
