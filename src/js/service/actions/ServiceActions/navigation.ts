/*
 * Switches between the views of the service. Each action leads to `show`, which first asks whether
 * unsaved work may be left, then enters the view and loads it. The order matters: nothing is
 * dispatched or entered before the user has agreed to leave.
 */
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import type { ServiceViewName } from "../../utils/serviceViews";
import { enterView, loadShownView } from "../shownView";

/** From one view to another. */
export const navigationHandlers = {
  ShowAnalytics: (context: HandlerContext): Promise<boolean> => show(context, "analytics"),
  ShowFiles: (context: HandlerContext): Promise<boolean> => show(context, "files"),
  ShowUserAdmin: (context: HandlerContext): Promise<boolean> => show(context, "users"),
  ShowReferralFormsAdmin: (context: HandlerContext): Promise<boolean> => show(context, "forms"),
  ShowConfigurationAdmin: (context: HandlerContext): Promise<boolean> => show(context, "configuration"),
  ShowRoster: (context: HandlerContext): Promise<boolean> => show(context, "roster"),
  ShowOutcomes: (context: HandlerContext): Promise<boolean> => show(context, "outcomes"),
  ShowErs: (context: HandlerContext): Promise<boolean> => show(context, "ers"),
  ShowSharedInbox: (context: HandlerContext): Promise<boolean> => show(context, "inbox"),
};

/** Tells whether the user may see it, and has not gone on since. */
async function show(context: HandlerContext, view: ServiceViewName): Promise<boolean> {
  // Staying gives false, just as a view that could not be shown does, so a caller should go on
  // only after true.
  if (!(await mayLeave())) return false;
  context.dispatchMe();
  enterView(context, view);
  return loadShownView(context);
}
