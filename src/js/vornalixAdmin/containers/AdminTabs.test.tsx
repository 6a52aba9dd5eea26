/*
 * Renders the admin tabs for a user with a single right and checks which labels appear, in order.
 * Neither right opens the users tab, which is chosen at first, so no tab is selected.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { AdminTabs } from "./AdminTabs";
import { openPart } from "./fixture";

test.each([
  ["canDeleteCase", ["Delete Case"]],
  ["canManageSystemPractices", ["Practices", "Hospitals"]],
])("who has only the right %s finds its tabs, and none of them open", async (right, names) => {
  await openPart(AdminTabs, {}, { [right]: true });
  await expect.element(page.getByRole("tablist")).toBeVisible();
  const tabs = page.getByRole("tab").elements();
  expect(tabs.map((tab) => tab.textContent)).toEqual(names);
  expect(tabs.map((tab) => tab.ariaSelected)).not.toContain("true");
});
