/*
 * Checks that the part of an address after "#" decides what the page shows, and that the browser's
 * history leads back through it. Each test starts with a page signed in as "referrer" and its
 * greeting closed. Some tests then open a second tab in the same context, where the address is
 * read from a fresh start; another stays in one page and changes only the hash, so leftovers of
 * the previous view would show.
 */
import type { Page } from "@playwright/test";
import { ReferrerPage } from "./pages/ReferrerPage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

test.beforeEach(async ({ page }) => {
  await signIn(page, "referrer");
  await new ReferrerPage(page).closeGreeting();
});

/** As another program does, beside the page that is open. */
async function openAt(page: Page, address: string): Promise<ReferrerPage> {
  // A page of the same context shares its cookies, so the sign-in done before each test holds here
  // too, while the first page stays as it was.
  const opened = await page.context().newPage();
  // A base is needed because the address may be a bare fragment: "#/patients/5" keeps the open
  // page's path and replaces only what follows "#".
  await opened.goto(new URL(address, page.url()).href);
  return new ReferrerPage(opened);
}

test("a link opens the page at a list or at a patient", async ({ page }) => {
  await test.step("at a list", async () => {
    const referrerPage = await openAt(page, "#/consultations/outstanding");
    await expect(referrerPage.trail).toContainText("Awaiting response");
    await expect(referrerPage.currentArea).toHaveAccessibleName(/Awaiting response/);
    await expect(referrerPage.rows("Awaiting specialist").first()).toBeVisible();
  });

  await test.step("at a patient", async () => {
    const referrerPage = new ReferrerPage(page);
    await referrerPage.area("Patients").click();
    await referrerPage.rows("Ivy THORNE").click();
    // This waits for the click to change the address. `page.url()` below is read just once, so
    // without the wait it could still hold the list's hash.
    await expect(page).toHaveURL(/#\/patients\/\d+$/);
    const { trail, currentArea } = await openAt(page, new URL(page.url()).hash);
    await expect(trail).toContainText("Ivy Thorne: 900-000-0122");
    await expect(currentArea).toHaveAccessibleName("Patients");
  });
});

test("a link for the next patient closes what lies over the page about the one before", async ({ page }) => {
  const { dialog } = new ReferrerPage(page);
  // Only what stands behind "#" changes: the page isn't loaded anew.
  const follow = (link: string) => page.goto(new URL(`#${link}`, page.url()).href);
  // The first link names a case and the others a patient's number, yet all four must lead to a
  // dialog about 943-476-5919.
  for (const link of [
    "/reports/1021",
    "/app/newphoto/9434765919",
    "/app/newupload/9434765919",
    "/app/newsms/9434765919",
  ]) {
    await follow(link);
    await expect(dialog).toContainText("943-476-5919");
    await follow("/app/newcase/9434765870");
    await expect(page.getByRole("main")).toContainText("Thomas OKAFOR");
    // The next round starts with nothing over the page, so the text it finds in a dialog comes
    // from its own link.
    await expect(dialog).toHaveCount(0);
  }
});

// Dots after "#" aren't resolved as a path, so "../../logout" reaches the page unchanged. The last
// address has its angle brackets and spaces percent-encoded on the way, yet the message must show
// them decoded and as text: an element made from them would leave no "<img" to find.
for (const [address, message] of [
  ["#/reports/../../logout", "Unable to find case ../../logout."],
  ["#/patients/../../logout", "The patient record does not exist"],
  ["#/reports/<img src=x onerror=alert(1)>", "Unable to find case <img src=x onerror=alert(1)>."],
] as const) {
  test(`a link that means harm is only told to be wrong: ${address}`, async ({ page }) => {
    const referrerPage = await openAt(page, address);
    await expect(referrerPage.dialog).toContainText(message);
    await referrerPage.dialog.getByRole("button", { name: "OK" }).click();
    // The page has to remain usable after the message: another list still opens and fills.
    await referrerPage.area("Drafts").click();
    await expect(referrerPage.rows().first()).toBeVisible();
  });
}

test("back and forward lead through what was open", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const showsPatients = async () => {
    // The trail must end in "Patients"; with a patient open, the name would follow it.
    await expect(referrerPage.trail).toHaveText(/Patients$/);
    await expect(referrerPage.rows("Ivy THORNE")).toBeVisible();
    await expect(referrerPage.currentArea).toHaveAccessibleName("Patients");
  };
  await referrerPage.area("Patients").click();
  await referrerPage.rows("Ivy THORNE").click();
  await expect(referrerPage.trail).toContainText("Ivy Thorne");
  await referrerPage.area("Inbox").click();
  await expect(referrerPage.trail).toContainText("Inbox");
  await page.reload();
  await expect(referrerPage.trail).toContainText("Inbox");

  await page.goBack();
  await expect(referrerPage.trail).toContainText("Ivy Thorne");
  await page.goBack();
  await showsPatients();
  // History holds four stops: the start, Patients, Ivy Thorne, Inbox. The reload adds none, so
  // this third step back reaches the start, which has no trail.
  await page.goBack();
  await expect(referrerPage.trail).toBeHidden();
  await expect(referrerPage.currentArea).toBeHidden();
  await page.goForward();
  await showsPatients();
  await page.goForward();
  await expect(referrerPage.trail).toContainText("Ivy Thorne");
  await page.goForward();
  await expect(referrerPage.trail).toContainText("Inbox");
});
