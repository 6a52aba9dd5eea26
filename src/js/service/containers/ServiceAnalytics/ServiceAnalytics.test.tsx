/*
 * Checks in a browser that the filter beside a service's figures works with the tabs. The first
 * test chooses people while the figures fail to load and follows that choice into another tab. The
 * second makes sure that a chosen radio button is marked without waiting for a later render.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../../common/actions/fixture";
import type { CaseStatisticsRow } from "../../../common/records/figures/CaseStatistics";
import { ADDRESS, CARDIOLOGY, entryOf } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import { openPart } from "../fixture";
import { ServiceAnalytics } from "./ServiceAnalytics";

const SPECIALISTS = [entryOf(4, "Samuel Osei"), entryOf(5, "Sarah Dean")].map(({ specialist }) => ({
  ...specialist,
  isSpecialist: true,
}));

/**
 * The row without an id belongs to no doctor. Its 3 outstanding cases are counted in the total
 * whoever is chosen.
 */
const COUNTS: CaseStatisticsRow[] = [
  { id: null, doctor: "", outstanding: 3 },
  { id: 4, doctor: "Samuel Osei", outstanding: 2, completed: 5 },
  { id: 5, doctor: "Sarah Dean", outstanding: 4, completed: 1 },
];

test("people are chosen while figures can't be had, and the next tab is about them alone", async () => {
  const figures = "post /api/admin/statistics/departments/31";
  const { dispatch, sent } = await openPart(ServiceAnalytics, {
    [`get ${ADDRESS}`]: { department: { ...CARDIOLOGY, specialists: SPECIALISTS, canManageConfiguration: true } },
    [figures]: failure(500),
    [`get ${ADDRESS}/cases/statistics`]: COUNTS,
  });
  await dispatch(ServiceActions.Actions.FetchServiceAnalytics());
  await expect.element(page.getByText("The figures could not be loaded.")).toBeVisible();
  await userEvent.click(page.getByRole("checkbox", { name: "Sarah Dean" }));
  // The first request asks for both specialists. Unticking Sarah sends a second one for Samuel
  // alone, although the first had failed.
  expect(sent().map(([, fields]) => (fields as { specialistIds: number[] }).specialistIds)).toEqual([[4, 5], [4]]);

  await userEvent.click(page.getByRole("tab", { name: "Case status" }));
  // Cell texts run together: 3 + 2 = 5 outstanding and 5 completed give "55", with Sarah's row
  // left out.
  await expect.element(page.getByRole("row", { name: "Total" })).toHaveTextContent("Total55");
  await userEvent.click(page.getByRole("checkbox", { name: "Sarah Dean" }));
  // With Sarah back it is 3 + 2 + 4 = 9 outstanding and 5 + 1 = 6 completed, hence "96".
  await expect.element(page.getByRole("row", { name: "Total" })).toHaveTextContent("Total96");
});

test("what is chosen beside the figures is marked at once, and not only when they are drawn again", async () => {
  const { dispatch } = await openPart(ServiceAnalytics, {
    [`get ${ADDRESS}`]: { department: { ...CARDIOLOGY, canManageConfiguration: true } },
    [`post ${ADDRESS}/cases`]: { items: [], count: 0 },
  });
  await dispatch(ServiceActions.Actions.SelectAnalyticsTab("data"));
  const cancelled = page.getByRole("radio", { name: /^Calls cancelled/ });
  await expect.element(cancelled).not.toBeChecked();
  const radio = cancelled.element() as HTMLInputElement;
  // A native click, read back in the next statement. Awaiting a simulated click would leave time
  // for a later render and hide a mark that comes too late.
  radio.click();
  expect(radio.checked).toBe(true);
});
