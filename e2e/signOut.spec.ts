/*
 * A user signs in, signs out and then follows a link into the page. The link has to end at the
 * sign-in form first, and at its own address once the password is given.
 */
import { expect, test } from "@playwright/test";
import { RolePage } from "./pages/RolePage";
import { SignInPage } from "./pages/SignInPage";
import { signIn } from "./signIn";

test("after signing out nobody gets back in without the password", async ({ page }) => {
  const signInPage = new SignInPage(page);
  const rolePage = new RolePage(page);
  await signIn(page, "assistant");
  await expect(rolePage.header).toContainText("Tom Weaver");
  // Everything from the # on is exchanged, which needs an address that has one already.
  const link = page.url().replace(/#.*/, "#/patients");

  await test.step("signing out ends on the sign-in page", async () => {
    await rolePage.signOut();
    await expect(signInPage.emailAddress).toBeVisible();
  });

  await test.step("a link to the page asks for the password, and then leads where it names", async () => {
    await page.goto(link);
    await expect(signInPage.emailAddress).toBeVisible();
    await signInPage.enter("assistant");
    await expect(page).toHaveURL(link);
    await expect(rolePage.header).toContainText("Tom Weaver");
  });
});
