/*
 * Shows how far the cases of the chosen clinicians have come, and lets the user open them or
 * release their reports. ReportedFigures is given the action that fetches the statistics, and the
 * table is built only once the store holds them. The statistics and the cases beneath them are
 * separate parts of the practice state, and the cases have a load of their own, "statusCases".
 * Each thing the user does in the table becomes one action with the row, query or parameters
 * handed over.
 */
import type { ReactElement } from "react";
import { CaseStatistics } from "../../../common/components/CaseStatistics";
import { ReportedFigures } from "../../../common/components/figures/ReportedFigures";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { currentManagingPractice } from "../../../common/utils/session/currentOrganisation";
import { PracticeActions } from "../../actions/PracticeActions";
import type { PracticePageState } from "../../store";

const {
  FetchDoctorCases,
  FetchPracticeStatistics,
  OpenCall,
  OpenReport,
  OpenRequest,
  ReleaseReportToEmis,
  ReleaseReportToSystemOne,
  UpdateDoctorCasesParams,
} = PracticeActions.Actions;

/**
 * Both GP system modes are compared with this one value; with any other mode, or with no practice
 * selected, the approval flag is false.
 */
const BY_HAND = "RequiresApproval";

/** How far the cases of the chosen clinicians are; from here reports are released into the GP system. */
export function PracticeCaseStatistics({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  const practice = store.get("practice");
  const selected = practice.get("selected");
  // Missing statistics leave ReportedFigures without a table, while an empty collection still
  // gives one.
  const statistics = practice.get("statistics");
  // Narrows the statistics on the client: with 4 and 7 chosen, rows 4, 5 and 7 come down to 4 and
  // 7. The cases are passed on unfiltered.
  const chosen = practice.get("analyticsParams").get("selectedDoctors");
  return (
    <ReportedFigures store={store} dispatch={dispatch} name="statistics" fetch={FetchPracticeStatistics}>
      {statistics && (
        <CaseStatistics
          title="View status of cases across practice"
          statistics={statistics.filter((row) => chosen.has(row.get("id") ?? ""))}
          cases={practice.get("cases")}
          load={loadOf(store, "statusCases")}
          offset={practice.get("caseParams").get("offset")}
          max={practice.get("caseParams").get("max")}
          referrerMode
          showSpecialist
          requiresEmisApproval={selected?.get("emisReportMode") === BY_HAND}
          requiresSystemOneApproval={selected?.get("systemOneReportMode") === BY_HAND}
          canWrite={Boolean(currentManagingPractice(store.get("user"))?.get("canWrite"))}
          onFetchCases={(query) => dispatch(FetchDoctorCases(query))}
          onUpdateCasesParams={(params) => dispatch(UpdateDoctorCasesParams(params))}
          onOpenReport={(row) => dispatch(OpenReport(row))}
          onOpenRequest={(row) => dispatch(OpenRequest(row))}
          onOpenCall={(row) => dispatch(OpenCall(row))}
          onReleaseToEmis={(row) => dispatch(ReleaseReportToEmis(row))}
          onReleaseToSystemOne={(row) => dispatch(ReleaseReportToSystemOne(row))}
        />
      )}
    </ReportedFigures>
  );
}
