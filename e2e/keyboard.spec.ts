import { ReferrerPage } from "./pages/ReferrerPage";
import { expect, test } from "./road";
import { signInAndSettle } from "./signIn";

test("a question that the keyboard opens waits for an answer of its own", async ({ page }) => {
  const { userMenu, signOutQuestion } = new ReferrerPage(page);
  await signInAndSettle(page, "assistant");

  await test.step("also while the key is held that opened it", async () => {
    await userMenu.press("Enter");
    await expect(page.getByRole("menuitem").first()).toBeFocused();
    await page.keyboard.press("End");
    await expect(page.getByRole("menuitem", { name: "Sign out" })).toBeFocused();
    for (let repetition = 0; repetition < 3; repetition++) await page.keyboard.down("Enter");
    await page.keyboard.up("Enter");
    await expect(signOutQuestion.getByRole("button", { name: "Yes" })).toBeFocused();
  });

  await test.step("and gives the focus back to the menu's button", async () => {
    await page.keyboard.press("Escape");
    await expect(signOutQuestion).toBeHidden();
    await expect(userMenu).toBeFocused();
  });
});

test("the user menu and what it opens give the focus back", async ({ page }) => {
  const { userMenu, dialog } = new ReferrerPage(page);
  const entry = page.getByRole("menuitem", { name: "Edit profile" });
  await signInAndSettle(page, "assistant");

  await userMenu.press("Enter");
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
  await expect(userMenu).toBeFocused();
});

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
    await files.focus();
    await page.keyboard.press("Escape");
    await expect(files).toBeHidden();
    await expect(menu).toBeFocused();

    await menu.press("Enter");
    await files.press("Enter");
    await expect(page.getByRole("heading", { name: "My Files" })).toBeVisible();
    await expect(files).toBeHidden();
    await expect(menu).toHaveAttribute("aria-expanded", "false");
  });
});
