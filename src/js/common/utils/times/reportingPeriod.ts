import type { ChosenPeriod, ReportingPeriod } from "../../reducers/analytics";
import type { Holding } from "../store/holding";
import { toIsoDate } from "./dates";
import { last30Days } from "./periods";

const withToday = (days: ChosenPeriod): ReportingPeriod => ({
  start: days.get("start") ?? last30Days.start,
  end: days.get("end") ?? last30Days.end,
});

/** As its fields show it, also while a day is half typed. */
export const shownPeriod = (state: Holding<{ period: ChosenPeriod }>): ReportingPeriod =>
  withToday(state.get("period"));

/** That the figures are about. */
export const askedPeriod = (state: Holding<{ wholePeriod: ChosenPeriod }>): ReportingPeriod =>
  withToday(state.get("wholePeriod"));

export function isWhole(days: ChosenPeriod): boolean {
  const { start, end } = withToday(days);
  return Boolean(toIsoDate(start) && toIsoDate(end));
}
