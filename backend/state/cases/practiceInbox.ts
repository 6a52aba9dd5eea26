import type { PracticeInboxFilter, PracticeInboxList } from "../../../src/js/common/records/cases/PracticeInbox";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { Organisation } from "../people/organisations";
import type { State } from "../State";
import type { Case } from "./Case";
import { isSent } from "./caseAccess";
import { isAmong, isAmongOrWithout, isFound, isWithin, kindOf } from "./listFilters";
import { REDIRECT } from "./reporting";
import { sentAt } from "./specialistRecord";

export type PracticeRow = {
  consultation: Case;
  /** When it came into the list. */
  since: number;
  outcome?: { id: Id; name: string };
};

type Found = {
  rows: PracticeRow[];
  /** Before pathways and outcomes were selected: these can be. */
  offered: PracticeRow[];
};

/** The practice's cases, whoever has sent them, the latest first. */
export function searchPractice(
  state: State,
  practice: Organisation,
  list: PracticeInboxList,
  filter: Partial<PracticeInboxFilter>,
): Found {
  const offered = rowsIn(state, practice, list)
    .filter((row) => isSelected(row, filter) && isAmong(filter.types, typeIn(list, row)))
    .sort((a, b) => b.since - a.since);
  const rows = offered.filter(
    ({ consultation: { choice }, outcome }) =>
      isAmongOrWithout(filter.pathways, choice?.pathway?.id) && isAmongOrWithout(filter.outcomes, outcome?.id),
  );
  return { rows, offered };
}

export function rowsIn(state: State, practice: Organisation, list: PracticeInboxList): PracticeRow[] {
  const { cases } = state;
  return (list === "deleted" ? cases.deleted : cases.list())
    .filter(({ patient, type }) => patient.practice.id === practice.id && type !== "HISTORICAL")
    .flatMap((consultation) => rowOf(state, list, consultation) ?? []);
}

/** None if it is not in the list. */
export function rowOf(state: State, list: PracticeInboxList, consultation: Case): PracticeRow | undefined {
  const since = LISTS[list](state, consultation);
  const last = consultation.exchange.reports.at(-1);
  if (since === undefined) return undefined;
  return { consultation, since, outcome: last?.outcome ?? (last?.redirection && REDIRECT) };
}

/** Since when a case is in each list, if it is. */
const LISTS: Record<PracticeInboxList, (state: State, consultation: Case) => number | undefined> = {
  inbox: (_, consultation) => (isAnswered(consultation) ? consultation.exchange.reports.at(-1)?.entry.at : undefined),
  awaiting: (state, consultation) =>
    isSent(consultation) && !isAnswered(consultation) ? submittedAt(state, consultation) : undefined,
  /** Nobody misses a draft that its referrer has thrown away. */
  deleted: ({ journal }, consultation) => journal.timeOf("delete_case", consultation),
};

/** When the practice has sent it, or asked what still waits for its answer, wherever specialists pass it on to. */
export function submittedAt(state: State, consultation: Case): number {
  const { openQuestion, questions } = consultation.exchange;
  const asked = openQuestion && questions.findLast(({ kind }) => kind !== "redirect");
  if (asked?.kind === "question") return asked.entry.at;
  return sentAt(state, consultation);
}

/** By a service: what a patient has answered still awaits one. */
const isAnswered = ({ stageForReferrer, exchange }: Case) =>
  stageForReferrer === "completed" && exchange.report !== undefined;

function isSelected({ consultation, since }: PracticeRow, filter: Partial<PracticeInboxFilter>): boolean {
  const { searchKey, from, to, clinicians, services, syncedStatus } = filter;
  return (
    isFound(consultation, searchKey ?? "") &&
    isWithin(since, from, to) &&
    isAmong(clinicians, consultation.requester.id) &&
    isAmongOrWithout(services, consultation.choice?.service.id) &&
    // At first neither of the two is ticked.
    (!syncedStatus?.length || isAmong(syncedStatus, isSynced(consultation) ? "Synced" : "NotSynced"))
  );
}

/** In one of the GP systems, and no other waits for its release. */
function isSynced({ gpSystems, exchange }: Case): boolean {
  const releases = gpSystems.flatMap((system) => exchange.releaseTo(system) ?? []);
  return releases.some(({ syncStatus }) => syncStatus === "Synced") && releases.every(({ isApproved }) => isApproved);
}

/** Of a deleted case its bare type is all that is told. */
function typeIn(list: PracticeInboxList, { consultation }: PracticeRow): string {
  if (list !== "deleted") return kindOf(consultation);
  return consultation.type === "TEXT" ? "DEVEDUDE" : consultation.type;
}

/** The number that was searched for is that of a deleted case. */
export function deletedCaseIn(state: State, practice: Organisation, searchKey: string): Case | undefined {
  const deleted = rowsIn(state, practice, "deleted").map(({ consultation }) => consultation);
  return deleted.find(({ id }) => String(id) === searchKey.trim());
}
