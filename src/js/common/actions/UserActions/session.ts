import { hostShell } from "../../../platform/hostShell";
import { setBadgeCount } from "../../fcm";
import { identifyUser, resetRegisterInfo } from "../../mixpanel";
import type { SignInAnswer } from "../../records/SignInAnswer";
import type { Id, UserRecord } from "../../records/UserRecord";
import { setupUsersnap } from "../../usersnap";
import type { HandlerContext } from "../../utils/buildActions";
import { isApp } from "../../utils/device";
import { http } from "../../utils/http";
import { openPage, reloadPage } from "../../utils/openPage";
import { openSignInPage } from "../../utils/pages";
import { path } from "../../utils/path";
import { SERVER_ADDRESS } from "../../utils/settings";
import { setGlobalValidEmailDomains } from "../../utils/validate";
import { attempt, reportFailure } from "../attempt";
import { UIActions } from "../UIActions";
import { UserActions } from ".";
import { followUpOf } from "./followUp";

type Resumption = {
  password: string;
  /** `success` only when the session is open again; the code is "error" when the server did not answer. */
  callback: (answer: SignInAnswer) => void;
};

const SIGN_IN_PAGE_DELAY = 1000;
const INCOMPLETE_CASES_DELAY = 2000;

/** Who is signed in, and the session with the server from its first answer to its end. */
export const sessionHandlers = {
  /** The given function runs once the user is known, and not after a failure. */
  async FetchUser(context: HandlerContext, afterwards: (() => void) | undefined): Promise<void> {
    const { UserFetched } = UserActions.Actions;
    const { ShowStatusReportBar, UpdateStatusReportUrl } = UIActions.Actions;
    const app = context.currentState().getIn(["ui", "appId"]);
    const knownId = context.currentState().getIn(["user", "id"]);
    context.dispatchMe();
    const fetched = await attempt(context, async () => {
      const record = await http.get<UserRecord>("/user/current", app ? { app } : {});
      if (knownId && record.user.id !== knownId) {
        // Somebody else has signed in, and the page still holds what the former person worked on.
        reloadPage();
        return false;
      }
      context.dispatch(UpdateStatusReportUrl(record.statuePageUrl));
      if (record.betterUptimeAlertTitle) context.dispatch(ShowStatusReportBar(record.betterUptimeAlertTitle));
      if (record.validEmailDomains) setGlobalValidEmailDomains(record.validEmailDomains);
      await context.dispatch(UserFetched(record));
      return true;
    });
    if (fetched) afterwards?.();
  },

  async UserFetched(context: HandlerContext<UserRecord>, record: UserRecord): Promise<void> {
    const { ChangingMobileNumber, PromptForOrganisation } = UserActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const { user } = record;

    identifyUser(user);
    window.alreadyLoggedOut = false;
    const pushToken = currentState().getIn(["user", "pushToken"]);
    if (isApp() && pushToken) registerFcmToken(user.id, pushToken);
    if (user.allowsFeedback && !currentState().getIn(["ui", "usersnapLoaded"])) setupUsersnap(user, dispatch);
    dispatchMe(record);

    const followUp = followUpOf(currentState().getIn(["ui", "appId"]), record);
    switch (followUp) {
      case null:
        return;
      case "phoneNumber":
        // The number may be half typed already: every push about the settings fetches the user again.
        if (!currentState().getIn(["user", "changingMobileNumber", "forced"])) dispatch(ChangingMobileNumber(true));
        return;
      case "caseOutcomes": {
        const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
        await dispatch(MessageListActions.Actions.PromptingForCaseOutcomes());
        return;
      }
      case "incompleteCases":
        setTimeout(async () => {
          const { SpecialistDashboardActions } = await import("../../../specialist/actions/SpecialistDashboardActions");
          dispatch(SpecialistDashboardActions.Actions.FetchIncompleteCases());
        }, INCOMPLETE_CASES_DELAY);
        return;
      default:
        await dispatch(PromptForOrganisation({ defaultType: followUp }));
    }
  },

  /** Always ends on the sign-in page, whatever the server says. */
  async Logout({ currentState, dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const actsAsOther = Boolean(currentState().getIn(["user", "switchFromUser"]));
    setBadgeCount(0);
    dispatchMe();
    dispatch(UIActions.Actions.Busy());
    window.alreadyLoggedOut = true;
    if (actsAsOther) {
      // The administrator's own session comes back with that page; the sign-in page would get in its way.
      hostShell()?.postMessage("logout");
      openPage(`${SERVER_ADDRESS}/logout/switch`);
      return;
    }
    resetRegisterInfo();
    await requestLogout(true)
      .catch(() => requestLogout(true))
      .catch(reportFailure);
    hostShell()?.postMessage("logout");
    setTimeout(openSignInPage, SIGN_IN_PAGE_DELAY);
  },

  /** Ends the session and keeps the page. */
  TerminateSession({ currentState, dispatch, dispatchMe }: HandlerContext): void {
    const { NotBusy, WebsocketDisconnected } = UIActions.Actions;
    window.alreadyLoggedOut = true;
    const channel = currentState().getIn(["ui", "connected"]);
    if (channel) {
      channel.disconnect();
      dispatch(WebsocketDisconnected());
    }
    dispatchMe();
    dispatch(NotBusy());
    requestLogout(false)
      .catch(reportFailure)
      .finally(() => hostShell()?.postMessage("logout"));
  },

  async ReestablishSession({ currentState, dispatch }: HandlerContext, resumption: Resumption): Promise<void> {
    const { password, callback } = resumption;
    const username = currentState().getIn(["user", "username"]);
    let answer: SignInAnswer;
    try {
      answer = await http.post<SignInAnswer>("/login/authenticate", { username, password });
    } catch {
      callback({ success: false, code: "error" });
      return;
    }
    window.alreadyLoggedOut = false;
    // The password was right, but the session stays closed until the access code is given as well.
    const resumed = answer.success && !answer.challenge;
    callback({ ...answer, success: resumed });
    if (resumed && window.BOOTSTRAPPED_ACTION) await dispatch(window.BOOTSTRAPPED_ACTION());
  },

  PushRegistered({ currentState, dispatchMe }: HandlerContext<string>, token: string): void {
    const userId = currentState().getIn(["user", "id"]);
    if (userId) registerFcmToken(userId, token);
    dispatchMe(token);
  },
};

function registerFcmToken(userId: Id, token: string): void {
  http.post(path`/user/${userId}/fcm`, { token }).catch(reportFailure);
}

function requestLogout(manual: boolean): Promise<unknown> {
  return http.get("/logout", { isApp: isApp(), manual });
}
