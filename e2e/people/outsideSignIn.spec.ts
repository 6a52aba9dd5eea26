/*
 * Signs in through a window that another service opens, and checks that the page behind it goes on
 * as that person.
 */
import { RolePage } from "../pages/RolePage";
import { addressOf, PASSWORD, SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";

test("another service's window signs somebody in and closes", async ({ page }) => {
  const signInPage = new SignInPage(page);
  await signInPage.open();
  // The wait is set up before the button is pressed, or the new window could open unnoticed.
  const opened = page.waitForEvent("popup");
  await signInPage.press("Sign in with NHSMail");
  const window = await opened;
  await window.getByLabel("Mailbox").selectOption(addressOf("assistant"));
  await window.getByLabel("Password").fill(PASSWORD);
  await window.getByRole("button", { name: "Sign in" }).click();
  await expect(new RolePage(page).header).toContainText("Tom Weaver");
  // This is read once and not tried again, so it has to come after the header, which shows that
  // the sign-in is complete.
  expect(window.isClosed()).toBe(true);
});
