import { attempt, reasonOf } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import type { Id } from "../../../common/records/people/UserRecord";
import { reloadPage } from "../../../common/utils/pages/openPage";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { MessageListActions } from ".";

/** The referrer's booked calls, video calls and Live Chats. */
export const bookingHandlers = {
  /** Tells whether it was done. */
  async CancelBooking(context: HandlerContext, { id }: { id: Id }): Promise<boolean> {
    const { RefreshMessages } = MessageListActions.Actions;
    context.dispatchMe();
    const answer = await attempt(
      context,
      () => http.post<{ success: boolean }>("/consultation/cancelBooking", { id }),
      reasonOf,
    );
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
    await updateHistory(path`/cases/${id}#/`);
    reloadPage();
  },
};
