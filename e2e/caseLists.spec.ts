/*
 * Narrows the referrer's inbox by type of case and by leaving out training cases, then turns the
 * page to see that the second filter still holds. The steps share one page, so the first sets the
 * type back to "All types" before the second begins.
 */
import { ReferrerPage } from "./pages/ReferrerPage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

test("the inbox is narrowed down and paged through", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const newCase = referrerPage.rows("Priya RAMAN");
  const oldVideoCase = referrerPage.rows("Marcus LINDLEY");
  const trainingCase = referrerPage.rows("Test PATIENT");
  const chooseType = (type: string) => page.getByRole("combobox", { name: "Case type" }).selectOption(type);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("Inbox").click();

  await test.step("by the type of case", async () => {
    await expect(newCase).toBeVisible();
    await chooseType("Video");
    // The case that must appear is awaited first. It shows that the filtered list has arrived, so
    // the hidden check after it isn't made too early.
    await expect(oldVideoCase).toBeVisible();
    await expect(newCase).toBeHidden();
    await chooseType("All types");
    await expect(newCase).toBeVisible();
  });

  await test.step("without training cases, on every page", async () => {
    await expect(trainingCase).toBeVisible();
    await page.getByRole("button", { name: "All cases (including training)" }).click();
    await page.getByRole("menuitem", { name: "Exclude training cases" }).click();
    await expect(trainingCase).toBeHidden();

    // The old video case appears on the second page, which proves that the page has turned before
    // training cases are ruled out there too.
    await page.getByRole("button", { name: "Next" }).click();
    await expect(oldVideoCase).toBeVisible();
    await expect(trainingCase).toBeHidden();
  });
});
