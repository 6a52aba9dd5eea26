/*
 * Leads the user through the sign-in step by step. One state object is shared by all panels, and
 * its status decides which of them is shown; they move on by calling update or onSignedIn. The
 * first status is set after mounting, so the frame stands without a panel until then. Once signed
 * in, the user is handed over to a page or gets the choice of an organisation, which replaces the
 * whole frame.
 */
import { type ReactElement, useCallback, useEffect, useState } from "react";
import type { SignInAnswer, VersionCheckAnswer } from "../../common/records/people/SignInAnswer";
import { later } from "../../common/utils/pages/later";
import { openPage } from "../../common/utils/pages/openPage";
import { isApp } from "../../common/utils/screen/device";
import { useIsPhoneDevices } from "../../common/utils/screen/useMediaQuery";
import { http } from "../../common/utils/server/http";
import { APP_VERSION } from "../../common/utils/server/settings";
import { CareIdentityNotice } from "../components/CareIdentityNotice";
import { DualFactorAuthenticationPanel } from "../components/DualFactorAuthenticationPanel";
import { LoginPanel } from "../components/LoginPanel";
import type { OtherSignInOptions } from "../components/OtherSignIns";
import { SignInFrame } from "../components/SignInFrame";
import { TrustDevicePanel } from "../components/TrustDevicePanel";
import { UseFingerprintPanel } from "../components/UseFingerprintPanel";
import { VersionIncompatiblePanel } from "../components/VersionIncompatiblePanel";
import type { PanelProps, SignInError, SignInState, SignInStatus } from "../signInState";
import { fetchRolePage } from "../utils/fetchNextScreens";
import { handOverToRolePage } from "../utils/handOverToRolePage";
import { rememberedUsername } from "../utils/rememberedUsername";

const SelectOrganisation = later(async () => (await import("../components/SelectOrganisation")).SelectOrganisation);
/**
 * Rendered only while a message, question or prompt is set, so most of the sign-in does without
 * it.
 */
const SignInDialogs = later(async () => (await import("../components/SignInDialogs")).SignInDialogs);

const HELP_DESK_PAGE = "/page/zendeskIndex";

/**
 * With the status null no panel matches, which keeps the form hidden until the first step is
 * known.
 */
const INITIAL_STATE: SignInState = {
  status: null,
  submitting: false,
  username: "",
  password: "",
  method: "sms",
  challenge: "",
  code: "",
  attempts: 0,
  anonPhoneNumber: "",
  resetChallenge: false,
  expanded: false,
  hasError: null,
  hasFingerprint: false,
  fingerprintType: "fingerprint",
  showAlert: null,
  showConfirmation: null,
  showPrompt: null,
};

export type LoginScreenProps = OtherSignInOptions & {
  hasError: SignInError;
  /** The session is signed in, and only its organisation is missing. */
  isSignedIn?: boolean;
  /** Where to go after the sign-in, in a browser. */
  redirect: string | null;
};

/** Leads from the first visit to a session with an organisation. It holds the state of all its panels. */
export function LoginScreen({
  hasError,
  isSignedIn = false,
  redirect,
  ...otherSignIns
}: LoginScreenProps): ReactElement {
  // A function, so the remembered name is read for the first state and not on each render.
  const [state, setState] = useState<SignInState>(() => ({
    ...INITIAL_STATE,
    username: rememberedUsername(),
    hasError,
  }));
  const onPhone = useIsPhoneDevices();
  // Merges into the latest state, so two updates in a row do not undo each other and a panel names
  // only the fields it changes. It must stay the same function, because the effect below depends
  // on it.
  const update = useCallback<PanelProps["update"]>((fields) => setState((former) => ({ ...former, ...fields })), []);

  useEffect(() => {
    firstStatus(isSignedIn).then((status) => update({ status }));
  }, [isSignedIn, update]);

  const onSignedIn: PanelProps["onSignedIn"] = async (answer, { straightOn } = {}) => {
    // Looks at the prop the page was opened with, not at the state. The extra request is made only
    // when cookies were reported blocked.
    if (hasError === "cookiesBlocked" && !(await isSessionKept())) {
      // The browser has not kept the session that the server has opened.
      update({ status: "login", submitting: false, hasError });
      return;
    }
    const chooseOrganisation = (): void => update({ status: "selectOrganisation" });
    // Not awaited: the role's page is fetched while the hand-over goes on.
    if (answer.role) fetchRolePage(answer.role);
    // Who came from the help desk goes back there, whatever the redirect or the role says. With
    // straightOn the hand-over gets no way to open the choice.
    if (window.location.search.includes("fromZendesk")) openPage(HELP_DESK_PAGE);
    else handOverToRolePage(answer, { redirect }, straightOn ? undefined : chooseOrganisation);
  };

  // Stands below all hooks, which React needs to run in the same order on each render.
  if (state.status === "selectOrganisation") {
    // Whoever sits down next finds no password in the form.
    const close = (): void => update({ status: "login", submitting: false, password: "" });
    return <SelectOrganisation redirect={redirect} onClose={close} />;
  }
  const panel: PanelProps = { state, update, onSignedIn };
  return (
    <SignInFrame notice={state.status === "login" && !onPhone && <CareIdentityNotice />}>
      {state.status === "login" && <LoginPanel {...panel} {...otherSignIns} />}
      {state.status === "challenge" && <DualFactorAuthenticationPanel {...panel} />}
      {state.status === "remember" && <TrustDevicePanel {...panel} />}
      {state.status === "fingerprint" && <UseFingerprintPanel {...panel} />}
      {state.status === "incompatible" && <VersionIncompatiblePanel />}
      {(state.showAlert || state.showConfirmation || state.showPrompt) && <SignInDialogs {...panel} />}
    </SignInFrame>
  );
}

/** Some browsers keep the server's cookies, and only those of a page's script not. */
async function isSessionKept(): Promise<boolean> {
  const answer = await http.get<SignInAnswer>("/login/ajaxSuccess").catch(() => null);
  // Only a clear "no" counts as a lost session. If the request fails, the answer is null, the
  // comparison is true and the sign-in goes on.
  return answer?.success !== false;
}

/** The phone application first asks whether the server still answers its version. */
async function firstStatus(isSignedIn: boolean): Promise<SignInStatus> {
  const status = isSignedIn ? "selectOrganisation" : "login";
  // In a browser the version is not checked, so no request delays the first panel.
  if (!isApp()) return status;
  try {
    const { supported } = await http.query<VersionCheckAnswer>(`/api/app/versionCheck?version=${APP_VERSION}`);
    // An answer without this field counts as supported; only an explicit false locks the user out.
    return supported === false ? "incompatible" : status;
  } catch {
    return "login";
  }
}
