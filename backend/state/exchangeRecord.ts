/*
 * Puts what referrer and specialists wrote to each other into the shape of the client's case
 * record. The one entry point for this takes the case apart once, and the helpers nested in it
 * share its state, case and form template. Reports, answers to questions and responses all go
 * through the same description of an author, so a person looks alike wherever they appear. Dates
 * leave as formatted text, in the time zone of the process.
 */
import dayjs from "dayjs";
import type {
  CaseAnswer,
  CasePerson,
  CaseRecord,
  CaseReport,
  CaseResponse,
  FurtherQuestion,
} from "../../src/js/common/records/CaseRecord";
import type { ReferralForm } from "../../src/js/common/records/ReferralForm";
import type { Case, Question, Report } from "./Case";
import { describeClinician } from "./clinicianRecord";
import type { Entry } from "./journal";
import type { State } from "./State";

/**
 * Hours run from 1 to 12 without a leading zero, so 14:05 is written as "2:05 pm".
 */
const DATE_AND_TIME = "DD/MM/YYYY h:mm a";

/** How the client expects the dates of a case. */
export const written = (time: number) => dayjs(time).format(DATE_AND_TIME);

type Exchange = Pick<CaseRecord, "summary" | "request" | "responses" | "dateSummarySubmitted">;

/** What the referrer and the specialists wrote to each other. */
export function describeExchange(state: State, shown: Case, template: ReferralForm | undefined): Exchange {
  // Without a report yet, both the summary and its date stay undefined, while questions and
  // responses are still listed.
  const { report, reports, questions, fieldValues, isRead } = shown;
  return {
    summary: report && { ...describeReport(report), readByRequester: isRead },
    dateSummarySubmitted: report && written(report.entry.at),
    request: { fieldValues, question: questions.map(describeQuestion) },
    responses: reports.map(describeResponse),
  };

  // The helpers stand after the return, which works because function declarations are hoisted; as
  // arrow functions in constants they would not exist yet when called.
  function describeAuthor({ person }: Entry): CasePerson | undefined {
    return person && describeClinician(state, person);
  }

  function describeReport({ outcome, fieldValues: answers, entry }: Report): CaseReport {
    return { responder: describeAuthor(entry), outcome, fieldValues: answers, template };
  }

  function describeAnswer(answer: Report): CaseAnswer {
    // An answer names its author as `user`, so `responder` is taken out here rather than sent
    // under both names.
    const { responder, ...report } = describeReport(answer);
    return { ...report, user: responder, dateCreated: written(answer.entry.at) };
  }

  function describeQuestion({ text, files, entry, answer }: Question): FurtherQuestion {
    return {
      user: describeAuthor(entry),
      question: text,
      files: files.map(({ record }) => record),
      dateCreated: written(entry.at),
      answer: answer && [describeAnswer(answer)],
    };
  }

  function describeResponse({ outcome, entry }: Report): CaseResponse {
    // A case without a choice falls back to an empty object, which leaves department, pathway and
    // hub undefined instead of throwing.
    const { service, pathway, triageHub } = shown.choice ?? {};
    return {
      responder: describeAuthor(entry),
      outcome,
      department: service && { id: service.id, name: service.name, hospital: service.hospitalName },
      pathway: pathway && { name: pathway.name },
      triageHub: triageHub && { name: triageHub.name },
    };
  }
}
