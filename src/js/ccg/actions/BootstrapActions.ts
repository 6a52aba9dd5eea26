import { bootstrapActions } from "../../common/actions/bootstrapActions";
import { loadOf } from "../../common/reducers/loads";
import { CCG_LOAD } from "../utils/managedCcg";
import { CcgActions } from "./CcgActions";

/** What the commissioning group's page needs once it knows who is signed in. */
export const BootstrapActions = bootstrapActions({
  async catchUp({ currentState, dispatch }, isStart) {
    // The address has asked for it just now, unless nobody was known then.
    const isAsked = currentState().get("ui").get("loads").has(CCG_LOAD);
    if (isStart && isAsked && loadOf(currentState(), CCG_LOAD) !== "failed") return;
    await dispatch(CcgActions.Actions.FetchCcg());
  },
});
