/*
 * Takes a user from an invitation link to a saved account or a new password, and then signs them
 * in. Handlers read the welcome state from the store, call the server through the functions of
 * requests, and pass the result on with dispatchMe or by dispatching the next action. The
 * invitation has to be in the state first, since its code goes into the requests that follow. Both
 * endings meet in save, which settles what a lost answer leaves open, and then in signIn, which
 * leaves the page.
 */
import type { MapOf } from "immutable";
import { attempt, NOT_COMPLETED } from "../../common/actions/attempt";
import { confirmed } from "../../common/actions/confirmed";
import { UIActions } from "../../common/actions/UIActions";
import { whileBusy } from "../../common/actions/whileBusy";
import type { SignInAnswer } from "../../common/records/people/SignInAnswer";
import type { WelcomeAnswer, WelcomeInvitation } from "../../common/records/people/WelcomeInvitation";
import type { CommonState } from "../../common/reducers/CommonState";
import { openPage } from "../../common/utils/pages/openPage";
import { failureOf, isLost, REFUSALS } from "../../common/utils/server/http";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";
import { mobilePhoneValid, PIN_JUST_SENT } from "../../common/utils/texts/phoneNumbers";
import { rememberUsername } from "../../login/utils/rememberedUsername";
import { unexpectedError } from "../../login/utils/unexpectedError";
import type { WelcomeState } from "../reducers/welcome";
import { type QuestionIndex, SAMPLE_QUESTIONS } from "../utils/securityQuestions";
import {
  fetchInvitation,
  finaliseAccount,
  login,
  requestPhoneVerificationCode,
  resetPassword,
  verifyPhoneNumber,
} from "./requests";

export type WelcomeApplicationState = CommonState & { welcome: MapOf<WelcomeState> };

type TypedField = "password" | "confirmPassword" | QuestionIndex;

const { ShowAlert } = UIActions.Actions;

const SIGN_IN_PAGE = "/login/auth";
const LINK_IS_OVER = "This link has been used already, or is too old. If you can't sign in, please ask for a new one.";
/**
 * The challenge that belongs to a PIN comes in the answer to the request. Without that answer
 * there is nothing to send along with the PIN when it is checked.
 */
const UNUSABLE_PIN =
  "No answer came. If a PIN arrives all the same, it can't be used: please ask for another one in a minute.";
const NOT_SAVED = "This could not be saved. Please try again later.";

/**
 * The map is immutable, so a handler that reads it once before an await keeps the values of that
 * moment. The password that signs the user in is thus the one that was sent, whatever the state
 * holds by then.
 */
function welcomeOf({ currentState }: Pick<HandlerContext, "currentState">): MapOf<WelcomeState> {
  return currentState<WelcomeApplicationState>().get("welcome");
}

/** Resolves when the user has closed the message. */
function tell({ dispatch }: Pick<HandlerContext, "dispatch">, message: string): Promise<void> {
  // Callers wait for this before they call openPage, as the message would go away with the page.
  return new Promise((resolve) => {
    dispatch(ShowAlert({ title: "Vornalix", message, callback: resolve }));
  });
}

/**
 * Gives a failed request the form of a refusal, so that the code after save needs one path for
 * both. The text lands in error, and the last branch of the handlers shows it.
 */
function refusalFor(error: unknown): WelcomeAnswer {
  return { success: false, error: unexpectedError(error) };
}

/** An answer was lost: what was sent may be saved all the same, and its link over. */
let isUnanswered = false;

/** What the server says only while the link is good, and so nothing saved. */
const MISTAKES: (string | undefined)[] = ["phone", "q1", "q2"];

/**
 * signedIn is set only when save had to sign in to learn the truth. Handed on to signIn, it spares
 * a second login.
 */
type Outcome = { answer: WelcomeAnswer; signedIn?: SignInAnswer };

/**
 * After a lost answer the new password tells by signing in whether it is saved: once for each attempt, as wrong ones
 * lock an account.
 */
async function save(
  welcome: MapOf<WelcomeState>,
  send: (welcome: MapOf<WelcomeState>) => Promise<WelcomeAnswer>,
): Promise<Outcome> {
  const answer = await send(welcome).catch((error: unknown) => {
    // Nothing sets this back to false. A later attempt may be refused just because the earlier one
    // was saved and used up the link, so that refusal needs the trial login too.
    isUnanswered ||= isLost(error);
    return refusalFor(error);
  });
  const username = welcome.getIn(["invitation", "username"]);
  // Suppose the first request is saved but its answer is lost, and the second is refused with
  // "expired": the flag is still set, so the login below is tried and its success counts as the
  // save's. An answer of "q1" returns here instead, without a login that could count against the
  // account.
  if (answer.success || !isUnanswered || !username || MISTAKES.includes(answer.error)) return { answer };
  // A trial login that fails or gets no answer proves nothing, so the user is shown the original
  // answer.
  const signedIn = await login(username, welcome.get("password")).catch(() => null);
  return signedIn?.success ? { answer: { success: true, username }, signedIn } : { answer };
}

/** The account or the password is saved: whatever happens now, it is not lost. */
async function signIn(
  context: Pick<HandlerContext, "dispatch">,
  username: string,
  password: string,
  saved: string,
  signedIn?: SignInAnswer,
): Promise<void> {
  // Done before the login, so that the name is kept even when the user has to go on by way of the
  // sign-in page.
  rememberUsername(username);
  const answer = signedIn ?? (await login(username, password).catch(() => null));
  // A challenge, a refusal, a lost answer and a missing targetUrl all end in the other branch: the
  // password is saved by now, so signing in by hand is still open to the user.
  if (answer?.success && !answer.challenge && answer.targetUrl) {
    openPage(answer.targetUrl);
  } else {
    await tell(context, `${saved} Please sign in with it now.`);
    openPage(SIGN_IN_PAGE);
  }
}

function notSent(error: unknown): string {
  // Tested before the status, because a lost answer leaves open whether a PIN went out. A 409 says
  // that one was sent a short while ago.
  if (isLost(error)) return UNUSABLE_PIN;
  return failureOf(error).status === 409 ? PIN_JUST_SENT : unexpectedError(error);
}

/** The account set-up that follows an invitation, and the password reset, which takes the same steps. */
export const WelcomeActions = buildActions({
  Busy: SimpleAction(),
  NotBusy: SimpleAction(),

  async FetchInvitation(context: HandlerContext<string>, code: string): Promise<void> {
    const { FetchedInvitation, FetchInvitation } = WelcomeActions.Actions;
    context.dispatchMe(code);
    let invitation: WelcomeInvitation | null = null;
    try {
      invitation = await whileBusy(context, () => fetchInvitation(code));
    } catch (error) {
      // Only a status in REFUSALS is taken as the server's word on the link. Other failures, such
      // as a dropped connection, leave the link open, so the user can go round again.
      if (!REFUSALS.includes(failureOf(error).status)) {
        await confirmed(context, { message: NOT_COMPLETED, okLabel: "Try again", hideCancel: true });
        // Returning here keeps FetchedInvitation below from running with null, which would open
        // the home page while the link may still be good.
        return context.dispatch(FetchInvitation(code));
      }
      await tell(context, LINK_IS_OVER);
    }
    await context.dispatch(FetchedInvitation(invitation));
  },

  FetchedInvitation({ dispatchMe }: HandlerContext<WelcomeInvitation>, invitation: WelcomeInvitation | null): void {
    // null means that the link was refused, and the user has closed the message about it by now.
    if (invitation) dispatchMe(invitation);
    else openPage("/");
  },

  async AdvanceToPhoneVerificationStep({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { RequestPhoneVerificationCode } = WelcomeActions.Actions;
    // Moves on before the PIN is requested, so the next step does not wait for the server.
    // AcceptTAndC and ResetPassword also come back through here when the PIN has expired, and so a
    // new one is requested.
    dispatchMe();
    await dispatch(RequestPhoneVerificationCode());
  },

  async RequestPhoneVerificationCode(context: HandlerContext<string | undefined>): Promise<void> {
    const invitation = welcomeOf(context).get("invitation");
    const phoneNumber = invitation?.get("phoneNumber") ?? "";
    // With "0123" no request goes out: undefined in the place of a challenge tells the reducer
    // that the number can't be used.
    if (!invitation || !mobilePhoneValid(phoneNumber)) {
      context.dispatchMe(undefined);
      return;
    }
    const answer = await attempt(
      context,
      () => requestPhoneVerificationCode(invitation.get("code"), phoneNumber),
      notSent,
    );
    // If the request failed, nothing is dispatched here, and a challenge from an earlier PIN stays
    // in the state.
    if (answer) context.dispatchMe(answer.challenge);
  },

  UpdatePhoneNumber: SimpleAction<string>(),
  UpdatePhoneVerificationAnswer: SimpleAction<string>(),
  PhoneVerificationError: SimpleAction(),

  async AdvanceToPasswordStep(context: HandlerContext): Promise<void> {
    const { PhoneVerificationError } = WelcomeActions.Actions;
    const welcome = welcomeOf(context);
    const code = welcome.getIn(["invitation", "code"]) ?? "";
    const verify = async (): Promise<boolean> => {
      const answer = await verifyPhoneNumber(
        code,
        welcome.get("phoneVerification"),
        welcome.get("phoneVerificationAnswer"),
      );
      return answer.success;
    };
    // A PIN that was never judged is not a wrong one.
    const isRight = await attempt(context, verify, unexpectedError);
    // The comparison with false below has to be strict: a plain else would also take in the
    // missing result of a failed request and call the PIN wrong.
    if (isRight) context.dispatchMe();
    else if (isRight === false) context.dispatch(PhoneVerificationError());
  },

  ClearPhoneVerificationBlock: SimpleAction(),
  UpdateField: SimpleAction<{ key: TypedField; value: string }>(),
  PasswordError: SimpleAction(),
  ConfirmationPasswordError: SimpleAction(),

  AdvanceToSecurityQuestionsStep(context: HandlerContext): void {
    const { AdvanceToTandCStep, ConfirmationPasswordError, PasswordError } = WelcomeActions.Actions;
    const welcome = welcomeOf(context);
    // The rules come before the comparison, and only the first failure is reported. "Secret words
    // 1" and "Secret words 2" pass the rules and then fail as unequal.
    if (!welcome.get("passwordChecks").every(Boolean)) {
      context.dispatch(PasswordError());
    } else if (welcome.get("password") !== welcome.get("confirmPassword")) {
      context.dispatch(ConfirmationPasswordError());
    } else {
      context.dispatchMe();
      context.dispatch(AdvanceToTandCStep());
    }
  },

  GenerateSecurityQuestion({ dispatch }: HandlerContext, index: QuestionIndex): void {
    const { UpdateSecurityQuestion } = WelcomeActions.Actions;
    const questions = SAMPLE_QUESTIONS[index];
    // Math.random() stays below 1, so the index stays inside the list: of five questions, 0.99
    // picks index 4. The same question can come up twice running, and an empty list gives "".
    const question = questions[Math.floor(Math.random() * questions.length)] ?? "";
    dispatch(UpdateSecurityQuestion({ index, question }));
  },

  UpdateSecurityQuestion: SimpleAction<{ index: QuestionIndex; question: string }>(),
  SecurityQuestionError: SimpleAction<{ index: QuestionIndex; error: string }>(),
  AdvanceToTandCStep: SimpleAction(),

  async AcceptTAndC(context: HandlerContext): Promise<void> {
    const { AdvanceToPhoneVerificationStep, PhoneVerificationError } = WelcomeActions.Actions;
    const welcome = welcomeOf(context);
    context.dispatchMe();
    const { answer, signedIn } = await save(welcome, finaliseAccount);
    if (answer.success) {
      await signIn(context, answer.username, welcome.get("password"), "Your account is ready.", signedIn);
    } else if (answer.error === "phone") {
      await tell(
        context,
        "The phone PIN verification code has already expired. Please obtain a new code and try again.",
      );
      // The way back leads through a new PIN request, as the old PIN is of no more use.
      // PhoneVerificationError waits until that request is done.
      await context.dispatch(AdvanceToPhoneVerificationStep());
      await context.dispatch(PhoneVerificationError());
    } else {
      // With || an empty error text also gives way to NOT_SAVED, where ?? would show an empty
      // message.
      await tell(context, answer.error || NOT_SAVED);
    }
  },

  async ResetPassword(context: HandlerContext): Promise<void> {
    const { AdvanceToPhoneVerificationStep, SecurityQuestionError } = WelcomeActions.Actions;
    const welcome = welcomeOf(context);
    context.dispatchMe();
    // The busy state covers the save along with its trial login, and ends before a message asks
    // the user for a click.
    const { answer, signedIn } = await whileBusy(context, () => save(welcome, resetPassword));
    if (answer.success) {
      await tell(context, "Welcome back! Your password has been successfully changed!");
      await signIn(context, answer.username, welcome.get("password"), "Your new password is saved.", signedIn);
    } else if (answer.error === "phone") {
      await tell(context, "The phone verification code has already expired. Please retry again.");
      await context.dispatch(AdvanceToPhoneVerificationStep());
    } else if (answer.error === "q1" || answer.error === "q2") {
      // The server's error code is also the key of the question, so "q2" puts the message at the
      // second answer.
      context.dispatch(SecurityQuestionError({ index: answer.error, error: "The answer does not match our record." }));
    } else if (answer.error === "expired") {
      await tell(
        context,
        "Your like has already expired. Please go back to the home page and request to change your password again.",
      );
      openPage("/");
    } else {
      await tell(context, answer.error || NOT_SAVED);
    }
  },
});
