/*
 * Defines the columns of the four e-RS tables. Columns that look the same everywhere are shared
 * constants, those that differ only in title are made by small functions, and each table has a
 * function that takes the row actions and puts its columns in order. The cells read straight from
 * the row, and small components at the end draw those that need more than a value. Masking is
 * decided beforehand: a cell only looks at the row's masked mark.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { RowButton } from "../../../common/components/controls/RowButton";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { MomentCell, NameCell, PatientCell, PersonCell } from "../../../common/components/lists/FilteredCases/cells";
import { shownAddress } from "../../../common/utils/cases/shownAddress";
import { typeLabelOf } from "../ServiceAnalytics/caseTypes";
import type { Entry } from "./masking";
import classes from "./ServiceErsOutbox.module.css";

type ErsColumn = Column<Entry>;

/** What the buttons of a row do. */
export type RowActions = Record<
  "onRead" | "onRelease" | "onAbandon" | "onShowErrors" | "onResolve",
  (row: Entry) => void
>;

/**
 * This and the other constants need no handlers, so one object serves several tables. A change
 * here shows in each of them.
 */
const caseId: ErsColumn = { title: "Case ID", cell: (row) => row.get("id") };
const patient: ErsColumn = { title: "Patient", cell: (row) => <Patient row={row} /> };
const referrer: ErsColumn = {
  title: "Origination referrer",
  cell: (row) => <PersonCell person={row.get("doctor")} />,
};
const specialist: ErsColumn = { title: "Specialist", cell: (row) => <PersonCell person={row.get("specialist")} /> };
/**
 * The subtype wins if there is one; an empty one falls back to the type, which is why this is ||
 * and not ??.
 */
const type: ErsColumn = { title: "Type", cell: (row) => typeLabelOf(row.get("subType") || row.get("type")) };
const pathway: ErsColumn = {
  title: "Pathway",
  cell: (row) => <TwoLines text={row.get("pathway")} detail={row.get("department")} />,
};
const outcome: ErsColumn = { title: "Outcome", cell: (row) => <Outcome row={row} /> };

/**
 * The same time is headed differently from table to table, so the title is left to the caller.
 */
const postedAt = (title: string): ErsColumn => ({ title, cell: (row) => <MomentCell time={row.get("postedDate")} /> });
const triagedAt = (title: string): ErsColumn => ({
  title,
  // The time of triage is taken from when the specialist was assigned.
  cell: (row) => <MomentCell time={row.get("dateSpecialistAssigned")} />,
});

export const outboxColumns = ({ onRead, onRelease, onAbandon, onShowErrors }: RowActions): ErsColumn[] => [
  caseId,
  patient,
  referrer,
  postedAt("Submitted By GP"),
  specialist,
  triagedAt("Triaged by specialist"),
  type,
  pathway,
  outcome,
  {
    title: "",
    // Only the outbox offers to abandon a submission.
    cell: (row) => (
      <div className={classes.buttons}>
        <RowButton title="Preview" glyph="eye" onClick={() => onRead(row)} />
        <RowButton title="Release to eRS" glyph="paper-plane" isMain onClick={() => onRelease(row)} />
        <RowButton title="Abandon e-RS submission" glyph="undo" onClick={() => onAbandon(row)} />
        <ErrorsButton row={row} onShowErrors={onShowErrors} />
      </div>
    ),
  },
];

/**
 * Serves as the title of the release button when a failed case can't be retried.
 */
const NO_NHS_NUMBER = "The patient has no NHS number on record. Please resolve this case manually.";

export const failedColumns = ({ onRead, onRelease, onShowErrors, onResolve }: RowActions): ErsColumn[] => [
  caseId,
  patient,
  {
    title: "Patient address",
    // Without a patient record the cell stays empty. The record is unwrapped because shownAddress
    // is given an object, not a persistent record.
    cell: (row) => {
      const record = row.get("patient")?.get("patientRecord");
      return record && shownAddress(record.toObject());
    },
  },
  referrer,
  postedAt("Submitted at"),
  specialist,
  triagedAt("Triaged at"),
  pathway,
  outcome,
  {
    title: "",
    // A retry is offered only if the patient's type is Verified. Otherwise the same icon appears
    // without a click handler, and its title tells the user to resolve the case by hand.
    cell: (row) => (
      <div className={classes.buttons}>
        <RowButton title="Manually resolve a case" glyph="pencil-square-o" onClick={() => onResolve(row)} />
        <RowButton title="Preview" glyph="eye" onClick={() => onRead(row)} />
        {row.get("patient")?.get("type") === "Verified" ? (
          <RowButton title="Retry release to eRS" glyph="paper-plane" isMain onClick={() => onRelease(row)} />
        ) : (
          <RowButton title={NO_NHS_NUMBER} glyph="paper-plane" />
        )}
        <ErrorsButton row={row} onShowErrors={onShowErrors} />
      </div>
    ),
  },
];

/**
 * The only table with the UBRN and the only one without a patient column. Its pathway cell has one
 * line, so the department appears only if there is no pathway.
 */
export const submittedColumns = ({ onRead, onShowErrors }: RowActions): ErsColumn[] => [
  { title: "UBRN", cell: (row) => row.get("ersReferralUbrn") },
  caseId,
  referrer,
  postedAt("Submitted By GP"),
  specialist,
  triagedAt("Triaged by specialist"),
  type,
  { title: "Pathway", cell: (row) => row.get("pathway") || row.get("department") },
  outcome,
  {
    title: "",
    cell: (row) => (
      <div className={classes.buttons}>
        <ViewButton row={row} onRead={onRead} />
        <ErrorsButton row={row} onShowErrors={onShowErrors} />
      </div>
    ),
  },
];

/**
 * Reading is the only action left here. Notes shows the ersOutcome, the field that is filled in
 * when a case is resolved by hand.
 */
export const resolvedColumns = ({ onRead }: RowActions): ErsColumn[] => [
  caseId,
  patient,
  referrer,
  postedAt("Submitted at"),
  specialist,
  triagedAt("Triaged at"),
  type,
  pathway,
  outcome,
  { title: "Notes", cell: (row) => row.get("ersOutcome") },
  { title: "", cell: (row) => <ViewButton row={row} onRead={onRead} /> },
];

function Patient({ row }: { row: Entry }): ReactElement {
  const patient = row.get("patient");
  // A masked row gets a fixed run of asterisks in place of the usual patient cell.
  if (!row.get("masked")) return <PatientCell patient={patient} />;
  return <NameCell name={patient?.get("patientRecord")?.get("fullName")}>** *** **** ************</NameCell>;
}

/**
 * Either text may be missing; its line is then empty, but the div is still drawn.
 */
function TwoLines({ text, detail }: { text: string | undefined; detail: string | undefined }): ReactElement {
  return (
    <>
      <div>{text}</div>
      <div className={classes.detail}>{detail}</div>
    </>
  );
}

function Outcome({ row }: { row: Entry }): ReactElement {
  const link = row.get("ersServiceLink");
  // The service is shown only if both parts are there: id 12 with label Clinic gives "Clinic
  // (12)", while one without the other gives no detail.
  const [id, label] = [link?.get("serviceId"), link?.get("serviceLabel")];
  // The dash stands in for a missing outcome or name, but not for an empty name.
  const name = row.get("latestOutcome")?.get("name") ?? " - ";
  return <TwoLines text={name} detail={id && label ? `${label} (${id})` : undefined} />;
}

function ErrorsButton({ row, onShowErrors }: { row: Entry } & Pick<RowActions, "onShowErrors">): ReactElement | null {
  // Covers both a missing list and an empty one, so the button never opens an empty table.
  if (!row.get("ersSubmissionErrors")?.size) return null;
  return (
    <Button
      size="small"
      type="link"
      aria-label="Submission Errors"
      icon={<i className="fa fa-info-circle" aria-hidden="true" />}
      onClick={() => onShowErrors(row)}
    />
  );
}

function ViewButton({ row, onRead }: { row: Entry } & Pick<RowActions, "onRead">): ReactElement {
  return (
    <Button size="small" className={classes.view} onClick={() => onRead(row)}>
      View
    </Button>
  );
}
