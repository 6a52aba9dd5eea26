/*
 * Keeps where the user is in the set-up and what was typed so far, as one immutable map that each
 * action turns into the next. The usual path leads from the phone number through the PIN and the
 * password to the questions and the terms, but no handler compares the current step before it
 * moves on, so the order rests with whoever dispatches. The reducer sends nothing itself: outcomes
 * arrive as actions that set a flag or an error text, and typing into a field again clears its
 * error.
 */
import type { MapOf } from "immutable";
import type { WelcomeInvitation } from "../../common/records/people/WelcomeInvitation";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { WelcomeActions } from "../actions/WelcomeActions";
import { checkPassword, type PasswordChecks } from "../utils/passwordRules";
import { type QuestionIndex, SAMPLE_QUESTIONS } from "../utils/securityQuestions";

export type WelcomeStep = "phoneNumber" | "phoneVerification" | "password" | "securityQuestions" | "termsAndConditions";

export type SecurityQuestion = { question: string; answer: string; error?: string };

export type WelcomeState = {
  step: WelcomeStep;
  /**
   * The phone number lives in here, so without an invitation there is nowhere to keep one.
   */
  invitation: Persistent<WelcomeInvitation> | null;
  phoneNumberError: boolean;
  /** The challenge that came with the PIN; empty until one was sent. */
  phoneVerification: string;
  phoneVerificationAnswer: string;
  phoneVerificationError: boolean;
  /** A PIN was sent just now: the server sends no other one yet. */
  phoneVerificationBlock: boolean;
  password: string;
  confirmPassword: string;
  /**
   * Derived from `password`: whatever changes the one must recompute the other, as `UpdateField`
   * does.
   */
  passwordChecks: MapOf<PasswordChecks>;
  passwordError: boolean;
  confirmationPasswordError: boolean;
  securityQuestions: MapOf<Record<QuestionIndex, MapOf<SecurityQuestion>>>;
};

type Welcome = MapOf<WelcomeState>;

export const INITIAL_WELCOME_STATE = mapOf<WelcomeState>({
  step: "phoneNumber",
  invitation: null,
  phoneNumberError: false,
  phoneVerification: "",
  phoneVerificationAnswer: "",
  phoneVerificationError: false,
  phoneVerificationBlock: false,
  password: "",
  confirmPassword: "",
  passwordChecks: mapOf(checkPassword("")),
  passwordError: false,
  confirmationPasswordError: false,
  securityQuestions: mapOf({
    q1: mapOf<SecurityQuestion>({ question: SAMPLE_QUESTIONS.q1[0] ?? "", answer: "" }),
    q2: mapOf<SecurityQuestion>({ question: SAMPLE_QUESTIONS.q2[0] ?? "", answer: "" }),
  }),
});

/**
 * The cleared error comes before the spread fields: a new answer or question drops the old error,
 * while `SecurityQuestionError` brings its own, which wins. The other question stays as it is.
 */
function patchQuestion(state: Welcome, index: QuestionIndex, fields: Partial<SecurityQuestion>): Welcome {
  return state.update("securityQuestions", (questions) =>
    questions.update(index, (question) => patch(question, { error: undefined, ...fields })),
  );
}

/**
 * Both answers must hold more than blanks: "  " is trimmed to nothing and counts as unanswered.
 * The initial state therefore gives false.
 */
function hasAnswers(state: Welcome): boolean {
  return state.get("securityQuestions").every((question) => question.get("answer").trim() !== "");
}

/** The account set-up and the password reset: where the user is, and all that was typed so far. */
export const welcome = createReducer(INITIAL_WELCOME_STATE)
  .reactTo<typeof WelcomeActions>({
    FetchedInvitation: (state, invitation) => {
      const { question1, question2 } = invitation ?? {};
      const invited = patch(state, { invitation: invitation && persist(invitation) });
      if (!question1 || !question2) return invited;
      return patchQuestion(patchQuestion(invited, "q1", { question: question1 }), "q2", { question: question2 });
    },
    // A PIN belongs to the number that it was sent to.
    UpdatePhoneNumber: (state, phoneNumber) =>
      patch(state, {
        step: "phoneNumber",
        invitation: state.get("invitation")?.set("phoneNumber", phoneNumber) ?? null,
        phoneNumberError: false,
        phoneVerification: "",
        phoneVerificationBlock: false,
      }),
    AdvanceToPhoneVerificationStep: (state) => patch(state, { step: "phoneVerification", phoneVerificationAnswer: "" }),
    // Without a challenge there is no PIN to check, so the user returns to the number and its
    // error. A new challenge empties the typed answer, which belonged to the PIN before it.
    RequestPhoneVerificationCode: (state, challenge) =>
      challenge
        ? patch(state, {
            phoneVerification: challenge,
            phoneVerificationAnswer: "",
            phoneVerificationError: false,
            phoneVerificationBlock: true,
          })
        : patch(state, { step: "phoneNumber", phoneNumberError: true }),
    ClearPhoneVerificationBlock: (state) => state.set("phoneVerificationBlock", false),
    UpdatePhoneVerificationAnswer: (state, answer) =>
      patch(state, { phoneVerificationAnswer: answer, phoneVerificationError: false }),
    PhoneVerificationError: (state) => state.set("phoneVerificationError", true),
    AdvanceToPasswordStep: (state) => patch(state, { step: "password", phoneVerificationError: false }),
    UpdateField: (state, { key, value }) => {
      if (key === "q1" || key === "q2") return patchQuestion(state, key, { answer: value });
      const typed = patch(state, { [key]: value, passwordError: false, confirmationPasswordError: false });
      // Computed from the merged state and not from `value`, which may be the confirmation: typing
      // that leaves the checks as they were.
      return patch(typed, { passwordChecks: mapOf(checkPassword(typed.get("password"))) });
    },
    PasswordError: (state) => state.set("passwordError", true),
    ConfirmationPasswordError: (state) => state.set("confirmationPasswordError", true),
    AdvanceToSecurityQuestionsStep: (state) => state.set("step", "securityQuestions"),
    UpdateSecurityQuestion: (state, { index, question }) => patchQuestion(state, index, { question }),
    SecurityQuestionError: (state, { index, error }) => patchQuestion(state, index, { error }),
    // Asked for right after the password, too: whoever answered the questions before does not meet them again.
    AdvanceToTandCStep: (state) =>
      hasAnswers(state) && !state.getIn(["invitation", "passwordReset"])
        ? state.set("step", "termsAndConditions")
        : state,
  })
  .build();
