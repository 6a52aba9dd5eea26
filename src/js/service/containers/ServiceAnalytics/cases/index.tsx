/*
 * Connects the case list of the selected service to the store. The owner, filter, cases, load
 * state and question are read from the store and handed to AnalyticsCases, and its filter changes
 * and fetches go back as dispatched actions. The two choices for the dataset are kept in the
 * component itself and leave it when the menu sends, as part of the report request. Without a
 * selected service nothing is rendered.
 */
import { type ReactElement, useState } from "react";
import { UIActions } from "../../../../common/actions/UIActions";
import { Checkbox } from "../../../../common/components/controls/Checkbox";
import type { StoreProps } from "../../../../common/immutable-store";
import { CASE_TYPES } from "../../../../common/records/figures/ConsultationType";
import { loadOf, questionOf } from "../../../../common/reducers/loads";
import { openBrowser } from "../../../../common/utils/detectBroswer";
import { SECURE_EMAIL_ADDRESS } from "../../../../common/utils/server/settings";
import { ServiceActions } from "../../../actions/ServiceActions";
import type { ServicePageState } from "../../../store";
import { departmentOf } from "../../../utils/managedService";
import { peopleOf } from "../../../utils/peopleOf";
import { AnalyticsCases } from "./AnalyticsCases";
import { DatasetMenu } from "./DatasetMenu";

const { CreateHospitalDepartmentCaseAnalyticsReport, FetchServiceCases, UpdateAnalyticsFilter } =
  ServiceActions.Actions;

/**
 * Written cases stay on offer as TEXT; EMAIL is not a choice of its own here.
 */
const OFFERED_TYPES = CASE_TYPES.filter((type) => type !== "EMAIL");

/** The cases behind a service's figures. */
export function CasesTable({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  // Both choices start unticked and last as long as the component is mounted; ticking a box
  // dispatches no report request.
  const [includesReport, setIncludesReport] = useState(false);
  const [includesNhsNumber, setIncludesNhsNumber] = useState(false);
  const state = store.get("service");
  const service = state.get("selected");
  // This return has to stay below the useState calls, because React needs the same hooks in the
  // same order on every render.
  if (!service) return null;
  const isOwnService = peopleOf(service).some((person) => person.get("id") === store.get("user").get("id"));

  // The box changes, either way, only while the service says that the current user's email is
  // valid. Otherwise the dialog opens and the state stays as it was. The service is checked again
  // with ?. because TypeScript does not carry the null check above into a function declaration.
  function chooseNhsNumbers(): void {
    if (service?.get("currentUserIsValidEmail")) setIncludesNhsNumber(!includesNhsNumber);
    else dispatch(UIActions.Actions.ShowConfirmation(INSECURE_ADDRESS));
  }
  return (
    <AnalyticsCases
      owner={departmentOf(service)}
      caseTypes={OFFERED_TYPES}
      filter={state.get("analyticsParams").get("filter")}
      cases={state.get("serviceCases")}
      load={loadOf(store, "analyticsCases")}
      question={questionOf(store, "analyticsCases")}
      datasetMenu={
        <DatasetMenu
          onSend={() =>
            dispatch(CreateHospitalDepartmentCaseAnalyticsReport({ report: includesReport, includesNhsNumber }))
          }
        >
          <Checkbox checked={includesReport} onChange={() => setIncludesReport(!includesReport)}>
            Including link to case report
          </Checkbox>
          <Checkbox checked={includesNhsNumber} disabled={!isOwnService} onChange={chooseNhsNumbers}>
            Including NHS Number
          </Checkbox>
        </DatasetMenu>
      }
      onFilter={(change) => dispatch(UpdateAnalyticsFilter(change))}
      onFetch={(offset) => dispatch(FetchServiceCases(offset))}
    />
  );
}

/**
 * Read when the dialog is dispatched, long after the module has loaded, so it may stand below the
 * component.
 */
const INSECURE_ADDRESS = {
  title: "Invalid Email",
  hideCancel: true,
  okLabel: "Close",
  linkMessage: {
    msg: `Your registered email address is not a secure NHS domain.Please refer to ${SECURE_EMAIL_ADDRESS} for the complete list.`,
    linkMsg: SECURE_EMAIL_ADDRESS,
    onBtnClick: () => openBrowser(SECURE_EMAIL_ADDRESS),
  },
};
