import type { MapOf } from "immutable";
import type { AnalyticsState, ReportingPeriod } from "../reducers/analytics";
import { toIsoDate } from "./dates";
import type { Holding } from "./holding";
import { last30Days } from "./periods";

type Days = AnalyticsState<unknown, unknown>["period"];

/** A day that nobody has chosen follows the calendar. */
const withToday = (days: Days): ReportingPeriod => ({
  start: days.get("start") ?? last30Days.start,
  end: days.get("end") ?? last30Days.end,
});

/** As its fields show it, also while a day is half typed. */
export const shownPeriod = (state: Holding<{ period: Days }>): ReportingPeriod => withToday(state.get("period"));

/** That the figures are about. */
export const askedPeriod = (state: Holding<{ wholePeriod: Days }>): ReportingPeriod =>
  withToday(state.get("wholePeriod"));

export function isWhole(days: MapOf<{ start: string | null; end: string | null }>): boolean {
  const { start, end } = withToday(days);
  return Boolean(toIsoDate(start) && toIsoDate(end));
}
