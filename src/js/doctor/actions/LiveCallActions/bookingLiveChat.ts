/*
 * Books a specialist's next online time for a written case and opens the form in which the case is
 * written. The offers are listed first; a chosen one is checked against the pathway, saved, and
 * passed to CompleteTextBookingConsultation. If the form fails to open, the taken slot is kept in
 * a variable of the module and used again when the referrer repeats the choice. A slot lost to
 * someone else leads back to a fresh list.
 */
import { attempt, isToldByThePage } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import type { BookedSlot, LiveChatOffer } from "../../../common/records/calls/SpecialistBooking";
import { isSameId } from "../../../common/reducers/caseRows";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { DoctorState } from "../../store";
import { claimWizard } from "../caseInWizard";
import { demandOffer, ifNoLongerOffered, NoLongerOffered } from "../whileOffered";
import { LiveCallActions } from ".";
import { chosenIds, saveBooking } from "./bookingRequests";
import { builtCase } from "./builtCase";

const NO_OFFERS =
  "Sorry, there no specialists available for bookings at the moment. Please choose the 'Send to any specialists' option instead.";

/** The time is taken, and the form could not be opened yet: it would be refused a second time. */
let unused: { booked: BookedSlot; isSameCase: () => boolean } | null = null;

type LiveChatOffers = { availableSpecialists: LiveChatOffer[] };

/** A Live Chat: the specialist answers a written case at the next time that they are online. */
export const bookingLiveChatHandlers = {
  /** `again`: the offers on the screen have turned out to be old. */
  async BookingTextConsultation(
    context: HandlerContext<LiveChatOffers>,
    request: "textBooking" | { again: true },
  ): Promise<void> {
    const { SaveBookingTextConsultation } = LiveCallActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const isSameCase = claimWizard.join();
    const choice = chosenIds(currentState<DoctorState>());
    const address = "/consultation/availableSpecialistsInNextSlot";
    // The answer is wrapped, so its own success flag is read below: a "no" from the server leads
    // to the alert about missing offers and not to the message for a failed request.
    const answer = await attempt(
      context,
      async () => ({ offers: await http.get<LiveChatOffers & { success: boolean }>(address, choice) }),
      (error) => (isToldByThePage(error) ? undefined : "System Error, please try late"),
    );
    if (!answer || !isSameCase()) return;
    const { success, availableSpecialists } = answer.offers;
    if (success) dispatchMe({ availableSpecialists });
    else {
      dispatch(UIActions.Actions.ShowAlert(NO_OFFERS));
      // On a first request there is no old list to clear. After a lost slot there is, and without
      // this the taken time would stay on offer.
      if (request !== "textBooking") dispatch(SaveBookingTextConsultation({ availableSpecialists: [] }));
    }
    window.scrollTo(0, 0);
  },

  SaveBookingTextConsultation: SimpleAction<LiveChatOffers>(),

  async SubmitBookingTextConsultation(context: HandlerContext, offer: BookedSlot): Promise<void> {
    const { BookingTextConsultation, CompleteTextBookingConsultation, OfferAgain } = LiveCallActions.Actions;
    const { currentState, dispatch } = context;
    const isSameCase = claimWizard.join();
    const state = currentState<DoctorState>();
    const { specialist, date, from, to } = offer;
    const built = builtCase(context);
    // Matches just for the same case and the same slot. The time is already booked, so both the
    // check of the pathway and the save are passed over.
    if (unused?.isSameCase() && isSameSlot(unused.booked, offer)) {
      await dispatch(CompleteTextBookingConsultation(unused.booked));
      return;
    }
    const wish = { specialistId: specialist.id, date, from, to, type: "TEXT", nhsNumber: built.nhsNumber } as const;
    const take = async () => {
      // Checked before saving: if the pathway has closed, this rejects and no time is taken for a
      // case that can't be sent.
      await demandOffer(["textBooking"], built);
      return { booking: await saveBooking(state, wish) };
    };
    // The catch sits inside attempt, so a closed pathway comes back as a value to be handled
    // below, while other errors go on to attempt.
    const answer = await attempt(context, () => take().catch(ifNoLongerOffered));
    // Leaving the wizard during the save ends here: the form is not opened over the next case.
    if (!answer || !isSameCase()) return;
    if (answer instanceof NoLongerOffered) {
      await dispatch(OfferAgain(answer.offer));
      return;
    }
    const { success, consultationBooking } = answer.booking;
    if (success) {
      // The id is undefined when the save's answer was lost but the slot was found to be booked;
      // the form opens all the same.
      await dispatch(CompleteTextBookingConsultation({ ...offer, consultationBookingId: consultationBooking?.id }));
    } else {
      dispatch(UIActions.Actions.ShowAlert("Sorry, the selected time is not available anymore."));
      // Asks with `again`, so that an empty answer clears the old offers too. If the one offer was
      // just taken and none is left, the list goes from one to none.
      await dispatch(BookingTextConsultation({ again: true }));
    }
  },

  /** The case is written next. */
  async CompleteTextBookingConsultation(context: HandlerContext<BookedSlot>, booked: BookedSlot): Promise<void> {
    // Joined before the form is opened, so the kept booking stays tied to the case for which the
    // time was taken.
    const isSameCase = claimWizard.join();
    context.dispatchMe(booked);
    const isOpen = await context.dispatch(LiveCallActions.Actions.ConsultByMail("textBooking"));
    // Once the form is open the booking is used up. Otherwise it is kept, and a later failure for
    // another slot replaces it, as there is room for one.
    unused = isOpen ? null : { booked, isSameCase };
  },

  /** The case goes on as any written one. */
  LostLiveChatTime: SimpleAction(),
};

function isSameSlot(one: BookedSlot, other: BookedSlot): boolean {
  // The end of the slot is not compared: the same specialist, date and start count as the same
  // time.
  return isSameId(one.specialist.id, other.specialist.id) && one.date === other.date && one.from === other.from;
}
