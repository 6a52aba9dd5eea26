/*
 * Checks that signing out really shuts the page, and what is said when it fails. The first test
 * goes on from the signed-out page by the browser's way back and by a link, and both must lead to
 * the sign-in form. In the second the request to sign out never reaches the server, so the person
 * has to be warned.
 */
import { RolePage } from "../pages/RolePage";
import { SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("after signing out nobody gets back in without the password", async ({ page }) => {
  const signInPage = new SignInPage(page);
  const rolePage = new RolePage(page);
  await signIn(page, "assistant");
  await expect(rolePage.header).toContainText("Tom Weaver");
  // Only the part after # is new and the rest of the address is kept: /doctor?id=1 gives
  // /doctor?id=1#/patients.
  const link = new URL("#/patients", page.url()).href;

  await test.step("signing out ends on the sign-in page", async () => {
    await rolePage.signOut();
    await expect(signInPage.emailAddress).toBeVisible();
  });

  await test.step("the way back shows nothing", async () => {
    await page.goBack();
    await expect(signInPage.emailAddress).toBeVisible();
  });

  await test.step("a link to the page asks for the password, and then leads where it names", async () => {
    await page.goto(link);
    await expect(signInPage.emailAddress).toBeVisible();
    await signInPage.enter("assistant");
    // The whole address counts, with the part after #, so signing in must not drop where the link
    // was going.
    await expect(page).toHaveURL(link);
    await expect(rolePage.header).toContainText("Tom Weaver");
  });
});

test("who could not be signed out is told so, and nobody after them is asked for their password", async ({ page }) => {
  const signInPage = new SignInPage(page);
  await signIn(page, "assistant");
  // The request is cut off before it is sent on, so the session stays open on the server.
  await page.route("**/logout?*", (route) => route.abort());
  await new RolePage(page).signOut();
  await expect(signInPage.notice).toContainText("your session may still be open");
  await expect(signInPage.emailAddress).toBeVisible();
  // Signing out works again from here. Opening the sign-in page must then show the usual form, and
  // not ask for the password of the one who left.
  await page.unroute("**/logout?*");
  await signInPage.open();
  await expect(signInPage.emailAddress).toBeVisible();
});
