/*
 * Covers what referrers do with their cases after sending them: reading, downloading and answering
 * a report, adding a comment that a specialist asked for, and printing or taking back a request
 * that still waits. Where the page alone cannot prove the result, the test looks elsewhere: in a
 * specialist's own session, in the downloaded file's name or in the pages of a PDF. The counts
 * beside the inbox and the drafts rest on the data with which a run starts.
 */
import type { CaseRecord } from "../../src/js/common/records/cases/CaseRecord";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { openSession, signIn } from "../signIn";

test("a report is read, kept, commented and asked about, and its case is back with the service", async ({
  page,
  request,
}) => {
  const referrerPage = new ReferrerPage(page);
  const dialog = referrerPage.dialog.last();
  const inbox = referrerPage.area("Inbox");
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await expect(inbox).toHaveAccessibleName("Inbox 5");
  await inbox.click();

  await test.step("it counts as read once it is open", async () => {
    await referrerPage.rows("Margaret ELLISON").click();
    await expect(dialog).toContainText("This fits discoid eczema.");
    await expect(inbox).toHaveAccessibleName("Inbox 4");
  });

  await test.step("it is downloaded with its attachments", async () => {
    await dialog.getByRole("button", { name: "Download case report and attachments" }).click();
    await dialog.getByRole("button", { name: "Yes" }).click();
    await expect(page.getByText("Checking files for virus...")).toBeVisible();
    const link = page.getByRole("button", { name: "Click here" });
    // The files are checked first, so the link gets more time than other assertions.
    await expect(link).toBeVisible({ timeout: 30_000 });
    // The window that the browser opens for it is gone at once.
    const [download] = await Promise.all([page.waitForEvent("download"), link.click()]);
    expect(download.suggestedFilename()).toMatch(/^Case \d+\.zip$/);
  });

  await test.step("a further question goes out with the whole exchange in view", async () => {
    await dialog.getByRole("button", { name: "Add further clinical information or images in reply" }).click();
    await expect(dialog.getByRole("listitem").last()).toContainText("Outcome: Advice given");
    await dialog.getByRole("textbox").fill("It has spread to both arms.");
    await dialog.getByRole("button", { name: "Send" }).click();
    await expect(dialog).toBeHidden();
    await expect(referrerPage.rows("Margaret ELLISON").first()).toContainText("Awaiting specialist");
    // The request fixture keeps cookies of its own, apart from the page's, so the referrer stays
    // signed in while this session asks as a specialist.
    await openSession(request, "specialist");
    const sharedInbox = await request.get("/consultation?appId=specialist&unclaimed=true&max=50");
    const { cases } = (await sharedInbox.json()) as { cases: CaseRecord[] };
    // A case with no request or no question adds nothing, and the others add all of theirs: cases
    // with two, none and one give a list of three.
    const questions = cases.flatMap((each) => each.request?.question ?? []);
    expect(questions.map(({ question }) => question)).toContain("It has spread to both arms.");
  });

  await test.step("what a specialist wants to know is added to the case", async () => {
    await inbox.click();
    const comment = referrerPage.rows("Daniel MARSH").getByTitle("Click to attach files or comment to case");
    await comment.click();
    await expect(dialog).toContainText("to reach the specialists, please reply to the report");
    await dialog.getByRole("textbox", { name: "Clinical Information" }).fill("No growth after three weeks.");
    // The first digits in the dialog are taken as the case's number, so "Case 1067" would give
    // "1067". The text is read only once, which is why the assertion on the dialog's text has to
    // come before.
    const [id] = /\d+/.exec(await dialog.innerText()) ?? [];
    const elsewhere = { form: { comment: "Allergic to latex." } };
    // Sent past the open dialog, as if from another window. The server now has a comment that the
    // dialog does not know, and that is what makes Done ask below.
    await expect(await page.request.post(`/consultation/attachCommentToCase/${id}`, elsewhere)).toBeOK();
    await dialog.getByRole("button", { name: "Remove Skin scrapings.pdf" }).click();
    await dialog.getByRole("button", { name: "Yes" }).click();
    await expect(dialog).not.toContainText("Skin scrapings.pdf");
    await dialog.getByRole("button", { name: "Done" }).click();
    // Done must not overwrite the other comment unasked: it shows it and leaves the choice.
    await expect(dialog).toContainText("Allergic to latex.");
    await dialog.getByRole("button", { name: "Save mine" }).click();
    await expect(dialog).toBeHidden();
    // A row that comes anew under a resting mouse takes no click.
    await page.mouse.move(0, 0);
    await comment.click();
    // The dialog is opened anew, so this shows the comment that was kept and not what was left in
    // the field.
    await expect(dialog.getByRole("textbox")).toHaveValue("No growth after three weeks.");
  });
});

test("a request that waits for its answer is printed at full length, and taken back by its patient's name", async ({
  page,
}) => {
  const referrerPage = new ReferrerPage(page);
  const dialog = referrerPage.dialog.last();
  await signIn(page, "registrar");
  await referrerPage.area("Awaiting response").click();
  await referrerPage.rows("Sam ROWNTREE").click();

  await test.step("on paper there is the request alone", async () => {
    // The real print() leaves nothing that a test could see, so a mark on the body takes its
    // place. It has to be replaced before the button is pressed.
    await page.evaluate(() => {
      window.print = () => document.body.setAttribute("data-printed", "");
    });
    await dialog.getByRole("button", { name: "Print a copy" }).click();
    await expect(page.locator("body[data-printed]")).toBeVisible();
    // With print() replaced, nothing else switches the page to its printed look.
    await page.emulateMedia({ media: "print" });
    await expect(dialog.getByText("Rosacea that has come back under metronidazole gel.")).toBeVisible();
    await expect(page.getByRole("banner")).toBeHidden();
    await expect(dialog.getByRole("button", { name: "Print a copy" })).toBeHidden();
    // Measured in the printed look: the sheet is made just long enough for the table's end, so
    // 812.3 becomes 813. Whatever still took up room below it would need a second sheet.
    const end = await dialog.getByRole("table").evaluate((answers) => answers.getBoundingClientRect().bottom);
    const sheets = await page.pdf({ width: page.viewportSize()?.width, height: Math.ceil(end) });
    // latin1 turns each byte into one character, so the PDF can be searched as text for its page
    // count. The digits are taken whole, so 12 pages do not pass for 1.
    expect(sheets.toString("latin1").match(/\/Count \d+/)?.[0], "no empty sheet follows").toBe("/Count 1");
    // Back to the screen's look, in which the buttons that the next step needs are visible again.
    await page.emulateMedia({ media: null });
  });

  await test.step("a wrong name takes nothing back", async () => {
    await dialog.getByRole("button", { name: "Retract case" }).click();
    await dialog.getByRole("textbox").fill("Sam");
    await dialog.getByRole("button", { name: "Done" }).click();
    await expect(dialog).toContainText("Your input does not match the name of the patient.");
    // Yes leads back to the field for another try.
    await dialog.getByRole("button", { name: "Yes" }).click();
    // Blanks around the name and small letters do not count as a mismatch, whereas the first name
    // alone did.
    await dialog.getByRole("textbox").fill(" sam rowntree ");
    await dialog.getByRole("button", { name: "Done" }).click();
    await expect(dialog).toContainText("has been saved to drafts.");
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(referrerPage.area("Drafts")).toHaveAccessibleName("Drafts 1");
  });
});
