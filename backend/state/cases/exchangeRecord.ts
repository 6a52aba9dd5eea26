import dayjs from "dayjs";
import type {
  CaseAnswer,
  CasePerson,
  CaseRecord,
  CaseReport,
  CaseResponse,
  FurtherQuestion,
  ReportingService,
  ReportOutcome,
} from "../../../src/js/common/records/cases/CaseRecord";
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import type { StoredFile } from "../files/folders";
import { describeClinician, describeSpecialist } from "../people/clinicianRecord";
import type { State } from "../State";
import type { Case } from "./Case";
import { finishedAt, type Question, type Report } from "./Exchange";
import { answersOn } from "./formAnswers";
import { patientStatusOf } from "./patientFlow";

const DATE_AND_TIME = "DD/MM/YYYY h:mm a";

/** Hidden is such a file only among those of the folder. */
const attachment = ({ record }: StoredFile): StoredFile["record"] => ({ ...record, hidden: false });

/** How the client expects the dates of a case. */
export const written = (time: number) => dayjs(time).format(DATE_AND_TIME);

/** As its reports name it; it is reached where it is reached today. */
export function describeService({ services }: State, { id, name, hospitalName }: ServiceRecord): ReportingService {
  const { phoneNumber, contactEmail } = services.withId(id) ?? {};
  return {
    id,
    name,
    hospital: hospitalName,
    phoneNumber: phoneNumber ?? undefined,
    contactEmail: contactEmail ?? undefined,
  };
}

/** Without the name of its form: a report brings the form that it was written on. */
export function describeOutcome(outcome: OutcomeDefinition | undefined): ReportOutcome | undefined {
  if (!outcome) return undefined;
  const { form: _, ersServiceLink: __, mailbox: ___, ...described } = outcome;
  return described;
}

type Exchange = Pick<CaseRecord, "summary" | "request" | "responses" | "dateSummarySubmitted">;

/**
 * What the referrer and the specialists wrote to each other. The first response goes with the summary, each further one
 * with the question before it: only the last question can be without.
 */
export function describeExchange(state: State, shown: Case): Exchange {
  const { exchange, fieldValues, specialist, patient } = shown;
  const { id, name } = patient.practice;
  const { report, reports, questions, isRead } = exchange;
  return {
    summary: report ? { ...describeReport(report), readByRequester: isRead } : null,
    dateSummarySubmitted: report && written(finishedAt(report)),
    request: { fieldValues, question: questions.map(describeQuestion) },
    responses: reports.map(describeResponse),
  };

  function describeAuthor({ choice, entry: { person }, writerTitle }: Report): CasePerson | undefined {
    if (!person) return undefined;
    const author = describeSpecialist(state, person, choice);
    return { ...author, introduction: writerTitle || author.introduction };
  }

  function describeReport(report: Report): CaseReport {
    const { outcome, outcomeDate, form, fieldValues: answers, redirection } = report;
    const { service } = redirection?.choice ?? {};
    return {
      responder: describeAuthor(report),
      outcome: describeOutcome(outcome),
      outcomeDate,
      // Whoever may add to an outcome does so until the patient has come.
      outcomeStatus: patientStatusOf(report)?.status,
      // Without any it would be missing among what was said, as if nobody had answered.
      fieldValues: answers.length > 0 ? answers : answersOn(form, () => undefined, true),
      template: form,
      redirectedDepartment: service && { id: service.id, name: service.name },
      redirectedSpecialist: redirection?.specialist && { fullName: redirection.specialist.fullname },
    };
  }

  function describeAnswer(answer: Report, { kind }: Question): CaseAnswer {
    const { responder, ...report } = describeReport(answer);
    const dateCreated = written(finishedAt(answer));
    return { ...report, user: responder, dateCreated, addendumDate: kind === "addendum" ? dateCreated : undefined };
  }

  function describeQuestion(question: Question, index: number): FurtherQuestion {
    const { kind, text, files, entry, answer } = question;
    const isAsked = kind === "question";
    const asker = entry.person && describeClinician(state, entry.person, isAsked ? patient.practice : undefined);
    const isSeen = ({ seenBy }: StoredFile) => specialist !== undefined && seenBy.has(specialist.id);
    return {
      id: index + 1,
      // By the practice, pages tell the referrer's questions from what specialists did with the case.
      user: asker && { ...asker, ...(isAsked && { isDoctor: true, practices: [{ id, name }] }) },
      question: text,
      files: files.map((file) => ({ ...attachment(file), read: isSeen(file) })),
      dateCreated: written(entry.at),
      addendumDate: kind === "addendum" ? written(entry.at) : undefined,
      answer: answer && [describeAnswer(answer, question)],
    };
  }

  function describeResponse(report: Report): CaseResponse {
    const { outcome, files, choice } = report;
    const { service, pathway, triageHub } = choice;
    const responder = describeAuthor(report);
    return {
      responder: responder && { ...responder, company: service.hospitalName },
      outcome: describeOutcome(outcome),
      department: describeService(state, service),
      // Left out, they would be taken for those that the case has now.
      pathway: { name: pathway?.name ?? "" },
      triageHub: { name: triageHub?.name ?? "" },
      files: files.map(attachment),
    };
  }
}
