/*
 * Cancels, lists and opens the referrer's bookings. A cancellation whose answer is lost is checked
 * against the list of bookings, and counts as done if the booking is no longer in it. What is
 * shown is loaded again only after a success.
 */
import { attempt, reasonOf } from "../../../common/actions/attempt";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { reloadPage } from "../../../common/utils/pages/openPage";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { MessageListActions } from ".";
import { fetchMessages } from "./fetchMessages";

/**
 * Size of the first request only, as fetchMessages asks for the remaining bookings itself. With
 * 250 bookings, the second request starts at offset 100 and takes 150.
 */
const PAGE = 100;

/** The referrer's booked calls, video calls and Live Chats. */
export const bookingHandlers = {
  /** Tells whether it was done. */
  async CancelBooking(context: HandlerContext, { id }: { id: Id }): Promise<boolean> {
    const { RefreshMessages } = MessageListActions.Actions;
    context.dispatchMe();
    const send = () => http.post<{ success: boolean }>("/consultation/cancelBooking", { id });
    // The list is consulted for a lost answer only. A refusal is passed on with the server's
    // reason, even where the booking is gone.
    const look = ifLost(() => isGone(context, id));
    const answer = await attempt(context, () => pastFailure(send, look), reasonOf);
    if (!answer) return false;
    // First the signature's dialog: as it closes, it takes the focus with it.
    await context.dispatch(UserActions.Actions.CloseElectronicSign());
    await context.dispatch(UIActions.Actions.ShowAlert("The booking has been canceled"));
    await context.dispatch(RefreshMessages());
    return true;
  },

  async ViewMyBookings(context: HandlerContext, { date }: { date: string }): Promise<void> {
    const { FetchMessages, FilterMessageList } = MessageListActions.Actions;
    context.dispatchMe();
    await context.dispatch(FetchMessages({ period: "bookings" }));
    context.dispatch(FilterMessageList({ date }));
  },

  async OpenBooking({ dispatchMe, updateHistory }: HandlerContext, { id }: { id: Id }): Promise<void> {
    dispatchMe();
    // The address has to change before the reload, since the reload loads whatever address is
    // current.
    await updateHistory(path`/cases/${id}#/`);
    reloadPage();
  },
};

/**
 * Looks through the bookings of the current app id. An empty list means gone, but a request that
 * fails rejects, so it is never taken for a cancelled booking.
 */
async function isGone({ currentState }: Pick<HandlerContext, "currentState">, id: Id): Promise<boolean> {
  const { cases } = await fetchMessages("bookings", 0, PAGE, { appId: currentState().get("ui").get("appId") });
  return !cases.some((booking) => isSameId(booking.id, id));
}
