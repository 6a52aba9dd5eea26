import type { List } from "immutable";
import { memo } from "react";
import { TimeChart, type TimePoint } from "../../../common/components/figures/charts";
import type { OutcomeFlowDay, OutcomeSide } from "../../../common/records/figures/AnalyticsResult";
import type { Persistent } from "../../../common/utils/store/persistent";

type CumulativeOutcomesChartProps = {
  days: List<Persistent<OutcomeFlowDay>>;
  /** The same days for the axis. */
  points: readonly TimePoint[];
  side: OutcomeSide;
  outcomes: List<string>;
};

/** As far apart as so many can be, from blue on. */
const colourOf = (place: number, count: number): string =>
  `hsl(${200 + (place * 360) / count} 65% ${place % 2 ? 24 : 38}%)`;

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
      // The legend needs more room the more there are.
      height={280 + 12 * outcomes.size}
      mostNamed={5}
      points={points}
      series={outcomes.toArray().map((outcome, place) => ({
        name: outcome,
        colour: colourOf(place, outcomes.size),
        values: days.map((day) => day.get(`${side}c`).get(outcome, 0)).toArray(),
      }))}
    />
  );
});
