/*
 * Draws completed and incomplete cases as stacked areas over the days of the period. The dates and
 * both series come from the one list of days.
 */
import { memo } from "react";
import { DashboardPanel } from "../../../../common/components/DashboardPanel";
import { dayPoints, TimeChart } from "../../../../common/components/figures/charts";
import type { CaseFigures } from "../../../../common/records/figures/AnalyticsResult";
import type { Persistent } from "../../../../common/utils/store/persistent";

type CumulativeCasesPanelProps = { days: Persistent<CaseFigures["caseStatistics"]> };

/** All cases up to each day, the completed ones at the bottom. */
export const CumulativeCasesPanel = memo(function CumulativeCasesPanel({ days }: CumulativeCasesPanelProps) {
  // Keeps the order of the days, because a value belongs to its date by position; leaving out a
  // day here would shift the values after it. The series for completed cases comes first, which
  // puts it at the bottom of the stack.
  const valuesOf = (figure: "completed" | "incomplete"): number[] => days.map((day) => day.get(figure)).toArray();
  return (
    <DashboardPanel title="Cumulative case statistics" collapsible>
      <TimeChart
        name="Completed and incomplete cases by day"
        stacked
        points={dayPoints(days.map((day) => day.get("date")))}
        series={[
          { name: "Completed cases", area: true, colour: "var(--blue)", values: valuesOf("completed") },
          { name: "Incomplete cases", area: true, colour: "var(--accent)", values: valuesOf("incomplete") },
        ]}
      />
    </DashboardPanel>
  );
});
