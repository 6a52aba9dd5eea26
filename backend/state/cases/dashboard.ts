/*
 * Gathers what a specialist's start page shows: waiting cases, open and finished work, past cases
 * and headline figures. Most lists are narrowed from the shared case listing, while recent claims
 * and past cases are picked straight from all cases. The headline figures build on these lists and
 * leave training out, and the journal tells when a case was taken over.
 */
import type { DashboardHeadline, SharedInboxSort } from "../../../src/js/common/records/cases/DashboardData";
import { isOver } from "../calls/bookings";
import { average, sum } from "../figures/counting";
import type { Entry } from "../journal";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { answersFor, isAtService, isSpecialistOf } from "./caseAccess";
import { callbacksFirst, listBookings, listCases, urgency } from "./caseLists";
import { finishedAt } from "./Exchange";
import { postedDate } from "./specialistRecord";

const MINUTE = 60_000;

/** What left the shared inbox so recently is still shown there. */
const SHOWN_AFTER_CLAIM = 15 * MINUTE;

/**
 * No service ids means all services that the listing covers.
 */
type SharedInbox = { serviceIds: string[]; sortType: SharedInboxSort; descending: boolean };

/** The cases that wait at the specialist's services. */
export function sharedInbox(state: State, person: Person, { serviceIds, sortType, descending }: SharedInbox): Case[] {
  const waiting = listCases(state, person, { ...EVERYTHING, period: "unclaimed", global: true }).filter(
    ({ choice }) => serviceIds.length === 0 || serviceIds.includes(String(choice?.service.id)),
  );
  // The lowest rank comes first, so negated times put the newest on top, while the creation date
  // begins with the oldest.
  const ranks: Record<SharedInboxSort, (each: Case) => number> = {
    latestCase: (each) => -postedDate(state, each),
    dateCreated: ({ created }) => created,
    dateUpdated: ({ updated }) => -updated,
    urgent: urgency,
  };
  const rank = ranks[sortType];
  // Equal ranks are settled by the earlier posted date; a descending list turns this around as
  // well.
  const sorted = waiting.sort((a, b) => rank(a) - rank(b) || postedDate(state, a) - postedDate(state, b));
  // Callbacks are handled after the reversal, which would otherwise undo their placing.
  return callbacksFirst(descending ? sorted.reverse() : sorted);
}

const EVERYTHING = { desk: "specialist", training: true, type: "", global: false } as const;

export const worklist = (state: State, person: Person): Case[] =>
  listCases(state, person, { ...EVERYTHING, period: "outstanding" });

/**
 * A case counts while it has a specialist and its last claim is under 15 minutes old; one never
 * claimed gets time 0 and drops out.
 */
export function recentlyClaimed(state: State, person: Person): Case[] {
  const since = Date.now() - SHOWN_AFTER_CLAIM;
  return state.cases
    .list()
    .filter((each) => each.specialist && answersFor(state, person, each.choice))
    .filter((each) => (state.journal.lastTimeOf("specialist_claim_case", each) ?? 0) > since);
}

/** The latest report first. */
export const completedBy = (state: State, person: Person): Case[] =>
  listCases(state, person, { ...EVERYTHING, period: "completed" });

/**
 * What the specialist looks for again, or any of their services: finished cases, and those that were answered there
 * before another service got them. The latest first.
 */
export function pastCases(state: State, person: Person, { global }: { global: boolean }): Case[] {
  const isTheirs = global ? isAtService : isSpecialistOf;
  // The report's service must differ from the current one. With the global flag a report by anyone
  // counts, otherwise just the person's own, and in both cases the person must answer for that
  // service.
  const hasAnswered = ({ choice: current, exchange }: Case) =>
    exchange.reports.some(
      ({ choice, entry }) =>
        choice.service.id !== current?.service.id &&
        (global || entry.person === person) &&
        answersFor(state, person, choice),
    );
  return state.cases
    .list()
    .filter((each) => (each.stage === "completed" && isTheirs(state, person, each)) || hasAnswered(each))
    .sort((a, b) => b.updated - a.updated);
}

/** How the specialist's work stands, without training. */
export function headlineOf(state: State, person: Person): DashboardHeadline {
  const isReal = ({ training }: Case) => !training;
  const completed = completedBy(state, person).filter(isReal);
  const cases = state.cases.list().filter(isReal);
  // A talk belongs to whoever holds its ending entry.
  const talks = cases.flatMap(({ calls }) => calls.talks.filter(({ ended }) => ended.holder === person));
  // Cases without a measurable delay are dropped rather than counted as 0, which would lower the
  // average.
  const delays = completed.flatMap((each) => timeToReport(state, person, each) ?? []);
  // The rating goes to the holder of the rated answer, whoever has the case now.
  const ratings = cases.flatMap(({ feedback }) =>
    feedback.ratedAnswer?.holder === person ? (feedback.rating ?? []) : [],
  );
  return {
    completedCases: { totalCount: completed.length },
    outstandingCases: { totalCount: worklist(state, person).filter(isReal).length },
    calls: { totalMinutes: Math.round(sum(talks.map(({ begun, ended }) => ended.at - begun.at)) / MINUTE) },
    bookings: { totalCount: listBookings(state, person, "specialist", true).filter((each) => !isOver(each)).length },
    reports: { avgCompletionInMins: Math.round(average(delays) ?? 0) },
    score: { averageRating: average(ratings) ?? 0 },
  };
}

const TAKEOVERS: Entry["event"][] = ["specialist_claim_case", "assign_case", "redirect_case"];

/** In minutes, from when the case became the specialist's until their first report. */
function timeToReport({ journal }: State, person: Person, consultation: Case): number | undefined {
  // Later reports by the same person do not change the delay.
  const report = consultation.exchange.reports.find(({ entry }) => entry.person === person);
  if (!report) return undefined;
  // The last takeover before the report decides: taken at 9:00 and reported at 9:45 gives 45, but
  // if a colleague was the last to get it, there is no figure.
  const taken = journal.of(consultation).findLast(({ id, event }) => id < report.entry.id && TAKEOVERS.includes(event));
  // An addendum to a colleague's report was never claimed.
  return taken?.holder === person ? (finishedAt(report) - taken.at) / MINUTE : undefined;
}
