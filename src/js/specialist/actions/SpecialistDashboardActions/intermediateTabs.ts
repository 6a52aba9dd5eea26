import { SimpleAction } from "../../../common/utils/buildActions";
import type { IntermediateState, IntermediateTab, IntermediateTabState } from "../../reducers/dashboard/DashboardState";

type Fields = Partial<IntermediateTabState>;

/** The tabs of a service that sees the cases of others first. */
export const intermediateTabHandlers = {
  FetchIntermediateServiceData: SimpleAction<{
    inboxData?: boolean;
    myCases?: boolean;
    completedCases?: boolean;
    noBusy?: boolean;
  }>(),
  ChangeIntermediateData: SimpleAction<Partial<Pick<IntermediateState, "activeKey" | "loaded">>>(),
  DashboardBusyStatus: SimpleAction<{ tab: IntermediateTab; busy: boolean }>(),
  FetchedInboxCases: SimpleAction<Fields>(),
  UpdateInboxFilter: SimpleAction<Fields>(),
  UpdateInboxFilterWithoutRefresh: SimpleAction<Fields>(),
  FetchedMyCases: SimpleAction<Fields>(),
  UpdateMyCasesFilter: SimpleAction<Fields>(),
  UpdateMyCasesFilterWithoutRefresh: SimpleAction<Fields>(),
  FetchedCompletedCases: SimpleAction<Fields>(),
  UpdateCompletedCasesFilter: SimpleAction<Fields>(),
  UpdateCompletedCasesFilterWithoutRefresh: SimpleAction<Fields>(),
};
