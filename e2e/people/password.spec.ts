/*
 * Tries a wrong password and then the right one in the same form, so a refusal must leave the form
 * fit for use.
 */
import { RolePage } from "../pages/RolePage";
import { SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";

test("a person signs in with the password alone", async ({ page }) => {
  const signInPage = new SignInPage(page);

  await test.step("a wrong password is refused", async () => {
    await signInPage.open();
    // The second argument replaces the password that enter types when none is given, as in the
    // next step.
    await signInPage.enter("assistant", "a guess");
    await expect(signInPage.notice).toContainText("The e-mail address or the password is incorrect.");
  });

  await test.step("the right one leads to the page of the only practice", async () => {
    await signInPage.enter("assistant");
    await expect(page).toHaveURL(/\/doctor\?id=/);
    await expect(new RolePage(page).header).toContainText("Tom Weaver");
  });
});
