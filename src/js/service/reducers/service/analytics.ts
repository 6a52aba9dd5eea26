import type { MapOf } from "immutable";
import type { AnalyticsCasePage } from "../../../common/records/AnalyticsCases";
import type { OutcomeFlowResult, ServiceAnalyticsResult } from "../../../common/records/AnalyticsResult";
import type { ServiceReferrerStatistics } from "../../../common/records/ReferrerStatistics";
import { type AnalyticsState, INITIAL_ANALYTICS_STATE } from "../../../common/reducers/analytics";
import { mapOf, type Persistent } from "../../../common/utils/persistent";

type FlowStatistics = {
  data: Persistent<OutcomeFlowResult> | null;
  /** The period can be compared with an earlier one that begins on the day given. */
  params: MapOf<{ canCompare: boolean; compareFrom: string | null }>;
};

export type ServiceAnalyticsState = AnalyticsState<ServiceAnalyticsResult, ServiceReferrerStatistics> & {
  serviceCases: Persistent<AnalyticsCasePage> | null;
  flowStatistics: MapOf<FlowStatistics>;
};

export const INITIAL_SERVICE_ANALYTICS_STATE: ServiceAnalyticsState = {
  ...INITIAL_ANALYTICS_STATE,
  serviceCases: null,
  flowStatistics: mapOf<FlowStatistics>({
    data: null,
    params: mapOf<{ canCompare: boolean; compareFrom: string | null }>({ canCompare: false, compareFrom: null }),
  }),
};
