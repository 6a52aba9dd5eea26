import type { AnalyticsCasePage } from "../../../common/records/AnalyticsCases";
import type { PracticeAnalyticsResult } from "../../../common/records/AnalyticsResult";
import type { PracticeReferrerStatistics } from "../../../common/records/ReferrerStatistics";
import { type AnalyticsState, INITIAL_ANALYTICS_STATE } from "../../../common/reducers/analytics";
import type { Persistent } from "../../../common/utils/persistent";

export type PracticeAnalyticsState = AnalyticsState<PracticeAnalyticsResult, PracticeReferrerStatistics> & {
  practiceCases: Persistent<AnalyticsCasePage> | null;
};

export const INITIAL_PRACTICE_ANALYTICS_STATE: PracticeAnalyticsState = {
  ...INITIAL_ANALYTICS_STATE,
  practiceCases: null,
};
