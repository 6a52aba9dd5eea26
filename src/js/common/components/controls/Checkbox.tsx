import type { ComponentProps, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./Checkbox.module.css";

/** The browser's own tick box, beside the first line of its text: the toolkit's is heavy on a first load. */
export function Checkbox({ className, children, ...attributes }: ComponentProps<"input">): ReactElement {
  return (
    <label className={classNames(classes.checkbox, className)}>
      <input type="checkbox" {...attributes} />
      {children && <span>{children}</span>}
    </label>
  );
}
