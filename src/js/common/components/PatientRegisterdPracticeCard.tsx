/*
 * Shows the practice at which the patient is registered, with its code and address, or a sentence
 * that says why there is none to show. The address becomes a link when the practice has
 * coordinates, and the link opens a dialog with the locations of the people in the case.
 */
import { type MouseEvent, type ReactElement, useState } from "react";
import type { CaseRecord } from "../records/cases/CaseRecord";
import { isRestricted } from "../utils/cases/shownAddress";
import { styled } from "../utils/screen/styled";
import { TextLink } from "./controls/TextLink";
import { LocationsDialog } from "./Map";
import classes from "./PatientRegisterdPracticeCard.module.css";

const PatientPracticeBox = styled("div", classes.box);

type PatientRegisteredPracticeCardProps = {
  call: Pick<CaseRecord, "patient" | "patientRegisteredPracticeLocation" | "specialist" | "doctor">;
};

/** Where the patient is registered as such; the case may come from another practice. */
export function PatientRegisteredPracticeCard({ call }: PatientRegisteredPracticeCardProps): ReactElement {
  const { patient, patientRegisteredPracticeLocation: practiceLocation, specialist, doctor } = call;
  const [showLocation, setShowLocation] = useState(false);
  const record = patient?.patientRecord;
  const { registeredPractice, registeredPracticeOdsCode, registeredPracticeAddress: address } = record ?? {};
  // The name of the practice decides: without it a code or an address is not shown either. A
  // missing record gets the same sentence as an unrestricted one without a practice.
  if (!registeredPractice) {
    return (
      <p className="text-center">
        {record && isRestricted(record)
          ? "This patient’s record is flagged as sensitive, so their registered practice is not shown."
          : "We couldn’t find a registered practice for this patient."}
      </p>
    );
  }
  // Both coordinates are needed. A longitude of 0 counts as given, whereas null or an empty string
  // leaves the address as plain text.
  const isOnMap = isGiven(practiceLocation?.lat) && isGiven(practiceLocation?.lng);

  // The click must not travel on to handlers of elements around the card.
  function openMap(event: MouseEvent): void {
    event.stopPropagation();
    setShowLocation(true);
  }
  // In the dialog an address held by the practice location itself replaces the one from the
  // record, because it is spread last.
  return (
    <PatientPracticeBox>
      <div className={classes.name}>{registeredPractice}</div>
      <div className="selectable-text">ODS Code: {registeredPracticeOdsCode}</div>
      {address && <div>{isOnMap ? <TextLink onClick={openMap}>{address}</TextLink> : address}</div>}
      {showLocation && (
        <LocationsDialog
          title={`Where to find ${registeredPractice}`}
          locations={{
            Specialist: specialist?.location,
            GP: doctor?.location,
            Patient: record?.location,
            PatientRegisteredPractice: practiceLocation && { address, ...practiceLocation },
          }}
          onClose={() => setShowLocation(false)}
        />
      )}
    </PatientPracticeBox>
  );
}

/** Greenwich is at 0 degrees. */
const isGiven = (degrees: unknown): boolean => degrees !== undefined && degrees !== null && degrees !== "";
