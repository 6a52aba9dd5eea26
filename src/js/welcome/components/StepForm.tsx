import type { FormEvent, ReactElement, ReactNode } from "react";
import { PrimaryButton } from "../../common/components/controls/PrimaryButton";
import classes from "./StepForm.module.css";

type StepFormProps = {
  action: string;
  /** The step ends the whole set-up. */
  confirmation?: boolean;
  disabled?: boolean;
  onSubmit: () => void;
  children: ReactNode;
};

/** One step of the set-up: its fields and the way on. */
export function StepForm({ action, confirmation, disabled, onSubmit, children }: StepFormProps): ReactElement {
  const submit = (event: FormEvent): void => {
    event.preventDefault();
    onSubmit();
  };
  return (
    <form className={classes.form} onSubmit={submit}>
      {children}
      <PrimaryButton block htmlType="submit" confirmation={confirmation} disabled={disabled}>
        {action}
      </PrimaryButton>
    </form>
  );
}
