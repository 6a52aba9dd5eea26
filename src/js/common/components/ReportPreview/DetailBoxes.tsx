/*
 * Draws the boxes that name the people behind a case: patient, requester and specialist. The first
 * two read the case itself, while the specialist's box reads one entry of the report, so it can
 * differ from page to page. Labels mostly stay when a value is missing, so a gap in the record
 * shows as an empty field.
 */
import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { shownAddress } from "../../utils/cases/shownAddress";
import { verifiedNumber } from "../../utils/cases/verifiedNumber";
import type { Dispatch } from "../../utils/store/buildActions";
import { GENDER_LABELS } from "../../utils/texts/genderLabels";
import { CopyNhsNumber } from "../patients/CopyNhsNumber";
import { ContactDetails } from "../patients/PatientBanner";
import { Box, Labelled, Line } from "./Box";
import type { ReportPageEntry } from "./generateReportPages";
import classes from "./ReportPreview.module.css";

/**
 * The dispatch is only handed on to the contact details, and may be left out.
 */
type PatientDetailsProps = { call: CaseRecord; dispatch?: Dispatch };

export function PatientDetails({ call, dispatch }: PatientDetailsProps): ReactElement {
  // May be undefined: the name and the other fields then stay blank, and the contact details get
  // an empty object.
  const patient = call.patient?.patientRecord;
  // One value decides both the text and the copy button: without it there is a dash and nothing to
  // copy.
  const nhsNumber = verifiedNumber(call);
  return (
    <Box title="Patient details">
      <Line highlighted>
        <Labelled label="Name:">{patient?.fullName}</Labelled>
        <Labelled label="Date of birth:">{patient?.dateOfBirth}</Labelled>
        <Labelled label="NHS number:">
          <span className="selectable-text">{nhsNumber ?? "-"}</span>{" "}
          {nhsNumber && <CopyNhsNumber nhsNumber={nhsNumber} />}
        </Labelled>
      </Line>
      <Line>
        <Labelled label="Gender:">{GENDER_LABELS[patient?.gender ?? ""]}</Labelled>
        <div className={classes.contact}>
          <ContactDetails person={patient ?? {}} dispatch={dispatch} keepsLabel />
        </div>
      </Line>
      <Labelled label="Address:">{patient && shownAddress(patient)}</Labelled>
      <Line>
        <Labelled label="Registered GP practice:">{patient?.registeredPractice}</Labelled>
        <Labelled label="ODS code:">{patient?.registeredPracticeOdsCode}</Labelled>
      </Line>
      <Labelled label="Practice address:">{patient?.registeredPracticeAddress}</Labelled>
    </Box>
  );
}

export function RequesterDetails({ call }: { call: CaseRecord }): ReactElement {
  // The names of the requester and the organisation come from the case, but the registration,
  // telephone number, ODS code and address come from the doctor's record. A change to one source
  // does not show in the other.
  const { doctor, doctorName, practice } = call;
  return (
    <Box title="Requester details">
      <Line>
        <Labelled label="Name:">{doctorName}</Labelled>
        <Labelled label="Registration number:">
          {doctor?.professionalIdType} {doctor?.professionalId}
        </Labelled>
      </Line>
      <Line>
        <Labelled label="Title:">{doctor?.introduction}</Labelled>
        <Labelled label="Contact number:">{doctor?.practice?.directDialNumber}</Labelled>
      </Line>
      <Line>
        <Labelled label="Requesting org:">{practice}</Labelled>
        <Labelled label="ODS code:">{doctor?.practice?.odsCode}</Labelled>
      </Line>
      <Labelled label="Address:">{doctor?.practice?.address}</Labelled>
    </Box>
  );
}

export function SpecialistDetails({ page }: { page: ReportPageEntry }): ReactElement {
  // The service has to be there, since its fields are read without a check; responder, pathway and
  // hub may be missing. The hub is named only behind a pathway: "Skin" with the hub "North" reads
  // "Skin (North)", and a hub without a pathway name is not shown.
  const { responder, service, pathway, triageHub } = page;
  return (
    <Box title="Specialist details">
      <Line>
        <Labelled label="Name:">{responder?.name}</Labelled>
        <Labelled label="Registration number:">
          {responder?.professionalIdType} {responder?.professionalId}
        </Labelled>
      </Line>
      <Labelled label="Title:">{responder?.introduction}</Labelled>
      <Line>
        <Labelled label="Organisation:">{service.hospital}</Labelled>
        <Labelled label="Contact number:">{service.phoneNumber}</Labelled>
      </Line>
      <Line>
        <Labelled label="Service:">{service.name}</Labelled>
        <Labelled label="Contact email:">{service.contactEmail}</Labelled>
      </Line>
      {pathway?.name && (
        <Labelled label="Pathway (or presenting complaint):">
          {pathway.name}
          {triageHub?.name && ` (${triageHub.name})`}
        </Labelled>
      )}
    </Box>
  );
}
