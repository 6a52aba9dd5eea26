import { SimpleAction } from "../../../common/utils/buildActions";

type AnalyticsFilter = { caseType: string; type: string; offset: number };

/** The service's figures. */
export const analyticsHandlers = {
  FetchServiceAnalyticsBasedOnTab: SimpleAction(),
  SelectAnalyticsTab: SimpleAction<string>(),
  UpdateAnalyticsFilter: SimpleAction<AnalyticsFilter>(),
  DeselectAnalyticsRole: SimpleAction(),
};
