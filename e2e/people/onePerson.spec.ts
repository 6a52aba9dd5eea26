/*
 * Checks that an open page never goes on under the name of somebody who is no longer signed in. In
 * the first test a second tab of the same browser changes the session, and in the second the
 * session changes with no tab involved. Both times the page names the new person and hides what it
 * showed; it then either starts anew for them or is given back to its writer by password.
 */
import { IdleLock } from "../pages/IdleLock";
import { ReferrerPage } from "../pages/ReferrerPage";
import { RolePage } from "../pages/RolePage";
import { PASSWORD, SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";
import { openSession, signIn } from "../signIn";

test("all pages of a browser belong to the person who is signed in", async ({ page, context }) => {
  await signIn(page, "referrer");
  const formerPage = new RolePage(page);
  await expect(formerPage.header).toContainText("Amelia Hart");

  // A page of the same context shares the cookies, so signing in here changes the session under
  // the first page too.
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
    // The sign-out is done in the second tab only. The first one has to follow by itself.
    await new RolePage(nextPage).signOut();
    await expect(signInPage.emailAddress).toBeVisible();
    await expect(new SignInPage(page).emailAddress).toBeVisible();
  });
});

test("another site signs somebody else in, and what was being written waits for its writer", async ({ page }) => {
  const gp = new ReferrerPage(page);
  const text = gp.dialog.getByRole("textbox", { name: "Text of the letter" });
  await signIn(page, "referrer");
  await gp.closeGreeting();
  await gp.area("Patients").click();
  await gp.rows("George WHITLOCK").getByRole("button", { name: "Letter" }).click();
  await gp.dialog.getByRole("button", { name: "Confirm" }).last().click();
  await text.fill("The tablets suit you.");

  await test.step("whoever turns to the page hears whose session it is", async () => {
    // The session is exchanged behind the page's back, by a request that shares its cookies. The
    // blur before and the focus after it stand for a person who looks away and returns, and the
    // page asks anew on that return.
    await page.evaluate(() => window.dispatchEvent(new Event("blur")));
    await openSession(page.request, "locum");
    await page.evaluate(() => window.dispatchEvent(new Event("focus")));
    await expect(page.getByText("Sofia Marin is signed in now.")).toBeVisible();
    await expect(text).toBeHidden();
  });

  await test.step("the writer goes on with the password", async () => {
    await new IdleLock(page).password.fill(PASSWORD);
    await page.getByRole("button", { name: "Resume" }).click();
    // The letter was hidden and not thrown away. A hidden field would keep its value too, so it
    // must also be visible.
    await expect(text).toHaveValue("The tablets suit you.");
    await expect(text).toBeVisible();
  });
});
