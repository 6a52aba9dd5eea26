import { reportFailure } from "../../common/actions/attempt";
import { StatsActions } from "../../common/actions/StatsActions";
import { buildActions, type HandlerContext } from "../../common/utils/buildActions";
import { openLiveChannel, userTopic } from "../../common/utils/liveChannel";
import type { DoctorState } from "../store";
import { pushMessages } from "../utils/pushMessages";
import { LiveCallActions } from "./LiveCallActions";
import { MessageListActions } from "./MessageListActions";
import { showSidebar } from "./showSidebar";

/** What the referrer application needs once it knows who is signed in. */
export const BootstrapActions = buildActions({
  async Bootstrapped(context: HandlerContext): Promise<void> {
    const { currentState, dispatch, dispatchMe } = context;
    const { CurrentBooking } = StatsActions.Actions;
    const userId = currentState().getIn(["user", "id"]);
    try {
      showSidebar(context);
      if (userId) await openLiveChannel(dispatch, userTopic(userId, pushMessages(dispatch)));
      await dispatch(CurrentBooking());
      dispatchMe();
    } catch (error) {
      reportFailure(error);
    }
  },

  /** The live case, which may take the screen; then the counters, which a case list on the screen brings along. */
  async CatchUp({ currentState, dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { FilterMessageList, RefreshMessages } = MessageListActions.Actions;
    const { RefreshLiveCall } = LiveCallActions.Actions;
    const { FetchStats } = StatsActions.Actions;
    dispatchMe();
    await dispatch(RefreshLiveCall({ skipRefreshStats: true }));

    const state = currentState<DoctorState>();
    const filter = state.getIn(["messageList", "filter"]);
    if (state.getIn(["livecall", "livecall"]) || !state.getIn(["messageList", "period"])) {
      await dispatch(FetchStats()).catch(reportFailure);
      return;
    }
    await dispatch(RefreshMessages({ noBusy: true }));
    if (filter) dispatch(FilterMessageList(filter.toObject()));
  },
});
