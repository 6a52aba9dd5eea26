import type { FieldAnswer, FieldValue, ReferralFormField } from "../../../src/js/common/records/forms/ReferralForm";
import { dateOfBirthLabel } from "../../../src/js/common/utils/cases/patientDates";
import type { Entry } from "../journal";
import type { Case } from "./Case";
import { type Report, redirectionText } from "./Exchange";
import { written } from "./exchangeRecord";
import { shownAnswers } from "./formAnswers";

/** Sent or not. */
export type WrittenReport = Omit<Report, "entry"> & { entry: Pick<Entry, "at" | "person"> };

/**
 * What was answered on a case, to be read outside the application: what holds today comes first, and before it `underway`,
 * for those who read it already.
 */
export function textOfCase(
  { id, patient, questionnaire, exchange: { report, questions } }: Case,
  underway?: WrittenReport,
): string {
  const { fullName, nationalNumber, details } = patient;
  const first = report ?? underway;
  const reports = [
    ...(first ? [textOfReport(first)] : []),
    ...questions.flatMap(({ text: question, answer = underway }) =>
      answer ? [`${question}\n\n${textOfReport(answer)}`] : [],
    ),
  ];
  return [
    `Case ${id}: ${fullName}\nBorn ${dateOfBirthLabel(details.dateOfBirth)}, NHS number ${nationalNumber}`,
    ...reports.reverse(),
    ...(questionnaire?.answer ? [textOfAnswers(questionnaire.answer.fieldValues)] : []),
  ].join("\n\n");
}

/** The patient's own copy, with the request. Whoever was sent a questionnaire gets the report alone. */
export function textForPatient(reported: Case): string {
  const request = reported.questionnaire ? "" : textOfRequest(reported);
  return [textOfCase(reported), request].filter(Boolean).join("\n\n");
}

/** What the referrer has told the service. */
export function textOfRequest({ requester, pathwaySelectionReason, prescreenValues, fieldValues }: Case): string {
  const answers = [pathwaySelectionReason?.trim(), textOfAnswers(prescreenValues), textOfAnswers(fieldValues)];
  const asked = answers.filter(Boolean).join("\n");
  return asked && `${requester.fullname} asked:\n${asked}`;
}

export const textOfReport = ({
  entry,
  choice,
  outcome,
  outcomeDate,
  redirection,
  fieldValues,
}: WrittenReport): string =>
  [
    written(entry.at),
    entry.person?.fullname,
    choice.service.name,
    // Otherwise it would read as the last word.
    outcome?.name ?? (redirection && redirectionText(redirection)),
    outcomeDate && `${outcome?.dateLabel || "Date"}: ${outcomeDate}`,
    textOfAnswers(fieldValues),
  ]
    .filter(Boolean)
    .join("\n");

export const textOfAnswers = (values: FieldValue[]): string =>
  shownAnswers(values)
    .map(({ field, value }) => `${field.cleanedName}: ${textOfAnswer(field, value)}`)
    .join("\n");

function textOfAnswer({ type, description, unit }: ReferralFormField, value: FieldAnswer | undefined): string {
  if (type === "checkbox") return `[${String(value) === "true" ? "x" : " "}] ${description ?? ""}`.trim();
  return type === "number" && unit ? `${value} ${unit}` : String(value);
}
