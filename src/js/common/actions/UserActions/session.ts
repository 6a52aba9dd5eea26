import type { MapOf } from "immutable";
import { hostShell } from "../../../platform/hostShell";
import { setBadgeCount } from "../../fcm";
import { identifyUser, resetRegisterInfo } from "../../mixpanel";
import type { SignInAnswer } from "../../records/people/SignInAnswer";
import type { Id, UserRecord } from "../../records/people/UserRecord";
import type { AppId } from "../../reducers/ui";
import type { UserState } from "../../reducers/user";
import { setupUsersnap } from "../../usersnap";
import { openPage, reloadPage } from "../../utils/pages/openPage";
import { openSignInPage, openSignInPageAfterError } from "../../utils/pages/pages";
import { isApp } from "../../utils/screen/device";
import { failureOf, http } from "../../utils/server/http";
import { closeLiveChannel } from "../../utils/server/liveChannel";
import { path } from "../../utils/server/path";
import { SERVER_ADDRESS } from "../../utils/server/settings";
import { coverOfPage, isLeftOver, isSomebodyElses, noteSignOut, watchCover } from "../../utils/session/sharedSession";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { giveUpWork, saveWork } from "../../utils/typing/unsavedWork";
import { setGlobalValidEmailDomains } from "../../utils/validate";
import { isToldByThePage, reportFailure } from "../attempt";
import { latestAnswer } from "../latestAnswer";
import { UIActions } from "../UIActions";
import { cover, uncover, whileBusy } from "../whileBusy";
import { UserActions } from ".";
import { fetchCurrentUser, takeUpSession } from "./currentUser";
import { followUpOf } from "./followUp";
import { type LostAccess, lostPlace } from "./lostPlace";

type Resumption = {
  password: string;
  /** `success` only when the session is open again; the code is "error" when the server did not answer. */
  callback: (answer: SignInAnswer) => void;
};

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const ORGANISATIONS = [
  "currentPracticeId",
  "currentManagingPracticeId",
  "currentManagingServiceId",
  "currentManagingHospitalId",
  "currentManagingCcgId",
  "departmentId",
] as const;

const USER_RETRY_DELAY = 5000;
const SIGN_IN_PAGE_DELAY = 1000;
const LOGOUT_RETRY_DELAY = 10_000;
const LOGOUT_PATIENCE = 3000;
const INCOMPLETE_CASES_DELAY = 2000;

/** A slow server that hears of the lock after the next sign-in would end that one's session. */
let ending: Promise<boolean> | undefined;

/** Who is signed in, and the session with the server from its first answer to its end. */
export const sessionHandlers = {
  /** The given function runs once the user is known, and not after a failure. */
  async FetchUser(context: HandlerContext, afterwards: (() => void) | undefined): Promise<void> {
    context.dispatchMe();
    await fetchUser(context, afterwards);
  },

  /** The server tells that something about the user has changed. Whoever heard it hears of a failure, too. */
  async RefreshUser(context: HandlerContext): Promise<void> {
    await takeUser(context);
  },

  async UserFetched(context: HandlerContext<UserRecord>, answer: UserRecord): Promise<void> {
    const { ChangingMobileNumber, LostAccess, PromptForOrganisation, RefreshOrganisations } = UserActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const before = currentState().get("user");
    const app = currentState().getIn(["ui", "appId"]);
    const record = keepOrganisations(answer, before, app);
    const { user } = record;

    identifyUser(user);
    window.alreadyLoggedOut = coverOfPage() !== null;
    const pushToken = currentState().getIn(["user", "pushToken"]);
    if (isApp() && pushToken) registerFcmToken(user.id, pushToken);
    if (user.allowsFeedback && !currentState().getIn(["ui", "usersnapLoaded"])) setupUsersnap(user, dispatch);
    dispatchMe(record);

    const lost = lostPlace(app, before, currentState().get("user"), answer);
    const hasChanged = lost?.place !== before.get("lostAccess")?.place;
    if (hasChanged) dispatch(LostAccess(lost));
    // Whoever waits to be let in somewhere else finds it among those that are offered.
    else if (lost) await dispatch(RefreshOrganisations());
    if (lost) return;
    const followUp = followUpOf(app, record);
    switch (followUp) {
      case null:
        return;
      case "phoneNumber":
        // The number may be half typed already: every push about the settings fetches the user again.
        if (!currentState().getIn(["user", "changingMobileNumber", "forced"])) dispatch(ChangingMobileNumber(true));
        return;
      case "caseOutcomes": {
        const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
        // The page's first view doesn't wait for it.
        dispatch(MessageListActions.Actions.PromptingForCaseOutcomes());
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

  /** Null: it was given back, or its user has read that it is gone. */
  LostAccess: SimpleAction<LostAccess | null>(),

  /** Always ends on the sign-in page, whatever the server says. */
  async Logout(context: HandlerContext): Promise<void> {
    const actsAsOther = Boolean(context.currentState().getIn(["user", "switchFromUser"]));
    setBadgeCount(0);
    context.dispatchMe();
    cover(context);
    await saveWork();
    giveUpWork();
    window.alreadyLoggedOut = true;
    if (actsAsOther) {
      // The administrator's own session comes back with that page; the sign-in page would get in its way.
      hostShell()?.postMessage("logout");
      openPage(`${SERVER_ADDRESS}/logout/switch`);
      return;
    }
    resetRegisterInfo();
    const isOver = (await endSession(true)) || (await endSession(true));
    hostShell()?.postMessage("logout");
    noteSignOut();
    // Whoever opened this page after the sign-out still wants it: the server asks them to sign in for it.
    const openNext = isLeftOver() && !isApp() ? reloadPage : openSignInPage;
    setTimeout(isOver ? openNext : openSignInPageAfterError, SIGN_IN_PAGE_DELAY);
  },

  /**
   * Ends the session and keeps the page. What was typed last is saved before, also when somebody types on blindly. On a
   * dead line it is tried until the server has heard it; whoever signs in meanwhile, in any tab, keeps their session.
   */
  async TerminateSession(context: HandlerContext): Promise<void> {
    const signIn = new AbortController();
    const stopWatching = watchCover(() => signIn.abort());
    window.alreadyLoggedOut = true;
    closeLiveChannel();
    context.dispatch(UIActions.Actions.WebsocketDisconnected());
    context.dispatchMe();
    uncover(context);
    await saveWork();
    while (!signIn.signal.aborted && !isSomebodyElses()) {
      ending = endSession(false, signIn.signal);
      const isOver = await ending;
      hostShell()?.postMessage("logout");
      if (isOver) break;
      await new Promise((resolve) => setTimeout(resolve, LOGOUT_RETRY_DELAY));
    }
    stopWatching();
  },

  async ReestablishSession({ currentState }: HandlerContext, resumption: Resumption): Promise<void> {
    const { password, callback } = resumption;
    const user = currentState().get("user");
    const patience = new Promise((resolve) => setTimeout(resolve, LOGOUT_PATIENCE));
    await Promise.race([ending, patience]);
    let answer: SignInAnswer;
    try {
      answer = await http.post<SignInAnswer>(
        "/login/authenticate",
        { username: user.get("username"), password },
        { inAnyOrganisation: true, inAnySession: true },
      );
    } catch {
      callback({ success: false, code: "error" });
      return;
    }
    window.alreadyLoggedOut = false;
    // The password was right, but the session stays closed until the access code is given as well.
    const resumed = answer.success && !answer.challenge;
    callback({ ...answer, success: resumed });
    if (resumed) takeUpSession(user.get("id"));
  },

  PushRegistered({ currentState, dispatchMe }: HandlerContext<string>, token: string): void {
    const userId = currentState().getIn(["user", "id"]);
    if (userId) registerFcmToken(userId, token);
    dispatchMe(token);
  },
};

const latestUser = latestAnswer<UserRecord>();

async function fetchUser(context: Context, afterwards?: () => void): Promise<void> {
  try {
    if (await whileBusy(context, () => takeUser(context))) afterwards?.();
  } catch (error) {
    askAgain(context, error);
  }
}

/** False when somebody else has signed in: the page keeps what the former person worked on. */
async function takeUser({ currentState, dispatch }: Context): Promise<boolean> {
  const { UserFetched } = UserActions.Actions;
  const { ShowStatusReportBar, UpdateStatusReportUrl } = UIActions.Actions;
  const app = currentState().getIn(["ui", "appId"]);
  const knownId = currentState().getIn(["user", "id"]);
  const record = await latestUser(fetchCurrentUser(app, !knownId));
  // The later request has brought what is newer.
  if (!record) return true;
  if (knownId && record.user.id !== knownId) return false;
  dispatch(UpdateStatusReportUrl(record.statuePageUrl));
  if (record.betterUptimeAlertTitle) dispatch(ShowStatusReportBar(record.betterUptimeAlertTitle));
  if (record.validEmailDomains) setGlobalValidEmailDomains(record.validEmailDomains);
  await dispatch(UserFetched(record));
  return true;
}

/** Without its user a page has no live channel, and a lock that nobody can open. Nobody has to wait for the answer. */
function askAgain(context: Context, error: unknown): void {
  reportFailure(error);
  if (context.currentState().getIn(["user", "id"]) || isToldByThePage(error)) return;
  setTimeout(async () => {
    try {
      const isOpen = (await takeUser(context)) && !coverOfPage();
      if (isOpen) await context.dispatch(UIActions.Actions.Bootstrapped());
    } catch (nextError) {
      askAgain(context, nextError);
    }
  }, USER_RETRY_DELAY);
}

/**
 * For the server the organisation opened last is the current one, in whichever tab: a page stays with its own. What a GP
 * does as a specialist is done for the service, and never for the practice.
 */
function keepOrganisations(record: UserRecord, known: MapOf<UserState>, app: AppId | undefined): UserRecord {
  const own = ORGANISATIONS.map((name) => [name, known.get(name) ?? record[name]]);
  const company = known.get("company") ?? record.user.company;
  // On letters it stands under the name.
  const address = company === record.user.company ? record.user.address : (known.get("address") ?? undefined);
  const user = { ...record.user, company, address };
  const kept: UserRecord = { ...record, ...Object.fromEntries(own), user };
  return app === "specialist" ? { ...kept, currentPracticeId: undefined } : kept;
}

function registerFcmToken(userId: Id, token: string): void {
  http.post(path`/user/${userId}/fcm`, { token }).catch(reportFailure);
}

/** Tells whether it is certain. */
async function endSession(manual: boolean, signal?: AbortSignal): Promise<boolean> {
  const fields = { isApp: isApp(), manual };
  try {
    await http.get("/logout", fields, { unread: true, inAnyOrganisation: true, repeatable: false, signal });
    return true;
  } catch (error) {
    reportFailure(error);
    return failureOf(error).status === 401;
  }
}
