import type { ComponentProps, ReactElement } from "react";
import { MaskedInput } from "../../../common/components/MaskedInput";
import { toIsoDate } from "../../../common/utils/dates";
import { classNames, styled } from "../../../common/utils/styled";
import classes from "./DateField.module.css";

/** A date typed as DD/MM/YYYY; it is marked while the text is no date of the calendar. */
export function DateField({
  value,
  className,
  ...attributes
}: Omit<ComponentProps<typeof MaskedInput>, "mask">): ReactElement {
  const wrong = !toIsoDate(value);
  return (
    <MaskedInput
      type="tel"
      placeholder="DD/MM/YYYY"
      required
      {...attributes}
      mask="99/99/9999"
      value={value}
      className={classNames(classes.field, className)}
      status={wrong ? "error" : undefined}
      aria-invalid={wrong}
    />
  );
}

/** The row that holds a period's two date fields. */
export const DateSelector = styled("div", classes.selector);
