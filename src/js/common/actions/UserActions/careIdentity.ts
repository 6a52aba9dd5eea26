import { loginErrorMessage } from "../../../login/utils/loginErrorMessage";
import { signInInWindow } from "../../../login/utils/signInWindow";
import type { HandlerContext } from "../../utils/buildActions";
import { html } from "../../utils/markup";
import { UIActions } from "../UIActions";
import { whileBusy } from "../whileBusy";
import type { UserActions } from ".";

type UserSet = typeof UserActions.Actions;

type CareIdentitySignIn = {
  /** Link the account to the identity. */
  register: boolean;
  hidePrompt?: boolean;
  /** Called once the user has been fetched again. */
  callback?: () => void;
};

const LINKED = html`<div class="text-center">Your NHS Care Identity is now linked to your Vornalix account. You can now use your Care Identity to sign in to Vornalix.</div>`;
const SIGNED_IN = html`<div class="text-center">You have signed in to NHS Care Identity.</div>`;

export const careIdentityHandlers = {
  InitiateLoginToCareIdentity({ Actions, currentState, dispatch }: HandlerContext): void {
    const { LoginToCareIdentity }: UserSet = Actions;
    const { ShowConfirmation } = UIActions.Actions;
    const user = currentState().get("user");
    if (user.get("canSmartCardAuthentication") && user.get("smartCardUuid")) {
      dispatch(LoginToCareIdentity({ register: false }));
      return;
    }
    dispatch(
      ShowConfirmation({
        message: "Would you like to link your account to your NHS Care Identity?",
        callback: (confirmed) => confirmed && dispatch(LoginToCareIdentity({ register: true })),
      }),
    );
  },

  async LoginToCareIdentity(context: HandlerContext<CareIdentitySignIn>, signIn: CareIdentitySignIn): Promise<void> {
    const { FetchUser }: UserSet = context.Actions;
    const { ShowAlert } = UIActions.Actions;
    context.dispatchMe(signIn);
    const result = await whileBusy(context, () => signInInWindow("/cis2/popup"));
    if (result?.code === "popupBlocked") context.dispatch(ShowAlert(loginErrorMessage(result.code)));
    if (!result?.success) return;
    if (signIn.register) context.dispatch(ShowAlert(LINKED));
    else if (!signIn.hidePrompt) context.dispatch(ShowAlert(SIGNED_IN));
    await context.dispatch(FetchUser(signIn.callback));
  },
};
