import type { ComponentProps, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./TextBox.module.css";

type TextBoxProps = Omit<ComponentProps<"input">, "size"> & {
  size?: "large";
  /** Marks what was typed. */
  status?: "error";
};

/** The browser's own text field in the toolkit's look, which is heavy on a first load. */
export function TextBox({ size, status, className, ...attributes }: TextBoxProps): ReactElement {
  return (
    <input
      // Blanks alone are no answer.
      pattern={attributes.required ? ".*\\S.*" : undefined}
      {...attributes}
      className={classNames(classes.box, size && classes.large, status && classes.wrong, className)}
    />
  );
}
