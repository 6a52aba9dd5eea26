/*
 * Puts the analytics table of cases, which the service pages use too, to work for the selected
 * practice. Filter, cases, load and question come from the store, and changes of filter or page go
 * back as actions. The only local state is whether a dataset is to include links to the reports;
 * it is read when the dataset is requested.
 */
import { type ReactElement, useState } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import type { StoreProps } from "../../../common/immutable-store";
import { CASE_TYPES } from "../../../common/records/figures/ConsultationType";
import { loadOf, questionOf } from "../../../common/reducers/loads";
import { AnalyticsCases } from "../../../service/containers/ServiceAnalytics/cases/AnalyticsCases";
import { DatasetMenu } from "../../../service/containers/ServiceAnalytics/cases/DatasetMenu";
import { PracticeActions } from "../../actions/PracticeActions";
import type { PracticePageState } from "../../store";

const { CreatePracticeCaseAnalyticsReport, FetchPracticeCases, UpdateCaseAnalyticsFilter } = PracticeActions.Actions;

/** The cases behind a practice's figures. */
export function PracticeCasesTable({ store, dispatch }: StoreProps<PracticePageState>): ReactElement | null {
  // Has to stand before the early return below: React needs the same hooks in the same order on
  // every render. The choice is lost when the component unmounts.
  const [includesReport, setIncludesReport] = useState(false);
  const state = store.get("practice");
  const practice = state.get("selected");
  // Without a practice there is no id to name as the owner of the cases, so nothing is drawn.
  if (!practice) return null;
  return (
    <AnalyticsCases
      owner={{ practiceId: practice.get("id") }}
      caseTypes={CASE_TYPES}
      filter={state.get("analyticsParams").get("filter")}
      cases={state.get("practiceCases")}
      load={loadOf(store, "analyticsCases")}
      question={questionOf(store, "analyticsCases")}
      datasetMenu={
        <DatasetMenu onSend={() => dispatch(CreatePracticeCaseAnalyticsReport({ report: includesReport }))}>
          <Checkbox checked={includesReport} onChange={() => setIncludesReport(!includesReport)}>
            Including link to case report
          </Checkbox>
        </DatasetMenu>
      }
      onFilter={(change) => dispatch(UpdateCaseAnalyticsFilter(change))}
      onFetch={(offset) => dispatch(FetchPracticeCases(offset))}
    />
  );
}
