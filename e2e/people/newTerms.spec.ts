/*
 * Leads a user through new terms that stand in the way of everything else. The button to accept is
 * disabled at first, Escape doesn't help, and scrolling to the end frees it. A reload then shows
 * that the acceptance was kept.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("new terms are read to their end before they are accepted, once", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const accept = page.getByRole("button", { name: "I accept the terms and conditions" });
  await signIn(page, "newterms");
  await expect(accept).toBeDisabled();

  await test.step("there is no way around them", async () => {
    await page.keyboard.press("Escape");
    await expect(accept).toBeVisible();
  });

  await test.step("their end leads on", async () => {
    // The wheel turns whatever lies under the pointer, so the pointer has to be over the terms
    // before it is used.
    await page.getByText("Who may use Vornalix").hover();
    await page.mouse.wheel(0, 5000);
    await accept.click();
    await expect(accept).toBeHidden();
    await referrerPage.area("Inbox").click();
    await expect(page.getByText("No completed cases.")).toBeVisible();
  });

  await test.step("they do not come again", async () => {
    await page.reload();
    // The page must be drawn before the missing button means anything.
    await expect(referrerPage.area("Inbox")).toBeVisible();
    await expect(accept).toBeHidden();
  });
});
