/*
 * Handles the request shown for a booked case and the start of its video call.
 * MakingVideocallBooking joins the call first and then takes one of two ways: a booking that has a
 * call already is brought to the screen and read again, one without asks the server to create it.
 */
import { attempt, isToldByThePage } from "../../../common/actions/attempt";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { Refusal } from "../../../common/utils/server/mustSucceed";
import { joinCall } from "../../../common/utils/session/pressedCall";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { isOpen } from "../openCase";
import { LiveCallActions } from ".";

type BookedVideo = { id: Id; create?: boolean; isVideocall?: boolean; videocallId?: Id | null };

/** Cases that were booked for a time. */
export const bookingHandlers = {
  /** What the booking asks for is shown over the page. */
  OpenRequest: SimpleAction<Persistent<CaseRecord>>(),
  CloseRequest: SimpleAction(),

  /** The server tells of the new room by a message. */
  async MakingVideocallBooking(context: HandlerContext, { id, create, videocallId }: BookedVideo): Promise<void> {
    // Without the create mark nothing happens, not even the joining of the call.
    if (!create) return;
    joinCall(id);
    if (videocallId) {
      // News of a call that was left doesn't bring it back.
      if (isOpen(context, id)) {
        // The view changes only while the case is open, but the live call is read again in either
        // case.
        claimMainView();
        context.dispatch(UIActions.Actions.SetCurrentView("call"));
      }
      await context.dispatch(LiveCallActions.Actions.RefreshLiveCall({ videocall: true }));
      return;
    }
    await attempt(
      context,
      async () => {
        const answer = await http.post<{ success?: boolean }>("/consultation/createBookingVideocall", { id });
        // A reply without success counts as a failure, too. Thrown as a Refusal, it gets its own
        // wording below.
        if (!answer.success) throw new Refusal({});
      },
      (error) => {
        if (error instanceof Refusal) return "Creating Video call is failure, please try it again.";
        // Returning undefined adds no message for an error that the page tells of itself.
        return isToldByThePage(error)
          ? undefined
          : "Sorry get error from server, can not create current booking Video call.";
      },
    );
  },
};
