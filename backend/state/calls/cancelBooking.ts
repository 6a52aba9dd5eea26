import { isReferrerOf, isSpecialistOf } from "../cases/caseAccess";
import { removeCase } from "../cases/caseDeletion";
import { announce } from "../cases/caseNews";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Booking } from "./bookings";

/** A call takes its case along; what was written for a Live Chat stays. Returns what stands in the way, or nothing. */
export function cancelBooking(state: State, person: Person, id: number): string | undefined {
  const booking = state.bookings.withId(id);
  if (!booking) return "The booking does not exist any more.";
  const { consultation, specialist, from } = booking;
  const isSpecialists = isSpecialistOf(state, person, { specialist, choice: consultation.choice });
  if (!isSpecialists && !isReferrerOf(state, person, consultation)) {
    throw new Refusal(403, "This is somebody else's booking.");
  }
  const isChat = consultation.type === "TEXT";
  // The two may have talked before its time.
  const hasBegun = from <= Date.now() || (!isChat && consultation.stage !== "booked");
  if (hasBegun) return "The booking has already started.";
  if (isChat) cancelChat(state, person, booking);
  else removeCase(state, consultation);
  announce(state, consultation, { by: person, command: "deleteCase", wasSent: true, formerHolder: specialist });
  return undefined;
}

/** Unless its specialist has begun to answer, it is free again: its referrer could not retract it otherwise. */
function cancelChat(state: State, by: Person, booking: Booking): void {
  const { specialist, consultation } = booking;
  const { report, isBegun } = consultation.exchange;
  state.bookings.remove(booking);
  if (consultation.specialist === specialist && !report && !isBegun) consultation.takeBack(by);
}
