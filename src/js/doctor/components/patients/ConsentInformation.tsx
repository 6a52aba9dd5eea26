/*
 * Supplies fixed wording about consent: an exported sentence for a tick box, and a component that
 * shows the explanation and takes no props.
 */
import type { ReactElement } from "react";
import classes from "./ConsentInformation.module.css";

/**
 * The component below doesn't render this sentence; whoever shows the box has to place it.
 */
export const HAS_CONSENTED = "Tick the box to confirm that your patient has given their consent to using Vornalix.";

/** What a patient has to understand before a specialist is asked about them. */
export function ConsentInformation(): ReactElement {
  // The request speaks to the clinician about "your patient", while the last paragraph speaks to
  // the patient about "your health", so a change of wording has to keep the two readers apart.
  return (
    <div>
      <p className={classes.request}>Please confirm that your patient understands the information below</p>
      <p className={classes.paragraph}>
        Vornalix is a communication system that gives patients quicker access to specialist advice through their GP
        surgery.
      </p>
      <p className={classes.paragraph}>
        Vornalix allows selected information about your health to be viewed by an NHS specialist over a secure link to
        help the specialist provide you with the best possible advice. Vornalix also uses this information to help
        improve the advice provided to you and other patients like you in the future. Calls made through the Vornalix
        system are recorded for quality and audit purposes. Your information is stored securely and confidentially in
        accordance with NHS regulations.
      </p>
    </div>
  );
}
