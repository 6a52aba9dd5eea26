/*
 * A GP switches on a notification, changes the main phone number, and adds and removes another.
 * The settings are one dialog and a number is entered in a second one, which prove() fills in for
 * both the change and the addition. A reload in the middle shows what was really saved. The
 * locators are defined once and search anew at each use, so they still work after it.
 */
import { newestCode } from "../outbox";
import { RolePage } from "../pages/RolePage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a GP changes their numbers and what they are told about", async ({ page }) => {
  const settings = page.getByRole("dialog", { name: "Account Settings" });
  const numberDialog = page.getByRole("dialog", { name: /phone number/i });
  const row = (name: string) => settings.getByRole("group", { name });
  const mail = row("Report is completed by the specialist").getByRole("checkbox", { name: "E-mail" });
  const open = async (): Promise<void> => {
    await new RolePage(page).userMenu.click();
    await page.getByRole("menuitem", { name: "Account Settings" }).click();
    await expect(settings).toBeVisible();
  };
  // Proves a number by the code sent to it. The two uses differ in their buttons, so the names are
  // passed in.
  const prove = async (number: string, request: string, save: string): Promise<void> => {
    // Typing goes to the focused field, so this checks that the dialog puts the focus there, as
    // the later check does for the code.
    await expect(numberDialog.getByLabel(/phone number/i)).toBeFocused();
    await page.keyboard.type(number);
    await numberDialog.getByRole("button", { name: request }).click();
    await expect(numberDialog.getByLabel("Verification Code")).toBeFocused();
    // The code is looked up under the number just typed: it goes to the new phone, not to the old
    // one.
    await page.keyboard.type(await newestCode(page, number));
    await numberDialog.getByRole("button", { name: save }).click();
  };

  await signIn(page, "locum");
  await open();

  await test.step("a notification is switched on", async () => {
    await mail.click();
    await expect(mail).toBeChecked();
  });

  await test.step("the main number is changed in a dialog of its own", async () => {
    await row("Primary Phone Number").getByRole("button", { name: "Change" }).click();
    // The settings give way to the number's dialog instead of staying open beneath it.
    await expect(settings).toBeHidden();
    await prove("07700900654", "Send Verification PIN by SMS", "Save");
    await page.getByRole("dialog", { name: "Alert" }).getByRole("button", { name: "OK" }).click();
  });

  await test.step("all of it is still there after a reload", async () => {
    await page.reload();
    await open();
    await expect(mail).toBeChecked();
    // Only the first two and last two digits are shown: 07700900654 becomes 07, seven stars and
    // 54.
    await expect(row("Primary Phone Number")).toContainText("07*******54");
  });

  await test.step("a further number comes and goes", async () => {
    await row("Primary Phone Number").getByRole("button", { name: "Add" }).click();
    await prove("07700900987", "Get verification PIN by SMS", "Add");
    await expect(row("Other Phone Numbers")).toContainText("07*******87");
    await row("Other Phone Numbers").getByRole("button", { name: "Remove" }).click();
    await page.getByRole("button", { name: "Yes" }).click();
    // With its only number removed, the whole group disappears, not just the entry.
    await expect(row("Other Phone Numbers")).toBeHidden();
  });
});
