/*
 * A call takes over the screen while something about another patient is still being written or
 * sent, and neither may lose its way. The first test slows down the answers to both browsers, so
 * that an upload and a draft are unfinished when the call comes. It then looks for traces on both
 * screens and on the server, and at last for the work itself in its own place. The second does the
 * same on a smaller scale with a reply typed under a report. In both, the call-back is posted
 * straight to the server and the page is reloaded to learn of it.
 */
import type { Page } from "@playwright/test";
import type { CaseRecord } from "../../src/js/common/records/cases/CaseRecord";
import { FarEnd } from "../calls/FarEnd";
import { dropPictures } from "../files/dropPictures";
import { ReferrerPage } from "../pages/ReferrerPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

/** What is written and sent in this road, and none of it about the patient of the call. */
const OTHERS = /(red|green)\.png|Itching|Watch and wait/;
const THOMAS = "9434765870";
/** One that the specialist holds. */
const WRITTEN_CASE = 1067;

/** Answers come late, and those of this address, if one is given, not before they are let through. */
async function holdAnswers(page: Page, address?: string): Promise<() => void> {
  // A placeholder until the promise below is made. Its function runs at once and puts the real
  // resolve here, so the caller is given one that works.
  let letThrough = (): void => {};
  const isFree = new Promise<void>((resolve) => {
    letThrough = resolve;
  });
  // The request goes to the server at once and only the answer is kept back. So the server has
  // done its work while the page does not know it yet.
  await page.route("**/consultation/**", async (route) => {
    // The road may be over, and its server gone.
    const response = await route.fetch().catch(() => undefined);
    if (!response) return;
    // With "/uploadFileToPatientFolder", that upload waits until it is let through, and the other
    // answers take 300 ms more. Without an address all of them take 300 ms more, and the returned
    // function changes nothing.
    if (address && route.request().url().endsWith(address)) await isFree;
    else await new Promise((resolve) => setTimeout(resolve, 300));
    // The page may have gone on without it.
    await route.fulfill({ response }).catch(() => {});
  });
  return letThrough;
}

/**
 * The event is made inside the page, so the real clipboard is not touched. It has to bubble for
 * listeners above the body to hear it. The file holds a single letter; only its name and type make
 * it a picture.
 */
async function pastePicture(page: Page, name: string): Promise<void> {
  await page.evaluate((file) => {
    const clipboardData = new DataTransfer();
    clipboardData.items.add(new File(["x"], file, { type: "image/png" }));
    document.body.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true }));
  }, name);
}

test("a call of another patient finds no file and no text of the one before", async ({ browser, baseURL }) => {
  const gp = await openBrowser(browser, baseURL, "locum");
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const farEnd = new FarEnd(gp.request, "Dermatology");
  const referrerPage = new ReferrerPage(gp);
  const dialog = referrerPage.dialog.last();
  const question = gp.getByRole("textbox", { name: "Your question" });
  const files = gp.getByRole("button", { name: /^Remove .*png$/ });
  const advice = samuel.openCase.getByRole("textbox", { name: "Advice" });
  const callBack = { type: "CALL", callback: "true", practiceId: "1", nhsNumber: THOMAS, specialityId: "1" };
  const created = await gp.request.post("/consultation/create", { form: callBack });
  const { call } = (await created.json()) as { call: CaseRecord };
  // Asked for once the waiting call-back is known, which takes the screen.
  const opened = gp.waitForResponse("**/consultation/recentlyPatients?*");
  // The wait is already running here, since the answer may come before reload() returns.
  await gp.reload();
  await opened;

  await test.step("the GP writes about Sam, with one picture on its way and one in hand", async () => {
    await referrerPage.area("Drafts").click();
    await referrerPage.rows("Sam ROWNTREE").click();
    await question.fill("Itching at night");
    await dropPictures(gp.getByRole("button", { name: "Upload new file" }), ["red"]);
    await dialog.getByRole("button", { name: "Upload", exact: true }).click();
  });
  // Set up between the choice of the file and Confirm, so that the upload which Confirm sends is
  // caught. The dialog closes all the same, and red.png stays on its way.
  const letUploadThrough = await holdAnswers(gp, "/uploadFileToPatientFolder");
  await dialog.getByRole("button", { name: "Confirm" }).click();
  await expect(dialog).toBeHidden();
  // The second picture is in the other state that matters: shown in an open dialog, but not yet
  // uploaded when the call comes.
  await pastePicture(gp, "green.png");
  await expect(dialog).toContainText("green.png");

  await test.step("the specialist answers somebody else in writing", async () => {
    await samuel.page.goto(`/specialist#/cases/${WRITTEN_CASE}`);
    await samuel.chooseOutcome("Advice given");
    // From here on the answers to the specialist's page are late as well, so the saving of the
    // advice can still be under way when the call takes the screen.
    await holdAnswers(samuel.page);
    await advice.fill("Watch and wait");
  });

  await test.step("Thomas's call-back is answered, and the pictures go on to Sam's case", async () => {
    await farEnd.do("take", { id: call.id });
    await expect(samuel.badge).toHaveText(`Case ${call.id}`);
    await expect(gp.getByText("You are now in a live consultation")).toBeVisible();
    // Read once and not tried again, so the live consultation has to be on the screen before.
    expect(await gp.evaluate(() => window.scrollY), "Thomas's name is far above his box for files").toBe(0);
    // The page shares a file only after the upload has been answered, so the wait for it begins
    // before the answer is let through.
    const shared = gp.waitForResponse("**/shareFileInPatientFolder");
    letUploadThrough();
    await shared;
    await dialog.getByRole("button", { name: "Upload", exact: true }).click();
    // The screen belongs to the call by now, but the open dialog must still name the patient for
    // whom the picture was pasted.
    await expect(dialog).toContainText("ROWNTREE");
    const sharedToo = gp.waitForResponse("**/shareFileInPatientFolder");
    await dialog.getByRole("button", { name: "Confirm" }).click();
    await sharedToo;
  });

  await test.step("Thomas's case has nothing of theirs, on neither screen and on the server", async () => {
    // innerText() below reads the page once, so the GP's page has to have settled first.
    await expect(gp.getByRole("status", { name: "Please wait" })).toBeHidden();
    await samuel.chooseOutcome("Advice given");
    await expect(advice).toHaveValue("");
    const current = await samuel.page.request.get("/consultation/call", { params: { id: call.id } });
    const seen = [gp.locator("body"), samuel.page.locator("body")].map((body) => body.innerText());
    // Three texts are checked: the server's case and both screens. Each must name the call's
    // patient first, since an empty or a wrong page would also be free of the others' words.
    for (const text of [await current.text(), ...(await Promise.all(seen))]) {
      expect(text).toMatch(/OKAFOR/i);
      expect(text).not.toMatch(OTHERS);
    }
  });

  await test.step("what was written and sent is where it belongs", async () => {
    // A call that goes on takes the screen again.
    await farEnd.do("end", { id: call.id });
    await gp.goto("/doctor#/consultations/drafts");
    await referrerPage.rows("Sam ROWNTREE").click();
    await expect(question).toHaveValue("Itching at night");
    // red.png, which was on its way, and green.png, which was in hand.
    await expect(files).toHaveCount(2);
    await samuel.page.goto(`/specialist#/cases/${WRITTEN_CASE}`);
    await expect(advice).toHaveValue("Watch and wait");
  });
});

test("a report gives way to a call, and its typed reply is there when it is read again", async ({ page }) => {
  const gp = new ReferrerPage(page);
  await signIn(page, "referrer");
  await gp.closeGreeting();
  const callBack = { type: "CALL", callback: "true", practiceId: "1", nhsNumber: "9000000041", specialityId: "1" };
  const created = await page.request.post("/consultation/create", { form: callBack });
  const { call } = (await created.json()) as { call: CaseRecord };
  const opened = page.waitForResponse("**/consultation/recentlyPatients?*");
  await page.reload();
  await opened;
  await gp.area("Inbox").click();
  await gp.rows("Margaret ELLISON").first().click();
  const report = gp.dialog.last();
  await report.getByRole("button", { name: "Add further clinical information or images in reply" }).click();
  await report.getByRole("textbox").fill("It has spread to both arms.");
  await new FarEnd(page.request, "Dermatology").do("take", { id: call.id });
  await expect(page.getByText("You are now in a live consultation")).toBeVisible();
  // The call closes the report without asking. The locator made above finds the dialog again once
  // the report is reopened.
  await expect(gp.dialog).toBeHidden();
  await gp.area("Inbox").click();
  await gp.rows("Margaret ELLISON").first().click();
  await report.getByRole("button", { name: "Add further clinical information or images in reply" }).click();
  await expect(report.getByRole("textbox")).toHaveValue("It has spread to both arms.");
});
