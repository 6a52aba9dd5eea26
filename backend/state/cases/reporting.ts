import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { Upload } from "../../fields";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import { inList } from "../services/ownLists";
import type { Case } from "./Case";
import { answersFor } from "./caseAccess";
import { deliverReport, isSecureAddress, mailCopy, tellOutsiders } from "./caseMails";
import { announce, announceAtService } from "./caseNews";
import type { Situation } from "./caseSteps";
import { referralBy } from "./ErsReferral";
import type { DraftReport, Redirection } from "./Exchange";
import { type Answers, answersOn, carriedOver, isComplete } from "./formAnswers";
import { choosableOutcomes, formWithOutcome, offeredOutcomes, outcomeToday } from "./offeredOutcomes";
import { type Destination, redirectByOutcome, redirectByRule } from "./redirecting";

/** What specialists choose in place of an outcome to pass the case on. */
export const REDIRECT = { id: "reassign", name: "Redirect case" };

/** The service has changed since the page was opened: it opens the case again, and asks for what is missing. */
const OUTDATED = 406;

export type NewReport = {
  outcomeId: string;
  outcomeDate?: string;
  answers: Answers;
  destination?: Destination;
  copiesTo?: string[];
  /** The specialist's own files; they are not listed among the case's. */
  uploads?: Upload[];
};

/** A booked call can be prepared before its time. */
export function saveDraft(situation: Situation, report: NewReport): boolean {
  const { person, consultation } = situation;
  const { specialist, stage, exchange } = consultation;
  const isOpen = ["booked", "live", "outstanding"].includes(stage);
  if (specialist?.id !== person.id || !isOpen || exchange.openQuestion || exchange.draft?.queued) return false;
  exchange.draft = draftOf(situation, report);
  return true;
}

/** What is being added to an earlier report. */
export function saveAnswer(situation: Situation, report: NewReport): boolean {
  const { consultation } = situation;
  if (!consultation.awaitsReport || !consultation.exchange.openQuestion) return false;
  const { content, ...draft } = draftOf(situation, report);
  // Without them an answer that was emptied would begin with the last report again.
  const fieldValues = answersOn(content.form, report.answers, true);
  consultation.exchange.draft = { ...draft, content: { ...content, fieldValues } };
  return true;
}

/** It is delivered as soon as it can't be taken back any more. */
export function queueReport(situation: Situation, report: NewReport): boolean {
  const { state, person, consultation } = situation;
  if (!consultation.awaitsReport) return false;
  const draft = finished(situation, report);
  // Not by a step of the case: what its readers were told last stays what it was.
  const queued = state.journal.record({ event: "queue_report", person, consultation });
  const { exchange } = consultation;
  exchange.draft = { ...draft, queued };
  exchange.ersReferral ??= referralBy(situation, draft);
  if (!deliverWhenDue(state, consultation)) announceAtService(state, consultation, person);
  return true;
}

export function undoReport({ state, person, consultation }: Situation): boolean {
  const { draft, awaitsRelease } = consultation.exchange;
  if (!draft?.queued || awaitsRelease) return false;
  consultation.exchange.draft = { ...draft, queued: undefined };
  state.journal.record({ event: "undo_report", person, consultation });
  announceAtService(state, consultation, person);
  return true;
}

export function deliverQueuedReports(state: State): void {
  for (const each of state.cases.list()) deliverWhenDue(state, each);
}

function deliverWhenDue(state: State, consultation: Case): boolean {
  const { draft, awaitsRelease } = consultation.exchange;
  const isDue = draft?.queued && !awaitsRelease && Date.now() >= draft.queued.at + state.undoTime;
  return isDue === true && deliver(state, consultation);
}

/** What its specialist has sent reaches the referrer. */
export function deliver(state: State, consultation: Case): boolean {
  const { exchange, specialist: by } = consultation;
  const { draft } = exchange;
  if (!by || !draft?.queued) return false;
  exchange.draft = undefined;
  send(state, by, consultation, draft);
  announce(state, consultation, { by, command: "completeSummarisation", wasSent: true, formerHolder: by });
  return true;
}

/** Without the time to take it back. */
export function sendReport(situation: Situation, report: NewReport): boolean {
  const { state, person, consultation } = situation;
  return consultation.awaitsReport && send(state, person, consultation, finished(situation, report));
}

function send(state: State, by: Person, sent: Case, draft: DraftReport): boolean {
  const { content, redirection, copiesTo, queued } = draft;
  // It may have waited for its release for weeks.
  const hasLeft = !answersFor(state, by, sent.choice);
  if (!sent.exchange.answer(by, content, redirection, queued)) return false;
  deliverReport(state, sent);
  for (const address of copiesTo) {
    if (!hasLeft || !by.hasAddress(address)) mailCopy(state, sent, address, { type: "Email", by });
  }
  if (!hasLeft && by.profile.receiveReportByEmail) mailCopy(state, sent, by.username, { type: "Specialist" });
  tellOutsiders(state, sent);
  return true;
}

/** The specialist goes on with the form that the service has now. */
export function changeForm({ state, consultation }: Situation): boolean {
  const { choice, exchange } = consultation;
  const { draft } = exchange;
  const outputForm = choice && exchange.formAt(state.services.today(choice));
  if (!outputForm || !exchange.takeNewForm(outputForm)) return false;
  const hasOwnForm = draft?.content.outcome?.form;
  if (draft && !hasOwnForm) {
    const fieldValues = carriedOver(outputForm, draft.content.fieldValues);
    exchange.draft = { ...draft, content: { ...draft.content, form: outputForm, fieldValues } };
  }
  return true;
}

function draftOf(situation: Situation, report: NewReport): DraftReport {
  const { state, person, consultation } = situation;
  const { outcomeId, outcomeDate, answers, uploads = [], copiesTo = [] } = report;
  const { folder, choice, exchange } = consultation;
  const outcome = choice && outcomeWith(state, choice, outcomeId);
  const form = (choice && formWithOutcome(state, choice, outcome)) ?? exchange.outputForm;
  return {
    content: {
      writerTitle: person.profile.introduction,
      outcome,
      outcomeDate: outcomeDate || undefined,
      form,
      fieldValues: answersOn(form, answers),
      files: uploads.map((upload) => state.folders.store(folder, upload, { hidden: true }, person)),
    },
    isRedirect: outcomeId === REDIRECT.id,
    redirection: redirectionOf(situation, report, outcome),
    copiesTo,
  };
}

function redirectionOf(
  situation: Situation,
  { outcomeId, destination }: NewReport,
  outcome: DraftReport["content"]["outcome"],
): Redirection | undefined {
  if (!destination?.serviceId) return undefined;
  if (outcomeId === REDIRECT.id) return redirectByRule(situation, destination);
  return outcome && redirectByOutcome(situation.state, outcome, destination);
}

/** With whatever a report needs before it can be sent. */
function finished(situation: Situation, report: NewReport): DraftReport {
  const draft = draftOf(situation, report);
  const { content, isRedirect, redirection, copiesTo } = draft;
  const { outcome, form, fieldValues } = content;
  if (!isRedirect) demandOutcome(situation, outcome);
  const isToGoOn = isRedirect || outcome?.redirectService || report.destination?.serviceId;
  if (isToGoOn && !redirection) throw new Refusal(OUTDATED, "The case can't go there.");
  if (!outcome?.fieldOptional && !isComplete(form, fieldValues)) throw new Refusal(400, "Something was not filled in.");
  if (!copiesTo.every(isSecureAddress)) throw new Refusal(400, "Copies go to secure NHS addresses alone.");
  return draft;
}

/** Of a draft: the service may have deleted it since the case was sent. */
function outcomeWith(state: State, choice: Choice, id: string): OutcomeDefinition | undefined {
  const known = [...offeredOutcomes(state, choice), ...(choice.service.specialistOutcomes ?? [])];
  const [outcome] = inList(known, id);
  return outcome && outcomeToday(state, choice, outcome);
}

function demandOutcome({ state, consultation }: Situation, outcome: OutcomeDefinition | undefined): void {
  const offered = choosableOutcomes(state, consultation);
  if (inList(offered, outcome?.id).length > 0) return;
  // There is no other to choose.
  if (offered.length === 0 && !outcome?.isErs) return;
  if (!outcome) throw new Refusal(400, "A report needs an outcome.");
  throw new Refusal(OUTDATED, "The service no longer offers this outcome.");
}
