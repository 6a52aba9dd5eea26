import { reportFailure } from "../../common/actions/attempt";
import { StatsActions } from "../../common/actions/StatsActions";
import { UIActions } from "../../common/actions/UIActions";
import { buildActions, type HandlerContext } from "../../common/utils/buildActions";
import { isApp } from "../../common/utils/device";
import { openLiveChannel, userTopic } from "../../common/utils/liveChannel";
import { pushMessages, sharedInboxTopics } from "../utils/pushMessages";
import { holdOpenText } from "./draftSaving";
import { LiveCallActions } from "./LiveCallActions";
import { refreshLists } from "./refreshLists";

const LIVE_CASE_DELAY = 500;

let heedsPhone = false;

/** What the specialist application needs once it knows who is signed in. */
export const BootstrapActions = buildActions({
  async Bootstrapped(context: HandlerContext): Promise<void> {
    const { currentState, dispatch, dispatchMe } = context;
    const { RefreshLiveCall } = LiveCallActions.Actions;
    const user = currentState().get("user");
    const userId = user.get("id");
    if (isApp()) heedPhone(context);
    if (!userId) return;

    const serviceIds = (user.get("hospitalDepartments") ?? []).map((service) => service.get("id"));
    await openLiveChannel(dispatch, {
      ...userTopic(userId, pushMessages(context)),
      ...sharedInboxTopics(context, userId, serviceIds),
    });
    holdOpenText(context);
    await dispatch(StatsActions.Actions.CurrentBooking()).catch(reportFailure);
    dispatchMe();
    setTimeout(() => dispatch(RefreshLiveCall()), LIVE_CASE_DELAY);
  },

  async CatchUp(context: HandlerContext): Promise<void> {
    context.dispatchMe();
    await context.dispatch(LiveCallActions.Actions.RefreshLiveCall());
    await refreshLists(context);
  },
});

/** The phone tells when the application goes to the background and comes back. */
function heedPhone({ dispatch }: Pick<HandlerContext, "dispatch">): void {
  const { WindowBlurred, WindowFocused } = UIActions.Actions;
  if (heedsPhone) return;
  heedsPhone = true;
  document.addEventListener("pause", () => dispatch(WindowBlurred()));
  // While it still tells, the phone's system holds back whatever asks the user something.
  document.addEventListener("resume", () => setTimeout(() => dispatch(WindowFocused())));
}
