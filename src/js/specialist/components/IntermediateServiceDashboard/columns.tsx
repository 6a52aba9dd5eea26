/*
 * Builds the column lists for the dashboard's tables: one for cases still waiting, one for
 * completed cases. Both begin with the same five columns and then add their own. The cells read a
 * row and report through the callbacks they were built with, always with the id of the case, so
 * that no cell knows which tab it is in or how the change is made.
 */
import { Button } from "antd";
import type { List, MapOf } from "immutable";
import type { ReactElement } from "react";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { MomentCell, PatientCell, PersonCell, UrgentMark } from "../../../common/components/lists/FilteredCases/cells";
import type { IntermediateCaseEntry, ServiceMember } from "../../../common/records/cases/IntermediateCases";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import type { UserState } from "../../../common/reducers/user";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { AppointmentField } from "./AppointmentField";
import { Assignee, Nobody } from "./Assignee";
import classes from "./IntermediateServiceDashboard.module.css";

export type Row = Persistent<IntermediateCaseEntry>;
type CaseColumn = Column<Row>;

/**
 * A function and not a constant, as the referrer's cell depends on `showPractice`. The completed
 * cases leave it out and so get the default, false.
 */
const commonColumns = (showPractice = false): CaseColumn[] => [
  { title: "Case ID", cell: (row) => row.get("id") },
  { title: "Patient", cell: (row) => <PatientCell patient={row.get("patient")} /> },
  { title: "Referrer", cell: (row) => <Referrer row={row} showPractice={showPractice} /> },
  { title: "Pathway", cell: (row) => <Pathway row={row} /> },
  { title: "Submitted at", cell: (row) => <MomentCell time={row.get("postedDate")} /> },
];

type WaitingCaseOptions = {
  user: MapOf<UserState>;
  /** Whom a case can be assigned to. */
  members?: List<Persistent<ServiceMember>>;
  /** Of the referrers. */
  showPractice?: boolean;
  /** "YYYY-MM-DD", or empty. */
  onSetDate: (id: Id, day: string) => Promise<void>;
  /**
   * The case comes first, then the member: two ids of the same type, which the compiler cannot
   * tell apart if they are swapped.
   */
  onAssign: (id: Id, memberId: Id) => void;
  onUnassign: (id: Id) => void;
  onComplete: (id: Id) => void;
};

/**
 * The inbox and the user's own cases share these columns; they differ in the callbacks and in
 * `showPractice`.
 */
export function columnsOfWaiting(options: WaitingCaseOptions): CaseColumn[] {
  const { user, members, showPractice, onSetDate, onAssign, onUnassign, onComplete } = options;
  // Decides whether the case may be completed here. With user 9, a case of member 4 is someone
  // else's, while a case of member 9 or of nobody is not.
  const isOthers = (row: Row): boolean => {
    const assigneeId = row.get("assignee")?.get("id");
    // The first test is needed: without it, a missing id would differ from the user's and lock the
    // cases that nobody has taken.
    return Boolean(assigneeId) && !isSameId(assigneeId, user.get("id"));
  };
  return [
    ...commonColumns(showPractice),
    {
      title: "Date of appointment",
      // The id of the case is in the label, since otherwise the date fields of all rows would
      // carry the same name. The promise of `onSetDate` is passed on to the field.
      cell: (row) => (
        <AppointmentField
          label={`Date of appointment, case ${row.get("id")}`}
          day={row.get("dateAppointment")}
          onChange={(day) => onSetDate(row.get("id"), day)}
        />
      ),
    },
    {
      title: "Assigned to",
      // `Assignee` knows nothing of the case, so the row's id is added to its callbacks here.
      cell: (row) => (
        <Assignee
          assignee={row.get("assignee")}
          members={members}
          onAssign={(memberId) => onAssign(row.get("id"), memberId)}
          onUnassign={() => onUnassign(row.get("id"))}
        />
      ),
    },
    {
      title: "",
      // Someone else's case keeps its button, but disabled; it has to be reassigned or taken back
      // first.
      cell: (row) => (
        <Button type="primary" disabled={isOthers(row)} onClick={() => onComplete(row.get("id"))}>
          Complete case
        </Button>
      ),
    },
  ];
}

/**
 * Only viewing is possible here, so one callback is enough and no user or members are needed.
 */
export function columnsOfCompleted(onView: (id: Id) => void): CaseColumn[] {
  return [
    ...commonColumns(),
    {
      title: "Date of appointment",
      cell: (row) => {
        // Another field than the `dateAppointment` of waiting cases, and shown as text instead of
        // an input. `ukTime` is called only if there is a date.
        const appointment = row.get("selectedDateAppointment");
        return appointment && ukTime(appointment).format(SHOWN_DATE);
      },
    },
    {
      title: "Completed by",
      // Who completed the case, which is read from `completedUser` and not from its assignee.
      cell: (row) => {
        const person = row.get("completedUser");
        if (!person) return <Nobody>Not Assigned</Nobody>;
        return <PersonCell person={person} />;
      },
    },
    { title: "Completed at", cell: (row) => <MomentCell time={row.get("completedDate")} /> },
    { title: "Outcome", cell: (row) => row.get("selectedOutcome")?.get("name") },
    {
      title: "",
      cell: (row) => <Button onClick={() => onView(row.get("id"))}>View case</Button>,
    },
  ];
}

/**
 * The detail line takes the place of the job title: "General practitioner at Riverside Surgery" if
 * the practice is to be shown, the avatar's own title if not.
 */
function Referrer({ row, showPractice }: { row: Row; showPractice: boolean }): ReactElement {
  // The doctor may be missing, hence the optional access below.
  const doctor = row.get("doctor");
  return (
    <DoctorAvatar user={doctor} caption={doctor?.get("name")} showJobTitle={!showPractice}>
      {showPractice && (
        <div className={classes.detail}>
          {doctor?.get("introduction")} at {row.get("practice")}
        </div>
      )}
    </DoctorAvatar>
  );
}

function Pathway({ row }: { row: Row }): ReactElement {
  // The hub is added in brackets only if there is one. The urgent mark needs just one of the two
  // flags, that of the hub or that of the pathway.
  const triageHub = row.get("triageHub");
  return (
    <>
      {row.get("pathway")}
      {triageHub && `(${triageHub})`}
      {(row.get("triageHubUrgent") || row.get("pathwayUrgent")) && <UrgentMark>Urgent pathway</UrgentMark>}
    </>
  );
}
