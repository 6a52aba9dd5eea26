/*
 * Signs the user in with NHS Care Identity through a separate window, and links the account to
 * that identity on request. InitiateLoginToCareIdentity decides whether linking is needed and
 * passes this on as register. LoginToCareIdentity opens the window, reports the outcome, takes up
 * the session and fetches the user again.
 */
import { loginErrorMessage } from "../../utils/session/loginErrorMessage";
import { signInInWindow } from "../../utils/session/signInWindow";
import type { HandlerContext } from "../../utils/store/buildActions";
import { centred } from "../../utils/texts/markup";
import { notCompleted, reportFailure } from "../attempt";
import { confirmed } from "../confirmed";
import { UIActions } from "../UIActions";
import { behind, whileBusy } from "../whileBusy";
import { UserActions } from ".";
import { takeUpSession, whoIsSignedIn } from "./currentUser";

type CareIdentitySignIn = {
  /** Link the account to the identity. */
  register: boolean;
  /**
   * Leaves out the alert about signing in; failures and the alert about linking are still shown.
   */
  hidePrompt?: boolean;
  /** Called once the user has been fetched again. */
  callback?: () => void;
};

const LINKED = centred(
  "Your NHS Care Identity is now linked to your Vornalix account. You can now use your Care Identity to sign in to Vornalix.",
);
const SIGNED_IN = centred("You have signed in to NHS Care Identity.");

export const careIdentityHandlers = {
  async InitiateLoginToCareIdentity(context: HandlerContext): Promise<void> {
    const { LoginToCareIdentity } = UserActions.Actions;
    const user = context.currentState().get("user");
    const isLinked = Boolean(user.get("canSmartCardAuthentication") && user.get("smartCardUuid"));
    const message = "Would you like to link your account to your NHS Care Identity?";
    // A linked user is not asked. Getting past this line unlinked means the user said yes, so
    // register is true in that case.
    if (isLinked || (await confirmed(context, { message }))) {
      await context.dispatch(LoginToCareIdentity({ register: !isLinked }));
    }
  },

  async LoginToCareIdentity(context: HandlerContext<CareIdentitySignIn>, signIn: CareIdentitySignIn): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    const { ShowAlert } = UIActions.Actions;
    context.dispatchMe(signIn);
    // Only the lock needs no prompt. A password opens it, too, while the window still stands open.
    const waiter = signIn.hidePrompt ? behind(context) : context;
    const result = await whileBusy(waiter, () => signInInWindow("/cis2/popup"));
    // Nothing comes back from a window that the user has closed.
    if (!result) return;
    if (!result.success) {
      // A blocked pop-up has its own text, because the user can allow it and try again.
      const isBlocked = result.code === "popupBlocked";
      context.dispatch(ShowAlert(isBlocked ? loginErrorMessage(result.code) : notCompleted(result)));
      return;
    }
    if (signIn.register) context.dispatch(ShowAlert(LINKED));
    else if (!signIn.hidePrompt) context.dispatch(ShowAlert(SIGNED_IN));
    // A failure here is reported and leaves no id. The session is then not taken up, but the user
    // is still fetched below.
    const id = await whileBusy(context, whoIsSignedIn).catch(reportFailure);
    if (id) takeUpSession(id);
    await context.dispatch(FetchUser(signIn.callback));
  },
};
