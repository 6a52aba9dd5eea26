import type { ReactElement, ReactNode } from "react";
import classes from "./PatientInfoHeader.module.css";

/** The strip at the top of a dialog's body that holds a patient banner. */
export function PatientInfoHeader({ children }: { children: ReactNode }): ReactElement {
  return <div className={classes.header}>{children}</div>;
}
