/*
 * Checks that the second press of a double click on a menu entry neither chooses it again nor
 * reaches the button beneath the menu.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { MenuButton } from ".";

test("a double click on an entry chooses it, and presses nothing under the menu", async () => {
  const [choose, press] = [vi.fn(), vi.fn()];
  await render(
    <>
      <MenuButton items={[{ key: "first", label: "First", onClick: choose }]}>
        <button type="button">Place</button>
      </MenuButton>
      <button type="button" style={{ display: "block", width: 300, height: 200 }} onClick={press}>
        Under it
      </button>
    </>,
  );
  await page.getByRole("button", { name: "Place" }).click();
  await userEvent.dblClick(page.getByRole("menuitem", { name: "First" }));
  expect([choose.mock.calls.length, press.mock.calls.length]).toEqual([1, 0]);
  // Shows that the button does answer to a click once the menu is gone; without this, a blocked
  // button would pass the check above.
  await page.getByRole("button", { name: "Under it" }).click();
  expect(press).toHaveBeenCalledOnce();
});
