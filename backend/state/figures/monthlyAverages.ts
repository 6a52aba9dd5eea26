import type { ServiceAnalyticsResult } from "../../../src/js/common/records/figures/AnalyticsResult";
import { type Report, waitingTimes } from "./caseFigures";
import { type CountedCase, isCall, isWithin } from "./countedCases";
import { average } from "./counting";
import { spansIn } from "./spans";

const MOST_STARS = 5;

type MonthlyAverages = Pick<
  ServiceAnalyticsResult,
  "monthlyAverageCallWaitDuration" | "monthlyAverageRating" | "monthlyAverageUnconnectedCallCount"
>;

/** How a service has done, month by month. */
export function monthlyAverages(
  { state, period }: Report,
  received: CountedCase[],
  unconnected: CountedCase[],
): MonthlyAverages {
  const months = spansIn(state, period, "month").map((month) => ({
    date: month.date,
    cases: received.filter((each) => isWithin(month, each.received)),
    missed: unconnected.filter((each) => isWithin(month, each.received)),
  }));
  return {
    monthlyAverageCallWaitDuration: months.map(({ date, cases }) => ({
      date,
      averageCallWait: average(waitingTimes(cases)),
    })),
    monthlyAverageRating: months.map(({ cases }) => {
      const rating = averageRating(cases);
      return { averageRating: rating && (rating / MOST_STARS) * 100 };
    }),
    monthlyAverageUnconnectedCallCount: months.map(({ cases, missed }) => {
      const connected = cases.filter((each) => isCall(each) && each.state === "assigned");
      return { notConnectedCalls: average([...missed.map(() => 100), ...connected.map(() => 0)]) };
    }),
  };
}

export const averageRating = (cases: CountedCase[]): number | null =>
  average(cases.flatMap(({ rating }) => rating ?? []));

export const isUnconnected = (each: CountedCase): boolean => isCall(each) && each.state === "unassigned";
