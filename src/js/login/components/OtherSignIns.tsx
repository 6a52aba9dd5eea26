/*
 * Offers sign-in through NHSMail and Care Identity, each in a separate window. When the window
 * reports success, the session is fetched from the server, noted and handed to onSignedIn.
 * Otherwise the buttons are released again, with an error unless the window gave no result at all.
 */
import { Button, Divider } from "antd";
import type { ReactElement } from "react";
import type { SignInAnswer } from "../../common/records/people/SignInAnswer";
import { http } from "../../common/utils/server/http";
import { noteSignIn } from "../../common/utils/session/sharedSession";
import { signInInWindow } from "../../common/utils/session/signInWindow";
import type { PanelProps, SignInError } from "../signInState";
import classes from "./OtherSignIns.module.css";

export type OtherSignInOptions = { enableNHSMailSignIn: boolean; enableCIS2SignIn: boolean };

type OtherSignIn = {
  page: string;
  /** What to report when the window signalled an error; its own code otherwise. */
  windowError?: string;
  /**
   * Reported when the window succeeded but the server then shows no session.
   */
  sessionError: string;
  /** Straight to the role page, without a choice of organisation. */
  straightOn?: boolean;
};

const NHS_MAIL: OtherSignIn = { page: "/oauth/popup", windowError: "oauthError", sessionError: "oauthError" };
/**
 * Without a windowError the window's own code is shown, where NHSMail replaces it with
 * "oauthError".
 */
const CARE_IDENTITY: OtherSignIn = { page: "/cis2/popup", sessionError: "cis2ServerError", straightOn: true };

/** The ways to sign in that another service's page offers in a window of its own. */
export function OtherSignIns({
  state,
  update,
  onSignedIn,
  enableNHSMailSignIn,
  enableCIS2SignIn,
}: PanelProps & OtherSignInOptions): ReactElement | null {
  if (!enableNHSMailSignIn && !enableCIS2SignIn) return null;

  const fail = (hasError: SignInError): void => update({ submitting: false, hasError });

  const signIn = async ({ page, windowError, sessionError, straightOn }: OtherSignIn): Promise<void> => {
    update({ submitting: true, hasError: null });
    const result = await signInInWindow(page);
    // No result ends the attempt silently. A blocked window is told apart before the general
    // errors, or NHSMail would report it as "oauthError".
    if (!result) update({ submitting: false });
    else if (result.code === "popupBlocked") fail(result.code);
    else if (result.error) fail(windowError ?? result.code ?? true);
    else if (!result.success) fail("unknown");
    else {
      // The window's success alone is not enough, as the role and id come from this answer. A
      // failed request becomes null and is treated like a refused session.
      const answer = await http.get<SignInAnswer>("/login/ajaxSuccess").catch(() => null);
      if (!answer?.success) return fail(sessionError);
      noteSignIn(answer);
      // Submitting is not reset here, so the buttons stay disabled while onSignedIn takes over.
      onSignedIn(answer, { straightOn });
    }
  };

  return (
    <>
      <Divider plain>or</Divider>
      <div className={classes.buttons}>
        {enableNHSMailSignIn && (
          <Button size="large" disabled={state.submitting} onClick={() => signIn(NHS_MAIL)}>
            Sign in with NHSMail
          </Button>
        )}
        {enableCIS2SignIn && (
          <Button size="large" disabled={state.submitting} onClick={() => signIn(CARE_IDENTITY)}>
            <i className="fa fa-id-card-o" aria-hidden="true" />
            Log in with my Care Identity
          </Button>
        )}
      </div>
    </>
  );
}
