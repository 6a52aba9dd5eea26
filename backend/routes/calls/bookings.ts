/*
 * Answers the pages on which a referrer books a consultation for a set time: who can be booked and
 * when, saving the booking, reading it back and cancelling it. The handlers keep nothing
 * themselves; they turn texts from the query or body into a choice or a case and hand these to
 * functions that work on the shared state. Offers and saving both go through bookableSpecialists
 * with such a choice, so a specialist who is no longer on offer for it can't be saved either. What
 * can't be had is answered with success false; what isn't the person's business ends in a Refusal.
 */
import type { FastifyInstance } from "fastify";
import type { BookingEntry } from "../../../src/js/common/records/calls/BookingEntry";
import { deskOf } from "../../askingPage";
import { texts } from "../../fields";
import { bookableSpecialists, describeBookable, nextOffer } from "../../state/calls/bookableTimes";
import { bookCall, reserveChat } from "../../state/calls/bookedCalls";
import { describeBooking } from "../../state/calls/bookingEntry";
import { bookedType, isDue } from "../../state/calls/bookings";
import { cancelBooking } from "../../state/calls/cancelBooking";
import { existingCase, isReferrerOf, readableCase } from "../../state/cases/caseAccess";
import { listBookings } from "../../state/cases/caseLists";
import { choiceIn, patientOf } from "../../state/cases/newCase";
import { describeOwnCall } from "../../state/cases/previousCases";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { minuteAt, timeOn } from "../../state/services/rota";

export function bookingRoutes(app: FastifyInstance, state: State): void {
  // The client reads nothing of the answer: a slot that is due comes to its notice by the push.
  app.get("/consultation/currentBooking", (request) => {
    const { person } = request.session;
    const [next] = listBookings(state, person, deskOf(request), true);
    // No booking and one that isn't due yet get the same empty answer, and nothing is pushed.
    // While a booking is due, each request pushes anew, as nothing here remembers the last one.
    if (!next || !isDue(next)) return {};
    state.topics.push(person.id, { type: "bookingInform" });
    return describeBooking(state, person, next);
  });

  app.get("/consultation/availableSpecialistsForBook", ({ query }) => {
    const choice = choiceIn(state, query);
    const found = bookableSpecialists(state, choice).map((person) => describeBookable(state, person, choice));
    // The client knows the list by this name.
    return { success: found.length > 0, availableSpeciallists: found };
  });

  app.get("/consultation/availableSpecialistsInNextSlot", ({ session: { person }, query }) => {
    const choice = choiceIn(state, query);
    // A specialist without an offer becomes an empty array, which flatMap drops, so success tells
    // whether anybody has a time.
    const offers = bookableSpecialists(state, choice).flatMap((each) => nextOffer(state, each, person, choice) ?? []);
    return { success: offers.length > 0, availableSpecialists: offers };
  });

  app.get("/consultation/allSpecialistBookedTimesInParticularDate", ({ session: { person }, query }) => {
    const { specialistId, date } = texts(query, "specialistId", "date");
    const specialist = state.people.withId(Number(specialistId));
    if (!specialist) return { success: false };
    // The day is half-open: a booking that starts at its first midnight counts, one that starts at
    // the next midnight belongs to the day after.
    const [day, nextDay] = [timeOn(date, 0), timeOn(date, 24 * 60)];
    const bookedTimes = state.bookings
      .timesOf(specialist)
      .filter(({ from }) => from >= day && from < nextDay)
      .map(({ from, to, requester }) => {
        const bookingFrom = minuteAt(from);
        // The length comes from the timestamps in milliseconds and is added to the start:
        // 1,200,000 ms are 20 minutes, so a start of 600 ends at 620.
        const bookingTo = bookingFrom + Math.round((to - from) / 60_000);
        return { bookingFrom, bookingTo, myBooking: requester.id === person.id };
      });
    return { success: true, bookedTimes };
  });

  app.post("/consultation/saveSpecialistBookingTimesInParticularDate", ({ session: { person: requester }, body }) => {
    const { id, type, date, from, to, specialistId, practiceId, nhsNumber } = texts(
      body,
      ...(["id", "type", "date", "from", "to", "specialistId", "practiceId", "nhsNumber"] as const),
    );
    const choice = choiceIn(state, body);
    // Ids are numbers in the state and texts in the body, hence the comparison as texts.
    const specialist = bookableSpecialists(state, choice).find((each) => String(each.id) === specialistId);
    if (!specialist) return { success: false };
    const wish = { choice, specialist, requester, type, date, from: Number(from), to: Number(to) };
    // A chat is reserved for a patient, found by practice and NHS number, and answers with the
    // reservation's id; a call is booked on a case that exists already, found by id.
    if (bookedType(type) === "TEXT") {
      const reservation = reserveChat(state, wish, patientOf(state, requester, practiceId, nhsNumber));
      return reservation ? { success: true, consultationBooking: { id: reservation.id, type } } : { success: false };
    }
    const booking = bookCall(state, wish, readableCase(state, requester, id));
    return booking
      ? { success: true, consultationBooking: describeBooking(state, requester, booking) }
      : { success: false };
  });

  /** As the wizard goes on with it: a call with all that it takes to dial, for those who have it in their bookings. */
  app.get("/consultation/read", ({ session: { person }, query }) => {
    const consultation = state.cases.withId(Number(texts(query, "id").id));
    if (!consultation) return { success: false };
    // This has to come before the token is issued, since whoever holds the token can open a line
    // to the case.
    if (!isReferrerOf(state, person, consultation)) throw new Refusal(403, "This booking belongs to others.");
    const newCall = { nhsNumber: consultation.patient.nhsNumber };
    const call = {
      ...describeOwnCall(state, person, consultation),
      twilioToken: state.telephone.issueToken(consultation.id),
    };
    return { success: true, call, newCall };
  });

  /** The referrer's alone, and the assistant's who acts for them. */
  app.get("/consultation/readBooking/:id", ({ session: { person }, params }): BookingEntry => {
    const consultation = existingCase(state, texts(params, "id").id);
    if (!isReferrerOf(state, person, consultation)) throw new Refusal(403, "This booking belongs to others.");
    // Looked up after the check above, so a stranger gets 403 whether or not the case has a
    // booking.
    const booking = state.bookings.of(consultation);
    if (!booking) throw new Refusal(404, "This case has no booking.");
    return describeBooking(state, person, booking);
  });

  app.post("/consultation/cancelBooking", ({ session: { person }, body }) => {
    // A message means that nothing was cancelled, and says why.
    const message = cancelBooking(state, person, Number(texts(body, "id").id));
    return message ? { success: false, message } : { success: true };
  });
}
