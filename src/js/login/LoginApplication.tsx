/*
 * Decides what somebody who opens the sign-in page gets to see. In a browser a sign-out that
 * failed before is repeated first, and then the login screen is shown. The phone application
 * instead refuses old iOS versions, prepares its cookies and asks the server for an existing
 * session, which leads to the role page if a role is already selected.
 */
import { setupLivechat } from "../common/livechat";
import { setupMixpanel } from "../common/mixpanel";
import type { SignInAnswer } from "../common/records/people/SignInAnswer";
import { showPage } from "../common/showPage";
import { SIGN_OUT_ERROR } from "../common/utils/pages/pages";
import { isApp, isIOS } from "../common/utils/screen/device";
import { http } from "../common/utils/server/http";
import { SESSION_COOKIE_HOSTS } from "../common/utils/server/settings";
import { hasAnybodySignedIn } from "../common/utils/session/sharedSession";
import { phoneShell } from "../platform/phoneShell";
import { LoginScreen, type LoginScreenProps } from "./containers/LoginScreen";
import { UnsupportedIosScreen } from "./containers/UnsupportedIosScreen";
import type { SignInError } from "./signInState";
import { areCookiesBlocked } from "./utils/areCookiesBlocked";
import { handOverToRolePage } from "./utils/handOverToRolePage";

/**
 * The limit itself is still refused: "15.4.1" is read as 15.4 and stopped, "15.5" passes.
 */
const LAST_UNSUPPORTED_IOS = 15.4;
const SIGN_OUT_PATIENCE = 3000;

/** Starts the sign-in page. In a browser the server passes the arguments. */
export async function LoginApplication(
  redirect: string | null,
  enableNHSMailSignIn = false,
  enableCIS2SignIn = false,
  loginError: SignInError = null,
): Promise<void> {
  setupMixpanel();
  setupLivechat();

  const { href } = window.location;
  // The phone application does not repeat the sign-out but reports it at once. A browser may wait
  // here for the whole patience before it shows anything.
  const wasNotSignedOut = href.includes(SIGN_OUT_ERROR) && (isApp() || !(await signOutAtLast()));
  const options: LoginScreenProps = {
    redirect: redirect || null,
    enableNHSMailSignIn,
    enableCIS2SignIn,
    hasError: wasNotSignedOut ? "signOutError" : href.includes("login_error") || loginError,
  };
  if (!isApp()) {
    // Blocked cookies outrank the other errors.
    showPage(<LoginScreen {...options} hasError={areCookiesBlocked() ? "cookiesBlocked" : options.hasError} />);
    return;
  }
  // A version that is no number is none of the old ones.
  if (isIOS() && Number.parseFloat(phoneShell()?.version ?? "") <= LAST_UNSUPPORTED_IOS) {
    showPage(<UnsupportedIosScreen />);
    return;
  }
  await letCookiesThrough();
  // A failed request counts as no session, so it ends at the login screen. After a failed sign-out
  // that screen is shown even if the session is still open.
  const answer = await http.get<SignInAnswer>("/login/ajaxSuccess").catch((): SignInAnswer => ({ success: false }));
  if (!answer.success || wasNotSignedOut)
    showPage(<LoginScreen {...options} hasError={options.hasError || answer.code || null} />);
  else if (answer.isSelectedRole) handOverToRolePage(answer, options);
  else showPage(<LoginScreen {...options} isSignedIn />);
}

/** The line is back: the server has just sent this page. Whoever has signed in since keeps their session. */
async function signOutAtLast(): Promise<boolean> {
  if (hasAnybodySignedIn()) return true;
  const patience = new AbortController();
  // An abort rejects the request, which then counts as a failed sign-out.
  setTimeout(() => patience.abort(), SIGN_OUT_PATIENCE);
  const options = { unread: true, repeatable: false, signal: patience.signal };
  const answer = http.get("/logout", { isApp: false, manual: true }, options);
  return answer.then(
    () => true,
    () => false,
  );
}

async function letCookiesThrough(): Promise<void> {
  const shell = phoneShell();
  // A rejected injection for one host neither holds up the others nor stops the start.
  await Promise.allSettled(SESSION_COOKIE_HOSTS.map((host) => shell?.injectCookie?.(host)));
}
