import { isReferrerOf, isSpecialistOf } from "../cases/caseAccess";
import { removeCase } from "../cases/caseDeletion";
import { announce } from "../cases/caseNews";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";

/** Takes the case away, too. Returns what stands in the way, or nothing. */
export function cancelBooking(state: State, person: Person, id: number): string | undefined {
  const booking = state.bookings.withId(id);
  if (!booking) return "The booking does not exist any more.";
  const { consultation, specialist, from } = booking;
  const isSpecialists = isSpecialistOf(state, person, { specialist, choice: consultation.choice });
  if (!isSpecialists && !isReferrerOf(state, person, consultation)) {
    throw new Refusal(403, "This is somebody else's booking.");
  }
  if (from <= Date.now()) return "The booking has already started.";
  removeCase(state, consultation);
  announce(state, consultation, { by: person, command: "deleteCase", wasSent: true });
  return undefined;
}
