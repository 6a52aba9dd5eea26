import { bootstrapActions } from "../../common/actions/bootstrapActions";
import { followRights } from "../../common/actions/followRights";
import { loadOf } from "../../common/reducers/loads";
import { loadShownView } from "./shownView";

/** What the practice's page needs once it knows who is signed in. */
export const BootstrapActions = bootstrapActions({
  followAccount: (context) => followRights(context, loadShownView),

  async catchUp(context, isStart) {
    // The address has asked for it just now, unless nobody was known then.
    const isAsked = context.currentState().get("ui").get("loads").has("practice");
    if (isStart && isAsked && loadOf(context.currentState(), "practice") !== "failed") return;
    await loadShownView(context);
  },
});
