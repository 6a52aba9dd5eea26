/*
 * Opens the audit log in a browser page with a canned server answer and checks the queries it
 * posts as a reader searches, turns a page and comes back. Pane plays the part of the tab: its
 * button raises the visit number, and the log has to answer that with a fresh request for the
 * place it was left at.
 */
import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import type { StoreProps } from "../../common/immutable-store";
import type { ConfigurationChangePage } from "../../common/records/administration/ConfigurationChange";
import type { UserEntry } from "../../common/records/people/UserEntry";
import type { AdminPageState } from "../store";
import { openPart } from "./fixture";
import { ReportAudit } from "./ReportAudit";

const LOG = "postJson /api/admin/systemRecordsByType";

/** Somebody has changed a report's emails. */
const CHANGE = { name: "Ann Lee", dateCreated: "15/01/2024 10:12", changeDescription: "Report 4: emails changed" };

function Pane(props: StoreProps<AdminPageState>): ReactElement {
  const [visit, setVisit] = useState(1);
  return (
    <>
      <button type="button" onClick={() => setVisit(visit + 1)}>
        Audit Trail
      </button>
      <ReportAudit {...props} visit={visit} />
    </>
  );
}

test("whoever comes back to the log finds the same page and search, as they are by now", async () => {
  // Eleven entries at ten to a page make a second page, so there is a button named 2 to press.
  const answer: ConfigurationChangePage = {
    items: [CHANGE],
    count: 11,
    users: [{ id: 5, firstName: "Ann", surname: "Lee" } as UserEntry],
  };
  const { requests } = await openPart(Pane, { [LOG]: () => answer });
  await expect.element(page.getByRole("cell", { name: CHANGE.changeDescription })).toBeVisible();
  expect(requests).toMatchObject([[LOG, { type: "Report", isFetchUsers: true, userIds: [], offset: 0, max: 10 }]]);

  const field = page.getByRole("searchbox", { name: "Search by username, email" });
  await field.fill("ann");
  // Typing asks the server nothing; only the Search button sends the new key.
  expect(requests).toHaveLength(1);
  await page.getByRole("button", { name: "Search", exact: true }).click();
  await page.getByRole("button", { name: "2", exact: true }).click();
  await page.getByRole("button", { name: "Audit Trail" }).click();
  // A search starts at offset 0, page 2 is offset 10, and the visit going from 1 to 2 repeats that
  // query.
  expect(requests.map(([, query]) => query)).toMatchObject([
    { searchKey: "", offset: 0 },
    { searchKey: "ann", offset: 0 },
    { searchKey: "ann", offset: 10 },
    { searchKey: "ann", offset: 10 },
  ]);
});
