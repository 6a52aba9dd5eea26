import { bootstrapActions } from "../../common/actions/bootstrapActions";
import { followRights } from "../../common/actions/followRights";
import { loadOf } from "../../common/reducers/loads";
import type { PracticePageState } from "../store";
import { isDraftOpen } from "./openDraft";
import { PracticeActions } from "./PracticeActions";
import { loadShownView } from "./shownView";

/** What the practice's page needs once it knows who is signed in. */
export const BootstrapActions = bootstrapActions({
  async reread(context) {
    if (!isDraftOpen(context.currentState<PracticePageState>())) return;
    const { rereadDraft } = await import("../../doctor/actions/rereadDraft");
    await rereadDraft(context, (id) => context.dispatch(PracticeActions.Actions.ResumeDraftCase(id)));
  },

  followAccount: (context) => followRights(context, loadShownView),

  async catchUp(context, isStart) {
    // The address has asked for it just now, unless nobody was known then.
    const isAsked = context.currentState().get("ui").get("loads").has("practice");
    if (isStart && isAsked && loadOf(context.currentState(), "practice") !== "failed") return;
    await loadShownView(context);
  },
});
