/*
 * Renders the chart in a real browser at a fixed size and reads the day labels from its axis, to
 * check that a long period names five days at most and a short one names each.
 */
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { CompletedCasesChart } from "./CompletedCasesChart";

const days = (count: number, format: string) =>
  Array.from({ length: count }, (_, index) => dayjs("2021-03-01").add(index, "day").format(format));

// The 163 days run from index 0 to 162; five even steps fall on 0, 40.5, 81, 121.5 and 162, which
// gives the days at 0, 41, 81, 122 and 162.
test.each([
  ["Beginning", days(163, "DD-MM-YYYY"), ["01-03-2021", "11-04-2021", "21-05-2021", "01-07-2021", "10-08-2021"]],
  ["Beginning", days(1, "DD-MM-YYYY"), ["01-03-2021"]],
  ["ThisWeek", days(3, "DD-MM-YYYY"), ["01-03-2021", "02-03-2021", "03-03-2021"]],
])("the axis of %s names few of its days", async (period, timePeriods, expected) => {
  const counts = timePeriods.map((_, index) => index);
  const { container } = await render(
    <div style={{ width: 800, height: 280 }}>
      <CompletedCasesChart period={period} timePeriods={timePeriods} counts={counts} serviceCounts={counts} />
    </div>,
  );
  const labels = () =>
    [...container.querySelectorAll(".recharts-xAxis-tick-labels text")].map((label) => label.textContent);
  await expect.poll(labels).toEqual(expected);
});
