import dayjs from "dayjs";
import type { Slot } from "../../../src/js/common/records/calls/SpecialistBooking";
import type { Case } from "../cases/Case";
import { tellOfMissedCall } from "../cases/caseMails";
import { announce } from "../cases/caseNews";
import { caseSteps } from "../cases/caseSteps";
import type { Patient } from "../patients/patients";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import { timeOn } from "../services/rota";
import { isFree, isOffered } from "./bookableTimes";
import { type Booking, bookedType, isOver, isSettled, type Reservation } from "./bookings";

const MINUTE = 60_000;
const REMINDER = 5 * MINUTE;

type Wish = Slot & { choice: Choice; specialist: Person; requester: Person; type: string };

/** Nothing when the specialist, or the referrer, is taken by then. */
export function bookCall(state: State, wish: Wish, consultation: Case): Booking | undefined {
  const { specialist, requester } = wish;
  const times = timesOf(state, wish);
  const isMade = times && caseSteps.book({ state, person: requester, consultation }, specialist);
  if (!isMade) return undefined;
  const booking = informed(state, state.bookings.add({ ...times, specialist, consultation }));
  // Their home page lists it, and hears of nothing else before the case is with the service.
  state.topics.push(specialist.id, { type: "message" });
  return booking;
}

/** The case is written next. */
export function reserveChat(state: State, wish: Wish, patient: Patient): Reservation | undefined {
  const { choice, specialist, requester } = wish;
  const times = timesOf(state, wish);
  return times && state.bookings.reserve({ ...times, specialist, requester, patient, choice });
}

function timesOf(state: State, wish: Wish): { from: number; to: number } | undefined {
  const { choice, specialist, requester } = wish;
  const [from, to] = [timeOn(wish.date, wish.from), timeOn(wish.date, wish.to)];
  const isPossible =
    to > from && isOffered(state, specialist, choice, wish) && isFree(state, [specialist, requester], from, to);
  return isPossible ? { from, to } : undefined;
}

function informed(state: State, booking: Booking): Booking {
  for (const { id } of [booking.specialist, booking.consultation.requester]) {
    state.topics.push(id, { type: "bookingInform" });
    state.topics.push(id, { type: "stats" });
  }
  return booking;
}

/** Shortly before its time the referrer gets what opens the call, and both are told. It ends a call that nobody has made. */
export function followBookings(state: State): void {
  for (const booking of state.bookings.list().filter(isSettled)) {
    if (isOver(booking)) endUnmade(state, booking);
    else if (!booking.isReminded && booking.from - Date.now() <= REMINDER) {
      booking.isReminded = true;
      remind(state, booking);
      informed(state, booking);
    }
  }
}

/** Its case stays with the referrer, as after a call that nobody answered. */
function endUnmade(state: State, booking: Booking): void {
  const { consultation, specialist: formerHolder } = booking;
  if (!consultation.calls.lapse()) return;
  state.bookings.remove(booking);
  tellOfMissedCall(state, consultation, booking);
  // As when the case itself is gone: an open list of bookings is fetched again.
  announce(state, consultation, { command: "deleteCase", wasSent: true, formerHolder });
}

function remind({ outbox, telephone }: State, { consultation, specialist, from }: Booking): void {
  const { id, type, pin, requester } = consultation;
  if (bookedType(type) === "TEXT") return;
  const start = `Your ${type === "VIDEO" ? "video call" : "call"} with ${specialist.fullname} about case ${id} begins at ${dayjs(from).format("HH:mm")}.`;
  outbox.send({
    by: "email",
    to: requester.username,
    subject: "Your booking",
    text: `${start} Please ${type === "CALL" ? `dial ${telephone.dialInNumber} then, and enter the PIN ${pin}` : "sign in to Vornalix"}.`,
    code: type === "CALL" ? pin : undefined,
  });
}

/** For those who try it out: it has just begun. */
export function moveToNow(state: State, consultation: Case): boolean {
  const booking = state.bookings.of(consultation);
  if (!booking) return false;
  moveBy(booking, Date.now() - MINUTE - booking.from);
  followBookings(state);
  announce(state, consultation, { wasSent: true });
  return true;
}

export function moveBy(booking: Booking, milliseconds: number): void {
  booking.from += milliseconds;
  booking.to += milliseconds;
}

/** The PIN of a booked call works while its time lasts. */
export function bookedWithPin({ bookings }: State, keyed: string): Case | undefined {
  const isNow = ({ from, to }: Booking) => from - REMINDER <= Date.now() && Date.now() < to;
  return bookings.list().find((each) => each.consultation.pin && keyed.endsWith(each.consultation.pin) && isNow(each))
    ?.consultation;
}
