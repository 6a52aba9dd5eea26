import { type ReactElement, type ReactNode, useId } from "react";
import { RequiredFlag } from "./FormField/RequiredFlag";
import classes from "./LabelledField.module.css";

type LabelledFieldProps = {
  label: string;
  /** Marks the label; the control has to know for itself. */
  required?: boolean;
  /** What is wrong with the answer. */
  error?: string | false;
  /** Draws the control, which takes the id. */
  children: (id: string) => ReactNode;
};

/** A field of one of the application's own forms; what services design themselves is made of `FormField`. */
export function LabelledField({ label, required, error, children }: LabelledFieldProps): ReactElement {
  const id = useId();
  return (
    <div>
      <label htmlFor={id} className={classes.label}>
        {label}
        {required && <RequiredFlag />}
      </label>
      {children(id)}
      {error && (
        <p role="alert" className={classes.error}>
          {error}
        </p>
      )}
    </div>
  );
}
