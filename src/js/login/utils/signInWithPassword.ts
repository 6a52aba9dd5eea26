/*
 * Sends the name and password to the server and moves the panel on according to the answer: to an
 * access code, to the offer of a biometric sign-in, or out through onSignedIn. A refusal forgets
 * the kept password and the remembered name. A request that fails leaves both alone and only shows
 * an error.
 */
import { trackEvent } from "../../common/mixpanel";
import type { SignInAnswer } from "../../common/records/people/SignInAnswer";
import { failureOf, http } from "../../common/utils/server/http";
import { dropPassword, kindToOffer } from "../../common/utils/session/biometricPassword";
import { noteSignIn } from "../../common/utils/session/sharedSession";
import type { PanelProps } from "../signInState";
import { rememberUsername } from "./rememberedUsername";

/** The first step of every sign-in but those in a window of their own. */
export async function signInWithPassword(panel: PanelProps, password: string): Promise<void> {
  const { username } = panel.state;
  panel.update({ submitting: true, password });
  window.alreadyLoggedOut = true;
  try {
    const answer = await http.post<SignInAnswer>("/login/authenticate", {
      username: username.toLowerCase(),
      password,
      "remember-me": false,
    });
    // Awaited inside the try, so that a failure in the steps after the answer also ends as an
    // error on the panel.
    if (answer.success) await proceed(panel, answer);
    else refuse(panel, answer);
  } catch (error) {
    console.error("the sign-in failed", failureOf(error).status);
    panel.update({ hasError: "error", submitting: false });
  }
}

async function proceed({ state, update, onSignedIn }: PanelProps, answer: SignInAnswer): Promise<void> {
  const { username } = state;
  const { id, role, targetUrl, challenge, attempts = 0, anonPhoneNumber = "" } = answer;
  noteSignIn(answer);
  trackEvent("Sign in", { userid: id });

  const next = { id, role, targetUrl, attempts, hasError: false, submitting: false };
  if (challenge) {
    // With a challenge the sign-in is not finished: the name is not remembered yet and onSignedIn
    // is not called.
    dropPassword(username);
    update({ ...next, status: "challenge", challenge, anonPhoneNumber, code: "", hasFingerprint: false });
    return;
  }
  rememberUsername(username);
  const fingerprintType = await kindToOffer(username);
  if (fingerprintType) update({ ...next, status: "fingerprint", fingerprintType });
  else onSignedIn(answer);
}

function refuse({ state, update }: PanelProps, { code }: SignInAnswer): void {
  dropPassword(state.username);
  rememberUsername("");
  // A refusal without a code still has to show, hence true.
  update({ hasError: code ?? true, submitting: false, hasFingerprint: false });
}
