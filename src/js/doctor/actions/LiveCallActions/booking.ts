/*
 * Books a specialist's time for a call or video call, and later opens the booked call in the
 * wizard. Booking runs in two stages: the case is created and the specialists for it are listed,
 * then a chosen slot is saved for that case. Opening a booked call empties the wizard and fills it
 * from the server's record. Since the referrer can move on during a request, the handlers take a
 * claim on the wizard first and check it before they write to it.
 */
import { attempt, notCompleted } from "../../../common/actions/attempt";
import { Finding } from "../../../common/actions/Finding";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { BookableSpecialist, BookedSlot, BookedTime, Slot } from "../../../common/records/calls/SpecialistBooking";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { Refusal } from "../../../common/utils/server/mustSucceed";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { withoutNulls } from "../../../common/utils/store/withoutNulls";
import type { DoctorState } from "../../store";
import { claimWizard } from "../caseInWizard";
import { saveBehind } from "../draftSaving";
import { showSidebar } from "../showSidebar";
import { LiveCallActions } from ".";
import { chosenIds, fetchBookedTimes, saveBooking } from "./bookingRequests";
import { holdBuiltCase } from "./builtCase";
import type { CreatedCase } from "./creation";

const NO_SPECIALISTS = "Sorry, there no specialists available for bookings at the moment.";
const BOOKING_GONE = "Sorry the booking does not exist, it could be canceled.";

export type SavedBooking = Pick<BookedSlot, "patientFolderId" | "consultationId" | "nhsNumber">;

/** The specialist, or the referrer, has something else at that time. */
class Occupied extends Finding {
  /**
   * Lets a caller tell a taken slot from a failed request, which has no such type.
   */
  readonly type = "occupied";

  constructor() {
    super("Time Booking failure. Specialist has been booked by others or you have another booking at this time.");
  }
}

/** Booking a specialist for a call or a video call, and starting it when it is due. */
export const bookingHandlers = {
  /** The case comes first, its time is chosen next. */
  async ConsultByCallBooking(context: HandlerContext<BookableSpecialist[]>, isVideo: boolean): Promise<void> {
    const { CreateCallBooking, PrepareFiles, SetCallBooking, SetVideoCallBooking } = LiveCallActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    // Joins the case in the wizard instead of claiming it anew, so work already under way for the
    // same case stays valid.
    const isSameCase = claimWizard.join();
    const latest = holdBuiltCase(context);
    // Read before the first wait, so the specialists are asked for with the choice made when the
    // button was pressed.
    const choice = chosenIds(currentState<DoctorState>());
    await dispatch(PrepareFiles());
    // Nothing is built if the case is no longer the one in hand after the files were prepared; no
    // booking is created then.
    const built = latest();
    if (!built) return;
    const type = isVideo ? "VIDEO" : "CALL";
    const isCreated = await dispatch(CreateCallBooking({ ...built, callback: false, type }));
    if (!isCreated) return;
    const answer = await attempt(
      context,
      // The server knows the list by this name.
      () =>
        http.get<{ availableSpeciallists: BookableSpecialist[] }>("/consultation/availableSpecialistsForBook", choice),
      (error) => (error instanceof Refusal ? NO_SPECIALISTS : notCompleted(error)),
    );
    if (!answer || !isSameCase()) return;
    // The list goes into the store before the step changes, so the page that offers the times
    // finds its specialists there.
    dispatchMe(answer.availableSpeciallists);
    dispatch(isVideo ? SetVideoCallBooking() : SetCallBooking());
  },

  SetCallBooking({ dispatchMe }: HandlerContext): void {
    dispatchMe();
    window.scrollTo(0, 0);
  },

  SetVideoCallBooking({ dispatchMe }: HandlerContext): void {
    dispatchMe();
    window.scrollTo(0, 0);
  },

  /** Whoever asks says what a failure means. */
  SpecialistBookedTimeInParticularDate(
    context: HandlerContext,
    day: { specialistId: Id; date: string },
  ): Promise<BookedTime[]> {
    return whileBusy(context, () => fetchBookedTimes(day));
  },

  /** Likewise. */
  async SaveSpecialistBookedTime(
    context: HandlerContext,
    slot: Slot & { specialistId: Id; type: "CALL" | "VIDEO" },
  ): Promise<SavedBooking> {
    const { GetPreviousConsultations, GetShareFolder } = LiveCallActions.Actions;
    const state = context.currentState<DoctorState>();
    const newCall = state.getIn(["livecall", "newCall"]);
    const isSameCase = claimWizard.join();
    // Taken from the wizard before the request, as it may hold another case by the time the answer
    // comes.
    const wish = {
      ...slot,
      id: newCall.getIn(["pendingCall", "id"]),
      nhsNumber: newCall.getIn(["patient", "nhsNumber"]),
    };
    const { success, consultationBooking } = await whileBusy(context, () => saveBooking(state, wish));
    // Thrown to the caller, not shown here. A request that fails rejects with its own error
    // instead, so the two can be told apart.
    if (!success) throw new Occupied();
    const { id, folder, patient } = consultationBooking?.consultation ?? {};
    // A booking can succeed without its record, when the answer was lost and the slot was found
    // among the booked times. The ids known before the request stand in for it then.
    const saved: SavedBooking = consultationBooking
      ? { patientFolderId: folder?.id, consultationId: id, nhsNumber: patient?.nhsNumber }
      : {
          patientFolderId: newCall.getIn(["folder", "id"]),
          consultationId: wish.id,
          nhsNumber: wish.nhsNumber ?? undefined,
        };
    const { patientFolderId, consultationId } = saved;
    // The booking stands either way and is returned below; just the folder and the earlier
    // consultations are left out when the wizard has moved on, as they would land in another case.
    if (isSameCase()) {
      if (patientFolderId) context.dispatch(GetShareFolder(patientFolderId));
      if (consultationId) context.dispatch(GetPreviousConsultations(consultationId));
    }
    return saved;
  },

  SelectedBookingTime: SimpleAction<BookedSlot>(),

  /** The services come last: they are asked for the patient whom the wizard holds. */
  async MakingBookingCall(
    context: HandlerContext<Partial<NewCall> & { nhsNumber: string }>,
    { id, videocall }: { id: Id; videocall: boolean; videocallId?: Id },
  ): Promise<void> {
    const { AutoReset, CreatedCall, FetchedHospitals, FetchHospitalSpecialities, GoFirstStep, PrepareFiles } =
      LiveCallActions.Actions;
    const { dispatch, dispatchMe } = context;
    // A claim of its own, not a join: the booked call replaces what the wizard holds, and a second
    // call started meanwhile outdates this one.
    const isLatest = claimWizard();
    const isUntouched = claimMainView();
    const booked = await attempt(
      context,
      () => http.get<CreatedCase>("/consultation/read", { id }),
      (error) => (error instanceof Refusal ? BOOKING_GONE : notCompleted(error)),
    );
    // Up to here the wizard is untouched, so a cancelled booking or a view opened meanwhile leaves
    // the former case as it was.
    if (!booked || !isLatest() || !isUntouched()) return;
    saveBehind();
    // What was gathered for another case, perhaps of the same patient, is not for this one.
    dispatch(GoFirstStep());
    // Joined after the reset, so that the check below concerns the booked case and not the one
    // just cleared.
    const isSameCase = claimWizard.join();

    const { call, newCall } = booked;
    const nhsNumber = call.patient?.nhsNumber ?? "";
    await dispatch(CreatedCall(booked));
    await dispatch(AutoReset());
    // The number is passed along because the wizard gets it only further down, in dispatchMe.
    await dispatch(PrepareFiles(nhsNumber));
    if (!isSameCase()) return;
    // The order of the spreads counts: the server's newCall comes first without its nulls, and the
    // fields of the booked call override it. The folder is added just when there is one, as an
    // undefined key would overwrite the folder already there.
    dispatchMe({
      ...withoutNulls(newCall ?? {}),
      nhsNumber,
      pathwayName: call.pathway,
      providerName: call.hospital,
      isBookingCall: true,
      specialityId: call.departmentId,
      specialityName: call.department,
      department: { name: call.department ?? "" },
      step: videocall ? 10 : 4,
      ...(call.folder && { folder: call.folder }),
    });
    dispatch(UIActions.Actions.DisableBack());
    dispatch(UIActions.Actions.HideSidebar());
    const callback = () => dispatch(FetchedHospitals());
    // The services would normally move the wizard on; noChangeStep keeps it at the step set above,
    // 4 or 10.
    await dispatch(FetchHospitalSpecialities({ noChangeStep: true, callback }));
  },

  /** To the list from which the booked call was started. */
  BackToBookingCalls(context: HandlerContext): void {
    // Outdates whatever is still loading for the call that is being left.
    claimWizard();
    context.dispatchMe();
    showSidebar(context);
  },
};
