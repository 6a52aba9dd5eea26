import type { CasesByHour } from "../../../src/js/common/records/ReferrerStatistics";
import { isNonWorkingDay, isWorkingDay } from "../../../src/js/common/utils/workingTime";
import type { State } from "../State";
import type { Service } from "../services/services";
import type { CountedCase, Period } from "./countedCases";
import { tally } from "./counting";
import { type Span, spansIn } from "./spans";

/** When a service receives its cases. The busiest and the usual hour are those of working days. */
export function casesByHours(state: State, service: Service, period: Period, received: CountedCase[]): CasesByHour[] {
  const times = received.map((each) => new Date(each.received));
  const days = spansIn(state, period, "day").filter((day) => isAtWork(service, day));
  const working = new Set(days.map(({ from }) => from));
  const counts = tally(times.map((time) => time.getHours()));
  const onWorkingDays = times.filter((time) => working.has(new Date(time).setHours(0, 0, 0, 0)));
  const ofDays = tally(onWorkingDays.map((time) => `${time.getHours()} ${time.toDateString()}`));
  return [...counts].map(([hour, count]) => {
    const perDay = [...ofDays].flatMap(([key, number]) => (Number.parseInt(key, 10) === hour ? number : []));
    return {
      hour,
      count,
      max: Math.max(0, ...perDay),
      mean: perDay.reduce((total, number) => total + number, 0) / Math.max(1, days.length),
    };
  });
}

/** Without any days of its own, a service works on all of them. */
function isAtWork(service: Service, { date }: Span): boolean {
  if (isNonWorkingDay(service.nonWorkingDays, date)) return false;
  return !service.workingDays?.length || isWorkingDay(service, undefined, date);
}
