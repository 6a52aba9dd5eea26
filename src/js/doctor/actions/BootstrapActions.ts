import { reportFailure } from "../../common/actions/attempt";
import { StatsActions } from "../../common/actions/StatsActions";
import { UIActions } from "../../common/actions/UIActions";
import type { Id } from "../../common/records/UserRecord";
import { buildActions, type HandlerContext } from "../../common/utils/buildActions";
import { openLiveChannel, userTopic } from "../../common/utils/liveChannel";
import { pushMessages } from "../utils/pushMessages";
import { showSidebar } from "./showSidebar";

/** What the referrer application needs once it knows who is signed in. */
export const BootstrapActions = buildActions({
  async Bootstrapped(context: HandlerContext): Promise<void> {
    const { currentState, dispatch, dispatchMe } = context;
    const { NotBusy } = UIActions.Actions;
    const { CurrentBooking } = StatsActions.Actions;
    try {
      dispatch(NotBusy());
      showSidebar(context);
      await setupWebsocket(currentState().getIn(["user", "id"]), dispatch);
      await dispatch(CurrentBooking());
      dispatchMe();
    } catch (error) {
      reportFailure(error);
    } finally {
      dispatch(NotBusy());
    }
  },
});

function setupWebsocket(userId: Id | null | undefined, dispatch: HandlerContext["dispatch"]): Promise<void> {
  return openLiveChannel(dispatch, userTopic(userId, pushMessages(dispatch)));
}
