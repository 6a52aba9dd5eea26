import { Fragment, type KeyboardEvent, type ReactElement, type Ref, useImperativeHandle, useState } from "react";
import { validateNHSNumber } from "../utils/cases/validateNHSNumber";
import { canTakeFocus } from "../utils/screen/device";
import { FOCUS_FIRST, useFirstFocus } from "../utils/screen/focusFirst";
import { classNames } from "../utils/screen/styled";
import { CenteredNumberInput } from "./controls/CenteredNumberInput";
import classes from "./NHSNumberInput.module.css";

type NHSNumberInputProps = {
  id?: string;
  /** What the field begins with: ten digits. */
  number?: string;
  /** Told the ten digits as soon as they are right, and again on Enter. */
  onNumberChanged: (number: string) => void;
  /** What else has to hold for the digits. */
  onAdditionalValidate?: (digits: string) => boolean;
  /** A change has left no valid number, though perhaps a complete one. */
  onHandleError?: (isComplete: boolean) => void;
  ref?: Ref<{ _onResetClicked: () => void }>;
};

const digitsIn = (text: string): string => text.replace(/[-_]/g, "");

/** A field for an NHS number that says by itself when the number is there, and marks a wrong one. */
export function NHSNumberInput({
  id = "nhsNumber",
  number: initialNumber = "",
  onNumberChanged,
  onAdditionalValidate,
  onHandleError,
  ref,
}: NHSNumberInputProps): ReactElement {
  const input = useFirstFocus<HTMLInputElement>();
  const [number, setNumber] = useState(initialNumber);
  const [valid, setValid] = useState(() => (onAdditionalValidate ?? validateNHSNumber)(initialNumber));
  const isComplete = digitsIn(number).length === 10;

  const isValid = (digits: string): boolean => validateNHSNumber(digits) && (onAdditionalValidate?.(digits) ?? true);
  const report = (digits: string): void => {
    setValid(true);
    input.current?.blur();
    onNumberChanged(digits);
  };

  const change = (text: string): void => {
    const digits = digitsIn(text);
    setNumber(text);
    if (isValid(digits)) {
      report(digits);
    } else {
      setValid(false);
      onHandleError?.(digits.length === 10);
    }
  };
  const pressKey = (event: KeyboardEvent<HTMLInputElement>): void => {
    const digits = digitsIn(event.currentTarget.value);
    if (event.key !== "Enter" || !isValid(digits)) return;
    // A form around the field would report the number once more.
    event.preventDefault();
    report(digits);
  };

  useImperativeHandle(ref, () => ({
    _onResetClicked: () => {
      setNumber("");
      setValid(false);
      input.current?.blur();
      input.current?.focus();
    },
  }));

  return (
    <div className={classes.content}>
      <CenteredNumberInput
        ref={input}
        id={id}
        mask="999-999-9999"
        autoComplete="off"
        {...(canTakeFocus() && FOCUS_FIRST)}
        required
        aria-invalid={isComplete && !valid}
        value={number}
        onChange={(event) => change(event.target.value)}
        onKeyDown={pressKey}
        // The next number takes its place: digits typed into it would make up a third person's.
        onFocus={(event) => valid && event.target.select()}
      />
      <span role="status" className={classes.icon}>
        {isComplete && (
          // A number that is pasted over another one is judged anew: a screen reader tells only what appears.
          <Fragment key={number}>
            <i
              className={classNames("fa", valid ? `fa-check ${classes.okIcon}` : `fa-times ${classes.invalidIcon}`)}
              aria-hidden="true"
            />
            <span className="visually-hidden">{valid ? "Valid" : "Not valid"}</span>
          </Fragment>
        )}
      </span>
    </div>
  );
}
