/*
 * Runs operations that need an e-RS session, and opens that session by smart card where none fits.
 * The way leads from the prompt to the token, the session, the role and a new fetch of the user,
 * after which the operation's callback runs. The steps share `user.smartCardAuthentication` in the
 * store, where the callbacks wait as well. An answer whose token no longer stands there is
 * dropped, so a closed dialog is not taken up again.
 */
import type { ErsAnswer, SmartCardRole, SmartCardSession } from "../../records/people/SmartCardSession";
import { failureOf, http } from "../../utils/server/http";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { NOT_COMPLETED, notCompleted, reportFailure } from "../attempt";
import { notify } from "../notify";
import { UIActions } from "../UIActions";
import { whileBusy } from "../whileBusy";
import { UserActions } from ".";

export type SmartCardRequest = {
  /** Run once the session is ready. */
  callback?: (answer: ErsAnswer) => void;
  /**
   * Run when the dialog is cancelled, or when the user could not be fetched after the role was
   * selected.
   */
  cancelCallback?: () => void;
  /** How many times the card was asked for before, for the same operation. */
  retries?: number;
  /** The status that made the operation ask again. */
  lastError?: number | null;
  /** The business function that the session must have; none for any. */
  role?: string | null;
};

/** Asks for the card again and then runs the operation again. */
export type RetryWithErsSession = (lastError?: number | null) => void;

type ErsOperation = {
  role?: string | null;
  /**
   * Gets `retry` to call when the operation is refused for want of a valid session.
   */
  callback: (retry: RetryWithErsSession) => void;
  cancelCallback?: () => void;
};

const NOTICE = { corner: "topRight", seconds: 4.5 } as const;

/**
 * A server out of reach has status 0, which this does not cover; `askErs` checks for it
 * separately.
 */
const isRefused = (answer: ErsAnswer): boolean => answer.status >= 400;

/** The professional session with the e-Referral Service, opened with the user's smart card. */
export const eReferralHandlers = {
  WithErsSession(
    { currentState, dispatch, dispatchMe }: HandlerContext<{ retries: number }>,
    { role, callback, cancelCallback }: ErsOperation,
  ): void {
    const { ObtainSmartCardToken } = UserActions.Actions;
    // Raised before each prompt, so the first one carries 0. It is also 0 when the operation first
    // ran in an existing session and was then refused.
    let retries = -1;
    const retry: RetryWithErsSession = (lastError = null) => {
      retries += 1;
      dispatchMe({ retries });
      // The operation gets the same `retry` again, so the count goes on from one refusal to the
      // next.
      dispatch(ObtainSmartCardToken({ retries, lastError, role, callback: () => callback(retry), cancelCallback }));
    };

    dispatchMe({ retries });
    const session = currentState().getIn(["user", "ersSession"]);
    if (session && (!role || session.get("businessFunction") === role)) callback(retry);
    else retry();
  },

  /** The token itself arrives on the live channel. */
  ObtainSmartCardToken(
    { currentState, dispatch, dispatchMe }: HandlerContext<SmartCardRequest>,
    request: SmartCardRequest | undefined,
  ): void {
    // Read before `dispatchMe`, which itself brings the dialog to step 1. Read afterwards, it
    // would always be true, and nobody would prompt for the card.
    const isAwaited = currentState().getIn(["user", "smartCardAuthentication", "step"]) === 1;
    dispatchMe(request ?? {});
    // The card that is on its way does for this operation, too.
    if (!isAwaited) promptForCard(dispatch);
  },

  async RetrySmartCardAuthentication({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    dispatchMe();
    // The user has already seen an alert about the failure, and no PIN will be asked for.
    if (!(await promptForCard(dispatch))) return;
    await notify("plain", "Enter your PIN when prompted.", NOTICE);
  },

  async ObtainedSmartCardToken(context: HandlerContext<string>, token: string): Promise<void> {
    const { SmartCardAuthenticationSuccess } = UserActions.Actions;
    // Without an open dialog nobody here has asked for the token.
    if (!context.currentState().getIn(["user", "smartCardAuthentication"])) return;
    // The token has to be in the store before the request, because `askErs` compares the two when
    // the answer comes.
    context.dispatchMe(token);
    const session = await askErs<SmartCardSession>(context, "/api/ers/createProfessionalSession", { token });
    if (session) await context.dispatch(SmartCardAuthenticationSuccess(session));
  },

  async SmartCardAuthenticationSuccess(
    { currentState, dispatch, dispatchMe }: HandlerContext<SmartCardSession>,
    session: SmartCardSession,
  ): Promise<void> {
    const { SelectSmartCardRole, SmartCardAuthenticationFailed } = UserActions.Actions;
    dispatchMe(session);
    const needed = currentState().getIn(["user", "smartCardAuthentication", "role"]);
    // Without a needed role every permission fits. With REFERRING_CLINICIAN needed, a clinician's
    // and an ADMIN permission leave one role.
    const roles = session.user.permissions.filter(({ businessFunction }) => !needed || businessFunction === needed);
    const [only] = roles;
    // No fitting role is reported like a refusal, with a status made up here. A single one is
    // selected at once. With several, nothing more happens until the user's choice dispatches
    // `SelectSmartCardRole`.
    if (!only) dispatch(SmartCardAuthenticationFailed({ status: 404 }));
    else if (roles.length === 1) await dispatch(SelectSmartCardRole(only));
  },

  async SelectSmartCardRole(context: HandlerContext<SmartCardRole>, role: SmartCardRole): Promise<void> {
    const { SmartCardAuthenticationCompleted } = UserActions.Actions;
    const authentication = context.currentState().getIn(["user", "smartCardAuthentication"]);
    context.dispatchMe(role);
    const answer = await askErs<ErsAnswer>(context, "/api/ers/selectProfessionalSession", {
      token: authentication?.get("token"),
      sessionKey: authentication?.getIn(["session", "id"]),
      orgIdentifier: role.orgIdentifier,
      businessFunction: role.businessFunction,
    });
    if (answer) await context.dispatch(SmartCardAuthenticationCompleted(answer));
  },

  SmartCardAuthenticationFailed: SimpleAction<ErsAnswer>(),

  async SmartCardAuthenticationCompleted(
    { currentState, dispatch, dispatchMe }: HandlerContext,
    answer: ErsAnswer,
  ): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    // Taken before `dispatchMe`, since the dialog's state is emptied on completion and its
    // callbacks are still needed below.
    const authentication = currentState().getIn(["user", "smartCardAuthentication"]);
    let goesOn = false;
    dispatchMe();
    await dispatch(
      FetchUser(() => {
        // Stays false unless `FetchUser` runs this callback. The operation starts only here, when
        // the store knows the user with the new session.
        goesOn = true;
        authentication?.get("callback")?.(answer);
      }),
    );
    if (goesOn) return;
    // The operation would wait for ever.
    authentication?.get("cancelCallback")?.();
    await dispatch(UIActions.Actions.ShowAlert(NOT_COMPLETED));
  },

  async CancelSmartCardAuthentication({ currentState, dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { DeleteErsSession } = UserActions.Actions;
    // Has to come before `dispatchMe`, which removes the dialog and this callback with it.
    currentState().getIn(["user", "smartCardAuthentication", "cancelCallback"])?.();
    dispatchMe();
    // The server may have created a session already, while the user was still choosing a role.
    await dispatch(DeleteErsSession());
  },

  async DeleteErsSession({ currentState, dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    // Noted before anything changes the state. Whoever cancels the dialog without having had a
    // session gets no notice about signing out.
    const hadSession = Boolean(currentState().getIn(["user", "ersSession"]));
    dispatchMe();
    const ended = await endErsSession();
    // Also after a failed ending, so that the page shows what the server says about the session.
    await dispatch(FetchUser());
    if (!hadSession) return;
    if (ended) await notify("plain", "You are now signed out of e-RS.", NOTICE);
    else await notify("warning", "Your e-RS session may still be open. Please try to sign out of e-RS again.", NOTICE);
  },
};

/** Tells whether the card is being asked for. The dialog would wait in vain otherwise, so the user hears of it. */
async function promptForCard(dispatch: HandlerContext["dispatch"]): Promise<boolean> {
  try {
    await http.post("/api/ers/promptForSmartcardToken");
    return true;
  } catch (error) {
    reportFailure(error);
    await dispatch(UIActions.Actions.ShowAlert(notCompleted(error)));
    return false;
  }
}

async function endErsSession(): Promise<boolean> {
  try {
    const answer = await http.post<ErsAnswer | "">("/api/ers/deleteProfessionalSession");
    // An empty answer counts as ended. A refusal can also come inside an answer that arrived
    // normally, so its status is checked as well.
    return !answer || !isRefused(answer);
  } catch (error) {
    reportFailure(error);
    return false;
  }
}

/** The answer to the card's token; nothing for a refusal, or when the dialog is closed or has another token by then. */
async function askErs<Answer extends ErsAnswer>(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  address: string,
  fields: { token: string | null | undefined } & Record<string, unknown>,
): Promise<Answer | undefined> {
  const { SmartCardAuthenticationFailed } = UserActions.Actions;
  // A failed request becomes an answer with its status, or 0 when the server was out of reach, so
  // failures and refusals take the same way below.
  const answer = await whileBusy(context, () =>
    http.post<Answer>(address, fields).catch((error): ErsAnswer => ({ status: failureOf(error).status })),
  );
  // Checked only after the waiting, as the dialog may have been closed or given another token in
  // the meantime. Not even an error is shown then.
  if (context.currentState().getIn(["user", "smartCardAuthentication", "token"]) !== fields.token) return undefined;
  if (answer.status === 200) return answer as Answer;
  if (isRefused(answer) || answer.status === 0) context.dispatch(SmartCardAuthenticationFailed(answer));
  return undefined;
}
