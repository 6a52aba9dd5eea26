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

test("a patient whom nobody has seen is not confirmed by the Enter that was meant for the number", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const { dialog } = referrerPage;
  const confirm = dialog.getByRole("button", { name: "Confirm" });
  const number = page.getByRole("textbox", { name: "NHS number" }).last();
  await signInAndSettle(page, "referrer");
  await referrerPage.closeGreeting();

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
    await page.waitForTimeout(1000);
    await page.keyboard.press("Enter");
    await expect(confirm).toBeHidden();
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
