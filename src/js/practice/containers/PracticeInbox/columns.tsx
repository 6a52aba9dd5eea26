/*
 * Defines which columns each of the three inbox lists has and what a click in them does. Columns
 * that need neither the practice nor dispatch are shared constants; the others are built per call,
 * because their cells dispatch actions or compare the row with the practice's settings. The sync
 * state is worked out anew from the row whenever its cell is drawn, so a changed row is enough to
 * move it on.
 */
import type { ReactElement } from "react";
import { CaseStatusDisplay } from "../../../common/components/cases/CaseStatusDisplay";
import { ExternalCaseEmailComponent } from "../../../common/components/cases/ExternalCaseEmailComponent";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { MomentCell, PatientCell, PersonCell } from "../../../common/components/lists/FilteredCases/cells";
import { Glyph } from "../../../common/components/TableCells/blocks";
import type { PracticeInboxList } from "../../../common/records/cases/PracticeInbox";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { typeLabelOf } from "../../../service/containers/ServiceAnalytics/caseTypes";
import { PracticeActions } from "../../actions/PracticeActions";
import { HoursAgo, PathwayAlone, PathwayAtService, type Row, Submission } from "./cells";
import classes from "./PracticeInbox.module.css";
import { SyncCell } from "./SyncCell";
import { syncStateOf } from "./syncState";

const { ApproveReport, OpenReport, OpenRequest, ResendExpiredPatientQuestionnaire, RetrySync } =
  PracticeActions.Actions;

/**
 * All three builders share this signature so that a caller can pick one by list name, although the
 * deleted list uses neither argument.
 */
type ColumnsOf = (practice: Persistent<PracticeRecord>, dispatch: Dispatch) => Column<Row>[];

const patient: Column<Row> = { title: "Patient", cell: (row) => <PatientCell patient={row.get("patient")} /> };
const referrer: Column<Row> = { title: "Referrer", cell: (row) => <PersonCell person={row.get("doctor")} /> };
const submission: Column<Row> = {
  title: "Submitted at",
  cell: (row) => <Submission row={row} time={row.get("postedDate")} />,
};
const specialist: Column<Row> = { title: "Specialist", cell: (row) => <PersonCell person={row.get("specialist")} /> };
const triage: Column<Row> = {
  title: "Triaged at",
  cell: (row) => <MomentCell time={row.get("dateSpecialistAssigned")} />,
};
/**
 * The subtype wins where there is one: a row with type "TEXT" and subtype "PatientQuestionnaire"
 * is labelled as a questionnaire.
 */
const type: Column<Row> = { title: "Type", cell: (row) => typeLabelOf(row.get("subType") || row.get("type")) };
const pathway: Column<Row> = { title: "Pathway", cell: (row) => <PathwayAtService row={row} /> };

/**
 * The Record type makes the compiler demand an entry for every list name, so a new list can't be
 * forgotten here.
 */
export const columnsOf: Record<PracticeInboxList, ColumnsOf> = {
  inbox: (practice, dispatch) => [
    {
      title: "Case ID",
      // The whole row is handed over, not just its id. A row without a summary counts as unread.
      cell: (row) => (
        <TextLink onClick={() => dispatch(OpenReport(row))}>
          <ReadMark isRead={row.get("summary")?.get("readByRequester")} /> {row.get("id")}
        </TextLink>
      ),
    },
    patient,
    referrer,
    submission,
    {
      title: "Specialist",
      // A case sent to an external hospital shows the e-mail addresses it went to in place of a
      // specialist.
      cell: (row) =>
        row.get("isExternalHospital") ? (
          <ExternalCaseEmailComponent call={row} externalHospitalEmails={row.get("externalHospitalEmails")} />
        ) : (
          <PersonCell person={row.get("specialist")} />
        ),
    },
    triage,
    type,
    pathway,
    {
      title: "Outcome",
      // The fixed sentence keeps an external case from looking as if its outcome were merely
      // pending; other cases stay blank until they have one.
      cell: (row) =>
        row.get("isExternalHospital")
          ? "No outcome in Vornalix because case referred via email"
          : row.get("latestOutcome")?.get("name"),
    },
    { title: "UBRN", cell: (row) => row.get("ersReferralUbrn") },
    {
      title: "Sync",
      // Approval carries the system along with the row, since one case may need it for both. A
      // retry names no system.
      cell: (row) => (
        <SyncCell
          state={syncStateOf(row, practice)}
          onApprove={(isEmisCase) => dispatch(ApproveReport({ call: row, isEmisCase }))}
          onRetry={() => dispatch(RetrySync({ call: row }))}
        />
      ),
    },
  ],

  awaiting: (_practice, dispatch) => [
    {
      title: "Case ID",
      // A questionnaire that the patient has completed opens as a report, and everything else here
      // as a request. Once such a case has a department it opens as a request again.
      cell: (row) => (
        <TextLink onClick={() => dispatch(isAnsweredByPatient(row) ? OpenReport(row) : OpenRequest(row))}>
          {row.get("id")}
        </TextLink>
      ),
    },
    patient,
    referrer,
    submission,
    { title: "Time since submission", cell: (row) => <HoursAgo row={row} /> },
    specialist,
    type,
    pathway,
    {
      title: "Status",
      cell: (row) => {
        const questionnaire = row.get("questionnaire");
        // Without a questionnaire this does nothing, so the callback can be passed for every row.
        // The action is given the id of the questionnaire, not that of the case.
        const resend = (): unknown =>
          questionnaire && dispatch(ResendExpiredPatientQuestionnaire({ id: questionnaire.get("id") }));
        return <CaseStatusDisplay call={row} onQuestionnaireExpired={resend} />;
      },
    },
  ],

  deleted: () => [
    // A click anywhere in the row opens it.
    { title: "Case ID", cell: (row) => <TextLink>{row.get("id")}</TextLink> },
    patient,
    referrer,
    submission,
    specialist,
    triage,
    type,
    { title: "Pathway", cell: (row) => <PathwayAlone row={row} /> },
    { title: "Outcome", cell: (row) => row.get("latestOutcome")?.get("name") },
  ],
};

/** And not sent on to a service. */
const isAnsweredByPatient = (row: Row): boolean =>
  row.get("subType") === "PatientQuestionnaire" &&
  row.get("questionnaire")?.get("status") === "Completed" &&
  !row.get("departmentId");

function ReadMark({ isRead }: { isRead: boolean | undefined }): ReactElement {
  // Undefined is treated like false, so a case whose read state isn't known is marked unread.
  return isRead ? (
    <Glyph name="fa-file-text-o" label="Read" className={classes.read} />
  ) : (
    <Glyph name="fa-envelope" label="Unread" className={classes.unread} />
  );
}
