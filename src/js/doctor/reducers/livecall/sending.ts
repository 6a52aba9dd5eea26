import type { NewCall } from "../../../common/records/NewCall";
import { persist } from "../../../common/utils/persistent";
import { build, type LiveCallReactions, takePatient } from "./newCall";

/** Placing the call, or booking it. */
export const sendingReactions: LiveCallReactions = {
  PreConsultByCallback: (state) => build(state, { step: 6 }),
  CreatedCall: (state, { call, newCall }) =>
    build(state, { ...newCall, step: call.type === "VIDEO" ? 10 : 4, pendingCall: call, tryAgain: false }),
  TryAgain: (state, nhsNumber) =>
    build(takePatient(state.set("livecall", true).set("call", null), nhsNumber), { tryAgain: true }),

  CreatedCallBooking: (state, { call, newCall }) => build(state, { ...newCall, pendingCall: call, tryAgain: false }),
  ConsultByCallBooking: (state, availableSpecialists) => build(state, { step: 7, availableSpecialists }),
  SetCallBooking: (state) => build(state, { type: "CALL" }),
  SetVideoCallBooking: (state) => build(state, { type: "VIDEO" }),
  SelectedBookingTime: (state, bookingDetails) => build(state, { step: 8, bookingDetails }),
  BookingTextConsultation: (state, bookingTextDetails) => build(state, { step: 9, bookingTextDetails }),
  SaveBookingTextConsultation: (state, bookingTextDetails) => build(state, { bookingTextDetails }),
  CompleteTextBookingConsultation: (state, bookingDetails) => build(state, { bookingDetails }),

  MakingBookingCall: (state, booked) => {
    // The booked case itself has arrived already.
    const taken = takePatient(state, booked.nhsNumber, ["pendingCall"]);
    return build(taken.set("livecall", true).set("call", null), booked);
  },
  BackToBookingCalls: (state) =>
    state
      .set("livecall", false)
      .set("newCall", persist<NewCall>({ step: 1, signpostOutcomeId: null, folder: null, mode: 1 })),
};
