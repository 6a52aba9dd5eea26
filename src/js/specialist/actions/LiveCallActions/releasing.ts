import { notCompleted, reportFailure } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { followLink } from "../../../common/utils/history";
import { http } from "../../../common/utils/http";
import { mustSucceed } from "../../../common/utils/mustSucceed";
import { forgetDraft } from "../draftSaving";
import { refreshLists } from "../refreshLists";
import { SpecialistDashboardActions } from "../SpecialistDashboardActions";
import { LiveCallActions } from ".";

/** How a case goes back to the shared inbox. */
export const releasingHandlers = {
  async CancelClaimedCallback(context: HandlerContext<Id>, id: Id): Promise<void> {
    context.dispatchMe(id);
    await whileBusy(context, () => release(context, id, true));
  },

  async ReleaseTextCase(context: HandlerContext<Id>, id: Id): Promise<void> {
    const { ReleasedTextCase, ReleaseTextCaseFailed } = LiveCallActions.Actions;
    context.dispatchMe(id);
    const isReleased = await whileBusy(context, () => release(context, id, true));
    if (isReleased) await context.dispatch(ReleasedTextCase(id));
    else context.dispatch(ReleaseTextCaseFailed());
  },

  async ReleasedTextCase(context: HandlerContext<Id>, id: Id): Promise<void> {
    const { dispatch, dispatchMe } = context;
    dispatchMe(id);
    await dispatch(LiveCallActions.Actions.RefreshLiveCall());
    const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
    await dispatch(MessageListActions.Actions.FetchMessages({ period: "unclaimed" }));
  },

  ReleaseTextCaseFailed: SimpleAction(),

  /** From the report: the specialist is back at the dashboard before the server has answered. */
  async ReleaseCase(context: HandlerContext<Id>, id: Id): Promise<void> {
    const { RemoveCaseFromLocalIncompleteCases } = SpecialistDashboardActions.Actions;
    context.dispatchMe(id);
    forgetDraft(id);
    const released = release(context, id, false);
    followLink("/");
    context.dispatch(RemoveCaseFromLocalIncompleteCases(id));
    await released;
  },
};

/** Tells whether the case was given back. If not, the lists have to show it again. */
async function release(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  id: Id,
  shouldNotifyResponse: boolean,
): Promise<boolean> {
  try {
    mustSucceed(await http.post("/consultation/release", { id, shouldNotifyResponse }));
    return true;
  } catch (error) {
    reportFailure(error);
    const message = notCompleted(error);
    if (message) await context.dispatch(UIActions.Actions.ShowAlert(message));
    refreshLists(context);
    return false;
  }
}
