import { bootstrapActions } from "../../common/actions/bootstrapActions";
import { followRights } from "../../common/actions/followRights";
import { loadOf } from "../../common/reducers/loads";
import { selectedService } from "../utils/managedService";
import { ServiceActions } from "./ServiceActions";
import { holdConfiguration } from "./saveConfiguration";
import { holdReassignmentRules } from "./saveReassignmentRules";
import { loadShownView } from "./shownView";

/** What the service manager's page needs once it knows who is signed in. */
export const BootstrapActions = bootstrapActions({
  hold(context) {
    holdConfiguration(context);
    holdReassignmentRules(context);
  },

  followAccount: (context) => followRights(context, loadShownView),

  async catchUp(context, isStart) {
    // The address has asked for it just now, unless nobody was known then.
    const isAsked = context.currentState().get("ui").get("loads").has("service");
    if (isStart && isAsked && loadOf(context.currentState(), "service") !== "failed") return;
    // With its record the service would choose its first role's people again, under somebody who looks at others.
    const isReading = context.currentState().get("ui").get("view") === "analytics" && selectedService(context);
    await (isReading
      ? context.dispatch(ServiceActions.Actions.FetchServiceAnalyticsBasedOnTab())
      : loadShownView(context));
  },
});
