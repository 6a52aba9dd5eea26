/*
 * Counts completed cases as running totals for a chart, once for the person's own reports and once
 * for those of the services they answer for. The period's name picks a beginning and a unit, from
 * which the points up to now are laid out. Both series share these points.
 */
import dayjs, { type Dayjs, type ManipulateType } from "dayjs";
import type { DashboardData } from "../../../src/js/common/records/cases/DashboardData";
import { mondayOf } from "../../../src/js/common/utils/times/dates";
import type { Person } from "../people/people";
import type { State } from "../State";
import { answersFor } from "./caseAccess";
import { finishedAt, type Report } from "./Exchange";

type Period = { begin: () => Dayjs; unit: ManipulateType; label: string };

/**
 * The current month is one of them: in May, three months begin on 1 March.
 */
const monthsBack = (months: number): Period => ({
  begin: () =>
    dayjs()
      .subtract(months - 1, "month")
      .startOf("month"),
  unit: "month",
  label: "MMM YYYY",
});

const PERIODS: Record<string, Period> = {
  ThisWeek: { begin: () => mondayOf(dayjs()), unit: "day", label: "ddd" },
  ThisMonth: { begin: () => dayjs().startOf("month"), unit: "day", label: "D MMM" },
  LastThreeMonths: monthsBack(3),
  LastSixMonths: monthsBack(6),
  LastTwelveMonths: monthsBack(12),
};

/**
 * How many cases were completed by the end of each day or month of a period, each once; each point includes those before
 * it. Whatever is asked later leaves a report in the figures of its day. Training does not count.
 */
export function completedCasesOver(
  state: State,
  person: Person,
  name: string,
): NonNullable<DashboardData["completedCases"]> {
  const cases = state.cases.list().filter(({ training }) => !training);
  // Times stay grouped by case, so that several reports on one case can be counted once.
  const reportTimes = (isMeant: (report: Report) => boolean) =>
    cases.map(({ exchange }) => exchange.reports.filter(isMeant).map(finishedAt));
  const service = reportTimes(({ choice, entry }) => entry.person !== undefined && answersFor(state, person, choice));
  const own = reportTimes(({ choice, entry }) => entry.person === person && answersFor(state, person, choice));
  const sinceBeginning: Period = {
    // Without any report this is now, which leaves a single point for today.
    begin: () => dayjs(Math.min(Date.now(), ...service.flat())),
    unit: "day",
    label: "DD-MM-YYYY",
  };
  // A name that is not listed falls back to everything since the first service report.
  const { begin, unit, label } = PERIODS[name] ?? sinceBeginning;
  const first = begin().startOf(unit);
  // The added one is the current day or month: from 1 March in May the difference is 2, giving
  // three points.
  const points = Array.from({ length: dayjs().diff(first, unit) + 1 }, (_, index) => first.add(index, unit));
  const countUntil = (cases: number[][]) => {
    // One time at most is taken per case: reports on 3 and 5 May count once, from the 3rd.
    const completed = cases.flatMap((times) => times.find((at) => at >= first.valueOf()) ?? []);
    return (point: Dayjs) => completed.filter((at) => at <= point.endOf(unit).valueOf()).length;
  };
  return {
    timePeriods: points.map((point) => point.format(label)),
    counts: points.map(countUntil(own)),
    serviceCounts: points.map(countUntil(service)),
  };
}
