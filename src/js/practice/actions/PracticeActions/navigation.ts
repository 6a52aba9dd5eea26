import { claimMainView } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import type { PracticeViewName } from "../../utils/practiceViews";
import { leaveDraft } from "../openDraft";
import { enterView, loadShownView } from "../shownView";
import { PracticeActions } from ".";

/** From one view to another. */
export const navigationHandlers = {
  ShowAdmin: (context: HandlerContext): Promise<unknown> => show(context, "admin"),
  ShowAnalytics: (context: HandlerContext): Promise<boolean> => show(context, "analytics"),
  ShowReferralFormsAdmin: (context: HandlerContext): Promise<unknown> => show(context, "forms"),
  ShowHistoricalCases: (context: HandlerContext): Promise<unknown> => show(context, "historicalCases"),
  ShowInbox: (context: HandlerContext): Promise<unknown> => show(context, "inbox"),
  ShowFiles: (context: HandlerContext): Promise<unknown> => show(context, "files"),
  ShowApiKey: (context: HandlerContext): Promise<unknown> => show(context, "apiKey"),

  /** With a draft, which its secretary takes over. */
  async ShowDraftCases(context: HandlerContext, id: Id | undefined): Promise<void> {
    const isOpen = await show(context, "draftCases");
    if (isOpen && id) await context.dispatch(PracticeActions.Actions.ClaimDraftCase({ id }));
  },
};

/** Tells whether the user may see it, and has not gone on since: also within a view, from one draft to another. */
async function show(context: HandlerContext, view: PracticeViewName): Promise<boolean> {
  if (!(await mayLeave())) return false;
  await leaveDraft(context);
  context.dispatchMe();
  enterView(context, view);
  const isUntouched = claimMainView.join();
  return (await loadShownView(context)) && isUntouched();
}
