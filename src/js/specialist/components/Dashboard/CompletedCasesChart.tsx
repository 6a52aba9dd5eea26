import type { ReactElement } from "react";
import { dayPoints, TimeChart } from "../../../common/components/figures/charts";
import type { DashboardData } from "../../../common/records/cases/DashboardData";

type CompletedCasesChartProps = Required<NonNullable<DashboardData["completedCases"]>>;

/** Days since the service began stand where they fall in time; everything else comes as it is named. */
export function CompletedCasesChart(props: CompletedCasesChartProps): ReactElement {
  const { period, timePeriods, counts, serviceCounts } = props;
  return (
    <TimeChart
      name="Completed cases"
      height={280}
      mostNamed={5}
      points={period === "Beginning" ? dayPoints(timePeriods) : timePeriods.map((name, at) => ({ at, name }))}
      series={[
        // It shows on both sides of the other where they are the same.
        { name: "My cases", colour: "var(--accent)", values: counts, area: true, strokeWidth: 4 },
        { name: "All service cases", colour: "var(--blue)", values: serviceCounts, area: true },
      ]}
    />
  );
}
