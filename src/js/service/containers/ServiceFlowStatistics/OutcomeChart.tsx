/*
 * Draws the daily counts of one outcome as a filled area for the whole service, with a line for
 * each compared pathway. Both kinds of series are computed from the same counts, so the value at a
 * given place belongs to the same day in each of them, and days and points must have the same
 * order.
 */
import type { List } from "immutable";
import { memo } from "react";
import { TimeChart, type TimePoint } from "../../../common/components/figures/charts";
import type { OutcomeFlowDay, OutcomeFlowResult, OutcomeSide } from "../../../common/records/figures/AnalyticsResult";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import { hashCode, intToRGB } from "../ServiceAnalytics/seriesColour";

type OutcomeChartProps = {
  days: List<Persistent<OutcomeFlowDay>>;
  /** The same days for the axis. */
  points: readonly TimePoint[];
  side: OutcomeSide;
  outcome: string;
  pathways: Persistent<OutcomeFlowResult["pathways"]>;
  /** The pathways beside the whole service. */
  compared: readonly Id[];
};

/** The cases of each day that ended with one outcome. */
export const OutcomeChart = memo(function OutcomeChart(props: OutcomeChartProps) {
  const { days, points, side, outcome, pathways, compared } = props;
  // A day on which no case ended so gives undefined, which the series turn into 0. With { 7: 2, 8:
  // 1 } the total is 3 and pathway 7 has 2; the ids are looked up as strings, being keys of an
  // object.
  const counts = days.toArray().map((day) => day.get(side).get(outcome));
  return (
    <TimeChart
      name={outcome}
      mostNamed={5}
      unit="No. of cases"
      points={points}
      series={[
        {
          name: "All pathways",
          colour: "var(--blue)",
          area: true,
          values: counts.map((byPathway) => byPathway?.reduce((total, count) => total + count, 0) ?? 0),
        },
        ...pathways
          .toArray()
          .filter((pathway) => compared.includes(pathway.get("id")))
          .map((pathway) => ({
            name: pathway.get("name"),
            colour: `#${intToRGB(hashCode(pathway.get("name")))}`,
            values: counts.map((byPathway) => byPathway?.get(String(pathway.get("id"))) ?? 0),
          })),
      ]}
    />
  );
});
