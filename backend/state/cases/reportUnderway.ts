/*
 * Shows a report that its specialist is still writing, or has queued but not yet delivered, to the
 * people who may see it. Three views start from the draft in the case's exchange: fields for a
 * list entry, an answer set into the last further question, and a report as it would go out. The
 * first two take the draft through draftToday and share describeDraft, while the third reads the
 * stored draft directly.
 */
import type {
  CaseAnswer,
  CaseListEntry,
  DraftSummary,
  FurtherQuestion,
} from "../../../src/js/common/records/cases/CaseRecord";
import { describeSpecialist } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { answersFor, readsBeforeRelease } from "./caseAccess";
import type { WrittenReport } from "./caseText";
import type { DraftReport } from "./Exchange";
import { written } from "./exchangeRecord";
import { describeOffered, draftToday } from "./offeredOutcomes";
import { REDIRECT } from "./reporting";

type ReportUnderway = Pick<
  CaseListEntry,
  "draftSummary" | "summaryQueued" | "summaryQueuedDate" | "dateSummarySubmitted"
>;

/**
 * What its holder has written so far; the service's other people learn only that a report is on its way. Whoever is to
 * release it to e-RS reads it before.
 */
export function describeReportUnderway(state: State, viewer: Person, shown: Case): ReportUnderway {
  const { specialist, choice, exchange } = shown;
  const { report } = exchange;
  const draft = draftToday(state, shown);
  const isReleasing = readsBeforeRelease(state, viewer, shown);
  if (!draft || !(isReleasing || answersFor(state, viewer, choice))) return {};
  // Others who answer for the case's choice learn only whether a report is queued, and when; the
  // content goes to its holder and to whoever releases it.
  const isReader = isReleasing || specialist?.id === viewer.id;
  return {
    summaryQueued: draft.queued !== undefined,
    summaryQueuedDate: draft.queued?.at,
    // An answer to a further question would stand in the first report's place.
    ...(isReader &&
      !report && {
        dateSummarySubmitted: draft.queued && written(draft.queued.at),
        draftSummary: {
          responder: specialist && describeSpecialist(state, specialist, choice),
          outcomeDate: draft.content.outcomeDate,
          ...describeDraft(state, shown, draft),
        },
      }),
  };
}

/** The questions as their holder sees them: with the answer that is being written. */
export function withDraftAnswer(state: State, shown: Case, questions: FurtherQuestion[] = []): FurtherQuestion[] {
  const { specialist, choice, exchange } = shown;
  const { openQuestion } = exchange;
  const draft = draftToday(state, shown);
  // With no open question the draft belongs to a first report, so the same array goes back
  // unchanged.
  if (!draft || !openQuestion || !specialist) return questions;
  const answer: CaseAnswer = {
    user: describeSpecialist(state, specialist, choice),
    dateCreated: draft.queued && written(draft.queued.at),
    ...describeDraft(state, shown, draft),
  };
  // The open question is taken to be the last: of three, index 2 gets the draft in place of any
  // answer it had, on a copy, and the others pass through as they are.
  return questions.map((question, index) =>
    index === questions.length - 1 ? { ...question, answer: [answer] } : question,
  );
}

/** What has been written of a report, for those who read it before it goes out. */
export function reportToCome(state: State, viewer: Person, shown: Case): WrittenReport | undefined {
  const { choice, specialist, exchange } = shown;
  const { draft, replyFolder } = exchange;
  const isReader = specialist?.id === viewer.id || readsBeforeRelease(state, viewer, shown);
  if (!isReader || !choice || !draft) return undefined;
  const { content, redirection, queued } = draft;
  const files = [...content.files, ...(replyFolder?.files ?? [])];
  // The merged files must come after the spread, or content's own files would replace them and
  // those of the reply folder would be lost. Until the report is queued, its entry takes the
  // journal's present time.
  return { ...content, files, choice, redirection, entry: { at: queued?.at ?? state.journal.now, person: specialist } };
}

type Draft = Pick<DraftSummary & CaseAnswer, "outcome" | "fieldValues" | "template" | "redirectedSpecialist"> &
  Pick<DraftSummary, "draftRedirectedDepartment" | "draftRedirectedPathway" | "draftRedirectedTriageHub">;

function describeDraft(state: State, { choice }: Case, { content, isRedirect, redirection }: DraftReport): Draft {
  const { service, pathway, triageHub } = redirection?.choice ?? {};
  const named = (node: { id: string | number; name: string } | undefined) => node && { id: node.id, name: node.name };
  // A redirect shows REDIRECT whatever outcome the content holds. Without a redirection the empty
  // default above leaves department, pathway and hub undefined.
  return {
    outcome: isRedirect ? REDIRECT : content.outcome && choice && describeOffered(state, choice, content.outcome),
    fieldValues: content.fieldValues,
    template: content.form,
    redirectedSpecialist: redirection?.specialist && { fullName: redirection.specialist.fullname },
    draftRedirectedDepartment: named(service),
    draftRedirectedPathway: named(pathway),
    draftRedirectedTriageHub: named(triageHub),
  };
}
