import type { MouseEvent, ReactElement } from "react";
import type { PracticeContact } from "../../records/patients/PdsPatient";
import { openBrowser } from "../../utils/detectBroswer";
import { formatPhoneNumber } from "../../utils/texts/phoneNumbers";
import classes from "./PatientContactInfo.module.css";

/** How to reach the practice where a patient is registered. */
export function PatientContactInfo({ practice }: { practice: PracticeContact }): ReactElement {
  const number = practice.directDialNumber;
  const call = (event: MouseEvent): void => {
    event.preventDefault();
    openBrowser(`tel:${number}`, "_system");
  };

  return (
    <div className={classes.contact}>
      <div>This patient’s registered practice on the NHS spine:</div>
      <div className={classes.name}>{practice.name}</div>
      <div className={classes.address}>{practice.address}</div>
      {number ? (
        <a className={classes.number} href={`tel:${number}`} onClick={call}>
          {formatPhoneNumber(number)}
        </a>
      ) : (
        <div className={classes.none}>No direct dial number available.</div>
      )}
    </div>
  );
}
