import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import { ARRIVALS, type Entry } from "../journal";
import { describeClinician } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { describeCase } from "./caseRecord";

const HOUR = 60 * 60_000;
const USUAL_HOURS = 72;

/** The reminders that its holder gets, by the hours for which the case has been theirs. */
const REMINDERS = [
  [72, "expired"],
  [48, "warning"],
  [24, "notice"],
] as const;

/** A case as specialists see it in their lists. */
export function describeForSpecialists(state: State, viewer: Person, shown: Case): CaseListEntry {
  const { exchange, specialist } = shown;
  const { openQuestion, reports } = exchange;
  const posted = postedDate(state, shown);
  const claimed = specialist && lastTimeOf(state, shown, "specialist_claim_case", "assign_case", "redirect_case");
  const lastAuthor = openQuestion?.entry.person ?? reports.at(-1)?.entry.person;
  return {
    ...describeCase(state, viewer, shown),
    postedDate: posted,
    clarificationRequestDate: openQuestion?.entry.at,
    respondBeforeDate: shown.stageAtService === "completed" ? undefined : deadlineOf(state, shown, posted),
    dateSpecialistAssigned: claimed,
    reminder: REMINDERS.find(([hours]) => Date.now() - (claimed ?? Date.now()) >= hours * HOUR)?.[1],
    lastResponder: lastAuthor && describeClinician(state, lastAuthor),
    ifAnswerLastQueston: openQuestion === undefined,
  };
}

/** What its referrer was promised: by the service for written requests alone, and by a booking not before its time. */
function deadlineOf({ bookings }: State, shown: Case, posted: number): number {
  const { type, choice, exchange } = shown;
  const promised = type === "TEXT" && choice?.service.dEvedudeResponseTime;
  const booked = exchange.report ? undefined : bookings.of(shown)?.from;
  return Math.max(posted, booked ?? 0) + (promised || USUAL_HOURS) * HOUR;
}

/** When it reached the shared inbox the last time. */
export function postedDate(state: State, shown: Case): number {
  const arrived = lastTimeOf(state, shown, ...ARRIVALS);
  return Math.max(shown.exchange.openQuestion?.entry.at ?? 0, arrived ?? 0, shown.created);
}

const SUBMISSIONS = ARRIVALS.filter((event) => event !== "redirect_case");

/** By its referrer, wherever specialists have passed it on to since. */
export const sentAt = (state: State, shown: Case): number => lastTimeOf(state, shown, ...SUBMISSIONS) ?? shown.created;

export function lastTimeOf({ journal }: State, shown: Case, ...events: Entry["event"][]): number | undefined {
  const times = events.flatMap((event) => journal.lastTimeOf(event, shown) ?? []);
  return times.length > 0 ? Math.max(...times) : undefined;
}
