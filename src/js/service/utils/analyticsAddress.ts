import type { AnalyticsFilter, AnalyticsTab } from "../../common/reducers/analytics";
import { CASE_TYPES, FILTER_TYPE_LABELS } from "../containers/ServiceAnalytics/caseTypes";

const TABS: AnalyticsTab[] = ["statistics", "cases", "data", "flow", "referrer", "audit"];

/** Whatever stands in an address is read as something that the figures offer. */
export const tabFrom = (text: string): AnalyticsTab => TABS.find((tab) => tab === text) ?? "statistics";

export function caseFilterFrom(caseTypeText: string, typeText: string): Pick<AnalyticsFilter, "caseType" | "type"> {
  const caseType = CASE_TYPES.find((each) => each === caseTypeText) ?? "CALLALL";
  const type = (["unassigned", "cancelled"] as const).find((each) => each === typeText) ?? "assigned";
  return { caseType, type: FILTER_TYPE_LABELS[caseType][type] ? type : "assigned" };
}
