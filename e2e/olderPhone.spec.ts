/*
 * Runs the main ways into the app on a phone-sized page from which newer browser features have
 * been removed. The page fixture prepares this before a test begins and afterwards fails it if the
 * page has thrown anything. The tests themselves can therefore be short: reaching a certain screen
 * or dialog without an error is what they prove.
 */
import { makeOlder } from "./makeOlder";
import { newestMessage } from "./outbox";
import { PatientPage } from "./pages/PatientPage";
import { RolePage } from "./pages/RolePage";
import { SignInPage } from "./pages/SignInPage";
import { SpecialistPage } from "./pages/SpecialistPage";
import { WizardPage } from "./pages/WizardPage";
import { test as base, expect } from "./road";
import { signIn } from "./signIn";

const test = base.extend({
  page: async ({ page }, use) => {
    const errors: Error[] = [];
    page.on("pageerror", (error) => errors.push(error));
    // The scripts that remove features apply to pages loaded afterwards, so this comes before the
    // test gets the page.
    await makeOlder(page);
    await use(page);
    // Runs once the test's own body is through. An uncaught error fails the test even if
    // everything it looked for was visible.
    expect(errors, "thrown on the page").toEqual([]);
  },
});

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

test("whoever has forgotten their password asks for a new one on an older phone", async ({ page }) => {
  const signInPage = new SignInPage(page);
  await signInPage.open();
  await signInPage.press("Forgotten your password?");
  await expect(page.getByRole("dialog")).toContainText("reset your password");
});

// For these two a dialog opens right after signing in, so its title is checked instead of the
// question about signing out.
for (const [who, title] of [
  ["referrer", "Welcome"],
  ["admin", "Select role and organisation"],
] as const) {
  test(`the page of ${who}@ opens with its dialog on an older phone`, async ({ page }) => {
    await signIn(page, who);
    await expect(page.getByRole("dialog", { name: title })).toBeVisible();
  });
}

for (const who of ["letters", "practice", "specialist", "manager", "commissioner", "system"]) {
  test(`${who}@ is asked on an older phone whether to sign out`, async ({ page }) => {
    const rolePage = new RolePage(page);
    await signIn(page, who);
    await rolePage.askToSignOut();
    // Besides the dialog itself, this needs its handling of the focus to work without the newer
    // features.
    await expect(rolePage.signOutQuestion.getByRole("button", { name: "Yes" })).toBeFocused();
  });
}

test("a patient with an older phone sends a picture", async ({ page }) => {
  const { link = "" } = await newestMessage(page, "07700000033");
  await page.goto(link);
  const patient = new PatientPage(page);
  await patient.enterDateOfBirth("14/09/1985");
  // The promise is made before the press and awaited after it, so the chooser cannot open
  // unnoticed.
  const chooser = page.waitForEvent("filechooser");
  await patient.press("Take or choose pictures");
  await (await chooser).setFiles({ name: "back.png", mimeType: "image/png", buffer: await page.screenshot() });
  // An img within the list shows that the page could also display the chosen picture, not merely
  // name the file.
  await expect(page.getByRole("list", { name: "Chosen files" }).locator("img")).toBeVisible();
});

test("a patient whose phone can't run the page reads what to do, until another one shows it", async ({ page }) => {
  const advice = page.getByText("If nothing else appears");
  // Without its scripts the page is left with what its HTML says, which has to include the advice.
  await page.route("**/*.js", (route) => route.abort());
  await page.goto("/patient.html?code=x");
  await expect(advice).toBeVisible();
  await page.unroute("**/*.js");
  await page.reload();
  await expect(new PatientPage(page).heading).toHaveText("This link does not work any more");
  // The advice must be gone from the document and not just hidden. The heading is awaited first,
  // as it shows that the scripts have run.
  await expect(advice).toHaveCount(0);
});

test("a GP with an older phone books a specialist", async ({ page }) => {
  await signIn(page, "registrar");
  await new WizardPage(page).choose("Rashes and eczema", "Book a specialist to call");
  await expect(page.getByRole("group", { name: "Days of Samuel Osei" })).toBeVisible();
});

test("a specialist with an older phone sees what waits", async ({ page }) => {
  await signIn(page, "specialist");
  await expect(new SpecialistPage(page).sharedInbox).toBeVisible();
});

test("whoever could not be signed out on an older phone is told so", async ({ page }) => {
  await signIn(page, "assistant");
  // The request is aborted in the browser, so the server does not learn of the signing out. The
  // sign-in page still appears, but with a warning.
  await page.route("**/logout?*", (route) => route.abort());
  await new RolePage(page).signOut();
  await expect(new SignInPage(page).notice).toContainText("your session may still be open");
});
