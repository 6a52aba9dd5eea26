/*
 * Browser tests of two different panels that share the name DashboardPanel, about what folding
 * hides, what it keeps and which buttons remain in reach.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DashboardPanel } from "./DashboardPanel";
import { DashboardPanel as ManagementPanel } from "./newVersion/DashboardPanel";

test("a folded panel keeps what was typed in it, out of reach", async () => {
  const [onExpanded, onCollapsed] = [vi.fn(), vi.fn()];
  await render(
    <DashboardPanel
      title="Filter"
      collapsible
      defaultCollapsed
      titleButtons={<button type="button">Refresh</button>}
      onExpanded={onExpanded}
      onCollapsed={onCollapsed}
    >
      <input aria-label="Name" />
    </DashboardPanel>,
  );
  const title = page.getByRole("button", { name: "Filter" });
  const field = page.getByRole("textbox", { name: "Name" });
  // A query by role skips hidden elements, so this says that the field is out of reach, not that
  // it is unmounted.
  await expect.element(field).not.toBeInTheDocument();
  await expect.element(page.getByText("Refresh")).not.toBeInTheDocument();

  await title.click();
  await field.fill("Ann");
  await title.click();
  await expect.element(field).not.toBeInTheDocument();
  await page.getByRole("button", { name: "Expand" }).click();
  // The text typed before folding is still there, so folding must not discard the content's state.
  await expect.element(field).toHaveValue("Ann");
  // The title opened it, the title folded it and "Expand" opened it again: two and one. Starting
  // folded does not count as a collapse.
  expect([onExpanded.mock.calls.length, onCollapsed.mock.calls.length]).toEqual([2, 1]);
});

test("a management page's panel keeps its button while it is folded", async () => {
  await render(
    <ManagementPanel title="People" collapsible titleButton={<button type="button">Add</button>} footer="2 people">
      <input aria-label="Name" />
    </ManagementPanel>,
  );
  await page.getByRole("button", { name: "People" }).click();
  await expect.element(page.getByRole("textbox", { name: "Name" })).not.toBeInTheDocument();
  await expect.element(page.getByText("2 people")).not.toBeVisible();
  // Unlike "Refresh" in the first panel, this button stays while the content is folded.
  await expect.element(page.getByRole("button", { name: "Add" })).toBeVisible();
});
