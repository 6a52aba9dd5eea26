/*
 * Browser tests of how the pages adapt to the screen: a phone's viewport, round buttons at four
 * window sizes, print media and a phone's user agent. Each test signs in with the shared helpers,
 * brings the page into the state that could go wrong, such as scrolled or with a menu open, and
 * only then checks what is in view. The tests share no state but the viewport set for the file,
 * which holds until a test sets its own size. One helper runs in the browser and reports covered
 * controls by name, so that a failure lists them.
 */
import { ReferrerPage } from "./pages/ReferrerPage";
import { RosterPage } from "./pages/RosterPage";
import { WizardPage } from "./pages/WizardPage";
import { expect, test } from "./road";
import { signIn, signInAndSettle } from "./signIn";

test.use({ viewport: { width: 390, height: 844 } });

test("on a phone the menu opens a list of cards and gives way to it", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const inbox = referrerPage.area("Inbox");
  await signInAndSettle(page, "referrer");
  await referrerPage.closeGreeting();
  // The entry has to be hidden at first, or the click below would not show that the menu brought
  // it up.
  await expect(inbox).toBeHidden();

  await referrerPage.menu.click();
  await inbox.click();
  await expect(inbox).toBeHidden();
  await expect(referrerPage.rows().first()).toBeVisible();
  // A count of 0 asks that no heading is in the document at all, which is stricter than hidden. An
  // empty page would pass it too, so a visible row is awaited first.
  await expect(referrerPage.headings).toHaveCount(0);

  await page.getByRole("button", { name: "Next" }).click();
  await expect(page.getByRole("button", { name: "Previous" })).toBeVisible();
  // Playwright scrolls to a button before it clicks, and this check does not scroll by itself: the
  // new page has to start at its first row.
  await expect(referrerPage.rows().first()).toBeInViewport();
});

test("the round buttons take no press that is meant for what the page shows", async ({ page }) => {
  await signIn(page, "specialist");
  await expect(page.getByRole("button", { name: "My Rota" })).toBeVisible();
  for (const [width, height] of [
    [1280, 800],
    [1024, 768],
    [640, 400],
    [390, 844],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect(page.getByRole("button", { name: "Upload a file about a patient" })).toBeInViewport();
    // A busy page takes no press at all.
    await expect.poll(() => page.evaluate(coveredControls), `at ${width} px`).toEqual([]);
  }
});

/** Those that something else lies over, also after scrolling. */
function coveredControls(): string[] {
  // Playwright passes the source of this function to the browser, so it can use what the page
  // offers but nothing from this module.
  return Array.from(document.querySelectorAll("main :is(a, button)"))
    .filter((control) => control.checkVisibility({ visibilityProperty: true }))
    .filter((control) => {
      // Brings the control to the lower edge of the window, where anything fixed there would lie
      // over it. This comes before measuring, as both the rectangle and the point below count from
      // the window's corner.
      control.scrollIntoView({ block: "end" });
      const { right, top, height } = control.getBoundingClientRect();
      // The point lies 4 px inside the right edge at half height: with right 380, top 800 and
      // height 40 it is (376, 820). An icon within the control counts as the control itself. A
      // point outside the window yields null, which no control contains, so that control is
      // reported as covered.
      const upmost = document.elementFromPoint(right - 4, top + height / 2);
      return !control.contains(upmost);
    })
    .map((control) => control.ariaLabel ?? control.textContent);
}

test("on paper the header covers nothing, however far the screen was scrolled", async ({ page }) => {
  await signIn(page, "specialist");
  await page.goto("/specialist#/cases/1091");
  await page.getByRole("heading", { name: "Patient's registered GP practice" }).scrollIntoViewIfNeeded();
  // Proves that the header stays in view on the scrolled screen; without this, its absence in
  // print would prove nothing.
  await expect(page.getByRole("banner")).toBeInViewport();
  await page.emulateMedia({ media: "print" });
  await expect(page.getByRole("banner")).not.toBeInViewport();
});

test("on paper a roster's heading stands above it, however far the screen was scrolled", async ({ page }) => {
  const manager = new RosterPage(page);
  const heading = page.getByRole("heading", { name: "Cardiology" });
  await signIn(page, "directorate");
  await manager.press("Northmoor General Hospital Cardiology", manager.dialog);
  await manager.section("Service Roster").click();
  // A window this low makes the roster scroll, so that its heading is left behind above.
  await page.setViewportSize({ width: 390, height: 500 });
  await page.getByText("Key:").scrollIntoViewIfNeeded();
  await page.emulateMedia({ media: "print" });
  await expect(heading).not.toBeInViewport();
});

test.describe("a phone", () => {
  test.use({ userAgent: "Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148" });

  test("has a home screen, from which a case is begun and to which one can go back", async ({ page }) => {
    const search = page.getByRole("heading", { name: "Search for the patient" });
    await signIn(page, "locum");
    await page.getByRole("button", { name: "Start New Case" }).click();
    await expect(search).toBeVisible();
    // Names match by part unless exact is set: "Back" alone would also find a button called
    // "Feedback".
    await page.getByRole("button", { name: "Back", exact: true }).click();
    await expect(search).toBeHidden();
    // Listens before the press, as the chooser could otherwise open before anyone waits for it.
    const chooser = page.waitForEvent("filechooser");
    await page.getByRole("button", { name: /^Take a photo/ }).click();
    expect(await (await chooser).element().getAttribute("accept")).toBe("image/*");
  });

  test("closes its menus by a step back, which leaves the new case below as it is", async ({ page }) => {
    const { menu } = new ReferrerPage(page);
    const wizard = new WizardPage(page);
    await signIn(page, "locum");
    await page.getByRole("button", { name: "Start New Case" }).click();
    await wizard.findPatient("9434765919");
    // Step 2 is the mark: a step back that reached the wizard instead of the open menu would
    // change it.
    await expect(wizard.steps).toHaveText("2");
    await menu.click();
    await page.goBack();
    await expect(menu).toHaveAttribute("aria-expanded", "false");
    await page.getByRole("button", { name: "Your account" }).click();
    await expect(page.getByRole("menuitem", { name: "Sign out" })).toBeVisible();
    await page.goBack();
    await expect(page.getByRole("menuitem", { name: "Sign out" })).toBeHidden();
    await expect(wizard.steps).toHaveText("2");
    await wizard.stepBack();
    await expect(wizard.steps).toHaveText("1");
  });
});
