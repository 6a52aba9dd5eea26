/*
 * Joins the service's case statistics in the store to the shared CaseStatistics table, and turns
 * what the user does there into actions. ReportedFigures is given the fetch action, and the table
 * is built only once there are statistics to show. The chosen doctors narrow the rows of figures,
 * while cases, paging and load state come from other parts of the same store. Whether a case may
 * be assigned or reassigned is worked out here, row by row, and handed over as functions.
 */
import type { ReactElement } from "react";
import { CaseStatistics } from "../../../common/components/CaseStatistics";
import { ReportedFigures } from "../../../common/components/figures/ReportedFigures";
import type { StoreProps } from "../../../common/immutable-store";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { loadOf } from "../../../common/reducers/loads";
import { currentManagingService } from "../../../common/utils/session/currentOrganisation";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ServiceActions } from "../../actions/ServiceActions";
import type { ServicePageState } from "../../store";

const {
  AssigningCase,
  FetchServiceStatistics,
  FetchSpecialistCases,
  OpenCall,
  OpenReport,
  OpenRequest,
  ReassigningCase,
  UpdateSpecialistCasesParams,
} = ServiceActions.Actions;

type Row = Persistent<CaseListEntry>;

/** How far the cases of the chosen specialists are; from here they are given to others. */
export function ServiceCaseStatistics({ store, dispatch }: StoreProps<ServicePageState>): ReactElement {
  const service = store.get("service");
  // The row whose id is null is looked up apart and passed as extraStatistics, whatever doctors
  // are chosen.
  const statistics = service.get("statistics");
  const chosen = service.get("analyticsParams").get("selectedDoctors");
  // May be missing; then canWrite becomes false.
  const managed = currentManagingService(store.get("user"));
  const isOwn = (row: Row): boolean => isSameId(row.get("departmentId"), managed?.get("id"));
  // A specialist record without an id counts as nobody. This test keeps canAssign and canReassign
  // apart: no row can pass both.
  const isHeld = (row: Row): boolean => Boolean(row.get("specialist")?.get("id"));
  // A summary counts as a report only until the case is clarified. A held case with a summary
  // can't be reassigned; once clarified is set, it can be again.
  const isReported = (row: Row): boolean => Boolean(row.get("summary")) && !row.get("clarified");
  return (
    <ReportedFigures store={store} dispatch={dispatch} name="statistics" fetch={FetchServiceStatistics}>
      {statistics && (
        <CaseStatistics
          title="View status of cases across service"
          statistics={statistics.filter((row) => chosen.has(row.get("id") ?? ""))}
          extraStatistics={statistics.find((row) => row.get("id") === null)}
          cases={service.get("cases")}
          load={loadOf(store, "statusCases")}
          offset={service.get("caseParams").get("offset")}
          max={service.get("caseParams").get("max")}
          showReferrer
          canWrite={Boolean(managed?.get("canWrite"))}
          canReassign={(row) => isOwn(row) && isHeld(row) && !isReported(row)}
          canAssign={(row) => isOwn(row) && !isHeld(row)}
          onFetchCases={(query) => dispatch(FetchSpecialistCases(query))}
          onUpdateCasesParams={(params) => dispatch(UpdateSpecialistCasesParams(params))}
          onOpenReport={(row) => dispatch(OpenReport(row))}
          onOpenRequest={(row) => dispatch(OpenRequest(row))}
          onOpenCall={(row) => dispatch(OpenCall(row))}
          onReassignCase={(row) => dispatch(ReassigningCase(row))}
          onAssignCase={(row) => dispatch(AssigningCase(row))}
        />
      )}
    </ReportedFigures>
  );
}
