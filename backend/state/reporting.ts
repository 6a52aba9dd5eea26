import type { CaseListEntry } from "../../src/js/common/records/CaseRecord";
import type { Upload } from "../fields";
import type { Case } from "./Case";
import { answersFor } from "./caseAccess";
import { deliverReport } from "./caseMails";
import { announce, announceAtService } from "./caseNews";
import type { Situation } from "./caseSteps";
import { caseSettingsOf } from "./choice";
import { describeClinician } from "./clinicianRecord";
import type { Redirection, ReportContent } from "./exchange";
import { describeOutcome } from "./exchangeRecord";
import { type Answers, answersOn } from "./formAnswers";
import type { Person } from "./people";
import { Refusal } from "./Refusal";
import type { State } from "./State";

export type NewReport = {
  /** Empty when the case is only passed on. */
  outcomeId: string;
  outcomeDate?: string;
  answers: Answers;
  /** The specialist's own files; they are not listed among the case's. */
  uploads?: Upload[];
};

/** Pages save what they leave, also after the report has ended or went on elsewhere: that changes nothing. */
export function saveDraft(situation: Situation, report: NewReport): boolean {
  const { person, consultation } = situation;
  const { specialist, stage, openQuestion, draft } = consultation;
  const isWritten = specialist?.id === person.id && (stage === "live" || stage === "outstanding");
  if (!isWritten || openQuestion || draft?.queued) return false;
  consultation.draft = { content: contentOf(situation, report) };
  return true;
}

/** It is delivered as soon as it can't be taken back any more. */
export function queueReport(situation: Situation, report: NewReport): boolean {
  const { state, person, consultation } = situation;
  if (!consultation.awaitsReport) return false;
  const content = contentOf(situation, report);
  if (!content.outcome) throw new Refusal(400, "A report needs an outcome.");
  // Not by a step of the case: what its readers were told last stays what it was.
  const queued = state.journal.record({ event: "queue_report", person, consultation });
  consultation.draft = { content, queued };
  if (!deliverWhenDue(state, consultation)) announceAtService(state, consultation, person);
  return true;
}

export function undoReport({ state, person, consultation }: Situation): boolean {
  const { draft } = consultation;
  if (!draft?.queued) return false;
  consultation.draft = { content: draft.content };
  state.journal.record({ event: "undo_report", person, consultation });
  announceAtService(state, consultation, person);
  return true;
}

export function deliverQueuedReports(state: State): void {
  for (const each of state.cases.list()) deliverWhenDue(state, each);
}

function deliverWhenDue(state: State, consultation: Case): boolean {
  const { draft, specialist: by } = consultation;
  if (!by || !draft?.queued || Date.now() < draft.queued.at + state.undoTime) return false;
  consultation.draft = undefined;
  send(state, by, consultation, draft.content);
  announce(state, consultation, { by, command: "completeSummarisation" });
  return true;
}

/** Without the time to take it back. */
export function sendReport(situation: Situation, report: NewReport, redirection?: Redirection): boolean {
  const { state, person, consultation } = situation;
  if (!consultation.awaitsReport) return false;
  const content = contentOf(situation, report);
  if (!content.outcome && !redirection) throw new Refusal(400, "A report needs an outcome.");
  return send(state, person, consultation, content, redirection);
}

function send(state: State, by: Person, sent: Case, content: ReportContent, redirection?: Redirection): boolean {
  const isSent = sent.answer(by, content, redirection);
  if (isSent && !redirection) deliverReport(state, sent);
  return isSent;
}

function contentOf({ state, person, consultation }: Situation, report: NewReport): ReportContent {
  const { outcomeId, outcomeDate, answers, uploads = [] } = report;
  const { choice, folder } = consultation;
  const { specialistOutcomes = [], outputForm } = choice ? caseSettingsOf(choice) : {};
  return {
    outcome: specialistOutcomes.find(({ id }) => String(id) === outcomeId),
    outcomeDate: outcomeDate || undefined,
    fieldValues: answersOn(outputForm, answers),
    files: uploads.map((upload) => state.folders.store(folder, upload, { hidden: true }, person)),
  };
}

type ReportUnderway = Pick<CaseListEntry, "draftSummary" | "summaryQueued" | "summaryQueuedDate">;

/** What its holder has written so far; the service's other people learn only that a report is on its way. */
export function describeReportUnderway(state: State, viewer: Person, shown: Case): ReportUnderway {
  const { draft, specialist, choice, report } = shown;
  if (!draft || !choice || !answersFor(state, viewer, choice)) return {};
  const { content, queued } = draft;
  const isHolder = specialist?.id === viewer.id;
  return {
    summaryQueued: queued !== undefined,
    summaryQueuedDate: queued?.at,
    // An answer to a further question would stand in the first report's place.
    ...(isHolder &&
      !report && {
        draftSummary: {
          responder: describeClinician(state, specialist),
          outcome: describeOutcome(content.outcome),
          outcomeDate: content.outcomeDate,
          fieldValues: content.fieldValues,
          template: caseSettingsOf(choice).outputForm ?? undefined,
        },
      }),
  };
}
