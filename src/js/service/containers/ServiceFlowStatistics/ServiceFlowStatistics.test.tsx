/*
 * Renders the statistics with two days of figures and reads the numbers from the tables behind the
 * charts, which is steadier than looking at a drawing.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { OutcomeFlowResult } from "../../../common/records/figures/AnalyticsResult";
import { persist } from "../../../common/utils/store/persistent";
import { ServiceFlowStatistics } from ".";

/**
 * The daily counts are split by pathway id, the cumulative ones are not. Advice stays at 3 in the
 * second day's soc though no case ended with it that day.
 */
const FLOW: OutcomeFlowResult = {
  so: ["Advice", "Referral"],
  ro: [],
  pathways: [
    { id: 7, name: "Rash" },
    { id: 8, name: "Acne" },
  ],
  data: [
    { date: "01-03-2026", so: { Advice: { 7: 2, 8: 1 } }, ro: {}, soc: { Advice: 3 }, roc: {} },
    { date: "02-03-2026", so: { Referral: { 8: 4 } }, ro: {}, soc: { Advice: 3, Referral: 4 }, roc: {} },
  ],
};

/** What stands in the tables behind the charts. */
const tables = () =>
  page
    .getByRole("table")
    .elements()
    .map((table) => [...table.querySelectorAll("tr")].map((row) => [...row.children].map((cell) => cell.textContent)));

test("a pathway is compared with the whole service, outcome by outcome", async () => {
  await render(<ServiceFlowStatistics data={persist(FLOW)} />);
  // Elements are found by role only when they are exposed, so the folded details are opened before
  // the tables are read.
  for (const summary of document.querySelectorAll("summary")) summary.click();
  await page.getByRole("combobox", { name: "Compare" }).click();
  await page.getByTitle("Rash").click();
  // The cumulative table comes first, then one per outcome. Rash has 0 of the 4 referrals because
  // they all belong to pathway 8.
  expect(tables()).toEqual([
    [
      ["", "Advice", "Referral"],
      ["01-03-2026", "3", "0"],
      ["02-03-2026", "3", "4"],
    ],
    [
      ["", "All pathways", "Rash"],
      ["01-03-2026", "3", "2"],
      ["02-03-2026", "0", "0"],
    ],
    [
      ["", "All pathways", "Rash"],
      ["01-03-2026", "0", "0"],
      ["02-03-2026", "4", "0"],
    ],
  ]);

  await page.getByRole("button", { name: "Referrer outcomes" }).click();
  await expect.element(page.getByText("No outcomes are defined.")).toBeVisible();
});
