/*
 * These tests open a link with an NHS number in its hash and follow it through the sign-in, or
 * with a session already open, to whatever the user may see. Where the number must not linger,
 * visited() reads the browser's whole history, because the address bar shows just the current
 * entry. That history is read once and not polled, so each such check stands after one that waits
 * for the page to arrive.
 */
import type { Page } from "@playwright/test";
import { newestCode } from "../outbox";
import { OrganisationChooser } from "../pages/OrganisationChooser";
import { ReferrerPage } from "../pages/ReferrerPage";
import { RolePage } from "../pages/RolePage";
import { SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";
import { openSession } from "../signIn";

const NHS_NUMBER = "9434765919";

/** All that "Back" and "Forward" can lead to. */
async function visited(page: Page): Promise<string> {
  // A page's own script learns the length of its history but not the addresses, so they are asked
  // of the browser through the DevTools protocol, which Playwright offers for Chromium only.
  const browser = await page.context().newCDPSession(page);
  const { entries } = await browser.send("Page.getNavigationHistory");
  return entries.map(({ url }) => url).join("\n");
}

// The address is part of the title because Playwright refuses two tests of the same title in a
// file.
for (const address of ["/doctor", "/"]) {
  test(`a GP system's link to ${address} leads through the sign-in to its patient, and "Back" to no number`, async ({
    page,
  }) => {
    const signInPage = new SignInPage(page);
    await page.goto(`${address}#/app/newcase/${NHS_NUMBER}`);
    await expect(signInPage.emailAddress).toBeVisible();
    // A reload drops what the page holds in memory, so the patient is reached below only if the
    // link's number outlives it.
    await page.reload();
    await signInPage.enter("twostep");
    await signInPage.accessCode.pressSequentially(await newestCode(page, "07700900200"));
    await signInPage.press("Don't Trust");
    await expect(page.getByRole("region", { name: "New case" })).toContainText("ELLISON, Margaret");
    expect(await visited(page)).not.toContain(NHS_NUMBER);

    await new RolePage(page).signOut();
    await expect(signInPage.emailAddress).toBeVisible();
    // "Back" after the sign-out must end at the sign-in form again, not at the patient.
    await page.goBack();
    await expect(signInPage.emailAddress).toBeVisible();
    expect(await visited(page)).not.toContain(NHS_NUMBER);
  });
}

test("a GP of two practices chooses one on the way to the patient, beside whom a call-back goes on waiting", async ({
  page,
}) => {
  await page.goto(`/doctor#/app/newcase/${NHS_NUMBER}`);
  await new SignInPage(page).enter("partner");
  const chooser = new OrganisationChooser(page);
  await chooser.tile("Brook Street Practice").check();
  await chooser.confirm.click();
  await page.getByRole("button", { name: "Show the sidebar" }).click();
  const waiting = new ReferrerPage(page).area("Call Back waiting");
  await expect(waiting).toBeVisible();
  await expect(page.getByRole("region", { name: "New case" })).toContainText("ELLISON, Margaret");
  await waiting.click();
  // Names match as substrings and regardless of case, so without exact "Case" would also find the
  // region "New case".
  await expect(page.getByRole("region", { name: "Case", exact: true })).toContainText("DOYLE, Maeve");
});

test("who signs in for another role finds their own page, and no number in its address", async ({ page }) => {
  await page.goto(`/#/app/newcase/${NHS_NUMBER}`);
  await new SignInPage(page).enter("specialist");
  await expect(new RolePage(page).header).toContainText("Samuel Osei");
  // The lookahead turns down "#/app/newcase/…" and takes any other path after "#/", even an empty
  // one.
  await expect(page).toHaveURL(/\/specialist\?id=1#\/(?!app)/);
  expect(await visited(page)).not.toContain(NHS_NUMBER);
});

test("who does not work for the organisation of such a link is told so, and no number stays", async ({ page }) => {
  // The session is opened through page.request, whose cookies the page shares, so the link is
  // followed by somebody already signed in and no form comes between.
  await openSession(page.request, "specialist");
  await page.goto(`/doctor?id=1#/app/newcase/${NHS_NUMBER}`);
  await expect(page.getByText("You do not work for this organisation")).toBeVisible();
  expect(await visited(page)).not.toContain(NHS_NUMBER);
});
