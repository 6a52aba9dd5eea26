import dayjs from "dayjs";
import type {
  CaseAnswer,
  CasePerson,
  CaseRecord,
  CaseReport,
  CaseResponse,
  DraftSummary,
  FurtherQuestion,
  ReportingService,
  ReportOutcome,
} from "../../records/cases/CaseRecord";
import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import type { FieldValue, ReferralForm } from "../../records/forms/ReferralForm";

type Named = { name?: string };

/** One report, or an addendum to one, with all that its pages tell. */
export type ReportPageEntry = {
  fieldValues: FieldValue[];
  /** The form that lays the answers out. */
  template?: ReferralForm | null;
  responder?: CasePerson;
  requester?: CasePerson;
  dateResponded: string;
  outcome?: ReportOutcome | null;
  outcomeDate?: string | null;
  addendumDate?: string;
  redirectedDepartment?: Named;
  redirectedSpecialist?: { fullName?: string };
  redirectedPathway?: Named;
  redirectedTriageHub?: Named;
  service: ReportingService;
  pathway?: Named;
  triageHub?: Named;
  files: PatientFileRecord[];
  /** It was not sent yet. */
  isDraft: boolean;
  /** What this report answers. */
  question?: FurtherQuestion;
};

/** "10:15 AM" reads 10:15am. */
export const lowerMeridiem = (date: number | string | undefined): string =>
  String(date ?? "")
    .replace(" AM", "am")
    .replace(" PM", "pm");

const now = (): string => dayjs().format("DD/MM/YYYY h:mma");

const named = (name: string | undefined): Named | undefined => (name ? { name } : undefined);

/** Every report of the case, the newest first. With drafts also those that were not sent yet. */
export function generateReportPages(call: CaseRecord, includeDraft = false): ReportPageEntry[] {
  const first = (includeDraft && call.draftSummary) || call.summary;
  if (!first) return [];
  const questions = call.request?.question ?? [];
  // The answer to an open question is still being written.
  const answered = call.clarified && !includeDraft ? questions.slice(0, -1) : questions;
  const isOpen = (index: number): boolean => call.clarified === true && index === questions.length - 1;
  const entries = [
    firstReport(call, first, first !== call.summary),
    ...answered.flatMap((question, index) => {
      const answer = question.answer?.[0];
      return answer?.user ? [answerTo(call, question, answer, index, isOpen(index))] : [];
    }),
  ];
  completeNewest(entries.at(-1), call);
  return entries.reverse();
}

function firstReport(call: CaseRecord, report: CaseReport, isDraft: boolean): ReportPageEntry {
  const [response, next] = call.responses ?? [];
  return {
    fieldValues: report.fieldValues ?? [],
    template: report.template,
    responder: report.responder,
    requester: call.doctor,
    dateResponded: lowerMeridiem(call.dateSummarySubmitted || call.dateLastResponded) || now(),
    outcome: response?.outcome ?? report.outcome,
    outcomeDate: report.outcomeDate,
    ...redirectionOf(report, next),
    service: serviceOf(call, response),
    pathway: { name: response?.pathway?.name ?? call.pathway },
    triageHub: named(response?.triageHub ? response.triageHub.name : call.triageHub),
    files: response?.files ?? [],
    isDraft,
  };
}

/** The response to question k is the one after the k-th: the first belongs to the first report. */
function answerTo(
  call: CaseRecord,
  question: FurtherQuestion,
  answer: CaseAnswer,
  index: number,
  isDraft: boolean,
): ReportPageEntry {
  const [response, next] = call.responses?.slice(index + 1) ?? [];
  const { answer: _, ...asked } = question;
  return {
    fieldValues: answer.fieldValues ?? [],
    template: answer.template,
    responder: response?.responder ?? answer.user,
    requester: call.doctor,
    dateResponded: lowerMeridiem(answer.dateCreated) || now(),
    outcome: answer.outcome,
    outcomeDate: answer.outcomeDate,
    addendumDate: answer.addendumDate,
    ...redirectionOf(answer, next),
    service: serviceOf(call, response),
    // An empty name says that there was none.
    pathway: response?.pathway,
    triageHub: named(response?.triageHub?.name),
    files: response?.files ?? [],
    isDraft,
    question: asked,
  };
}

type Redirection = Pick<
  ReportPageEntry,
  "redirectedDepartment" | "redirectedSpecialist" | "redirectedPathway" | "redirectedTriageHub"
>;

function redirectionOf(report: DraftSummary | CaseAnswer, next?: CaseResponse): Redirection {
  const { redirectedDepartment, redirectedSpecialist } = report;
  return {
    redirectedDepartment,
    redirectedSpecialist,
    redirectedPathway: named(next?.pathway?.name),
    redirectedTriageHub: named(next?.triageHub?.name),
    ...intendedRedirection(report),
  };
}

/** Where a report will pass its case on to once it is sent. */
export function intendedRedirection(report: DraftSummary | CaseAnswer) {
  const { redirectedDepartment, draftRedirectedDepartment: service } = report;
  if (redirectedDepartment || !service) return undefined;
  return {
    redirectedDepartment: { id: service.id, name: service.name ?? "" },
    // Not where the case is now, also where none was chosen.
    redirectedPathway: { name: report.draftRedirectedPathway?.name },
    redirectedTriageHub: { name: report.draftRedirectedTriageHub?.name },
  };
}

function serviceOf(call: CaseRecord, response?: CaseResponse): ReportingService {
  return (
    response?.department ?? {
      name: call.department,
      id: call.departmentId,
      hasLogo: call.hasLogo,
      hospital: call.hospital,
      hospitalVersion: call.hospitalVersion,
      phoneNumber: call.departmentPhoneNumber,
      contactEmail: call.departmentContactEmail,
    }
  );
}

/** No later report tells where the case is now; the case itself does. */
function completeNewest(newest: ReportPageEntry | undefined, { pathway, triageHub }: CaseRecord): void {
  if (!newest) return;
  if (newest.redirectedDepartment) {
    if (newest.redirectedPathway) return;
    newest.redirectedPathway = named(pathway);
    newest.redirectedTriageHub = named(triageHub);
  } else if (!newest.pathway && !newest.addendumDate) {
    newest.pathway = named(pathway);
    newest.triageHub = named(triageHub);
  }
}
