import { type ChangeEvent, type ComponentProps, type FocusEvent, type ReactElement, useState } from "react";
import { MaskedInput } from "../../../common/components/controls/MaskedInput";
import { classNames, styled } from "../../../common/utils/screen/styled";
import { toIsoDate } from "../../../common/utils/times/dates";
import classes from "./DateField.module.css";

type DateFieldProps = Omit<ComponentProps<typeof MaskedInput>, "mask">;

/** A date typed as DD/MM/YYYY; it is marked while the text is no date of the calendar. */
export function DateField({ value, className, onChange, onBlur, ...attributes }: DateFieldProps): ReactElement {
  // What comes back from the caller a moment later would move the caret.
  const [typed, setTyped] = useState<string>();
  const text = typed ?? value;
  const wrong = !toIsoDate(text);

  function take(event: ChangeEvent<HTMLInputElement>): void {
    setTyped(event.target.value);
    onChange?.(event);
  }
  function leave(event: FocusEvent<HTMLInputElement>): void {
    setTyped(undefined);
    onBlur?.(event);
  }
  return (
    <MaskedInput
      type="tel"
      placeholder="DD/MM/YYYY"
      required
      {...attributes}
      mask="99/99/9999"
      value={text}
      className={classNames(classes.field, className)}
      status={wrong ? "error" : undefined}
      aria-invalid={wrong}
      onChange={take}
      onBlur={leave}
    />
  );
}

/** The row that holds a period's two date fields. */
export const DateSelector = styled("div", classes.selector);
