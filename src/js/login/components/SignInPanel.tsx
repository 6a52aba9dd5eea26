import type { ReactElement, ReactNode } from "react";
import logo from "../../../images/logo.svg";
import classes from "./SignInPanel.module.css";

/** The small panel that holds one step of the sign-in. */
export function SignInPanel({ label, children }: { label: string; children: ReactNode }): ReactElement {
  return (
    <section aria-label={label} className={classes.panel}>
      <img className={classes.logo} src={logo} alt="Vornalix" />
      {children}
    </section>
  );
}
