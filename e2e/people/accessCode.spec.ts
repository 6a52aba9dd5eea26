/*
 * The tests take one person through the second step of the sign-in: with a trusted browser, with
 * wrong codes, and with an answer that gets lost on its way. newestCode reads the codes from the
 * messages sent, so each is fetched only after the page has asked for it.
 */
import { newestCode } from "../outbox";
import { RolePage } from "../pages/RolePage";
import { addressOf, SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";

const PERSON = "twostep";
const PHONE = "07700900200";

test("an access code opens the session, and a trusted browser needs none", async ({ page }) => {
  const signInPage = new SignInPage(page);
  const rolePage = new RolePage(page);

  await test.step("the password is followed by a text message", async () => {
    await signInPage.open();
    await signInPage.enter(PERSON);
    await expect(signInPage.notice).toHaveText("A 6-digit code has been sent to your phone by text.");
  });

  await test.step("its code leads on as soon as it is complete", async () => {
    // No button sends the code: the last digit does, and the question whether to trust the browser
    // follows.
    await signInPage.accessCode.pressSequentially(await newestCode(page, PHONE));
    await signInPage.press("Trust");
    await expect(rolePage.header).toContainText("Hannah Keller");
  });

  await test.step("the next time the password is enough", async () => {
    await rolePage.signOut();
    // The same page is used again, because the trust belongs to this browser and has to outlive
    // the sign-out.
    await signInPage.enter(PERSON);
    await expect(rolePage.header).toContainText("Hannah Keller");
  });
});

test("wrong access codes are counted, and another code signs in with the last attempt", async ({ page }) => {
  const signInPage = new SignInPage(page);
  await signInPage.open();
  await signInPage.enter(PERSON);
  // The keyboard types into whatever has the focus, so the field must have it before the first
  // digit.
  await expect(signInPage.accessCode).toBeFocused();
  const code = await newestCode(page, PHONE);
  // Each digit is taken from 9, so 123456 becomes 876543. No digit equals its own complement, so
  // the result has the right length and is wrong in every place.
  const wrongCode = [...code].map((digit) => 9 - Number(digit)).join("");

  // Four wrong codes count down from 4 to 1 and leave one attempt for the code by mail. Nothing is
  // clicked or cleared in between, so the field must be ready again after each refusal.
  for (const left of ["4 attempts", "3 attempts", "2 attempts", "1 attempt"]) {
    await test.step(`${left} left`, async () => {
      await page.keyboard.type(wrongCode);
      await expect(signInPage.notice).toHaveText(`The access code is invalid. You have ${left} left.`);
    });
  }

  await test.step("a code by mail signs in", async () => {
    await signInPage.press("Get the Access Code another way");
    await signInPage.press("Send another code to my mailbox");
    await expect(signInPage.notice).toHaveText("Another 6-digit code has been sent to you by mail.");
    await signInPage.accessCode.pressSequentially(await newestCode(page, addressOf(PERSON)));
    await signInPage.press("Don't Trust");
    await expect(page).toHaveURL(/\/doctor/);
  });
});

test("an access code whose answer was lost has opened the session", async ({ page }) => {
  const signInPage = new SignInPage(page);
  await signInPage.open();
  await signInPage.enter(PERSON);
  await expect(signInPage.accessCode).toBeFocused();
  // The route must stand before the code is typed, since its last digit sends the request. fetch
  // lets the server handle it and abort keeps the answer from the page. With times set to 1, later
  // requests pass untouched.
  await page.route(
    "**/login/challenge",
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await page.keyboard.type(await newestCode(page, PHONE));
  await signInPage.press("Don't Trust");
  await expect(page).toHaveURL(/\/doctor/);
});
