/*
 * Checks which view opens for which rights, and that a view without its right fetches nothing of
 * its own. Each test starts the page with a prepared practice record; where a HistoryRouter is
 * added, the outcome is awaited in the address or in the store.
 */
import { expect, test, vi } from "vitest";
import type { PracticeRecord } from "../../common/records/practices/PracticeRecord";
import { HistoryRouter } from "../../common/utils/pages/history";
import { routes } from "../routes";
import { ADDRESS, GRANARY_ROAD, startPractice } from "./fixture";
import { PracticeActions } from "./PracticeActions";

const { ShowDraftCases, ShowFiles } = PracticeActions.Actions;

/** For somebody with these rights alone. */
function start(rights: Partial<PracticeRecord>) {
  // Reading and writing are switched off before the rights are spread, as GRANARY_ROAD grants
  // both.
  const practice = { ...GRANARY_ROAD, canRead: false, canWrite: false, ...rights };
  return startPractice({
    [`get ${ADDRESS}`]: practice,
    [`get ${ADDRESS}/drafts`]: { items: [], count: 0 },
    "post /api/admin/statistics/practices/6": {},
  });
}

// The first row can report as well, so it also shows that admin goes before analytics.
test.each<[rights: Partial<PracticeRecord>, address: string]>([
  [{ canRead: true, canReport: true }, "#/admin"],
  [{ canReport: true, canConfigureReferralForms: true }, "#/analytics"],
  [{ canManageDraftCases: true }, "#/draftCases"],
])("somebody with %j begins at %s", async (rights, address) => {
  const page = start(rights);
  new HistoryRouter(routes, page);
  await vi.waitFor(() => expect(page.location.hash).toBe(address));
  expect(page.alert()).toBe("");
});

test("the address of a tab of the figures opens it", async () => {
  const page = startPractice(
    {
      [`get ${ADDRESS}`]: { ...GRANARY_ROAD, canReport: true },
      "post /api/admin/statistics/practices/6": {},
      [`get ${ADDRESS}/cases/statistics`]: [],
    },
    "#/analytics/cases",
  );
  new HistoryRouter(routes, page);
  // Figures in the store prove that the tab's own request was made; the address alone is already
  // right at the start.
  await vi.waitFor(() => expect(page.practice().get("statistics")).not.toBeNull());
  expect(page.location.hash).toBe("#/analytics/cases");
});

test("without the right to a view nothing of it is fetched, and no draft claimed", async () => {
  const { dispatch, requests, alert } = start({ canReport: true });
  await dispatch(ShowFiles());
  await dispatch(ShowDraftCases(12));
  expect(alert()).toContain("Your practice permissions do not allow you to view this page.");
  // Two reads of the practice and no more: neither files nor draft 12 were asked for.
  expect(requests.map(([name]) => name)).toEqual([`get ${ADDRESS}`, `get ${ADDRESS}`]);
});
