/*
 * Cells that lists of cases share, for patients, staff, times and warnings. The patient cell lays
 * its text out through the two-line name cell, while the two cells for people leave picture and
 * name to `DoctorAvatar` and differ in what goes with them. The values may be missing while a case
 * is incomplete, so the cells read them with optional chaining or a fallback.
 */
import dayjs from "dayjs";
import type { ReactElement, ReactNode } from "react";
import type { CasePatient } from "../../../records/cases/CaseRecord";
import { dateOfBirthLabel } from "../../../utils/cases/patientDates";
import type { Holding } from "../../../utils/store/holding";
import type { Persistent } from "../../../utils/store/persistent";
import { SHOWN_DATE } from "../../../utils/times/dates";
import { type AvatarUser, DoctorAvatar } from "../../DoctorAvatar";
import classes from "./cells.module.css";

type NameCellProps = {
  name: string | null | undefined;
  /** Under the name: what tells its bearer from others. */
  children: ReactNode;
};

export function NameCell({ name, children }: NameCellProps): ReactElement {
  return (
    <>
      <div className={classes.name}>{name}</div>
      <div className={classes.detail}>{children}</div>
    </>
  );
}

/**
 * Without a patient the name stays empty, and the label helper is given undefined as the date of
 * birth.
 */
export function PatientCell({ patient }: { patient: Persistent<CasePatient> | null | undefined }): ReactElement {
  const record = patient?.get("patientRecord");
  // A number counts only when the patient's type is "Verified"; the formatted one is preferred to
  // the record's own. For other types this is false, and the cell says "No NHS number", even if
  // the record holds one.
  const nhsNumber =
    patient?.get("type") === "Verified" && (patient.get("formattedNhsNumber") || record?.get("nhsNumber"));
  return (
    <NameCell name={record?.get("fullName")}>
      <span>{dateOfBirthLabel(record?.get("dateOfBirth"))},</span> <span>{nhsNumber || "No NHS number"}</span>
    </NameCell>
  );
}

type PersonCellProps = { person: (AvatarUser & Holding<{ name?: string }>) | null | undefined };

/** With the organisation that the person works for, as the case names it. */
export function StaffCell({ person, workplace }: PersonCellProps & { workplace: string | undefined }): ReactElement {
  return (
    <DoctorAvatar user={person} caption={person?.get("name")}>
      <div className={classes.detail}>{workplace}</div>
    </DoctorAvatar>
  );
}

export function PersonCell({ person }: PersonCellProps): ReactElement {
  return <DoctorAvatar user={person} caption={person?.get("name")} showJobTitle />;
}

/**
 * Zero counts as no time, just like null. The clock has twelve hours: 13:05 is shown as 01:05 PM.
 */
export function MomentCell({ time }: { time: number | null | undefined }): ReactElement | null {
  if (!time) return null;
  const moment = dayjs(time);
  return (
    <>
      {moment.format(SHOWN_DATE)}
      <br />
      {moment.format("hh:mm A")}
    </>
  );
}

export function UrgentMark({ children }: { children: string }): ReactElement {
  return (
    <div className={classes.urgent}>
      <i className="fa fa-warning" aria-hidden="true" /> {children}
    </div>
  );
}
