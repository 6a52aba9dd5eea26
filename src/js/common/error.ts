import { browserBoxes } from "../platform/browserBoxes";
import { UIActions } from "./actions/UIActions";
import { UserActions } from "./actions/UserActions";
import { onRequestFailed } from "./utils/server/http";
import { coverOfPage, isPersonKnown } from "./utils/session/sharedSession";
import type { Dispatch } from "./utils/store/buildActions";
import { centred } from "./utils/texts/markup";
import { mayLeavePage } from "./utils/typing/unsavedWork";

/** What three answers mean wherever they come from; the failing action still handles its own failure. */
export function setupErrorHandlers(dispatch: Dispatch): void {
  const { ShowAlert } = UIActions.Actions;
  const { Logout } = UserActions.Actions;

  /** What was not saved by now can still be copied. */
  async function signOut(): Promise<void> {
    if (await mayLeavePage()) dispatch(Logout());
  }

  onRequestFailed(({ status }) => {
    if (status === 401 && !window.alreadyLoggedOut) {
      // Behind the lock the next sign-in brings a session, but nobody can open a page whose person is still unknown. The
      // platform's own box blocks the page: nothing else can be done without a session.
      const isOver = coverOfPage()
        ? !isPersonKnown()
        : browserBoxes().confirm("Your session has timed-out. Please login again.");
      if (isOver) signOut();
    } else if (status === 403 && !window.alreadyLoggedOut) {
      dispatch(ShowAlert("You don't have permission to complete this operation, please contact your administrator."));
    } else if (status === 415) {
      dispatch(
        ShowAlert(
          centred(
            "The file type you uploaded is not supported. Please contact the support team for accepted file types.",
          ),
        ),
      );
    }
  });
}
