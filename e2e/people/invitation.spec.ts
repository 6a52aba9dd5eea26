/*
 * A newcomer follows the link from an invitation, proves a phone number, chooses a password,
 * answers two questions and accepts the terms. Mail and PIN both come from the outbox, and
 * AccountSetUp fills in the form. Each step begins on the page that the one before has led to.
 */
import { newestCode, newestMessage } from "../outbox";
import { AccountSetUp } from "../pages/AccountSetUp";
import { RolePage } from "../pages/RolePage";
import { addressOf, SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";

const NEWCOMER = "newcomer";
const PHONE = "07700900100";
const OWN_PASSWORD = "Quiet rivers 27";

test("an invitation turns into an account", async ({ page }) => {
  const setUp = new AccountSetUp(page);
  const rolePage = new RolePage(page);

  await test.step("the link in the mail leads to the set-up", async () => {
    // The address is taken from the mail itself, so the test also covers that the link sent out
    // works.
    const { link = "" } = await newestMessage(page, addressOf(NEWCOMER));
    await page.goto(link);
    await expect(setUp.step("Your mobile phone")).toBeVisible();
  });

  await test.step("a PIN proves the mobile number", async () => {
    await setUp.press("Send PIN");
    // The PIN is read only after the page says it was sent, since there might be none to find
    // before.
    await expect(page.getByText("We have sent a PIN by text to your mobile phone.")).toBeVisible();
    await setUp.enter("PIN", await newestCode(page, PHONE));
    await setUp.press("Next");
  });

  await test.step("the newcomer chooses a password and answers two questions", async () => {
    await setUp.enter("New password", OWN_PASSWORD);
    await setUp.enter("Repeat the password", OWN_PASSWORD);
    await setUp.press("Next");
    await setUp.enter("First answer", "1999");
    await setUp.enter("Second answer", "Rex");
    await setUp.press("Next");
  });

  await test.step("with the terms accepted the newcomer is signed in", async () => {
    await setUp.press("I accept the terms and conditions");
    // Accepting the terms opens the session by itself, with no sign-in form in between.
    await expect(rolePage.header).toContainText("Lena Abbott");
  });

  await test.step("from now on the new password signs in", async () => {
    await rolePage.signOut();
    // The password is passed in here because this account has the one chosen above. The sign-out
    // comes first, so that the password is really put to the test.
    await new SignInPage(page).enter(NEWCOMER, OWN_PASSWORD);
    await expect(rolePage.header).toContainText("Lena Abbott");
  });
});
