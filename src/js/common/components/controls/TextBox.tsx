import type { ComponentProps, ReactElement, WheelEvent } from "react";
import { classNames } from "../../utils/screen/styled";
import { withoutLineBreaks } from "../../utils/typing/withoutLineBreaks";
import { NO_OFFERS } from "./noOffers";
import classes from "./TextBox.module.css";

type TextBoxProps = Omit<ComponentProps<"input">, "size"> & {
  size?: "large";
  /** Marks what was typed. */
  status?: "error";
};

/** Under the pointer it would change the number of whoever only scrolls on. */
const leaveNumber = ({ currentTarget: field }: WheelEvent<HTMLInputElement>): void => {
  if (field.type === "number") field.blur();
};

/** The browser's own text field in the toolkit's look, which is heavy on a first load. */
export function TextBox({ size, status, className, ...attributes }: TextBoxProps): ReactElement {
  const { value, defaultValue } = attributes;
  return (
    <input
      autoComplete={NO_OFFERS}
      name="input1"
      // Blanks alone are no answer.
      pattern={attributes.required ? ".*\\S.*" : undefined}
      onWheel={leaveNumber}
      {...attributes}
      value={typeof value === "string" ? withoutLineBreaks(value) : value}
      defaultValue={typeof defaultValue === "string" ? withoutLineBreaks(defaultValue) : defaultValue}
      className={classNames(classes.box, size && classes.large, status && classes.wrong, className)}
    />
  );
}
