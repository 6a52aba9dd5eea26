import { expect, test } from "@playwright/test";
import { ReferrerPage } from "./pages/ReferrerPage";
import { signIn } from "./signIn";

test("the inbox is narrowed down and paged through", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const chooseType = (type: string) => page.getByRole("combobox", { name: "Case type" }).selectOption(type);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await referrerPage.area("Inbox").click();
  await expect(referrerPage.rows()).toHaveCount(10);

  await test.step("by the type of case", async () => {
    await chooseType("Video");
    await expect(referrerPage.rows()).toHaveCount(2);
    await chooseType("All types");
    await expect(referrerPage.rows()).toHaveCount(10);
  });

  await test.step("without training cases, on every page", async () => {
    await expect(referrerPage.rows("Test PATIENT")).toBeVisible();
    await page.getByRole("button", { name: "All cases (including training)" }).click();
    await page.getByRole("menuitem", { name: "Exclude training cases" }).click();
    await expect(referrerPage.rows("Test PATIENT")).toBeHidden();

    await page.getByRole("button", { name: "Next" }).click();
    await page.getByRole("button", { name: "Next" }).click();
    await expect(referrerPage.rows()).toHaveCount(2);
    await expect(page.getByRole("button", { name: "Next" })).toBeHidden();
  });
});
