import { claimMainView } from "../../common/actions/placeOnScreen";
import { refuseView, tellLostRight } from "../../common/actions/refuseView";
import { UIActions } from "../../common/actions/UIActions";
import { UserActions } from "../../common/actions/UserActions";
import type { View } from "../../common/reducers/ui";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { practiceViewer } from "../utils/managedPractice";
import { firstViewFor, maySee, PRACTICE_VIEWS, type PracticeViewName } from "../utils/practiceViews";
import { PracticeActions } from "./PracticeActions";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;
type MovingContext = Context & Pick<HandlerContext, "updateHistory">;

const shownView = ({ currentState }: Context): View | null => currentState().get("ui").get("view");

export function enterView({ dispatch, updateHistory }: MovingContext, view: PracticeViewName): void {
  claimMainView();
  dispatch(UIActions.Actions.SetCurrentView(view));
  updateHistory(PRACTICE_VIEWS[view].address);
}

/** What a view shows beside the practice, and fetches when it opens. */
const OWN_PARTS: Partial<Record<View, (context: Context) => Promise<unknown>>> = {
  async admin(context) {
    const { FetchPracticeUnassignedDraftCases } = PracticeActions.Actions;
    if (practiceViewer(context)?.practice.get("canManageDraftCases")) {
      await context.dispatch(FetchPracticeUnassignedDraftCases(0));
    }
  },
  forms: ({ dispatch }) => dispatch(UserActions.Actions.FetchUserPermissions()),
  async files({ dispatch }) {
    const { ImageActions } = await import("../../common/actions/ImageActions");
    await dispatch(PracticeActions.Actions.FetchClinicians());
    await dispatch(ImageActions.Actions.FetchImages(0));
  },
  apiKey: ({ dispatch }) => dispatch(PracticeActions.Actions.FetchApiKey()),
};

/** All that the open view is made of, if the user may see it. Without one, the practice decides which opens. */
export async function loadShownView(context: Context): Promise<boolean> {
  const view = shownView(context);
  await context.dispatch(PracticeActions.Actions.FetchPractice());
  const viewer = practiceViewer(context);
  // Somebody may have gone on to another view.
  const isOpen = Boolean(view && view === shownView(context) && viewer && maySee(viewer, view));
  if (view && isOpen) await OWN_PARTS[view]?.(context);
  return isOpen;
}

/** What a view shows of the practice beside its record: it is asked for again with that. */
const PARTS_OF_PRACTICE: Partial<Record<View, (context: Context) => unknown>> = {
  analytics: ({ dispatch }) => dispatch(PracticeActions.Actions.FetchPracticeAnalyticsBasedOnTab()),
  historicalCases: ({ dispatch }) => dispatch(PracticeActions.Actions.FetchPracticeHistoricalCases()),
  draftCases: ({ dispatch }) => dispatch(PracticeActions.Actions.FetchPracticeDraftCases()),
  inbox({ dispatch }) {
    dispatch(PracticeActions.Actions.FetchPracticeConsultationFilter());
    dispatch(PracticeActions.Actions.FetchPracticeConsultations());
  },
};

/** What the record that is now replaced allowed, and what was written under it. */
type Former = { viewer: ReturnType<typeof practiceViewer>; texts: string };

/** The practice's record has come: the open view follows it, or the first one opens that its rights allow. */
export function followPractice(context: MovingContext, former: Former): void {
  const viewer = practiceViewer(context);
  const view = shownView(context);
  if (!viewer) return;
  if (!view) openFirstView(context, firstViewFor(viewer));
  else if (maySee(viewer, view)) PARTS_OF_PRACTICE[view]?.(context);
  else if (former.viewer && maySee(former.viewer, view)) {
    tellLostRight(context, "practice", former.texts);
    openFirstView(context, firstViewFor(viewer));
  } else refuseView(context, "practice", "Your practice permissions do not allow you to view this page.");
}

function openFirstView(context: MovingContext, view: PracticeViewName | undefined): void {
  if (!view) refuseView(context, "practice", "You do not have any practice administrative permission.");
  else {
    enterView(context, view);
    void loadShownView(context);
  }
}
