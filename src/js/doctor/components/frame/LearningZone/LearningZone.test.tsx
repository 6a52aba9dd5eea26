/*
 * Renders the tutorials page for users with different roles and checks which tiles they get and
 * what a tile opens. Guides are followed as far as the call of `window.open`, videos as far as the
 * message that they can't be played.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { INITIAL_USER_STATE } from "../../../../common/reducers/user";
import { S3_BASE } from "../../../../common/utils/server/settings";
import { mapOf, patch } from "../../../../common/utils/store/persistent";
import { LearningZone } from ".";

// Puts the real `window.open` back after the test that replaces it.
afterEach(() => vi.restoreAllMocks());

async function show(user: { isDoctor?: boolean; isSpecialist?: boolean }): Promise<(string | undefined)[]> {
  const store = mapOf({ user: patch(INITIAL_USER_STATE, user) });
  const { container } = await render(<LearningZone store={store} dispatch={vi.fn()} />);
  // Buttons inside the `nav` are those of the breadcrumb, not tiles. In a tile the label is the
  // last child, after the icon.
  return Array.from(container.querySelectorAll("button:not(nav *)"), (tile) => tile.lastChild?.textContent ?? "");
}

// The sixth label shows where the lists meet: whoever has both roles gets 5 + 11 = 16 tiles, the
// referrer's first, so index 5 is the first one for specialists. A referrer alone has no sixth.
test.each([
  ["a referrer", { isDoctor: true }, 5, "User Guides", undefined],
  [
    "a specialist",
    { isSpecialist: true },
    11,
    "How to view and change your account settings",
    "How to complete a patient referral on a call back",
  ],
  [
    "somebody who is both",
    { isDoctor: true, isSpecialist: true },
    16,
    "User Guides",
    "How to view and change your account settings",
  ],
  ["somebody who is neither", {}, 0, undefined, undefined],
])("%s sees their own tutorials", async (_who, user, count, first, sixth) => {
  const labels = await show(user);
  expect([labels.length, labels[0], labels[5]]).toEqual([count, first, sixth]);
});

test("a guide opens outside the application, and the page stays as it was", async () => {
  // Stands in for the browser, so no window opens while the address is recorded.
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  await show({ isDoctor: true });
  await page.getByRole("button", { name: "User Guides" }).click();
  expect(open).toHaveBeenCalledExactlyOnceWith(`${S3_BASE}gp/GP+User+Guide.pdf`, "_system");
  expect(page.getByRole("dialog").elements()).toHaveLength(0);
});

test("a video that cannot be fetched says so, and is tried afresh when it is opened again", async () => {
  await show({ isDoctor: true });
  const dialog = page.getByRole("dialog", { name: "How to start a new case" });
  // The second round repeats the first in the same page. Waiting until the dialog is gone makes
  // sure that it is built anew, without the failure that the first one remembered.
  for (const _time of ["first", "second"]) {
    await page.getByRole("button", { name: "How to start a new case" }).click();
    await expect.element(dialog.getByRole("alert")).toHaveTextContent("cannot be played");
    await userEvent.keyboard("{Escape}");
    await expect.element(dialog).not.toBeInTheDocument();
  }
});
