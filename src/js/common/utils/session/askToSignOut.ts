/*
 * Dispatches the logout only after three awaited steps have agreed in this order: the question,
 * the end of a dictation, the check for leaving. The first refusal ends it.
 */
import { confirmed } from "../../actions/confirmed";
import { isFreeToSignOut } from "../../actions/leavePage";
import { UserActions } from "../../actions/UserActions";
import { finishDictation } from "../../actions/UserActions/writeTranscript";
import type { Dispatch } from "../store/buildActions";

export async function askToSignOut(dispatch: Dispatch): Promise<void> {
  if (!(await confirmed({ dispatch }, { message: "Are you sure you want to sign out?" }))) return;
  if (!(await finishDictation(dispatch, () => true))) return;
  if (await isFreeToSignOut({ dispatch })) dispatch(UserActions.Actions.Logout());
}
