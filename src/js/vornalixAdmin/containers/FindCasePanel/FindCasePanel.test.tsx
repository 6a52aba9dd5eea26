/*
 * Searches for cases by number in the rendered panel and checks both what is shown and which
 * requests went out, in their order.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { openPart } from "../fixture";
import { FindCasePanel } from ".";

const TRAIL = "get /consultation/findCaseAuditById/12";

async function search(id: string): Promise<void> {
  await page.getByPlaceholder("Enter case ID").fill(id);
  await userEvent.keyboard("{Enter}");
}

test("a case is found with what was done in the two weeks after it had reached its service; a deleted one is not", async () => {
  // With a department but no specialist or summary, the case counts as being in the shared inbox.
  const call = { id: 12, type: "TEXT", status: "CREATED", department: "Cardiology", practice: "Elm Road" };
  const { requests } = await openPart(FindCasePanel, {
    "get /consultation/findCaseById/12": { call: { ...call, postedDate: new Date(2026, 2, 25, 9).getTime() } },
    "get /consultation/findCaseById/13": { call: { ...call, id: 13, deleted: true } },
    [TRAIL]: { audits: { items: [], count: 0 } },
  });
  // A blank number must send nothing. The list of requests below proves it, as it has to match in
  // length too.
  await search(" ");
  await search("12");
  await expect.element(page.getByText("Shared inbox (Cardiology)")).toBeVisible();
  await expect.element(page.getByText("Found 0 items")).toBeVisible();
  // Months count from zero in `Date`, so the 2 above is March; 14 days on is 8 April.
  const days = { from: "25/03/2026", to: "08/04/2026" };
  expect(requests).toMatchObject([
    ["get /consultation/findCaseById/12", undefined],
    [TRAIL, { id: 12, offset: 0, ...days }],
  ]);

  // The deleted case replaces the one found before, whose details must disappear.
  await search("13");
  await expect.element(page.getByRole("alert")).toHaveTextContent("Case 13 has been deleted");
  await expect.element(page.getByText("Case details")).not.toBeInTheDocument();
});
