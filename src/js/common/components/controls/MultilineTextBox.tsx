import type { ComponentProps, ReactElement } from "react";
import classes from "./TextBox.module.css";

/** The browser's own field for several lines, in the look of the other fields. */
export function MultilineTextBox(attributes: Omit<ComponentProps<"textarea">, "className">): ReactElement {
  return <textarea autoComplete="none" {...attributes} className={classes.box} />;
}
