import dayjs, { type Dayjs, type ManipulateType } from "dayjs";
import type { DashboardData } from "../../../src/js/common/records/cases/DashboardData";
import { mondayOf } from "../../../src/js/common/utils/times/dates";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { answersFor } from "./caseAccess";
import { completedBy } from "./dashboard";

type Period = { begin: () => Dayjs; unit: ManipulateType; label: string };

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

const reportedAt = ({ exchange, updated }: Case) => exchange.report?.entry.at ?? updated;

/** How many cases were completed by the end of each day or month of a period; each point includes those before it. */
export function completedCasesOver(
  state: State,
  person: Person,
  name: string,
): NonNullable<DashboardData["completedCases"]> {
  const own = completedBy(state, person).map(reportedAt);
  const service = state.cases
    .list()
    .filter((each) => each.stage === "completed" && each.specialist && answersFor(state, person, each.choice))
    .map(reportedAt);
  const sinceBeginning: Period = {
    begin: () => dayjs(Math.min(Date.now(), ...service, ...own)),
    unit: "day",
    label: "DD-MM-YYYY",
  };
  const { begin, unit, label } = PERIODS[name] ?? sinceBeginning;
  const first = begin().startOf(unit);
  const points = Array.from({ length: dayjs().diff(first, unit) + 1 }, (_, index) => first.add(index, unit));
  const countUntil = (times: number[]) => (point: Dayjs) =>
    times.filter((at) => at >= first.valueOf() && at <= point.endOf(unit).valueOf()).length;
  return {
    timePeriods: points.map((point) => point.format(label)),
    counts: points.map(countUntil(own)),
    serviceCounts: points.map(countUntil(service)),
  };
}
