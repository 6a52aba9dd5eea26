/*
 * Fetches the managed group's record, stores it and then settles which view its reader gets.
 * FetchCcg leaves the request to the shared loader, whose show step stores the record through
 * FetchedCcg before followCcg looks at the permission. With no view chosen yet, followCcg opens
 * the dashboard, and that fetches the group a second time.
 */
import { recordLoader } from "../../../common/actions/recordLoader";
import { refuseView } from "../../../common/actions/refuseView";
import { UIActions } from "../../../common/actions/UIActions";
import type { CcgRecord } from "../../../common/records/administration/CcgRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { CCG_LOAD, ccgAddress, ccgState, managedCcg } from "../../utils/managedCcg";
import { CcgActions } from ".";

const loadCcg = recordLoader(CCG_LOAD);

/** The group's record, on which its page stands. */
export const ccgHandlers = {
  async ShowDashboard(context: HandlerContext): Promise<void> {
    context.dispatchMe();
    // The view has to be set before the group is fetched: followCcg then finds "dashboard" and
    // stops, where an unset view would make it dispatch ShowDashboard again without end.
    context.dispatch(UIActions.Actions.SetCurrentView("dashboard"));
    context.updateHistory("/dashboard");
    await context.dispatch(CcgActions.Actions.FetchCcg());
  },

  async FetchCcg(context: HandlerContext<Id>, callback: (() => void) | undefined): Promise<void> {
    const ccgId = managedCcg(context);
    if (!ccgId) return;
    context.dispatchMe(ccgId);
    const handlers = {
      request: () => http.get<CcgRecord>(ccgAddress(ccgId)),
      async show(ccg: Partial<CcgRecord>) {
        // An answer without an id counts as not shown: the store keeps what it has and no view is
        // opened or refused.
        if (!ccg.id) return false;
        await context.dispatch(CcgActions.Actions.FetchedCcg(ccg as CcgRecord));
        // A record that lacks canRead is treated like one that says false.
        followCcg(context, ccg.canRead === true);
        return true;
      },
      isShown: () => Boolean(ccgState(context).get("selected")),
    };
    await loadCcg(context, { ccgId }, handlers, callback);
  },

  FetchedCcg: SimpleAction<CcgRecord>(),
};

/** There is one view, for those who may read the group. */
function followCcg(context: HandlerContext<Id>, canRead: boolean): void {
  // A reader with no view goes to the dashboard, while any view other than "dashboard" is refused
  // even to a reader.
  const view = context.currentState().get("ui").get("view");
  if (view === "dashboard" && canRead) return;
  if (view) refuseView(context, "CCG", "Your CCG permissions do not allow you to view this page.");
  else if (canRead) context.dispatch(CcgActions.Actions.ShowDashboard());
  else refuseView(context, "CCG", "You do not have any CCG permission.");
}
