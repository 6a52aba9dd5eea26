/*
 * Carries the case being built through placing a call at once or booking one for later.
 * CreatedCall and CreatedCallBooking share takeCreated, which settles whose case it is and then
 * keeps the server's call as pendingCall; of the two, just CreatedCall also moves the step. The
 * other reactions merge what the referrer chose into newCall, or make room for a booked call that
 * is now to be made.
 */
import type { NewCall } from "../../../common/records/cases/NewCall";
import { patch, persist } from "../../../common/utils/store/persistent";
import { withoutNulls } from "../../../common/utils/store/withoutNulls";
import type { CreatedCase } from "../../actions/LiveCallActions/creation";
import type { LiveCallSlice } from "./LiveCallState";
import { build, type LiveCallReactions, numberIn, takePatient } from "./newCall";

/** The case may be another patient's than the one being built: a booked one that is due now. */
function takeCreated(state: LiveCallSlice, created: CreatedCase): LiveCallSlice {
  const nhsNumber = numberIn(created);
  // Without a number in the created case, the patient at hand stays.
  const taken = nhsNumber ? takePatient(state, nhsNumber) : state;
  // The case has a folder of its own, also where none could be fetched for it beforehand.
  const folder = taken.getIn(["newCall", "folder"]) ? undefined : created.call.folder;
  const told = withoutNulls(created.newCall ?? {});
  // The order of the spreads decides who wins: a folder that was told replaces the call's own,
  // while pendingCall and tryAgain come last and can't be overridden.
  return build(taken, { ...(folder && { folder }), ...told, pendingCall: created.call, tryAgain: false });
}

/** Placing the call, or booking it. */
export const sendingReactions: LiveCallReactions = {
  PreConsultByCallback: (state) => build(state, { step: 6 }),
  CreatedCall: (state, created) => build(takeCreated(state, created), { step: created.call.type === "VIDEO" ? 10 : 4 }),
  TryAgain: (state, nhsNumber) => {
    // Takes the current call out by its id and keeps the rest: with call 70, knownCalls of 70 and
    // 71 becomes one of 71 alone.
    const { [state.getIn(["call", "id"]) ?? ""]: _former, ...knownCalls } = state.get("knownCalls");
    return build(takePatient(patch(state, { livecall: true, call: null, knownCalls }), nhsNumber), { tryAgain: true });
  },

  CreatedCallBooking: takeCreated,
  ConsultByCallBooking: (state, availableSpecialists) => build(state, { step: 7, availableSpecialists }),
  SetCallBooking: (state) => build(state, { type: "CALL" }),
  SetVideoCallBooking: (state) => build(state, { type: "VIDEO" }),
  SelectedBookingTime: (state, bookingDetails) => build(state, { step: 8, bookingDetails }),
  BookingTextConsultation: (state, bookingTextDetails) => build(state, { step: 9, bookingTextDetails }),
  SaveBookingTextConsultation: (state, bookingTextDetails) => build(state, { bookingTextDetails }),
  CompleteTextBookingConsultation: (state, bookingDetails) => build(state, { bookingDetails }),
  LostLiveChatTime: (state) => build(state, { bookingDetails: undefined }),

  MakingBookingCall: (state, booked) =>
    build(takePatient(state.set("livecall", true).set("call", null), booked.nhsNumber), booked),
  // newCall is replaced as a whole, not merged, so nothing of the booked call lingers in the
  // wizard.
  BackToBookingCalls: (state) =>
    state
      .set("livecall", false)
      .set("newCall", persist<NewCall>({ step: 1, signpostOutcomeId: null, folder: null, mode: 1 })),
};
