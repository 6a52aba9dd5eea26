/*
 * Opens the trail with and without users, unticks everybody and compares the userIds of the
 * requests that were made.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { persist } from "../../common/utils/store/persistent";
import { openPart } from "./fixture";
import { SystemToCAuditRecords } from "./SystemToCAuditRecords";

const AUDIT = "post /api/admin/system/tocAuditRecord";
const ANN = persist({ id: 5, firstName: "Ann", surname: "Lee" });
const BEN = persist({ id: 6, firstName: "Ben", surname: "Ode" });

const everybody = (count: number) =>
  page.getByRole("checkbox", { name: `All active clinicians in Vornalix Practice (${count})` });

// Each asked list holds the userIds of the opening request and of the one after the click: [5, 6]
// and then [] for two people, but undefined both times without users, because the field is then
// left out.
test.each([
  { who: "nobody", users: undefined, asked: [undefined, undefined] },
  { who: "two people", users: [ANN, BEN], asked: [[5, 6], []] },
])("with $who on offer the trail is asked for those who are ticked", async ({ users, asked }) => {
  const { requests } = await openPart((props) => <SystemToCAuditRecords {...props} users={users} />, {
    [AUDIT]: { items: [], count: 0 },
  });
  await page.getByRole("button", { name: "Filter By users" }).click();
  await expect.element(everybody(users?.length ?? 0)).toBeChecked();
  // One box for everybody and one for each user: 3 for two people, 1 for nobody.
  expect(page.getByRole("checkbox").elements()).toHaveLength(1 + (users?.length ?? 0));
  await everybody(users?.length ?? 0).click();
  await expect.poll(() => requests.map(([, query]) => (query as { userIds?: unknown }).userIds)).toEqual(asked);
});
