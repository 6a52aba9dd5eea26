import type { View } from "../reducers/ui";
import { pageHas } from "../utils/pages/abilities";
import type { HandlerContext } from "../utils/store/buildActions";
import { UIActions } from "./UIActions";

/** For a view that opens on pages of both kinds. */
export function showView({ dispatch }: Pick<HandlerContext, "dispatch">, view: View): void {
  if (pageHas("namedViews")) dispatch(UIActions.Actions.SetCurrentView(view));
}
