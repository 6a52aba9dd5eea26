import type { HandlerContext } from "../../../common/utils/buildActions";
import { mayLeave } from "../../../common/utils/unsavedWork";
import type { ServiceViewName } from "../../utils/serviceViews";
import { enterView, loadShownView } from "../shownView";

/** From one view to another. */
export const navigationHandlers = {
  ShowAnalytics: (context: HandlerContext): Promise<void> => show(context, "analytics"),
  ShowFiles: (context: HandlerContext): Promise<void> => show(context, "files"),
  ShowUserAdmin: (context: HandlerContext): Promise<void> => show(context, "users"),
  ShowReferralFormsAdmin: (context: HandlerContext): Promise<void> => show(context, "forms"),
  ShowConfigurationAdmin: (context: HandlerContext): Promise<void> => show(context, "configuration"),
  ShowRoster: (context: HandlerContext): Promise<void> => show(context, "roster"),
  ShowOutcomes: (context: HandlerContext): Promise<void> => show(context, "outcomes"),
  ShowErs: (context: HandlerContext): Promise<void> => show(context, "ers"),
  ShowSharedInbox: (context: HandlerContext): Promise<void> => show(context, "inbox"),
};

async function show(context: HandlerContext, view: ServiceViewName): Promise<void> {
  if (!(await mayLeave())) return;
  context.dispatchMe();
  enterView(context, view);
  await loadShownView(context);
}
