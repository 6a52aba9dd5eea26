/*
 * Ties each of the three tabs to its actions. The tables share `TabBody` and differ in their
 * columns and in which part of the dashboard they update or load again. In every one, `onSearch`
 * uses the plain update and `onNarrow` the one without refresh. Completing a case means claiming
 * it in the inbox, but opening its page in the user's own list, while the completed table opens a
 * report.
 */
import type { MapOf } from "immutable";
import { memo } from "react";
import { trackEvent } from "../../../common/mixpanel";
import type { DashboardService } from "../../../common/records/cases/DashboardData";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import type { UserState } from "../../../common/reducers/user";
import { followLink } from "../../../common/utils/pages/history";
import { path } from "../../../common/utils/server/path";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { dispatchToLists } from "../../../common/utils/store/dispatchToLists";
import type { Persistent } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { type ConsultationChange, SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { IntermediateTabState } from "../../reducers/dashboard/DashboardState";
import { columnsOfCompleted, columnsOfWaiting } from "./columns";
import { TabBody } from "./TabBody";

/**
 * These come in pairs for each tab. Mixing up the two of a pair, or taking one from another tab,
 * still compiles, as the tables pass the same kind of changes to all of them.
 */
const {
  FetchIntermediateServiceData,
  UpdateCompletedCasesData,
  UpdateCompletedCasesDataWithoutRefresh,
  UpdateConsultation,
  UpdateInboxData,
  UpdateInboxDataWithoutRefresh,
  UpdateMyCasesData,
  UpdateMyCasesDataWithoutRefresh,
} = SpecialistDashboardActions.Actions;

/**
 * `memo` compares these one by one and skips a table while each is the same value as before. A
 * prop that is created anew on each render, such as an inline callback, would defeat that.
 */
type TableProps = {
  service: Persistent<DashboardService>;
  user: MapOf<UserState>;
  data: Persistent<IntermediateTabState>;
  load: Load;
  dispatch: Dispatch;
};

/** The cases that nobody has taken yet. */
export const IntermediateInboxTable = memo(function IntermediateInboxTable(props: TableProps) {
  const { service, user, data, load, dispatch } = props;
  // `updateTab` is written after the spread, so the inbox is named whatever the change contains.
  // The table of the user's own cases sends its changes without it.
  const change = (consultation: ConsultationChange): Promise<void> =>
    dispatch(UpdateConsultation({ ...consultation, updateTab: "inbox" }));
  const columns = columnsOfWaiting({
    user,
    members: service.get("specialists"),
    showPractice: true,
    // Returns the promise of the update, which the columns hand on to the date field.
    onSetDate(id, dateAppointment) {
      trackEvent("Set Date of appointment");
      return change({ id, dateAppointment });
    },
    onAssign(id, assigneeId) {
      change({ id, assigneeId });
      trackEvent("Assign Case");
    },
    // Taking a case back is the same kind of update as giving it to someone; only the tracked
    // event differs.
    onUnassign(caseId) {
      change({ id: caseId, assigneeId: "" });
      trackEvent("Remove assignee", { caseId });
    },
    // A case in the inbox is claimed through the live call actions, and not through
    // `UpdateConsultation` as the changes above.
    onComplete(caseId) {
      dispatch(LiveCallActions.Actions.ClaimMessage(caseId));
      trackEvent("Claim case", { caseId });
    },
  });
  return (
    <TabBody
      data={data}
      load={load}
      service={service}
      columns={columns}
      onSearch={(changes) => dispatch(UpdateInboxData(changes))}
      onNarrow={(changes) => dispatch(UpdateInboxDataWithoutRefresh(changes))}
      onRetry={() => dispatch(FetchIntermediateServiceData({ inboxData: true }))}
    />
  );
});

/** Those that the user has taken, or was given. */
export const IntermediateMyCasesTable = memo(function IntermediateMyCasesTable(props: TableProps) {
  const { service, user, data, load, dispatch } = props;
  // No `showPractice`, so the referrer appears with a job title instead of the practice.
  const columns = columnsOfWaiting({
    user,
    members: service.get("specialists"),
    // Dispatched directly and without a tracked event, unlike in the inbox. The arrow function
    // returns the promise that `onSetDate` requires.
    onSetDate: (id, dateAppointment) => dispatch(UpdateConsultation({ id, dateAppointment })),
    onAssign: (id, assigneeId) => dispatch(UpdateConsultation({ id, assigneeId })),
    onUnassign: (id) => dispatch(UpdateConsultation({ id, assigneeId: "" })),
    onComplete(caseId) {
      // The case is already the user's, so there is nothing to claim: case 12 leads to
      // `/cases/12`.
      followLink(path`/cases/${caseId}`);
      trackEvent("Open case", { caseId });
    },
  });
  return (
    <TabBody
      data={data}
      load={load}
      service={service}
      columns={columns}
      onSearch={(changes) => dispatch(UpdateMyCasesData(changes))}
      onNarrow={(changes) => dispatch(UpdateMyCasesDataWithoutRefresh(changes))}
      onRetry={() => dispatch(FetchIntermediateServiceData({ myCases: true }))}
    />
  );
});

/**
 * Takes no `user`, since its columns do not depend on who is looking. `isCompleted` makes the
 * filters offer outcomes instead of the sort order.
 */
export const IntermediateCompletedTable = memo(function IntermediateCompletedTable(props: Omit<TableProps, "user">) {
  const { service, data, load, dispatch } = props;
  const openReport = (caseId: Id): void => {
    // The action belongs to the case lists and not to this dashboard: `dispatchToLists` supplies
    // those actions to the callback, which picks the one to run.
    dispatchToLists(dispatch, (lists) => lists.FetchAndReadReport(caseId));
    trackEvent("Open report", { caseId });
  };
  return (
    <TabBody
      data={data}
      load={load}
      service={service}
      columns={columnsOfCompleted(openReport)}
      isCompleted
      onSearch={(changes) => dispatch(UpdateCompletedCasesData(changes))}
      onNarrow={(changes) => dispatch(UpdateCompletedCasesDataWithoutRefresh(changes))}
      onRetry={() => dispatch(FetchIntermediateServiceData({ completedCases: true }))}
    />
  );
});
