/*
 * Turns free text from an address into known tabs and filters, falling back to a default where
 * nothing matches.
 */
import { CASE_STATES, CASE_TYPES } from "../../common/records/figures/ConsultationType";
import type { AnalyticsFilter, AnalyticsTab } from "../../common/reducers/analytics";

export const SERVICE_TABS: AnalyticsTab[] = ["statistics", "cases", "data", "flow", "referrer"];
/**
 * There is no "flow" here, so tabFrom("flow", PRACTICE_TABS) gives "statistics".
 */
export const PRACTICE_TABS: AnalyticsTab[] = ["statistics", "cases", "data", "referrer"];

/** Whatever stands in an address is read as something that the figures offer. */
export const tabFrom = (text: string, tabs: AnalyticsTab[]): AnalyticsTab =>
  tabs.find((tab) => tab === text) ?? "statistics";

/**
 * Each part falls back by itself, so an unknown type does not discard a valid caseType.
 */
export const caseFilterFrom = (caseType: string, type: string): Pick<AnalyticsFilter, "caseType" | "type"> => ({
  caseType: CASE_TYPES.find((each) => each === caseType) ?? "CALLALL",
  type: CASE_STATES.find((each) => each === type) ?? "assigned",
});
