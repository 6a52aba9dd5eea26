/*
 * Puts the notice on keeping files beside an optional checkbox that holds no state: a click
 * reports the wanted value, and the tick moves once the caller passes it back as given.
 */
import type { ReactElement } from "react";
import { KeptInRecord } from "./KeptInRecord";
import classes from "./TeachingConsent.module.css";

type TeachingConsentProps = { given: boolean; onChange: (given: boolean) => void };

/** Beside everything that a patient sends as a file. */
export function TeachingConsent({ given, onChange }: TeachingConsentProps): ReactElement {
  return (
    <div className={classes.consent}>
      <KeptInRecord />
      <label className={classes.choice}>
        <input type="checkbox" checked={given} onChange={(event) => onChange(event.target.checked)} />
        It may also be used for teaching. You do not have to agree to this.
      </label>
    </div>
  );
}
