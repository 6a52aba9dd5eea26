/*
 * Signs in somebody who has no mobile number and follows the question for one until it is settled.
 * The steps build on each other in one page: the dialog outlasts Escape, a PIN from the outbox
 * proves the number, and a reload shows that the answer was kept.
 */
import { newestCode } from "../outbox";
import { PhoneNumberDialog } from "../pages/PhoneNumberDialog";
import { RolePage } from "../pages/RolePage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

const PHONE = "07700900321";

test("a user without a mobile number gives one and proves it", async ({ page }) => {
  const ask = new PhoneNumberDialog(page);

  await test.step("the question can't be put off", async () => {
    await signIn(page, "newphone");
    await expect(ask.number).toBeFocused();
    await page.keyboard.press("Escape");
    await expect(ask.number).toBeVisible();
  });

  await test.step("a PIN is sent to the number, and proves it", async () => {
    await ask.number.pressSequentially(PHONE);
    await ask.press("Send Verification PIN by SMS");
    // The PIN is typed with the bare keyboard, so it lands wherever the focus is. This wait makes
    // sure that it is the field for the code.
    await expect(ask.code).toBeFocused();
    await page.keyboard.type(await newestCode(page, PHONE));
    await ask.press("Done");
    await expect(page.getByText("Your mobile phone number has been successfully updated!")).toBeVisible();
  });

  await test.step("nobody asks again", async () => {
    await page.reload();
    // The header is awaited first, because just after a reload the dialog is hidden in any case.
    await expect(new RolePage(page).header).toContainText("Oliver Finch");
    await expect(ask.dialog).toBeHidden();
  });
});
