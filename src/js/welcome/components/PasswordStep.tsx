import { Input } from "antd";
import type { ReactElement } from "react";
import { WelcomeActions } from "../actions/WelcomeActions";
import { PASSWORD_RULES, type PasswordChecks } from "../utils/passwordRules";
import classes from "./PasswordStep.module.css";
import { Field, StepForm } from "./StepForm";
import type { StepProps } from "./steps";

const { AdvanceToSecurityQuestionsStep, UpdateField } = WelcomeActions.Actions;

const RULES = Object.entries(PASSWORD_RULES) as [keyof PasswordChecks, string][];

export function PasswordStep({ welcome, dispatch }: StepProps): ReactElement {
  const checks = welcome.get("passwordChecks");
  const checkPassword = (): void => {
    dispatch(AdvanceToSecurityQuestionsStep());
  };
  return (
    <StepForm action="Next" onSubmit={checkPassword}>
      <Field label="New password" error={welcome.get("passwordError") && "The password does not meet every rule yet."}>
        {(id) => (
          <Input
            id={id}
            type="password"
            size="large"
            required
            autoFocus
            autoComplete="new-password"
            value={welcome.get("password")}
            onChange={(event) => dispatch(UpdateField({ key: "password", value: event.target.value }))}
          />
        )}
      </Field>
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
      <Field
        label="Repeat the password"
        error={welcome.get("confirmationPasswordError") && "The two passwords are not the same."}
      >
        {(id) => (
          <Input
            id={id}
            type="password"
            size="large"
            required
            autoComplete="new-password"
            value={welcome.get("confirmPassword")}
            onChange={(event) => dispatch(UpdateField({ key: "confirmPassword", value: event.target.value }))}
          />
        )}
      </Field>
    </StepForm>
  );
}
