/*
 * Lists the wizard's steps with their titles and screens, and gives the props that the screens
 * share. The wizard takes its list from stepsOf and looks up the current step by name.
 */
import type { MapOf } from "immutable";
import type { ComponentType } from "react";
import type { WelcomeInvitation } from "../../common/records/people/WelcomeInvitation";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import type { WelcomeState, WelcomeStep } from "../reducers/welcome";
import { PasswordStep } from "./PasswordStep";
import { PhoneNumberStep } from "./PhoneNumberStep";
import { PhoneVerificationStep } from "./PhoneVerificationStep";
import { SecurityQuestionsStep } from "./SecurityQuestionsStep";
import { TermsStep } from "./TermsStep";

/**
 * The screens import this as a type only, so the circular import between them and this module is
 * gone at run time.
 */
export type StepProps = {
  welcome: MapOf<WelcomeState>;
  /**
   * Handed over apart from welcome, where it can still be missing. The container checks that once,
   * and the screens need not.
   */
  invitation: Persistent<WelcomeInvitation>;
  dispatch: Dispatch;
};

type Step = { name: WelcomeStep; title: string; Screen: ComponentType<StepProps> };

/** In their order; a password reset ends with the security questions. */
const STEPS: Step[] = [
  { name: "phoneNumber", title: "Your mobile phone", Screen: PhoneNumberStep },
  { name: "phoneVerification", title: "Your PIN", Screen: PhoneVerificationStep },
  { name: "password", title: "Your password", Screen: PasswordStep },
  { name: "securityQuestions", title: "Your security questions", Screen: SecurityQuestionsStep },
  { name: "termsAndConditions", title: "Terms and conditions", Screen: TermsStep },
];

export function stepsOf(invitation: Persistent<WelcomeInvitation>): Step[] {
  // Cuts off the last entry, so the terms have to stay at the end of the list. A reset thus counts
  // four steps and a new account five. slice copies, so the shared list is unchanged.
  return invitation.get("passwordReset") ? STEPS.slice(0, -1) : STEPS;
}
