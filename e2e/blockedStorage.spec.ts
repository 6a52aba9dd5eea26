/*
 * Runs the pages in a browser that refuses access to storage, which is set up for the whole
 * context before each test. A patient's link must still open and guard a chosen picture, pages for
 * other roles must start without uncaught errors, and an open page must still notice that another
 * user has signed in. The first test also takes away the channel between tabs.
 */
import { newestMessage } from "./outbox";
import { PatientPage } from "./pages/PatientPage";
import { RolePage } from "./pages/RolePage";
import { SignInPage } from "./pages/SignInPage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

test.beforeEach(async ({ context }) => {
  // Runs in each page of the context before the page's own scripts, and so also in tabs that a
  // test opens later.
  await context.addInitScript(() => {
    // The getter throws as soon as `window.localStorage` is read. Code that guards only `getItem`
    // or `setItem` would still fail.
    const get = () => {
      throw new DOMException("Access is denied for this document.", "SecurityError");
    };
    Object.defineProperties(window, { localStorage: { get }, sessionStorage: { get } });
  });
});

test("a patient's link opens where the browser hands out no storage, and keeps what was chosen there", async ({
  page,
}) => {
  // Some browsers refuse tabs a word with each other, too.
  await page.addInitScript(() => {
    // Throws on construction, while the name itself still exists, so a mere check for
    // `BroadcastChannel` doesn't reveal the refusal. Added to this page alone.
    window.BroadcastChannel = class {
      constructor() {
        throw new DOMException("The operation is insecure.", "SecurityError");
      }
    } as unknown as typeof BroadcastChannel;
  });
  const { link = "" } = await newestMessage(page, "07700000033");
  await page.goto(link);
  const patient = new PatientPage(page);
  await patient.enterDateOfBirth("14/09/1985");
  const chooser = page.waitForEvent("filechooser");
  await patient.press("Take or choose pictures");
  await (await chooser).setFiles({ name: "arm.png", mimeType: "image/png", buffer: await page.screenshot() });
  await expect(page.getByText("arm.png")).toBeVisible();

  // Has to listen before the close. With a listener present, Playwright no longer dismisses
  // dialogs by itself, so the test must answer this one or the page hangs.
  const question = page.waitForEvent("dialog");
  // `runBeforeUnload` lets the page object to being closed; the call doesn't wait for the page to
  // go.
  await page.close({ runBeforeUnload: true });
  expect((await question).type()).toBe("beforeunload");
  // Dismissing means staying, so the picture must still be there afterwards.
  await (await question).dismiss();
  await expect(page.getByText("arm.png")).toBeVisible();
});

test("every other page opens there, too", async ({ context, page }) => {
  const errors: Error[] = [];
  // Hears uncaught errors from all pages of the context, so one list covers the tabs opened in the
  // loop. It is set before the first page opens, to miss none at start-up.
  context.on("weberror", (error) => errors.push(error.error()));
  const signInPage = new SignInPage(page);
  await signInPage.open();
  await expect(signInPage.emailAddress).toBeVisible();
  for (const who of ["referrer", "specialist", "manager", "practice", "commissioner", "system"]) {
    const ownPage = await context.newPage();
    await signIn(ownPage, who);
    // Closing before the menu shows could cut the start short and hide an error.
    await expect(new RolePage(ownPage).userMenu).toBeVisible();
    await ownPage.close();
  }
  await page.goto("/sendMesh");
  await expect(page.getByRole("button", { name: "Submit" })).toBeVisible();
  await page.goto("/welcome");
  await expect(page.getByRole("dialog")).toContainText("This link has been used already");
  expect(errors).toEqual([]);
});

test("an open page hears there, too, that somebody else has signed in", async ({ context, page }) => {
  await signIn(page, "referrer");
  await expect(new RolePage(page).header).toContainText("Amelia Hart");
  const nextPage = await context.newPage();
  await nextPage.goto("/login/auth");
  await new SignInPage(nextPage).enter("locum");
  // Nothing is done in the first page: it has to learn of the change from the other tab. Storage
  // is refused here, but `BroadcastChannel` is left as it is.
  await expect(page.getByText("Sofia Marin is signed in now.")).toBeVisible();
  await expect(new RolePage(page).header).toBeHidden();
});
