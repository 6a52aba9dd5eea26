/*
 * Shows the two password fields and, between them, the list of rules with a mark for each one that
 * is met. The screen judges nothing itself: typing dispatches UpdateField, the checks come back in
 * the welcome state, and AdvanceToSecurityQuestionsStep decides whether the user may go on.
 */
import { Input } from "antd";
import type { ReactElement } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { WelcomeActions } from "../actions/WelcomeActions";
import { PASSWORD_RULES, type PasswordChecks } from "../utils/passwordRules";
import classes from "./PasswordStep.module.css";
import { StepForm } from "./StepForm";
import type { StepProps } from "./steps";

const { AdvanceToSecurityQuestionsStep, UpdateField } = WelcomeActions.Actions;

/**
 * Object.entries types its keys as plain strings, so the cast brings back the names that
 * checks.get accepts. The list on the screen follows the order of PASSWORD_RULES.
 */
const RULES = Object.entries(PASSWORD_RULES) as [keyof PasswordChecks, string][];

export function PasswordStep({ welcome, dispatch }: StepProps): ReactElement {
  const checks = welcome.get("passwordChecks");
  const checkPassword = (): void => {
    dispatch(AdvanceToSecurityQuestionsStep());
  };
  // Called as a function and not used as a component: a component defined in here would be a new
  // type at each render, and React would replace the input and lose the focus at each keystroke.
  const field = (key: "password" | "confirmPassword", label: string, error: string | false): ReactElement => (
    <LabelledField label={label} error={error}>
      {(id) => (
        <Input
          id={id}
          type="password"
          size="large"
          required
          autoFocus={key === "password"}
          autoComplete="new-password"
          value={welcome.get(key)}
          onChange={(event) => dispatch(UpdateField({ key, value: event.target.value }))}
        />
      )}
    </LabelledField>
  );

  return (
    <StepForm action="Next" onSubmit={checkPassword}>
      {field("password", "New password", welcome.get("passwordError") && "The password does not meet every rule yet.")}
      <ul className={classes.rules}>
        {RULES.map(([rule, text]) => (
          <li key={rule}>
            <i
              className={`fa fa-fw ${checks.get(rule) ? `fa-check ${classes.met}` : "fa-circle-o"}`}
              role="img"
              aria-label={checks.get(rule) ? "Met:" : "Not met yet:"}
            />
            {text}
          </li>
        ))}
      </ul>
      {field(
        "confirmPassword",
        "Repeat the password",
        welcome.get("confirmationPasswordError") && "The two passwords are not the same.",
      )}
    </StepForm>
  );
}
