/*
 * Follows one stored draft, Sam Rowntree's, through deletion, through two tabs of one browser and
 * through two computers. The locum is signed in each time, and the two helpers in the middle open
 * the draft and find its text field in whichever page they are given. The tests for tabs and
 * computers ask the same thing: the newest text wins, and older words are not lost without notice.
 */
import type { Page } from "@playwright/test";
import { IdleLock } from "../pages/IdleLock";
import { ReferrerPage } from "../pages/ReferrerPage";
import { PASSWORD } from "../pages/SignInPage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

test("a draft is deleted once that is confirmed", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "locum");
  await expect(referrerPage.area("Drafts")).toHaveAccessibleName("Drafts 1");
  await referrerPage.area("Drafts").click();
  const draft = referrerPage.rows("Sam ROWNTREE");

  await test.step("it stays when the referrer thinks again", async () => {
    await draft.getByRole("button", { name: "Delete" }).click();
    await expect(referrerPage.dialog).toContainText("Are you sure you want to delete this case?");
    await referrerPage.dialog.getByRole("button", { name: "No" }).click();
    await expect(referrerPage.dialog).toBeHidden();
    await expect(draft).toBeVisible();
  });

  await test.step("it goes from the list and from the counter", async () => {
    await draft.getByRole("button", { name: "Delete" }).click();
    await referrerPage.dialog.getByRole("button", { name: "Yes" }).click();
    await expect(page.getByText("You have no cases in draft.")).toBeVisible();
    // The name is compared as a whole, so a leftover counter such as Drafts 1 would fail: at zero
    // the number goes away altogether.
    await expect(referrerPage.area("Drafts")).toHaveAccessibleName("Drafts");
  });
});

const question = (tab: Page) => tab.getByRole("textbox", { name: "Your question" });
/**
 * Starts from the list of drafts, so the page must already be signed in and show the referrer's
 * areas.
 */
const open = async (tab: Page): Promise<void> => {
  await new ReferrerPage(tab).area("Drafts").click();
  await new ReferrerPage(tab).rows("Sam ROWNTREE").click();
};

test("a draft that is open in two tabs is written in the one that had it last", async ({ page, context }) => {
  await signIn(page, "locum");
  await open(page);
  await question(page).fill("Cracked heels");
  // A tab of the same context shares the session and the browser's storage, unlike the separate
  // browser in the last test.
  const other = await context.newPage();
  await other.goto("/");

  await test.step("the second tab finds what was typed a moment ago, and the first can only be read", async () => {
    await open(other);
    await expect(question(other)).toHaveValue("Cracked heels");
    await question(other).fill("Cracked heels that bleed");
    await expect(page.getByText("You went on with this case in another tab.")).toBeVisible();
    await question(page).focus();
    // The field is given the focus by script and still must not take it, so the older tab cannot
    // be written in by keyboard either.
    await expect(question(page)).not.toBeFocused();
    // The notice must stay in full view when the page is scrolled down, or the writer would not
    // see why the field does nothing.
    await page.evaluate(() => window.scrollTo(0, 600));
    await expect(page.getByText("You went on with this case in another tab.")).toBeInViewport({ ratio: 1 });
  });

  await test.step("the first goes on with all that the second has written", async () => {
    await page.getByRole("button", { name: "Go on here" }).click();
    await expect(question(page)).toHaveValue("Cracked heels that bleed");
    // The roles have been exchanged: the second tab is now the one that can just be read, so the
    // two are not both written in.
    await expect(other.getByRole("button", { name: "Go on here" })).toBeVisible();
  });
});

test("a draft that was left open goes on with what its writer added at another computer", async ({
  page,
  browser,
  baseURL,
}) => {
  const lock = new IdleLock(page);
  await page.clock.install();
  await signIn(page, "locum");
  await open(page);

  await test.step("the page is locked, and the last words have not reached the server", async () => {
    // Every attempt to save fails from here on, so Cracked heels exists in this browser alone and
    // the server keeps the older text.
    await page.route("**/consultation/saveDraft", (route) => route.abort());
    await question(page).fill("Cracked heels");
    // Sixteen minutes, with the timers on the way fired in turn, so that both the saving and the
    // idle lock get their chance.
    await page.clock.runFor("16:00");
    await expect(lock.password).toBeFocused();
    // Lifted after the lock has come. Earlier, a repeated attempt could have brought the words to
    // the server.
    await page.unroute("**/consultation/saveDraft");
  });

  await test.step("the GP writes on elsewhere", async () => {
    const other = await openBrowser(browser, baseURL, "locum");
    await open(other);
    // The step ends with the server's answer. Without it the first page could be unlocked before
    // there is any newer text to find.
    const saved = other.waitForResponse("**/consultation/saveDraft");
    await question(other).fill("Allergic to aciclovir.");
    await saved;
  });

  await test.step("back here the newer text stands, and what was typed before can be copied", async () => {
    await lock.password.fill(PASSWORD);
    await page.keyboard.press("Enter");
    // The server's text replaces the unsaved one, so the dialog is where the replaced words can
    // still be copied from.
    await expect(new ReferrerPage(page).dialog).toContainText("Cracked heels");
    await page.getByRole("button", { name: "OK" }).click();
    await expect(question(page)).toHaveValue("Allergic to aciclovir.");
  });
});
