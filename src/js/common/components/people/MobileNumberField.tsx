/*
 * A labelled phone number input that can be coloured as right or wrong. Other props pass through
 * to the input, but come before the fixed ones, so a caller cannot replace the mask, the id or the
 * status.
 */
import type { ComponentProps, ReactElement } from "react";
import { CenteredNumberInput } from "../controls/CenteredNumberInput";
import { LabelledField } from "../controls/LabelledField";
import classes from "./MobileNumberField.module.css";

type MobileNumberFieldProps = Omit<ComponentProps<typeof CenteredNumberInput>, "mask" | "status"> & {
  label: string;
  /** Colours the field. */
  state?: "right" | "wrong";
  /**
   * False is allowed so that a caller can write a condition followed by `&&` and the text.
   */
  error?: string | false;
};

/** For a number that a text message goes to. */
export function MobileNumberField({ label, state, error, ...input }: MobileNumberFieldProps): ReactElement {
  // The two states take different ways: "right" is a class on the wrapper, as the input's status
  // is used only for "wrong", which also sets `aria-invalid`.
  return (
    <div className={state === "right" ? classes.right : undefined}>
      <LabelledField label={label} required={input.required} error={error}>
        {(id) => (
          <CenteredNumberInput
            {...input}
            id={id}
            mask="99 999 999 999"
            autoComplete="off"
            status={state === "wrong" ? "error" : undefined}
            aria-invalid={state === "wrong"}
          />
        )}
      </LabelledField>
    </div>
  );
}
