/*
 * Runs the tabs in a real browser, as focus, scrolling and widths need true layout. The first test
 * goes from one tab to another and back to see what becomes of typed text; the second narrows a
 * strip and measures where the chosen or focused tab lies in it.
 */
import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Tabs } from "./Tabs";

const NAMES = ["Cases", "Users"];

function Page({ keeps }: { keeps: boolean }): ReactElement {
  const [shown, setShown] = useState("Cases");
  // Each field's name tells which tab was shown when it was last drawn. The field has no value
  // from React, so typed text lives only as long as its element.
  const items = NAMES.map((name) => ({
    key: name,
    label: name,
    keeps,
    children: <input aria-label={`${name}, ${shown}`} />,
  }));
  return <Tabs items={items} shown={shown} onChange={setShown} />;
}

test.each([
  ["stays as it was left", true, "12"],
  ["opens anew", false, ""],
])("a tab %s", async (_what, keeps, text) => {
  await render(<Page keeps={keeps} />);
  await page.getByRole("textbox").fill("12");
  await page.getByRole("tab", { name: "Users" }).click();
  await expect.element(page.getByRole("textbox")).toHaveAccessibleName("Users, Users");
  await page.getByRole("tab", { name: "Cases" }).click();
  // A kept panel that was not drawn again on its return would still bear an older name.
  await expect.element(page.getByRole("textbox")).toHaveAccessibleName("Cases, Cases");
  await expect.element(page.getByRole("textbox")).toHaveValue(text);
});

test("a strip that is too long fades where it goes on, and shows the chosen tab whole", async () => {
  const names = ["Practices", "Hospitals", "Users", "Integration", "Reports", "Delete Case"];
  const items = names.map((key) => ({ key, label: key, children: key }));
  const strip = (shown: string, width: number) => (
    <div style={{ width }}>
      <Tabs type="strip" items={items} shown={shown} onChange={() => {}} />
    </div>
  );
  const list = page.getByRole("tablist");
  const fadesAt = () => ["left", "right"].filter((side) => list.element().hasAttribute(`data-goes-on-${side}`));
  /** How far it is from the edges of its strip. */
  const roomAround = (name: string) => {
    // A missing element gives NaN, which fails every comparison below instead of passing by
    // chance.
    const [tab, edges] = [page.getByRole("tab", { name }), list].map((each) => each.element().getBoundingClientRect());
    return tab && edges ? Math.min(tab.left - edges.left, edges.right - tab.right) : Number.NaN;
  };
  const { rerender } = await render(strip("Reports", 900));
  await expect.poll(fadesAt).toEqual([]);
  await rerender(strip("Reports", 300));
  await expect.poll(fadesAt).toEqual(["left", "right"]);
  // The strip leaves 48 pixels beside the chosen tab; 40 allows for some deviation.
  expect(roomAround("Reports")).toBeGreaterThan(40);

  await rerender(strip("Delete Case", 300));
  await expect.poll(fadesAt).toEqual(["left"]);
  await userEvent.click(page.getByRole("tab", { name: "Reports" }));
  // Focus goes from Reports over Integration to Users, while the chosen tab stays the same.
  await userEvent.keyboard("{ArrowLeft}{ArrowLeft}");
  await expect.element(page.getByRole("tab", { name: "Users" })).toHaveFocus();
  expect(roomAround("Users")).toBeGreaterThan(40);
});
