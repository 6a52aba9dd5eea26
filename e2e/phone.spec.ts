import { ReferrerPage } from "./pages/ReferrerPage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

test.use({ viewport: { width: 390, height: 844 } });

test("on a phone the menu opens a list of cards and gives way to it", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const inbox = referrerPage.area("Inbox");
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await expect(inbox).toBeHidden();

  await referrerPage.menu.click();
  await inbox.click();
  await expect(inbox).toBeHidden();
  await expect(referrerPage.rows().first()).toBeVisible();
  await expect(referrerPage.headings).toHaveCount(0);

  await page.getByRole("button", { name: "Next" }).click();
  await expect(page.getByRole("button", { name: "Previous" })).toBeVisible();
  await expect(referrerPage.rows().first()).toBeInViewport();
});
