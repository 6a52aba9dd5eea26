/*
 * Two tests let an unused page lock itself and open it again, once by the password and once by a
 * sign-in in another tab. Playwright's clock makes the idle minutes pass without waiting, and
 * LiveChannels counts the page's live channels, of which there must be none behind the lock of the
 * first test and one after opening in both.
 */
import { LiveChannels } from "../liveChannels";
import { IdleLock } from "../pages/IdleLock";
import { RolePage } from "../pages/RolePage";
import { PASSWORD, SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a page that nobody uses is locked until its user types the password", async ({ page, context }) => {
  const rolePage = new RolePage(page);
  const lock = new IdleLock(page);
  // The clock is installed before the sign-in loads the page, so that the page's timers run by it
  // from the start.
  await page.clock.install();
  const channels = await LiveChannels.of(page);

  await test.step("the user leaves in the middle of something", async () => {
    await signIn(page, "assistant");
    await channels.expectCount(1);
    // The question is left open on purpose: it must vanish behind the lock and be there again
    // afterwards.
    await rolePage.askToSignOut();
    await expect(rolePage.signOutQuestion).toBeVisible();
  });

  await test.step("after a quarter of an hour the page is locked", async () => {
    // After 14 minutes the page is still open, and after 90 seconds more, at 15:30, it is locked.
    // So the limit lies between the two.
    await page.clock.runFor("14:00");
    await expect(lock.dialog).toBeHidden();
    await page.clock.runFor("01:30");
    await expect(lock.password).toBeFocused();
    await expect(rolePage.header).toBeHidden();
    await expect(rolePage.signOutQuestion).toBeHidden();
    await channels.expectToStay(0);
  });

  await test.step("a dialog that opens behind the lock leaves the focus to the password", async () => {
    // The first five characters go in before the line is cut and the rest after the dialog has
    // appeared, without a click in between. The field holds the whole password only if the focus
    // never left it.
    await page.keyboard.type(PASSWORD.slice(0, 5));
    await context.setOffline(true);
    await expect(page.getByText("Your session is disconnected.")).toBeVisible();
    await page.keyboard.type(PASSWORD.slice(5));
    await expect(lock.password).toHaveValue(PASSWORD);
    await context.setOffline(false);
  });

  await test.step("the password opens it as it was, with one live channel", async () => {
    await page.keyboard.press("Enter");
    await expect(lock.dialog).toBeHidden();
    await expect(rolePage.signOutQuestion).toBeVisible();
    await expect(rolePage.connectionLost).toBeHidden();
    await channels.expectToStay(1);
  });
});

test("the lock outlives a reload on a dead line, and opens with a sign-in in another tab", async ({
  page,
  context,
}) => {
  const rolePage = new RolePage(page);
  const lock = new IdleLock(page);
  await page.clock.install();
  const channels = await LiveChannels.of(page);
  await signIn(page, "assistant");
  await channels.expectCount(1);

  await test.step("the server does not hear that the page is locked", async () => {
    // The page locks itself while its logout request fails, so the session lives on at the server.
    await page.route("**/logout?*", (route) => route.abort());
    await page.clock.runFor("16:00");
    await expect(lock.password).toBeFocused();
  });

  await test.step("whoever reloads the page sees nothing but the lock", async () => {
    await page.reload();
    await expect(lock.password).toBeFocused();
    await expect(rolePage.header).toBeHidden();
    // This request shares the page's cookies: 200 shows that the session is still open although
    // the page is locked.
    expect((await page.request.get("/user/current")).status()).toBe(200);
  });

  await test.step("once the line is back the session is over", async () => {
    await page.unroute("**/logout?*");
    // Ten seconds on the page's clock let it try the logout again, now that the route is gone. The
    // result is polled, as the request itself takes real time.
    await page.clock.runFor("00:10");
    await expect.poll(async () => (await page.request.get("/user/current")).status()).toBe(401);
  });

  await test.step("a sign-in in another tab opens the page, with its live channel", async () => {
    // A tab in the same context shares the cookies, so its sign-in counts for the locked page too,
    // where nobody types anything.
    const nextPage = await context.newPage();
    await nextPage.goto("/");
    await new SignInPage(nextPage).enter("assistant");
    await expect(rolePage.header).toContainText("Tom Weaver");
    await expect(lock.dialog).toBeHidden();
    await expect(rolePage.connectionLost).toBeHidden();
    await channels.expectToStay(1);
  });
});
