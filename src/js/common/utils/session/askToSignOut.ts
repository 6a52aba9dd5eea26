import { isFreeToSignOut } from "../../actions/leavePage";
import { UIActions } from "../../actions/UIActions";
import { UserActions } from "../../actions/UserActions";
import { finishDictation } from "../../actions/UserActions/writeTranscript";
import type { Dispatch } from "../store/buildActions";

export function askToSignOut(dispatch: Dispatch): void {
  dispatch(
    UIActions.Actions.ShowConfirmation({
      message: "Are you sure you want to sign out?",
      async callback(confirmed) {
        if (!confirmed || !(await finishDictation(dispatch, () => true))) return;
        if (await isFreeToSignOut({ dispatch })) dispatch(UserActions.Actions.Logout());
      },
    }),
  );
}
