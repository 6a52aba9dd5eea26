import type { CasesByHour } from "../../../src/js/common/records/figures/ReferrerStatistics";
import { isNonWorkingDay, isWorkingDay } from "../../../src/js/common/utils/times/workingTime";
import type { State } from "../State";
import type { Service } from "../services/services";
import type { CountedCase, Period } from "./countedCases";
import { average, grouped, tally } from "./counting";
import { type Span, spansIn } from "./spans";

/** When a service receives its cases. The busiest and the usual hour are those of working days. */
export function casesByHours(state: State, service: Service, period: Period, received: CountedCase[]): CasesByHour[] {
  const workingDays = spansIn(state, period, "day").filter((day) => isAtWork(service, day));
  const byHour = grouped(
    received.map((each) => new Date(each.received)),
    (time) => time.getHours(),
  );
  return [...byHour].map(([hour, times]) => {
    const byDay = tally(times.map((time) => time.setHours(0, 0, 0, 0)));
    const counts = workingDays.map(({ from }) => byDay.get(from) ?? 0);
    return { hour, count: times.length, max: Math.max(0, ...counts), mean: average(counts) ?? 0 };
  });
}

/** Without any days of its own, a service works on all of them. */
function isAtWork(service: Service, { date }: Span): boolean {
  if (isNonWorkingDay(service.nonWorkingDays, date)) return false;
  return !service.workingDays?.length || isWorkingDay(service, undefined, date);
}
