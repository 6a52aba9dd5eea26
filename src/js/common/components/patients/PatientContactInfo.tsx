/*
 * Shows the name, address and direct number of a patient's registered practice. The phone is
 * prepared here and handed to PracticeNumber, which offers the call; without a number a short
 * notice stands in its place.
 */
import type { ReactElement } from "react";
import type { PracticeContact } from "../../records/patients/PdsPatient";
import type { Dispatch } from "../../utils/store/buildActions";
import { PracticeNumber, usePreparedPhone } from "../calls/PracticeNumber";
import classes from "./PatientContactInfo.module.css";

type PatientContactInfoProps = { practice: PracticeContact; dispatch: Dispatch };

/** How to reach the practice where a patient is registered. */
export function PatientContactInfo({ practice, dispatch }: PatientContactInfoProps): ReactElement {
  // Hooks must run in the same order on every render, so this stands before the check for a number
  // and runs even if there is none.
  const voip = usePreparedPhone(dispatch);
  return (
    <div className={classes.contact}>
      <div>This patient’s registered practice on the NHS spine:</div>
      <div className={classes.name}>{practice.name}</div>
      <div className={classes.address}>{practice.address}</div>
      {practice.directDialNumber ? (
        <PracticeNumber className={classes.number} number={practice.directDialNumber} voip={voip} dispatch={dispatch} />
      ) : (
        <div className={classes.none}>No direct dial number available.</div>
      )}
    </div>
  );
}
