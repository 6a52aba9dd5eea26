/*
 * Answers two requests about consultations booked for a set time: one looks whether the caller's
 * next booking is due, the other cancels a booking by its id. Both act for the person of the
 * session.
 */
import type { FastifyInstance } from "fastify";
import { deskOf } from "../askingPage";
import { texts } from "../fields";
import { describeBooking } from "../state/bookingEntry";
import { isDue } from "../state/bookings";
import { cancelBooking } from "../state/cancelBooking";
import { listBookings } from "../state/caseLists";
import type { State } from "../state/State";

export function bookingRoutes(app: FastifyInstance, state: State): void {
  // The client reads nothing of the answer: a slot that is due comes to its notice by the push.
  app.get("/consultation/currentBooking", (request) => {
    const { person } = request.session;
    const [next] = listBookings(state, person, deskOf(request), true);
    if (!next || !isDue(next)) return {};
    // Sent again with each request for as long as the next booking is due.
    state.topics.push(person.id, { type: "bookingInform" });
    return describeBooking(state, person, next);
  });

  app.post("/consultation/cancelBooking", ({ session: { person }, body }) => {
    const message = cancelBooking(state, person, Number(texts(body, "id").id));
    return message ? { success: false, message } : { success: true };
  });
}
