/*
 * Builds the columns of the case list from what the viewer may see and do. The options travel
 * whole from `columnsOf` into the last column, where `CaseButtons` decides on the changing actions
 * and `OpenButton` on the one that opens the case. An action appears when its handler is given and
 * the case qualifies, so a caller switches one off by leaving its handler out.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { CaseListEntry } from "../../records/cases/CaseRecord";
import { pathwayName } from "../../utils/cases/pathwayName";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";
import type { Persistent } from "../../utils/store/persistent";
import { ExternalCaseEmailComponent } from "../cases/ExternalCaseEmailComponent";
import { RowButton } from "../controls/RowButton";
import type { Column } from "../lists/FilteredCases/CaseTable";
import { NameCell, StaffCell } from "../lists/FilteredCases/cells";
import { TypeCell } from "../TableCells";
import classes from "./CaseStatistics.module.css";

type Row = Persistent<CaseListEntry>;
type OnCase = (row: Row) => void;

export type CaseColumnOptions = {
  showReferrer?: boolean;
  showSpecialist?: boolean;
  /** Reports reach the GP system when the practice releases them. */
  requiresEmisApproval?: boolean;
  requiresSystemOneApproval?: boolean;
  /** The viewer may change cases. */
  canWrite: boolean;
  /**
   * Needed together with `onReassignCase`: without this check no case offers the button.
   * `canAssign` and `onAssignCase` go together in the same way.
   */
  canReassign?: (row: Row) => boolean;
  canAssign?: (row: Row) => boolean;
  onOpenReport: OnCase;
  onOpenRequest: OnCase;
  onOpenCall: OnCase;
  onReassignCase?: OnCase;
  onAssignCase?: OnCase;
  onReleaseToEmis?: OnCase;
  onReleaseToSystemOne?: OnCase;
};

/**
 * The order of the pushes is the order on screen: referrer and specialist stand between the
 * patient and the buttons.
 */
export function columnsOf(options: CaseColumnOptions): Column<Row>[] {
  const columns: Column<Row>[] = [
    { title: "ID", cell: (row) => row.get("id") },
    { title: "Type", cell: (row) => <TypeCell rowData={{ raw: row }} /> },
    { title: "Pathway", cell: pathwayName },
    { title: "Date", cell: (row) => row.get("dateCreated") },
    { title: "Patient", cell: (row) => <Patient row={row} /> },
  ];
  if (options.showReferrer) {
    columns.push({
      title: "Referrer",
      cell: (row) => <StaffCell person={row.get("doctor")} workplace={row.get("practice")} />,
    });
  }
  if (options.showSpecialist) columns.push({ title: "Specialist", cell: (row) => <Specialist row={row} /> });
  return [...columns, { title: "", cell: (row) => <CaseButtons row={row} {...options} /> }];
}

/**
 * The NHS number is shown for a patient of type "Verified" only; for others just the name and date
 * of birth appear. Patient and record may both be missing.
 */
function Patient({ row }: { row: Row }): ReactElement {
  const patient = row.get("patient");
  const record = patient?.get("patientRecord");
  return (
    <NameCell name={record?.get("fullName")}>
      <span>{dateOfBirthLabel(record?.get("dateOfBirth"))}</span>{" "}
      {patient?.get("type") === "Verified" && <b>{patient.get("formattedNhsNumber")}</b>}
    </NameCell>
  );
}

function Specialist({ row }: { row: Row }): ReactElement {
  // A case at an external hospital is shown by that hospital's emails instead of a specialist and
  // workplace.
  return row.get("isExternalHospital") ? (
    <ExternalCaseEmailComponent call={row} externalHospitalEmails={row.get("externalHospitalEmails")} />
  ) : (
    <StaffCell person={row.get("specialist")} workplace={row.get("hospital")} />
  );
}

function CaseButtons({ row, ...options }: CaseColumnOptions & { row: Row }): ReactElement {
  const { canWrite, canReassign, canAssign, onReassignCase, onAssignCase, onReleaseToEmis, onReleaseToSystemOne } =
    options;
  // The presence of a summary is what counts, not its content: an empty one already makes the case
  // reported.
  const isReported = Boolean(row.get("summary"));
  // All four must hold: the report is written, approval is required, the case began in EMIS, and
  // it is not approved yet. Once approved, the button goes away.
  const awaitsEmis =
    isReported && options.requiresEmisApproval && row.get("emisInitiatedCase") && !row.get("emisReportApproved");
  // Judged apart from EMIS, so a case that meets both sets of conditions offers both releases.
  const awaitsSystemOne =
    isReported &&
    options.requiresSystemOneApproval &&
    row.get("systemOneInitiatedCase") &&
    !row.get("systemOneReportApproved");
  // Opening a case does not depend on `canWrite`; reassigning, assigning and releasing do.
  return (
    <span className={classes.buttons}>
      <OpenButton row={row} {...options} />
      {canWrite && (
        <>
          {onReassignCase && canReassign?.(row) && (
            <Button
              size="small"
              icon={<i className="fa fa-random" aria-hidden="true" />}
              onClick={() => onReassignCase(row)}
            >
              Reassign
            </Button>
          )}
          {onAssignCase && canAssign?.(row) && (
            <Button
              size="small"
              icon={<i className="fa fa-share" aria-hidden="true" />}
              onClick={() => onAssignCase(row)}
            >
              Assign
            </Button>
          )}
          {onReleaseToEmis && awaitsEmis && (
            <RowButton title="Release to EMIS" glyph="check-square-o" onClick={() => onReleaseToEmis(row)} />
          )}
          {onReleaseToSystemOne && awaitsSystemOne && (
            <RowButton title="Release to SystmOne" glyph="check-square-o" onClick={() => onReleaseToSystemOne(row)} />
          )}
        </>
      )}
    </span>
  );
}

type OpenButtonProps = Pick<CaseColumnOptions, "onOpenReport" | "onOpenRequest" | "onOpenCall"> & { row: Row };

/** Leads to what there is to read or hear of a case. */
function OpenButton({ row, onOpenReport, onOpenRequest, onOpenCall }: OpenButtonProps): ReactElement | null {
  // A clarified case skips its report and is opened by its type below, as if no summary were
  // there.
  if (row.get("summary") && !row.get("clarified")) {
    return <RowButton title="Report" glyph="file-text-o" onClick={() => onOpenReport(row)} />;
  }
  const type = row.get("type");
  if (type === "TEXT") return <RowButton title="Request" glyph="file-text-o" onClick={() => onOpenRequest(row)} />;
  // Types other than text, call and video have nothing to open.
  if (type !== "CALL" && type !== "VIDEO") return null;
  // Once a masked recording exists, the call is not played from here.
  const canPlay = row.get("hasRecording") && !row.get("hasMaskedRecording");
  // Without a playable recording the button stays, with no handler and a title that says why; its
  // glyph still tells a call from a video.
  return (
    <RowButton
      title={canPlay ? "Recording" : "No recording to play"}
      glyph={type === "CALL" ? "file-audio-o" : "file-video-o"}
      onClick={canPlay ? () => onOpenCall(row) : undefined}
    />
  );
}
