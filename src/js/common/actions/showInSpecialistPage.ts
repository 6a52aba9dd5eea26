import type { View } from "../reducers/ui";
import type { HandlerContext } from "../utils/buildActions";
import { UIActions } from "./UIActions";

/** The specialist's page shows one view by its name; in the referrer's, the slices give way to each other. */
export function showInSpecialistPage(
  { currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">,
  view: View,
): void {
  if (currentState().getIn(["ui", "appId"]) === "specialist") dispatch(UIActions.Actions.SetCurrentView(view));
}
