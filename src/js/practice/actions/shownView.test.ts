import { expect, test, vi } from "vitest";
import type { PracticeRecord } from "../../common/records/PracticeRecord";
import { HistoryRouter } from "../../common/utils/history";
import { routes } from "../routes";
import { ADDRESS, GRANARY_ROAD, startPractice } from "./fixture";

/** The page is opened by somebody with these rights alone. */
function open(address: string, rights: Partial<PracticeRecord>) {
  const practice = { ...GRANARY_ROAD, canRead: false, canWrite: false, ...rights };
  const page = startPractice(
    { [`get ${ADDRESS}`]: practice, [`get ${ADDRESS}/drafts`]: { items: [], count: 0 } },
    address,
  );
  new HistoryRouter(routes, page);
  return page;
}

test.each<[rights: Partial<PracticeRecord>, address: string]>([
  [{ canRead: true, canReport: true }, "#/admin"],
  [{ canReport: true, canConfigureReferralForms: true }, "#/analytics"],
  [{ canManageDraftCases: true }, "#/draftCases"],
])("somebody with %j begins at %s", async (rights, address) => {
  const { location, alert } = open("", rights);
  await vi.waitFor(() => expect(location.hash).toBe(address));
  expect(alert()).toBe("");
});

test.each(["#/files", "#/draftCases/12"])(
  "without the right to %s nothing of it is fetched or claimed",
  async (address) => {
    const { alert, requests } = open(address, { canReport: true });
    await vi.waitFor(() => expect(alert()).toContain("Your practice permissions do not allow you to view this page."));
    expect(requests.map(([name]) => name)).toEqual([`get ${ADDRESS}`]);
  },
);
