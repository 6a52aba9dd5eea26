/*
 * Decides which columns each list shows and in what order, and when a row offers a button to move
 * its case. Shared columns are built once and combined per list type, so a change to one of them
 * shows in each list that uses it. The cells read from the row and report clicks through the
 * callbacks given; they change nothing themselves.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { MomentCell, NameCell, PersonCell } from "../../../common/components/lists/FilteredCases/cells";
import type { InboxListType } from "../../../common/records/cases/ServiceInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { dateOfBirthLabel } from "../../../common/utils/cases/patientDates";
import { HoursSince, PathwayComponent, RedirectComponent, type Row, typeLabel } from "./cells";
import { ERS_STATUS_LABELS } from "./choices";
import classes from "./ServiceSharedInbox.module.css";

type Options = {
  onOpen: (id: Id) => void;
  onMove: (row: Row) => void;
  /** The service whose cases the user may move, if any. */
  movableIn: Id | undefined;
};

/**
 * Builds new columns at each call, bound to the callbacks and the right passed in. The list type
 * settles the choice of columns; movableIn affects just the buttons in the last column of the
 * shared inbox and the worklist.
 */
export function columnsOf(listType: InboxListType, { onOpen, onMove, movableIn }: Options): Column<Row>[] {
  // Gives a button if the list's own condition holds and the case belongs to the service where the
  // user may move cases. With movableIn 31, a case of department 32 gets none; with undefined, no
  // case does.
  const moveButton = (label: string, row: Row, isOffered: boolean): ReactElement | undefined => {
    if (!isOffered || movableIn === undefined || !isSameId(row.get("departmentId"), movableIn)) return undefined;
    return (
      <Button size="small" type="primary" onClick={() => onMove(row)}>
        {label}
      </Button>
    );
  };
  const isHeld = (row: Row): boolean => Boolean(row.get("specialist")?.get("id"));
  // A summary counts as a report as long as the case is not marked as clarified; a clarified case
  // with a summary can still be reassigned.
  const isReported = (row: Row): boolean => Boolean(row.get("summary")) && !row.get("clarified");

  // These three open each of the lists.
  const identity: Column<Row>[] = [
    {
      title: "Case ID",
      cell: (row) => <TextLink onClick={() => onOpen(row.get("id"))}>{row.get("id")}</TextLink>,
    },
    { title: "Patient", cell: (row) => <Patient row={row} /> },
    { title: "Requester", cell: (row) => <PersonCell person={row.get("doctor")} /> },
  ];
  const specialist: Column<Row> = { title: "Specialist", cell: (row) => <PersonCell person={row.get("specialist")} /> };
  const pathway: Column<Row> = { title: "Pathway", cell: (row) => <PathwayComponent item={row} /> };
  const type: Column<Row> = {
    title: "Type",
    cell: (row) => (
      <span>
        {typeLabel(row)} <RedirectComponent item={row} />
      </span>
    ),
  };
  // Used by the lists of open work, the shared inbox and the worklist; the other two show the time
  // of completion instead.
  const progress: Column<Row>[] = [
    { title: "Created at", cell: (row) => <MomentCell time={row.get("postedDate")} /> },
    { title: "Last updated", cell: (row) => row.get("lastUpdated") },
    { title: "Time since submission", cell: (row) => <HoursSince time={row.get("postedDate")} /> },
    type,
    pathway,
  ];
  const ubrn: Column<Row> = {
    title: "UBRN",
    cell: (row) => <span className={classes.ubrn}>{row.get("ersReferralUbrn") ?? "-"}</span>,
  };
  // May be undefined: the e-RS list then leaves the cell empty, and the completed list puts a
  // dash.
  const outcomeOf = (row: Row): string | undefined => row.get("latestOutcome")?.get("name");
  const completedAt = (row: Row): ReactElement => <MomentCell time={row.get("completedDate")} />;

  // There is no default, so a further list type needs a case of its own.
  switch (listType) {
    case "shared":
      // Offered while nobody holds the case; once it has a specialist, it can be moved from the
      // worklist instead.
      return [...identity, ...progress, { title: "", cell: (row) => moveButton("Assign", row, !isHeld(row)) }];
    // The reverse condition of the shared inbox: somebody must hold the case, and it must not have
    // been reported on.
    case "worklist":
      return [
        ...identity,
        specialist,
        ...progress,
        { title: "", cell: (row) => moveButton("Reassign", row, isHeld(row) && !isReported(row)) },
      ];
    // Cases here need not be completed, hence the dash for a lacking date. A row without a status
    // looks up the empty key, which has no label, and its cell stays empty.
    case "ers":
      return [
        ...identity,
        specialist,
        { title: "Completed at", cell: (row) => (row.get("completedDate") ? completedAt(row) : "-") },
        type,
        pathway,
        { title: "Outcome", cell: outcomeOf },
        ubrn,
        { title: "e-RS status", cell: (row) => ERS_STATUS_LABELS[row.get("ersStatus") ?? ""] },
        { title: "Last Updated", cell: (row) => row.get("lastUpdated") },
      ];
    // Shows the type as plain text, without the mark about origin or UBRN; the UBRN has its own
    // column.
    case "completed":
      return [
        ...identity,
        specialist,
        { title: "Completed at", cell: completedAt },
        { title: "Type", cell: typeLabel },
        pathway,
        { title: "Outcome", cell: (row) => outcomeOf(row) ?? "-" },
        ubrn,
      ];
  }
}

/**
 * Each step allows for a case without a patient or a patient record; the name, birth date and NHS
 * number are then passed on as undefined.
 */
function Patient({ row }: { row: Row }): ReactElement {
  const record = row.get("patient")?.get("patientRecord");
  return (
    <NameCell name={record?.get("fullName")}>
      <span>{dateOfBirthLabel(record?.get("dateOfBirth"))}</span> <span>{record?.get("nhsNumber")}</span>
    </NameCell>
  );
}
