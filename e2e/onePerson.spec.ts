/*
 * Drives two pages of one browser context to check that a change of user on one reaches the other.
 * The second person signs in while the first page is still open, and the sign-out comes last, from
 * the second page.
 */
import { RolePage } from "./pages/RolePage";
import { SignInPage } from "./pages/SignInPage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

test("all pages of a browser belong to the person who is signed in", async ({ page, context }) => {
  await signIn(page, "referrer");
  const formerPage = new RolePage(page);
  await expect(formerPage.header).toContainText("Amelia Hart");

  // Pages of one context share their cookies, so signing in here replaces the session that the
  // first page relies on.
  const nextPage = await context.newPage();
  const signInPage = new SignInPage(nextPage);

  await test.step("when somebody else signs in, the page that is open says so, and becomes theirs", async () => {
    await nextPage.goto("/login/auth");
    await signInPage.enter("locum");
    await expect(page.getByText("Sofia Marin is signed in now.")).toBeVisible();
    await expect(formerPage.header).toBeHidden();
    await page.getByRole("button", { name: "Start anew" }).click();
    await expect(formerPage.header).toContainText("Sofia Marin");
  });

  await test.step("when they sign out, no page shows anything", async () => {
    await new RolePage(nextPage).signOut();
    await expect(signInPage.emailAddress).toBeVisible();
    await expect(new SignInPage(page).emailAddress).toBeVisible();
  });
});
