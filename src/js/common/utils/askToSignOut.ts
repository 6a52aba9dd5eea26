/*
 * Opens a confirmation and returns at once; `Logout` is dispatched only from the callback, when
 * the answer is yes.
 */
import { UIActions } from "../actions/UIActions";
import { UserActions } from "../actions/UserActions";
import type { Dispatch } from "./buildActions";

export function askToSignOut(dispatch: Dispatch): void {
  dispatch(
    UIActions.Actions.ShowConfirmation({
      message: "Are you sure you want to sign out?",
      callback: (confirmed) => confirmed && dispatch(UserActions.Actions.Logout()),
    }),
  );
}
