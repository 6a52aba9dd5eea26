/*
 * Draws three monthly figures in one chart: waiting time in seconds, and the score and the share
 * of unconnected calls as percentages with two decimals. Each is a separate list in the analytics
 * result, and is turned into a plain array of values for the chart.
 */
import { List } from "immutable";
import { memo } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { dayPoints, TimeChart } from "../../../common/components/figures/charts";
import type { ServiceAnalyticsResult } from "../../../common/records/figures/AnalyticsResult";
import type { Persistent } from "../../../common/utils/store/persistent";

/**
 * The panel's memo compares this by reference, so the chart is not built again while the same
 * result object is passed in.
 */
type AverageWaitAndRatingPanelProps = { analytics: Persistent<ServiceAnalyticsResult> };

/** Month by month: how long callers waited, how cases were scored and what share of the calls never connected. */
export const AverageWaitAndRatingPanel = memo(function AverageWaitAndRatingPanel({
  analytics,
}: AverageWaitAndRatingPanelProps) {
  // A missing list becomes an empty one, so that the mapping below works. This list alone supplies
  // the dates; the other two pass bare values, so their entries have to stand for the same months
  // in the same order.
  const waits = analytics.get("monthlyAverageCallWaitDuration") ?? List();
  const ratings = analytics.get("monthlyAverageRating") ?? List();
  const unconnected = analytics.get("monthlyAverageUnconnectedCallCount") ?? List();
  return (
    <DashboardPanel title="Moving average of call waiting time, score and percentage of unconnected calls" collapsible>
      <TimeChart
        name="Call waiting time, score and unconnected calls by month"
        hover
        unit="Time(secs)"
        points={dayPoints(waits.map((month) => month.get("date")))}
        series={[
          {
            name: "Average call waiting time (secs)",
            colour: "var(--accent)",
            values: waits.map((month) => month.get("averageCallWait")).toArray(),
          },
          {
            name: "Average score (%)",
            colour: "var(--blue)",
            values: ratings.map((month) => month.get("averageRating")).toArray(),
            area: true,
            percentage: true,
            decimals: 2,
          },
          {
            name: "Not connected calls (%)",
            colour: "#990000",
            values: unconnected.map((month) => month.get("notConnectedCalls")).toArray(),
            percentage: true,
            decimals: 2,
          },
        ]}
      />
    </DashboardPanel>
  );
});
