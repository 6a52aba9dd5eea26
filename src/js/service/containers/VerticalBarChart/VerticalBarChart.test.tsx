/*
 * Checks in a real browser, where layout can be measured, that the sorted list and the separately
 * drawn bars line up.
 */
import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { persist } from "../../../common/utils/store/persistent";
import { BarLabel, VerticalBarChart } from ".";

test("each bar lies beside its label, the largest at the bottom", async () => {
  // Unsorted on purpose; 7.4 and 7.5 fall on either side of rounding and are shown as 7 and 8.
  const people = persist([
    { name: "Cara", hours: 20 },
    { name: "Ann", hours: 7.4 },
    { name: "Ben", hours: 7.5 },
  ]);
  const { container } = await render(
    <VerticalBarChart
      data={people}
      dataProperty="hours"
      label="Hours"
      renderItem={(person) => <BarLabel name={person.get("name")} />}
    />,
  );
  const rows = [...container.querySelectorAll("li")];
  expect(rows.map((row) => row.textContent)).toEqual(["Ann7", "Ben8", "Cara20"]);

  const middles = (elements: Iterable<Element>) =>
    Array.from(elements, (element) => {
      const { top, height } = element.getBoundingClientRect();
      return Math.round(top + height / 2);
    });
  // Polled because the bars are loaded on demand and appear after the list.
  await expect.poll(() => middles(container.querySelectorAll(".recharts-bar-rectangle"))).toEqual(middles(rows));
});
