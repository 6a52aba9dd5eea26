import { dateOfBirthLabel } from "../../../src/js/common/utils/cases/patientDates";
import type { Entry } from "../journal";
import type { Patient } from "../patients/patients";
import { formsOf } from "../services/choice";
import { textOfAnswers } from "./answerText";
import type { Case } from "./Case";
import { finishedAt, type Question, type Report, redirectionText } from "./Exchange";
import { written } from "./exchangeRecord";

/** Sent or not. */
export type WrittenReport = Omit<Report, "entry"> & { entry: Pick<Entry, "at" | "person"> };

type Contents = {
  /** For those who read it already. */
  underway?: WrittenReport;
  /** What nobody has answered yet is no part of a report, but of the case. */
  withOpenQuestion?: boolean;
  /** What the patient has answered. */
  withAnswers?: boolean;
};

/**
 * What was answered on a case, to be read outside the application: what holds today comes first, and before it what is not
 * settled.
 */
export function textOfCase(
  { id, patient, questionnaire, keepsAnswersBack, exchange: { report, questions } }: Case,
  { underway, withOpenQuestion, withAnswers = !keepsAnswersBack }: Contents = {},
): string {
  const first = report ?? underway;
  const reports = [
    ...(first ? [textOfReport(first)] : []),
    ...questions.flatMap((question) => {
      const { kind, text, answer = underway } = question;
      if (answer) return [`${text}\n\n${textOfReport(answer)}`];
      return withOpenQuestion && kind === "question" ? [textOfOpenQuestion(question)] : [];
    }),
  ];
  return [
    `Case ${id}: ${textOfPatient(patient)}`,
    ...reports.reverse(),
    ...(questionnaire?.answer && withAnswers
      ? [textOfAnswers(questionnaire.answer.fieldValues, questionnaire.form)]
      : []),
  ].join("\n\n");
}

export const textOfPatient = ({ fullName, nationalNumber, details }: Patient): string =>
  `${fullName}\nBorn ${dateOfBirthLabel(details.dateOfBirth)}, NHS number ${nationalNumber}`;

const textOfOpenQuestion = ({ text, entry: { at, person } }: Question): string =>
  `${text}\n\nAsked on ${written(at)} by ${person?.fullname}, not answered yet`;

/**
 * The patient's own copy, with the request, but not with why its pathway was chosen: that is for the service. Whoever was
 * sent a questionnaire gets the report alone, with their answers. The same goes to clinicians outside, as much of it as a
 * service reads.
 */
export function textForPatient(reported: Case, isTheirs: boolean): string {
  const request = reported.questionnaire ? "" : textOfRequest(reported, !isTheirs);
  return [textOfCase(reported, isTheirs ? { withAnswers: true } : {}), request].filter(Boolean).join("\n\n");
}

/** What the referrer has told the service. */
export function textOfRequest(consultation: Case, withReason = true): string {
  const { requester, pathwaySelectionReason, prescreenValues, exchange } = consultation;
  const { prescreenForm } = exchange.firstChoice ? formsOf(exchange.firstChoice) : {};
  const answers = [
    withReason && pathwaySelectionReason?.trim(),
    textOfAnswers(prescreenValues, prescreenForm),
    textOfReferral(consultation),
  ];
  const asked = answers.filter(Boolean).join("\n");
  return asked && `${requester.fullname} asked:\n${asked}`;
}

/** On the form of the service to which it was written, wherever the case has gone since. */
export function textOfReferral({ fieldValues, exchange }: Case): string {
  return textOfAnswers(fieldValues, exchange.firstChoice && formsOf(exchange.firstChoice).inputForm);
}

export const textOfReport = ({
  entry,
  queued,
  choice,
  outcome,
  outcomeDate,
  redirection,
  form,
  fieldValues,
}: WrittenReport): string =>
  [
    written(finishedAt({ queued, entry })),
    entry.person?.fullname,
    choice.service.name,
    // Otherwise it would read as the last word.
    outcome?.name ?? (redirection && redirectionText(redirection)),
    outcomeDate && `${outcome?.dateLabel || "Date"}: ${outcomeDate}`,
    textOfAnswers(fieldValues, form),
  ]
    .filter(Boolean)
    .join("\n");
