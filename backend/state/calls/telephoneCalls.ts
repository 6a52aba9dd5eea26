import type { Case } from "../cases/Case";
import { tellOfMissedCall } from "../cases/caseMails";
import { announce } from "../cases/caseNews";
import { caseSteps, hangUp } from "../cases/caseSteps";
import type { Person } from "../people/people";
import type { State } from "../State";
import { specialistsOnCall } from "../services/onCall";
import { bookedWithPin, followBookings, moveBy } from "./bookedCalls";
import { isInCall } from "./rungSpecialists";

const MINUTE = 60_000;

/** The case that the PIN was given out for begins to ring; or its specialist calls back. */
export function keyPin(state: State, keyed: string, ownCase?: Case["id"]): Case | undefined {
  const pin = state.telephone.redeemPin(keyed, ownCase);
  const consultation = pin ? state.cases.withId(pin.caseId) : bookedWithPin(state, keyed);
  if (!consultation || (pin && pin.holder !== consultation.specialist)) return undefined;
  const { requester, specialist, booked } = consultation;
  const isRinging =
    specialist && !booked
      ? caseSteps.dial({ state, person: specialist, consultation })
      : caseSteps.call({ state, person: requester, consultation }, false);
  const { ring } = consultation.calls;
  if (isRinging && ring && (!specialist || booked)) ring.isFromTelephone = ownCase === undefined;
  // They may all have gone off call since the PIN was given out: nobody is to wait for them.
  if (consultation.isRinging && ring?.rung.length === 0) leaveCall(state, consultation);
  return isRinging ? consultation : undefined;
}

/** One of the service's specialists picks up, or calls back; of a further call whoever is rung. */
export function takeCall(state: State, consultation: Case): boolean {
  return moveFollowUp(state, consultation, "pickUp") || answerCall(state, consultation);
}

function answerCall(state: State, consultation: Case): boolean {
  const { requester, specialist, choice, calls } = consultation;
  const isRung = (each: Person) => !calls.ring?.isToCome(each) && !calls.ring?.missed.has(each);
  const isFree = (each: Person) => each.id !== requester.id && !isInCall(state, each) && isRung(each);
  const person = specialist ?? specialistsOnCall(state, choice).find(isFree);
  if (consultation.stage !== "live" || !person) return false;
  const situation = { state, person, consultation };
  const isTaken = consultation.isToBeDialled || caseSteps.claim(situation);
  return isTaken && (!consultation.callback || caseSteps.dial(situation));
}

/** Whoever is rung first answers without taking the call, or their answerphone does. */
export function missCall({ isRinging, calls: { ring } }: Case, outcome: "Rejected" | "AnswerPhone"): boolean {
  const rung = isRinging ? ring?.rung.find(({ person }) => !ring.missed.has(person)) : undefined;
  if (rung) ring?.missed.set(rung.person, outcome);
  return rung !== undefined;
}

/** Whoever has left the practice meanwhile hangs up, too. */
export function endCall(state: State, consultation: Case): boolean {
  if (moveFollowUp(state, consultation, "end")) return true;
  const { requester } = consultation;
  const isOver = hangUp({ state, person: requester, consultation });
  if (isOver) announce(state, consultation, { by: requester, wasSent: true });
  return isOver;
}

export function leaveCall(state: State, consultation: Case): boolean {
  if (moveFollowUp(state, consultation, "leave")) return true;
  const isLeft = consultation.calls.leave();
  if (isLeft) announce(state, consultation, { wasSent: true });
  return isLeft;
}

function moveFollowUp(state: State, consultation: Case, step: "pickUp" | "leave" | "end"): boolean {
  const isMoved = consultation.calls.moveFollowUp(step);
  if (isMoved) announce(state, consultation);
  return isMoved;
}

/** As if the case had been called, given its PIN, or booked for, so much earlier. */
export function ageCall(state: State, consultation: Case, minutes: number): boolean {
  if (!(minutes > 0)) return false;
  state.journal.age(consultation, minutes * MINUTE);
  const booking = state.bookings.of(consultation);
  if (booking) moveBy(booking, -minutes * MINUTE);
  announce(state, consultation);
  endOverdueCallbacks(state);
  followBookings(state);
  return true;
}

/** Whoever waits for a call reads how many could take it. */
export function followSpecialistsOnCall(state: State): void {
  for (const { id, type, isRinging, choice, requester, calls } of state.cases.list()) {
    if (type !== "CALL" || !isRinging || !calls.ring) continue;
    const { onCall: told } = calls.ring;
    const now = specialistsOnCall(state, choice).length;
    calls.ring.onCall = now;
    if (told !== undefined && told !== now) state.topics.push(requester.id, { type: "call", id });
  }
}

export function endOverdueCallbacks(state: State): void {
  for (const each of state.cases.list()) {
    const { specialist: formerHolder } = each;
    if (!each.calls.expireCallback()) continue;
    tellOfMissedCall(state, each);
    announce(state, each, { wasSent: true, formerHolder });
  }
}
