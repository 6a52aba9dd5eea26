/*
 * Asks for the six-digit access code and sends it as soon as it is complete. The challenge, code
 * and remaining attempts live in the shared sign-in state: a refused code updates them, an
 * accepted one moves the state on to "remember". Two refs remember requests whose answers were
 * lost, since the server may have acted on them; sendCode then looks for an open session or tries
 * the challenge that the server names. Asking for another code replaces the challenge and restores
 * the attempts.
 */
import { Alert, Button, Divider } from "antd";
import { type FormEvent, type ReactElement, useRef } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { MaskedInput } from "../../common/components/controls/MaskedInput";
import type { SignInAnswer } from "../../common/records/people/SignInAnswer";
import { openPage } from "../../common/utils/pages/openPage";
import { pageAddress, SIGN_IN_PAGE } from "../../common/utils/pages/pages";
import { isApp } from "../../common/utils/screen/device";
import { failureOf, http, isLost } from "../../common/utils/server/http";
import { mustSucceed } from "../../common/utils/server/mustSucceed";
import { loginErrorMessage } from "../../common/utils/session/loginErrorMessage";
import { noteSignIn } from "../../common/utils/session/sharedSession";
import { browserBoxes } from "../../platform/browserBoxes";
import type { PanelProps, SignInState } from "../signInState";
import { goOn } from "../utils/goOn";
import { rememberUsername } from "../utils/rememberedUsername";
import { unexpectedError } from "../utils/unexpectedError";
import classes from "./DualFactorAuthenticationPanel.module.css";
import { SignInPanel } from "./SignInPanel";

/** Every new code allows as many. */
const ATTEMPTS = 5;
/**
 * Differs from a plain true, which means that the server refused the code. Here no verdict came,
 * so the code is kept and the Confirm button becomes visible.
 */
const UNREACHABLE = "error";
const SESSION = "/login/ajaxSuccess";

/**
 * The mask's own signs are dropped: "123-456" gives "123456" and is complete, "12_-___" gives "12"
 * and is not.
 */
const digitsOf = (typed: string): string => typed.replace(/[-_]/g, "");
const isComplete = (typed: string): boolean => digitsOf(typed).length === 6;

/** The access code that the server has sent. */
export function DualFactorAuthenticationPanel({ state, update }: PanelProps): ReactElement {
  const { attempts, anonPhoneNumber, challenge, code, expanded, hasError, submitting } = state;
  // Having no attempts left counts as trouble even without an error.
  const isTrouble = Boolean(hasError) || attempts <= 0;

  /** An answer was lost: its code may have opened the session, which then waits for no other one. */
  const isUnanswered = useRef(false);
  /** The same of a new code, which may have arrived: the former one's challenge calls it wrong, and names its own. */
  const isNewCodeUnanswered = useRef(false);

  // Both a direct answer and a session found after a lost one end here. Only the role is taken
  // from the answer; the id and user name are those already in the state.
  const acceptCode = ({ role }: SignInAnswer): void => {
    rememberUsername(state.username);
    noteSignIn({ id: state.id });
    update({ status: "remember", role, submitting: false });
  };

  const sendCode = async (typed: string): Promise<void> => {
    // The last digit sends by itself, so pressing Enter right after it must not send the code
    // twice.
    if (submitting) return;
    update({ submitting: true });
    const send = (asked: string | undefined) =>
      http.post<SignInAnswer>("/login/challenge", { challenge: asked, code: digitsOf(typed) });
    try {
      let answer = await send(challenge);
      // Say the page still holds challenge A while a lost answer carried B. The new code is
      // refused under A, the refusal names B, and the same code is sent once more under B. Without
      // this the person would lose an attempt on a correct code.
      if (isNewCodeUnanswered.current && !answer.success && answer.challenge !== challenge) {
        answer = await send(answer.challenge);
      }
      // An answer has arrived, so the doubt about the challenge is over.
      isNewCodeUnanswered.current = false;
      if (answer.success) {
        acceptCode(answer);
      } else {
        // A missing count is taken as no attempts left, which removes the input field. A changed
        // challenge gives the field a new key and so a fresh, focused input.
        update({
          hasError: true,
          challenge: answer.challenge ?? challenge,
          attempts: answer.attempts ?? 0,
          code: "",
          resetChallenge: false,
          submitting: false,
        });
      }
    } catch (error) {
      console.error("the access code could not be sent", failureOf(error).status);
      // Once set, this stays set: a later failure of another kind does not undo the chance that an
      // earlier code was accepted.
      isUnanswered.current ||= isLost(error);
      const opened = isUnanswered.current ? await http.get<SignInAnswer>(SESSION).catch(() => null) : null;
      // A session of somebody else does not complete this sign-in, hence the comparison of ids.
      if (opened?.success && opened.id === state.id) return acceptCode(opened);
      // The code was never judged: it stays, to be sent again.
      update({ hasError: UNREACHABLE, submitting: false });
    }
  };
  const changeCode = (typed: string): void => {
    update({ code: typed });
    // The typed text is passed on because the state of this render still holds the former code.
    if (isComplete(typed)) sendCode(typed);
  };
  // Needed after an unreachable server: the complete code is still in the field, and no further
  // keystroke would send it.
  const submit = (event: FormEvent): void => {
    event.preventDefault();
    if (isComplete(code)) sendCode(code);
  };

  // Success starts over with an empty field and full attempts. On failure the former challenge,
  // code and attempts stay in use.
  const sendAnotherCode = async (method: SignInState["method"]): Promise<void> => {
    update({ submitting: true });
    try {
      const answer = mustSucceed(await http.post<SignInAnswer>("/login/rechallenge", { method }));
      update({
        method,
        hasError: false,
        challenge: answer.challenge ?? "",
        code: "",
        resetChallenge: true,
        attempts: ATTEMPTS,
        submitting: false,
      });
    } catch (error) {
      // The new code may be on its way although its challenge never reached this page; sendCode
      // relies on this mark to find out.
      isNewCodeUnanswered.current ||= isLost(error);
      update({ submitting: false });
      browserBoxes().alert(unexpectedError(error));
    }
  };

  // Confirm is only hidden visually while typing sends the code, so the form keeps its submit
  // button.
  return (
    <SignInPanel label="2-step Verification">
      <form className={classes.form} onSubmit={submit}>
        <h1>2-step Verification</h1>
        {attempts > 0 && (
          <LabelledField label="Access Code">
            {(id) => (
              <MaskedInput
                // Each code gets a fresh field, ready to type into.
                key={challenge}
                id={id}
                className={classes.code}
                size="large"
                mask="999-999"
                placeholder="___-___"
                type="tel"
                autoComplete="off"
                autoFocus
                value={code}
                onChange={(event) => changeCode(event.target.value)}
              />
            )}
          </LabelledField>
        )}
        <Alert
          type={isTrouble ? "error" : "info"}
          className={isTrouble ? undefined : classes.sent}
          title={messageFor(state)}
        />
        <Button
          type="primary"
          block
          htmlType="submit"
          disabled={submitting}
          className={hasError === UNREACHABLE ? undefined : "visually-hidden"}
        >
          {submitting ? "Please wait..." : "Confirm"}
        </Button>
      </form>
      <Divider />
      <Button type="link" block aria-expanded={expanded} onClick={() => update({ expanded: !expanded })}>
        Get the Access Code another way
        <i className={`fa fa-chevron-${expanded ? "up" : "down"}`} aria-hidden="true" />
      </Button>
      {expanded && (
        <div className={classes.ways}>
          <Button type="text" block disabled={submitting} onClick={() => sendAnotherCode("mail")}>
            <i className="fa fa-envelope-o fa-fw" aria-hidden="true" />
            Send another code to my mailbox
          </Button>
          <Button type="text" block disabled={submitting} onClick={() => sendAnotherCode("sms")}>
            <i className="fa fa-phone fa-fw" aria-hidden="true" />
            <span>
              Send another code to my phone at <span className={classes.phoneNumber}>{anonPhoneNumber}</span>
            </span>
          </Button>
        </div>
      )}
      <Button type="link" block onClick={signInAsAnotherUser}>
        Sign in as another user
      </Button>
    </SignInPanel>
  );
}

async function signInAsAnotherUser(): Promise<void> {
  // The logout is waited for, so that leaving the page does not cut it off. Its failure is ignored
  // and the person still gets back to the start.
  await http.post(`/logout?isApp=${isApp()}&manual=true`).catch(() => undefined);
  if (isApp()) openPage(pageAddress("index"));
  else goOn(SIGN_IN_PAGE);
}

/**
 * The order matters: an unreachable server is no verdict on the code, and used-up attempts must be
 * caught before the text that counts them. With 1 left it says "1 attempt", with 2 "2 attempts".
 */
function messageFor({ attempts, challenge, hasError, method, resetChallenge }: SignInState): string {
  if (hasError === UNREACHABLE) return loginErrorMessage(UNREACHABLE);
  if (challenge && attempts <= 0) return "You have entered the wrong access code too many times.";
  if (challenge && hasError) {
    return `The access code is invalid. You have ${attempts} ${attempts > 1 ? "attempts" : "attempt"} left.`;
  }
  const recipient = method === "mail" ? "you by mail" : "your phone by text";
  return `${resetChallenge ? "Another" : "A"} 6-digit code has been sent to ${recipient}.`;
}
