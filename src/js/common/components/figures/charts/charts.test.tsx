/*
 * Draws time charts in a real browser and checks the labels of their axis, the table behind them
 * and their fit on paper. The drawing is fetched separately from its frame, so what depends on it
 * is polled for. The table needs no such wait.
 */
import type {} from "@vitest/browser-playwright";
import dayjs from "dayjs";
import { expect, test } from "vitest";
import { cdp, page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { dayPoints, TimeChart } from ".";

/**
 * Counts from the first of January 2025 in steps of the unit, written as dayPoints expects it.
 */
const days = (count: number, unit: "day" | "month") =>
  Array.from({ length: count }, (_, index) => dayjs("2025-01-01").add(index, unit).format("DD-MM-YYYY"));

// A year has 364 steps between its ends; seven names put about 60.67 between neighbours, rounded
// to places 0, 61, 121, 182, 243, 303 and 364. Twelve months show every second one, and a single
// day just itself.
test.each([
  [
    days(365, "day"),
    ["01-01-2025", "03-03-2025", "02-05-2025", "02-07-2025", "01-09-2025", "31-10-2025", "31-12-2025"],
  ],
  [days(12, "month"), ["01-01-2025", "01-03-2025", "01-05-2025", "01-07-2025", "01-09-2025", "01-11-2025"]],
  [days(1, "day"), ["01-01-2025"]],
])("a chart names few of its days, at equal distances", async (all, expected) => {
  // Wide enough that the plot doesn't count as narrow, which would allow four names instead of
  // seven.
  await page.viewport(1280, 800);
  const { container } = await render(
    <div style={{ width: 800 }}>
      <TimeChart
        name="Cases"
        points={dayPoints(all)}
        series={[{ name: "All", colour: "blue", values: all.map(() => 1) }]}
      />
    </div>,
  );
  const labels = () =>
    [...container.querySelectorAll(".recharts-xAxis-tick-labels text")].map((label) => label.textContent);
  await expect.poll(labels).toEqual(expected);
});

test("what a chart shows can be read as a table", async () => {
  const points = dayPoints(days(2, "day"));
  // Covers rounding to the given decimals, 87.456 to "87.46", and a missing value, which is
  // written as "-".
  const series = [
    { name: "Calls", colour: "blue", values: [3, 4] },
    { name: "Score", colour: "red", values: [87.456, null], decimals: 2 },
  ];
  await render(<TimeChart name="Calls and their score" points={points} series={series} />);
  await expect.element(page.getByRole("img", { name: "Calls and their score" })).toBeVisible();
  // The rows exist only while the details are open, so they can't be read before this click.
  await page.getByText("Figures").click();
  const rows = page.getByRole("row").elements();
  expect(rows.map((row) => [...row.children].map((cell) => cell.textContent))).toEqual([
    ["", "Calls", "Score"],
    ["01-01-2025", "3", "87.46"],
    ["02-01-2025", "4", "-"],
  ]);
});

test("a chart keeps its latest days on a sheet that is narrower than the window was", async () => {
  const points = dayPoints(days(30, "day"));
  const { container } = await render(
    <div style={{ width: 800 }}>
      <TimeChart name="Cases" points={points} series={[{ name: "All", colour: "blue", values: points.map(() => 1) }]} />
    </div>,
  );
  const sheet = container.firstElementChild as HTMLElement;
  const end = () => sheet.querySelector(".recharts-line-curve")?.getBoundingClientRect().right;
  // Waits until the curve is drawn at the full 800 pixels; otherwise the later comparison could
  // pass on a chart not yet there.
  await expect.poll(end).toBeGreaterThan(700);
  await cdp().send("Emulation.setEmulatedMedia", { media: "print" });
  try {
    await expect.poll(() => matchMedia("print").matches).toBe(true);
    // At once: nothing is drawn anew between the screen and the paper.
    sheet.style.width = "500px";
    // No await may come between the narrowing and this line, or the chart could redraw itself to
    // fit and the test would prove nothing.
    expect(end()).toBeLessThan(sheet.getBoundingClientRect().right);
  } finally {
    await cdp().send("Emulation.setEmulatedMedia", { media: "" });
  }
});
