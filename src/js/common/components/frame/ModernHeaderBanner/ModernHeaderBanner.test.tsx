/*
 * Draws the whole banner in a browser and uses it as a person would, by pointer and keyboard, on a
 * wide and a narrow viewport. The tests look at which menu entries a user gets, where the focus
 * goes when a menu opens and closes, and what is dispatched. The user is built from the initial
 * state with a few fields changed, so each case names only what matters to it. Mocks at the top
 * are shared between tests, so a test that counts calls clears its mock or makes its own.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { INITIAL_USER_STATE, type UserState } from "../../../reducers/user";
import type { Dispatch } from "../../../utils/store/buildActions";
import { patch, persist } from "../../../utils/store/persistent";
import { ModernHeaderBanner } from ".";

const dispatch = vi.fn() as unknown as Dispatch;
const onLogout = vi.fn();
const onShowProfile = vi.fn();
/**
 * What a user without further roles is offered on a desktop. The version line and the dividers are
 * not menu items, so they are missing here.
 */
const MENU = ["Edit profile", "NHS Care Identity", "Help", "Sign out"];

const userWith = (fields: Partial<UserState>) => patch(INITIAL_USER_STATE, { fullname: "Amelia Hart", ...fields });

// Wide enough for the desktop layout; a test for phones narrows the viewport itself, and this puts
// it back for the next one.
beforeEach(() => page.viewport(1280, 800));

// Each row gives a name for the title, the changed user fields and the expected entries in order.
// The last two rows differ in the assistant flag of the current practice: both users are doctors
// in the doctor application, but only the one who is no assistant gets the training entry.
test.each<[string, Partial<UserState>, string[]]>([
  ["a clinician of one organisation", {}, MENU],
  ["somebody with two practices", { managingPracticesCount: 2 }, ["Switch Role", ...MENU]],
  ["a referrer", { isDoctor: true }, ["Edit profile", "NHS Care Identity", "Help", "Training mode(off)", "Sign out"]],
  [
    "a referrer's assistant",
    { isDoctor: true, currentPracticeId: 1, practices: persist([{ id: 1, name: "Abbey", isDoctorAssistant: true }]) },
    MENU,
  ],
])("the menu of %s is opened and used by keyboard", async (_who, fields, entries) => {
  const account = { user: userWith(fields), dispatch, appId: "doctor", onLogout, onShowProfile } as const;
  await render(<ModernHeaderBanner {...account} />);
  await userEvent.click(page.getByRole("button", { name: "User menu" }));
  const items = page.getByRole("menuitem");
  // The training entry reads "Training mode(off)" because its text includes the visually hidden
  // state. Polling gives the lazily loaded label time to appear.
  await expect.poll(() => items.elements().map((item) => item.textContent?.trim())).toEqual(entries);

  // Keys reach the menu only once the focus is inside it, so the test waits for that before it
  // presses any.
  await expect.poll(() => document.activeElement?.closest("[role=menu]")).toBeTruthy();
  // The mock is shared by all rows; without clearing it, the count below would include sign-outs
  // of earlier rows.
  onLogout.mockClear();
  await userEvent.keyboard("{End}");
  await expect.element(page.getByRole("menuitem", { name: "Sign out" })).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  expect(onLogout).toHaveBeenCalledTimes(1);
  await expect.element(page.getByRole("button", { name: "User menu" })).toHaveFocus();
  await expect.element(items.first()).not.toBeInTheDocument();
});

test("on a phone the menu on the left begins with the sections by name", async () => {
  // Set before the banner is drawn, so the phone layout applies from the start.
  await page.viewport(390, 800);
  const sections = [
    { title: "Inbox", icon: <i className="fa fa-inbox" />, href: "#/inbox", active: true },
    { title: "Roster", icon: <i className="fa fa-calendar" />, href: "#/roster" },
  ];
  await render(<ModernHeaderBanner sections={sections} user={userWith({})} dispatch={dispatch} onLogout={onLogout} />);
  await userEvent.click(page.getByRole("button", { name: "Menu", exact: true }));
  // Looks an entry up afresh at each call, whichever menu is open.
  const entry = (name: string) => page.getByRole("menuitem", { name });
  await expect.element(entry("Inbox")).toHaveAttribute("aria-current", "true");
  await expect.element(entry("Inbox")).toHaveFocus();
  await userEvent.keyboard("{ArrowDown}");
  await expect.element(entry("Roster")).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  // The entry follows the href of its section, "#/roster", so the hash of the page shows that
  // Enter did the same as a click.
  await expect.poll(() => window.location.hash).toBe("#/roster");
  await expect.element(entry("Roster")).not.toBeInTheDocument();

  await userEvent.click(page.getByRole("button", { name: "User menu" }));
  await expect.element(entry("Help")).toBeVisible();
  // Only the menu on the left is given the sections; the one on the right holds just the account's
  // entries. Waiting for Help first makes sure that the menu is open when the absence is checked.
  expect(entry("Roster").elements()).toEqual([]);
});

test("the menu gives the focus back on Escape, and leaves it to what is pressed beside it", async () => {
  await render(
    <>
      <ModernHeaderBanner user={userWith({})} dispatch={dispatch} onLogout={onLogout} />
      <input aria-label="Search" />
    </>,
  );
  const button = page.getByRole("button", { name: "User menu" });
  const entry = page.getByRole("menuitem", { name: "Sign out" });
  // Returns only when the focus has moved into the menu, so that what follows tests how the focus
  // leaves it.
  const open = async (): Promise<void> => {
    await userEvent.click(button);
    await expect.poll(() => document.activeElement?.closest("[role=menu]")).toBeTruthy();
  };
  await open();
  await userEvent.keyboard("{Escape}");
  await expect.element(entry).not.toBeInTheDocument();
  await expect.element(button).toHaveFocus();

  await open();
  // Here the focus must stay on the pressed field: a menu that handed it back to its button on
  // every close would take it away.
  await userEvent.click(page.getByLabelText("Search"));
  await expect.element(entry).not.toBeInTheDocument();
  await expect.element(page.getByLabelText("Search")).toHaveFocus();
});

test("a page without a profile offers none", async () => {
  await render(<ModernHeaderBanner simpleMode user={userWith({})} dispatch={dispatch} onLogout={onLogout} />);
  await expect.element(page.getByText("Amelia Hart")).toBeVisible();
  const buttons = page.getByRole("button").elements();
  // Without onShowProfile, the name and the photo are plain spans, which leaves the sign-out
  // button on the left and the user menu on the right.
  expect(buttons.map((button) => button.ariaLabel ?? button.textContent)).toEqual(["Sign out", "User menu"]);
  await userEvent.click(page.getByRole("button", { name: "User menu" }));
  await expect.element(page.getByRole("menuitem", { name: "Help" })).toBeVisible();
  expect(page.getByRole("menuitem", { name: "Edit profile" }).elements()).toEqual([]);
});

// One row starts without a session and one with it, since the same button dispatches a different
// action in each case.
test.each([
  ["begins", null],
  ["ends", persist({ businessFunction: "ADMIN" })],
])("a double click %s one e-RS session", async (_what, ersSession) => {
  const user = userWith({ canSmartCardAuthentication: true, ersSession });
  const toggle = vi.fn() as unknown as Dispatch;
  await render(<ModernHeaderBanner user={user} dispatch={toggle} onLogout={onLogout} />);
  // A double click is two clicks on the toggle, yet only one may be dispatched, or a session would
  // be asked for or ended twice.
  await userEvent.dblClick(page.getByRole("button", { name: "e-RS session" }));
  expect(toggle).toHaveBeenCalledTimes(1);
});

test("an entry of the menu stands still as soon as it can be pressed", async () => {
  await render(<ModernHeaderBanner user={userWith({})} dispatch={dispatch} onLogout={onLogout} />);
  await userEvent.click(page.getByRole("button", { name: "User menu" }));
  const entry = page.getByRole("menuitem", { name: "Sign out" });
  // Polling at every millisecond catches the entry about as soon as it comes into view, before an
  // opening animation could have finished.
  await expect.poll(() => entry.element(), { interval: 1 }).toBeInViewport();
  const { top } = entry.element().getBoundingClientRect();
  // Long enough for a sliding menu to have moved: if the top edge differs afterwards, the entry
  // was still moving when it could first be pressed.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(entry.element().getBoundingClientRect().top).toBe(top);
});
