/*
 * Checks where the focus goes when menus, dialogs and screens open and close, and that nothing on
 * the page covers it. Most presses on the way through a screen go through enter, which first waits
 * until the button can be used. The tests about covered fields share expectFocusInSight, which
 * walks backwards with Shift+Tab and asks the page after each step what lies on top of the focused
 * element.
 */
import type { Locator, Page } from "@playwright/test";
import { ReferrerPage } from "./pages/ReferrerPage";
import { SpecialistPage } from "./pages/SpecialistPage";
import { WizardPage } from "./pages/WizardPage";
import { expect, test } from "./road";
import { signIn, signInAndSettle } from "./signIn";

test("a question that the keyboard opens waits for an answer of its own", async ({ page }) => {
  const { userMenu, signOutQuestion } = new ReferrerPage(page);
  await signInAndSettle(page, "assistant");

  await test.step("also while the key is held that opened it", async () => {
    await userMenu.press("Enter");
    await expect(page.getByRole("menuitem").first()).toBeFocused();
    await page.keyboard.press("End");
    await expect(page.getByRole("menuitem", { name: "Sign out" })).toBeFocused();
    // A second down without an up in between is sent as a repeat, as from a key that is held. The
    // first of the three chooses "Sign out" and the other two reach the question. Had one of them
    // counted as an answer, "Yes" would not be there to hold the focus.
    for (let repetition = 0; repetition < 3; repetition++) await page.keyboard.down("Enter");
    await page.keyboard.up("Enter");
    await expect(signOutQuestion.getByRole("button", { name: "Yes" })).toBeFocused();
  });

  await test.step("and gives the focus back to the menu's button", async () => {
    // The question is still open from the step before.
    await page.keyboard.press("Escape");
    await expect(signOutQuestion).toBeHidden();
    await expect(userMenu).toBeFocused();
  });
});

test("a patient whom nobody has seen is not confirmed by the Enter that was meant for the number", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const { dialog } = referrerPage;
  const confirm = dialog.getByRole("button", { name: "Confirm" });
  // If several boxes have this name, the last one is taken. The lookup happens at each use, so the
  // same locator serves the new case and the text message.
  const number = page.getByRole("textbox", { name: "NHS number" }).last();
  // The clock has to be in place before the page loads, so that the page's timers run on it and
  // can be moved forward below.
  await page.clock.install();
  await signInAndSettle(page, "referrer");
  await referrerPage.closeGreeting();

  // The last digit moves the focus to "Confirm" without a further key, so an Enter typed out of
  // habit lands on that button. It must have no effect, which is why the button is still expected
  // afterwards.
  async function enterNumber(): Promise<void> {
    await number.pressSequentially("9434765919");
    await expect(confirm).toBeFocused();
    await page.keyboard.press("Enter");
    await expect(confirm).toBeVisible();
  }

  await test.step("for a new case", async () => {
    await enterNumber();
    await dialog.getByRole("button", { name: "Cancel" }).click();
    await expect(dialog).toBeHidden();
  });

  await test.step("for a text message", async () => {
    await page.getByRole("button", { name: "Send SMS to patient" }).click();
    await enterNumber();
    // Those who have read the name go on by key.
    await page.clock.fastForward(1000);
    await page.keyboard.press("Enter");
    await expect(confirm).toBeHidden();
  });
});

test("the user menu and what it opens give the focus back", async ({ page }) => {
  const { userMenu, dialog } = new ReferrerPage(page);
  const entry = page.getByRole("menuitem", { name: "Edit profile" });
  await signInAndSettle(page, "assistant");

  await userMenu.press("Enter");
  // Escape is pressed only once the menu has taken the focus, since an earlier key would go to the
  // button instead.
  await expect(page.getByRole("menuitem").first()).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(entry).toBeHidden();
  await expect(userMenu).toBeFocused();

  await userMenu.press("Enter");
  await expect(page.getByRole("menuitem").first()).toBeFocused();
  await entry.press("Enter");
  await expect(dialog).toContainText("User Profile");
  await page.keyboard.press("Escape");
  await expect(dialog).toBeHidden();
  // The menu entry that opened the dialog is gone by now, so the focus has to return to the button
  // of the menu.
  await expect(userMenu).toBeFocused();
});

test("each screen on the way to an answer begins with its heading", async ({ page }) => {
  const samuel = new SpecialistPage(page);
  const { openCase } = samuel;
  const heading = (name: string) => page.getByRole("heading", { name, exact: true });
  await signIn(page, "specialist");

  await enter(samuel.start(1087));
  // Waiting for the heading's focus also makes sure that the new screen is there before the next
  // key is pressed.
  await expect(heading("Case report")).toBeFocused();
  await samuel.chooseOutcome("Advice given");
  await openCase.getByRole("textbox", { name: /Advice/ }).fill("Please stop the cream.");
  await enter(openCase.getByRole("button", { name: "Preview & Send" }));
  await expect(heading("Please confirm the reply below")).toBeFocused();
  // Names match by substring unless exact is set, and "Send" is also part of "Preview & Send".
  await enter(openCase.getByRole("button", { name: "Send", exact: true }));
  await expect(heading("Home Page")).toBeFocused();
});

test("a secretary's draft and the list that it goes back to begin with their headings", async ({ page }) => {
  await signIn(page, "typist");
  // Any case will do, so the first one offered is claimed, whatever its name goes on to say.
  await enter(page.getByRole("button", { name: /^Claim case/ }).first());
  await expect(page.getByRole("heading", { name: "Complete the form" })).toBeFocused();
  await enter(page.getByRole("button", { name: "Return to draft cases" }));
  await expect(page.getByRole("heading", { name: "Granary Road Surgery" })).toBeFocused();
});

test("each step of a new case begins with its heading, and what has the focus is never covered", async ({ page }) => {
  const wizard = new WizardPage(page);
  await signIn(page, "registrar");
  await wizard.nhsNumber.fill("9434765919");
  await wizard.dialog.getByRole("button", { name: "Confirm" }).click();
  await expect(wizard.heading("Select a provider organisation")).toBeFocused();
  await enter(wizard.button("Northmoor General Hospital"));
  await expect(wizard.heading("Select service and pathway")).toBeFocused();
  await enter(wizard.button("Rashes and eczema"));
  // Here the focus goes to the options and not to a heading, as the choice is made on the same
  // screen.
  await expect(wizard.options).toBeFocused();
  await enter(wizard.button("dEvedude"));
  await enter(wizard.button("Select and continue"));
  await expect(wizard.heading("Complete the form")).toBeFocused();
  await expect(coverOf(page)).toBeHidden();

  await page.getByRole("textbox", { name: "Your question" }).press("Tab");
  await expect(page.getByRole("textbox", { name: "Relevant history" })).toBeFocused();
  // It moves what stands below it when it comes.
  await expect(page.getByText("GP Connect record")).toBeVisible();

  // Not every browser heeds it.
  for (const padding of ["", "0px"]) {
    // An empty value removes the inline property, which leaves the page's own scroll padding in
    // force. "0px" overrides it and so imitates a browser that ignores it. Focused fields must
    // stay in sight either way.
    await page.evaluate((value) => document.documentElement.style.setProperty("scroll-padding", value), padding);
    for (const size of SIZES) {
      await page.setViewportSize(size);
      // Starts at the bottom, so that the twelve steps back make the page scroll upwards, where a
      // bar fixed at the top could cover a field.
      await wizard.button("Send").last().focus();
      // A ratio of 1 demands that the whole element is in view, not just an edge of it.
      await expect(page.getByTestId("patientInSight")).toBeInViewport({ ratio: 1 });
      await expectFocusInSight(page, 12);
    }
  }
});

test("a service's name at the top covers nobody in its roster who has the focus", async ({ page }) => {
  await signIn(page, "manager");
  await expect(page.getByRole("button", { name: "Samuel Osei" })).toBeVisible();
  for (const size of SIZES) {
    await page.setViewportSize(size);
    // The last button lies at the end of the roster, so forty steps back lead through many of its
    // entries.
    await page.locator("main button").last().focus();
    await expectFocusInSight(page, 40);
  }
});

const coverOf = (page: Page): Locator => page.getByRole("status", { name: "Please wait" });

/** Under the cover of a busy page no key presses anything. */
async function enter(button: Locator): Promise<void> {
  // The button comes first, because a cover that has not appeared yet would pass as hidden while
  // the screen is still on its way.
  await expect(button).toBeVisible();
  await expect(coverOf(button.page())).toBeHidden();
  await button.press("Enter");
}

/**
 * One window is wide but low and the other narrow, so that content scrolls under whatever stays
 * fixed.
 */
const SIZES = [
  { width: 1280, height: 500 },
  { width: 390, height: 844 },
];

/** Nothing lies over what has it, on the way back through so many fields. */
async function expectFocusInSight(page: Page, fields: number): Promise<void> {
  for (let field = 0; field < fields; field++) {
    await page.keyboard.press("Shift+Tab");
    // Checked after each single step, since a covered field in the middle would not show at the
    // end. The width in the message tells which of the sizes failed.
    expect(await page.evaluate(coveredFocus), `at ${page.viewportSize()?.width} px`).toBeNull();
  }
}

/** What has it, if something lies over that once the page is drawn. */
async function coveredFocus(): Promise<string | null> {
  // This function is sent to the page as text, so it can use what the browser offers but nothing
  // else from this module.
  await new Promise(requestAnimationFrame);
  const focused = document.activeElement as HTMLElement;
  const { x, y, width } = focused.getBoundingClientRect();
  // Probes the middle of the width, two pixels below the upper edge: a field at x 20, y 100 and
  // 200 wide is tested at 120, 102. Something fixed at the top hides that edge first. Outside the
  // window the result is null, so a field that was not scrolled into view counts as covered as
  // well.
  const upmost = document.elementFromPoint(x + width / 2, y + 2);
  // What a pointer does not meet lies under others of its row.
  const isInSight = upmost && (focused.parentElement?.contains(upmost) || upmost.contains(focused));
  // The markup goes into the failed expectation and shows which element was covered.
  return isInSight ? null : focused.outerHTML;
}

test.describe("on a narrow screen", () => {
  test.use({ viewport: { width: 390, height: 844 } });

  test("the menu is opened, used and left by keyboard", async ({ page }) => {
    const referrerPage = new ReferrerPage(page);
    const { menu } = referrerPage;
    const files = referrerPage.area("My Files");
    await signInAndSettle(page, "referrer");
    await referrerPage.closeGreeting();

    await menu.press("Enter");
    await expect(menu).toHaveAttribute("aria-expanded", "true");
    // The focus is moved inside the open menu first, so that Escape has to bring it back to the
    // button.
    await files.focus();
    await page.keyboard.press("Escape");
    await expect(files).toBeHidden();
    await expect(menu).toBeFocused();

    await menu.press("Enter");
    await files.press("Enter");
    await expect(page.getByRole("heading", { name: "My Files" })).toBeVisible();
    // Choosing an entry closes the menu by itself, and the button has to report that, too.
    await expect(files).toBeHidden();
    await expect(menu).toHaveAttribute("aria-expanded", "false");
  });
});
