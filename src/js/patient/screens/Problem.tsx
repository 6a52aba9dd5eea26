import type { ReactElement, ReactNode } from "react";
import classes from "./Problem.module.css";

/** Why the patient can't go on yet; read out as soon as it is there. */
export function Problem({ id, children }: { id?: string; children: ReactNode }): ReactElement {
  return (
    <p id={id} role="alert" className={classes.problem}>
      {children}
    </p>
  );
}
