import type { ReactElement } from "react";
import classes from "./FormField.module.css";

/** A red asterisk after what precedes it. */
export function RequiredFlag(): ReactElement {
  return <span className={classes.requiredFlag} />;
}
