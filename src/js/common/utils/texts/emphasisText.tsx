import type { ReactElement, ReactNode } from "react";
import classes from "./emphasisText.module.css";

/** Makes a piece of a sentence stand out; the blanks around it are the sentence's own. */
export function emphasisText(content: ReactNode): ReactElement {
  return <span className={classes.emphasis}>{content}</span>;
}
