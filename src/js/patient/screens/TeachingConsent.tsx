import type { ReactElement } from "react";
import classes from "./TeachingConsent.module.css";

type TeachingConsentProps = { given: boolean; onChange: (given: boolean) => void };

/** Beside everything that a patient sends as a file. */
export function TeachingConsent({ given, onChange }: TeachingConsentProps): ReactElement {
  return (
    <div className={classes.consent}>
      <p>What you send is kept in the medical record and shared with those who help with the care.</p>
      <label className={classes.choice}>
        <input type="checkbox" checked={given} onChange={(event) => onChange(event.target.checked)} />
        It may also be used for teaching. You do not have to agree to this.
      </label>
    </div>
  );
}
