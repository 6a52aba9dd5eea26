/*
 * Defines the columns of the referred patients' table and the cells that are particular to it.
 * Each cell is drawn from one immutable row; those with buttons also get `dispatch`. Report and
 * attachments share one path: `openLatest` asks for the case as it is now and passes the result to
 * the action that opens it, with the listed row as a possible substitute.
 */
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { InfoTip } from "../../../common/components/controls/InfoTip";
import { RowButton } from "../../../common/components/controls/RowButton";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { MomentCell, PatientCell, StaffCell } from "../../../common/components/lists/FilteredCases/cells";
import { TypeCell } from "../../../common/components/TableCells";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { OutcomeCaseEntry, PatientFlowStatus } from "../../../common/records/cases/PatientFlow";
import { pathwayName } from "../../../common/utils/cases/pathwayName";
import { classNames } from "../../../common/utils/screen/styled";
import { useIsPhone } from "../../../common/utils/screen/useMediaQuery";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { HourMinute } from "../../../specialist/components/HeadlineStatistics/HourMinute";
import { ServiceActions } from "../../actions/ServiceActions";
import classes from "./ServiceOutcomes.module.css";
import { StatusButtons } from "./StatusButtons";

const { CommentOutcome, OpenReport, ReadReportByServiceAdmin } = ServiceActions.Actions;

/**
 * Rows are persistent structures, hence `get` instead of property access; `plain` turns one into
 * an ordinary object.
 */
export type Row = Persistent<OutcomeCaseEntry>;

export const columnsOf = (dispatch: Dispatch): Column<Row>[] => [
  { title: "ID", cell: (row) => row.get("id") },
  { title: "Current status", cell: (row) => <Status status={statusOf(row)} /> },
  { title: "Type", cell: (row) => <TypeCell rowData={{ raw: row }} /> },
  { title: "Pathway", cell: (row) => <Pathway row={row} /> },
  { title: "Date", cell: (row) => <MomentCell time={row.get("postedDate")} /> },
  { title: "Patient", cell: (row) => <PatientCell patient={row.get("patient")} /> },
  { title: "Referrer", cell: (row) => <StaffCell person={row.get("doctor")} workplace={row.get("practice")} /> },
  {
    title: "Instructions to receiving clinician / Specialist Report",
    // A row without a summary gets no click handler, as there is no report to open.
    cell: (row) => (
      <RowButton
        title="Report"
        glyph="file-text-o"
        onClick={row.get("summary") ? () => openLatest(row, OpenReport, dispatch) : undefined}
      />
    ),
  },
  {
    title: "Additional data from referrer",
    cell: (row) => <Attachments row={row} onOpen={() => openLatest(row, CommentOutcome, dispatch)} />,
  },
  { title: "Time since arrival", cell: (row) => <SinceArrival row={row} /> },
  { title: "Change status", cell: (row) => <StatusButtons row={row} dispatch={dispatch} /> },
];

/**
 * The specialist may have corrected the report since the list was fetched, and the referrer have added an allergy. Rows
 * always hold what a referrer has added, but not always the report's text.
 */
function openLatest(row: Row, open: typeof OpenReport | typeof CommentOutcome, dispatch: Dispatch): void {
  // For a comment the row is always enough. For a report it is so only with at least one field
  // value: a missing or empty list counts as no text.
  const isWhole = open === CommentOutcome || Boolean(row.get("summary")?.get("fieldValues")?.size);
  // Left undefined when the row lacks the text, so that a refused request can't open an empty
  // report.
  const listed = isWhole ? plain<CaseRecord>(row) : undefined;
  // The callback opens whichever case it is given and need not know where it came from.
  dispatch(ReadReportByServiceAdmin({ id: row.get("id"), callback: (call) => dispatch(open(call)), listed }));
}

const statusOf = (row: Row): string | undefined => row.get("summary")?.get("outcomeStatus");

/**
 * Partial on purpose: the other statuses have no class of their own and show with the common one
 * alone.
 */
const STATUS_CLASSES: Partial<Record<PatientFlowStatus, string | undefined>> = {
  Expected: classes.expected,
  Arrived: classes.arrived,
};

function Status({ status }: { status: string | undefined }): ReactElement {
  return <span className={classNames(classes.status, STATUS_CLASSES[status as PatientFlowStatus])}>{status}</span>;
}

function Pathway({ row }: { row: Row }): ReactElement {
  // The reason appears only beside a pathway named "other" in any case of letters. "Other" with a
  // reason gets the tip; a named pathway with a reason does not.
  const shown = pathwayName(row);
  const reason = row.get("pathwaySelectionReason");
  return (
    <>
      {shown} {reason && shown.toLowerCase() === "other" && <InfoTip about={shown}>{reason}</InfoTip>}
    </>
  );
}

function Attachments({ row, onOpen }: { row: Row; onOpen: () => void }): ReactElement {
  // Files alone do not open on a phone.
  const hasFiles = !useIsPhone() && Boolean(row.get("requesterFiles")?.size);
  // A comment is enough on every screen, while files count only away from a phone.
  const canOpen = Boolean(row.get("requesterComment")) || hasFiles;
  return <RowButton title="Attachments" glyph="paperclip" onClick={canOpen ? onOpen : undefined} />;
}

function SinceArrival({ row }: { row: Row }): ReactElement {
  // The time of the last update is that of the arrival only while the status is "Arrived"; for any
  // other it would measure something else.
  if (statusOf(row) !== "Arrived") return <> - </>;
  const arrived = row.get("summary")?.get("lastStatusUpdated");
  return (
    <span>
      <HourMinute minutes={dayjs().diff(arrived, "minute")} />
    </span>
  );
}
