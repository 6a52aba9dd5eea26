import type { CaseCounters } from "../../../src/js/common/records/cases/CaseCounters";
import { type Booking, isOver, isSettled } from "../calls/bookings";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { isAtService, isReferrerOf, isSpecialistOf } from "./caseAccess";
import { isUrgent } from "./listFilters";
import { postedDate } from "./specialistRecord";

/** The page that asks: the same person may refer at one and answer at the other. */
export type Desk = "doctor" | "specialist";

const PERIODS = {
  outstanding: (_, stage) => stage === "outstanding",
  unclaimed: ({ isUnclaimed }) => isUnclaimed,
  drafts: (_, stage) => stage === "draft",
  missingOutcomes: ({ feedback }) => feedback.lacksOutcome,
  completed: (_, stage) => stage === "completed",
} satisfies Record<string, (each: Case, stage: Case["stage"]) => boolean>;

export type Period = keyof typeof PERIODS;

export type CaseFilter = {
  desk: Desk;
  period: Period;
  /** Training cases are listed, too. */
  training: boolean;
  /** "AllTypes" and none are every type. */
  type: string;
  /** All cases of the specialist's services, whoever holds them. */
  global: boolean;
};

export function listCases(state: State, person: Person, filter: CaseFilter): Case[] {
  const { desk, period, training, type, global } = filter;
  const isServices = desk === "specialist" && (global || period === "unclaimed");
  const cases = state.cases
    .list()
    .filter((each) => (isServices ? isAtService(state, person, each) : isAt(state, desk, person, each)))
    .filter((each) => PERIODS[period](each, stageAt(desk, each)))
    .filter((each) => (training || !each.training) && (!type || type === "AllTypes" || type === each.type))
    .sort(orderOf(state, filter));
  return desk === "specialist" ? callbacksFirst(cases) : cases;
}

/** The latest on top; in a specialist's worklist what is urgent, then what has waited longest. */
function orderOf(state: State, { desk, period }: CaseFilter): (a: Case, b: Case) => number {
  if (period !== "outstanding") return (a, b) => updatedAt(desk, b) - updatedAt(desk, a);
  if (desk === "doctor") return (a, b) => b.created - a.created;
  return (a, b) => urgency(a) - urgency(b) || postedDate(state, a) - postedDate(state, b);
}

export const urgency = ({ choice }: Case): number => (choice && isUrgent(choice) ? 0 : 1);

/** Their referrers wait by the telephone, and not for long: they are seen in every order. */
export function callbacksFirst(cases: Case[]): Case[] {
  return cases.sort((a, b) => Number(isAwaited(b)) - Number(isAwaited(a)));
}

export function listBookings(state: State, person: Person, desk: Desk, training: boolean): Booking[] {
  return state.bookings.list().filter(({ specialist, consultation }) => {
    const isTheirs =
      desk === "specialist"
        ? isSpecialistOf(state, person, { specialist, choice: consultation.choice })
        : isReferrerOf(state, person, consultation);
    return isTheirs && isSettled({ consultation }) && (training || !consultation.training);
  });
}

type CallWindow = { from?: number; to: number; inProgress: boolean };

/** The calls that were made in this time. */
export function listCalls(state: State, person: Person, desk: Desk, { from = 0, to, inProgress }: CallWindow): Case[] {
  return state.cases
    .list()
    .filter(
      (each) => each.type === "CALL" && isAt(state, desk, person, each) && each.created >= from && each.created <= to,
    )
    .filter(({ stage }) =>
      (inProgress ? ["live", "outstanding"] : ["live", "outstanding", "completed"]).includes(stage),
    )
    .sort((a, b) => b.created - a.created);
}

export function countCases(state: State, person: Person, desk: Desk, training: boolean): CaseCounters {
  const cases = state.cases.list().filter((each) => isAt(state, desk, person, each) && (training || !each.training));
  const count = (isCounted: (each: Case) => boolean) => cases.filter(isCounted).length;
  const isCall = ({ type }: Case) => type === "CALL" || type === "VIDEO";
  return {
    calls: {
      live: count((each) => each.stage === "live" || isTalkingAgain(each)),
      callback: count(({ stage, callback }) => stage === "live" && callback),
      outstanding: count((each) => isCall(each) && stageAt(desk, each) === "outstanding"),
      unread: count((each) => isCall(each) && each.exchange.isUnread),
    },
    messages: {
      outstanding: count((each) => !isCall(each) && stageAt(desk, each) === "outstanding"),
      unread: count((each) => !isCall(each) && each.exchange.isUnread),
      // The list of drafts holds calls, too.
      drafts: count(({ stage }) => stage === "draft"),
      bookings: listBookings(state, person, desk, training).filter(
        (booking) => !isOver(booking) && !booking.consultation.exchange.report,
      ).length,
    },
  };
}

/**
 * The call that this person is in, or else waits for, the newest first; or the one that they have just learnt of, when
 * nobody answered it. A referrer's own call or room goes on beside a specialist's further call.
 */
export function currentCall(state: State, person: Person, desk: Desk, newsOf?: number): Case | undefined {
  const theirs = state.cases.list().filter((each) => isAt(state, desk, person, each));
  if (desk === "specialist") {
    const current = theirs
      .filter(({ calls }) => calls.isUnderway || (calls.followUp && calls.followUp.status !== "COMPLETED"))
      // Of further calls the one that was begun last counts, whichever case is newer.
      .sort((one, other) => (one.calls.followUp?.begun ?? 0) - (other.calls.followUp?.begun ?? 0));
    return current.findLast(isTalking) ?? current.at(-1);
  }
  const current = theirs.filter(({ id, stage, status }) => stage === "live" || (status === "HUNGUP" && id === newsOf));
  const isBusy = current.some(({ calls }) => calls.isUnderway);
  const talking = isBusy ? current.findLast(isTalking) : theirs.find(isTalkingAgain);
  return talking ?? current.findLast((each) => !isAwaited(each)) ?? current.at(-1);
}

const isTalking = (each: Case) => (each.calls.isUnderway && each.specialist !== undefined) || isTalkingAgain(each);

const isTalkingAgain = ({ calls }: Case) => calls.followUp?.status === "CONNECTED";

/** Its referrer does something else until they are called back. */
export const isAwaited = ({ callback, isRinging }: Case) => callback && isRinging;

function isAt(state: State, desk: Desk, person: Person, each: Case): boolean {
  return (desk === "specialist" ? isSpecialistOf : isReferrerOf)(state, person, each);
}

/**
 * Only specialists know of a report that is still on its way, perhaps for weeks: until it is released to e-RS. Referrers
 * see a questionnaire without an answer among what has come when they ceased to wait for it.
 */
const updatedAt = (desk: Desk, { exchange, givenUp, updated }: Case): number =>
  (desk === "specialist" ? exchange.draft?.queued?.at : givenUp) ?? updated;

const stageAt = (desk: Desk, each: Case) => (desk === "specialist" ? each.stageAtService : each.stageForReferrer);
