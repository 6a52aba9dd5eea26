import type { List } from "immutable";
import { memo } from "react";
import { TimeChart, type TimePoint } from "../../../common/components/charts";
import type { OutcomeFlowDay, OutcomeSide } from "../../../common/records/AnalyticsResult";
import type { Persistent } from "../../../common/utils/persistent";

type CumulativeOutcomesChartProps = {
  days: List<Persistent<OutcomeFlowDay>>;
  /** The same days for the axis. */
  points: readonly TimePoint[];
  side: OutcomeSide;
  outcomes: List<string>;
};

/** As far apart as so many hues can be, from blue on. */
const hueOf = (place: number): string => `hsl(${(200 + place * 137.5) % 360} 60% 38%)`;

/** All cases up to each day, by outcome. */
export const CumulativeOutcomesChart = memo(function CumulativeOutcomesChart({
  days,
  points,
  side,
  outcomes,
}: CumulativeOutcomesChartProps) {
  return (
    <TimeChart
      name="Cumulative cases per outcome"
      mostNamed={5}
      points={points}
      series={outcomes.toArray().map((outcome, place) => ({
        name: outcome,
        colour: hueOf(place),
        values: days.map((day) => day.get(`${side}c`).get(outcome, 0)).toArray(),
      }))}
    />
  );
});
