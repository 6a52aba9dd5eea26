import type { Page } from "@playwright/test";
import { newestMessage } from "./outbox";
import { PatientPage } from "./pages/PatientPage";
import { RolePage } from "./pages/RolePage";
import { SignInPage } from "./pages/SignInPage";
import { SpecialistPage } from "./pages/SpecialistPage";
import { WizardPage } from "./pages/WizardPage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

/** Takes away what iOS 15.5, the oldest that may sign in, does not have. */
async function makeOld(page: Page): Promise<void> {
  await page.addInitScript(() => {
    for (const name of ["toSorted", "toReversed", "toSpliced", "with"]) Reflect.deleteProperty(Array.prototype, name);
    Reflect.deleteProperty(HTMLFormElement.prototype, "requestSubmit");
    Reflect.deleteProperty(window, "OffscreenCanvas");
    Reflect.deleteProperty(Element.prototype, "checkVisibility");
    for (const name of ["timeout", "any"]) Reflect.deleteProperty(AbortSignal, name);
    // The build turns expressions that an old browser can't read into calls of this.
    const refuseLookBehind = ([source]: unknown[]): void => {
      if (/\(\?<[=!]/.test(String(source))) throw new SyntaxError("Invalid regular expression");
    };
    window.RegExp = new Proxy(RegExp, {
      apply(target, self, values) {
        refuseLookBehind(values);
        return Reflect.apply(target, self, values);
      },
      construct(target, values, created) {
        refuseLookBehind(values);
        return Reflect.construct(target, values, created);
      },
    });
  });
}

test.beforeEach(({ page }) => makeOld(page));

test("a patient with an older phone sends a picture", async ({ page }) => {
  const { link = "" } = await newestMessage(page, "07700000033");
  await page.goto(link);
  const patient = new PatientPage(page);
  await patient.enterDateOfBirth("14/09/1985");
  const chooser = page.waitForEvent("filechooser");
  await patient.press("Take or choose pictures");
  await (await chooser).setFiles({ name: "back.png", mimeType: "image/png", buffer: await page.screenshot() });
  await expect(page.getByRole("list", { name: "Chosen files" }).locator("img")).toBeVisible();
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
  await page.route("**/logout?*", (route) => route.abort());
  await new RolePage(page).signOut();
  await expect(new SignInPage(page).notice).toContainText("your session may still be open");
});
