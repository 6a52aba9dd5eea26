import type { HandlerContext } from "../utils/store/buildActions";
import { UserActions } from "./UserActions";
import { rightsOnPage } from "./UserActions/lostPlace";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/**
 * Something about the account has changed. Where it is the user's rights at the page's organisation, its record is asked
 * for again: the open view may be closed to them by now, or another one open.
 */
export async function followRights(context: Context, loadShownView: (context: Context) => unknown): Promise<void> {
  const rights = (): string => rightsOnPage(context.currentState()).join();
  const former = rights();
  await context.dispatch(UserActions.Actions.RefreshUser());
  const isThere = !context.currentState().get("user").get("lostAccess")?.place;
  if (isThere && rights() !== former) await loadShownView(context);
}
