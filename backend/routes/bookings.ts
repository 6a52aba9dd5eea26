import type { FastifyInstance } from "fastify";
import { texts } from "../fields";
import { describeBooking } from "../state/bookingEntry";
import { isOwn } from "../state/caseAccess";
import { deskOf, listBookings } from "../state/caseLists";
import { announce } from "../state/caseNews";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";

const SOON = 15 * 60_000;

export function bookingRoutes(app: FastifyInstance, state: State): void {
  // The client reads nothing of the answer: a slot that is due comes to its notice by the push.
  app.get("/consultation/currentBooking", ({ session: { person } }) => {
    const [next] = listBookings(state, person, deskOf(state, person), true);
    const isDue = next && next.from - Date.now() < SOON && next.to > Date.now();
    if (!isDue) return {};
    state.topics.push(person.id, { type: "bookingInform" });
    return describeBooking(state, person, next);
  });

  app.post("/consultation/cancelBooking", ({ session: { person }, body }) => {
    const booking = state.bookings.withId(Number(texts(body, "id").id));
    if (!booking) return { success: false, message: "The booking does not exist any more." };
    const { consultation, specialist, from } = booking;
    if (!isOwn(person, consultation) && person !== specialist)
      throw new Refusal(403, "This is somebody else's booking.");
    if (from <= Date.now()) return { success: false, message: "The booking has already started." };
    state.bookings.remove(booking);
    state.cases.remove(consultation);
    announce(state, consultation);
    return { success: true };
  });
}
