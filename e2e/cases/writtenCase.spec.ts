/*
 * Follows a referrer's written case from the form to the shared inbox, and checks that no typed
 * text is lost when the page is left, a call comes in or the server fails. `WizardPage` leads
 * through the form and `ReferrerPage` through the lists. Failures are made by routing single save
 * or submit requests, while the others go to the server. Three of the five tests take up the "Sam
 * ROWNTREE" draft of the account "locum", so it has to be there when each of them begins.
 */
import type { Route } from "@playwright/test";
import type { CaseRecord } from "../../src/js/common/records/cases/CaseRecord";
import { dropPictures } from "../files/dropPictures";
import { ReferrerPage } from "../pages/ReferrerPage";
import { SignInPage } from "../pages/SignInPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openSession, signIn } from "../signIn";

test("a written case is left, taken up again and sent", async ({ page, request }) => {
  const referrerPage = new ReferrerPage(page);
  const wizard = new WizardPage(page);
  const question = page.getByRole("textbox", { name: "Your question" });
  // Attached pictures are counted by their remove buttons, one for each file whose name ends in
  // "png".
  const pictures = wizard.button(/^Remove .*png$/);
  await signIn(page, "registrar");

  await test.step("a patient, a service and the form", async () => {
    await wizard.findPatient("9434765919");
    await wizard.chooseService("Northmoor General Hospital", "Rashes and eczema");
    await wizard.chooseOption("dEvedude");
  });

  await test.step("two pictures are attached", async () => {
    await dropPictures(wizard.button("Upload new file"), ["red", "green"]);
    await wizard.dialog.getByRole("button", { name: "Upload", exact: true }).click();
    await wizard.dialog.getByRole("button", { name: "Confirm" }).click();
    await expect(pictures).toHaveCount(2);
    await expect(wizard.dialog).toBeHidden();
  });

  await test.step("it is saved as it is typed, with an earlier case", async () => {
    await question.fill("Itching at night");
    await wizard.button("Attach Previous Cases").click();
    const earlierCase = page.getByRole("row").getByRole("checkbox").first();
    await earlierCase.click();
    // Only what the server has taken is ticked.
    await expect(earlierCase).toBeChecked();
    // The page goes before the wait after the last letter is over.
    await question.press("End");
    await question.pressSequentially(" since May");
    // If only the part after the # differs, `goto` doesn't load the page anew. The reload makes
    // sure of it, so the draft can't be filled from what the page still had in memory.
    await page.goto("/doctor#/consultations/drafts");
    await page.reload();
  });

  await test.step("the draft holds every letter", async () => {
    await referrerPage.rows("Margaret ELLISON").click();
    await expect(question).toHaveValue("Itching at night since May");
    await expect(pictures).toHaveCount(2);
  });

  await test.step("one picture is withheld", async () => {
    // `press` sends the key without checking that nothing covers the box, so the test itself waits
    // until the page is no longer busy.
    await expect(page.getByRole("status", { name: "Please wait" })).toBeHidden();
    await page.getByRole("checkbox", { name: "green.png" }).press("Space");
    await expect(page.getByRole("checkbox", { name: "green.png" })).not.toBeChecked();
  });

  await test.step("it is sent into the service's shared inbox", async () => {
    await wizard.button("Send").click();
    await expect(page.getByText(/The dEvedude case \(ID: \d+\) has been sent\./)).toBeVisible();
    await referrerPage.area("Awaiting response").click();
    await expect(referrerPage.rows("Margaret ELLISON")).toBeVisible();

    // `request` keeps cookies of its own, so the specialist's session doesn't replace the
    // referrer's in the page.
    await openSession(request, "specialist");
    const sharedInbox = await request.get("/consultation?appId=specialist&unclaimed=true&max=50");
    const { cases } = (await sharedInbox.json()) as { cases: CaseRecord[] };
    // The record has "Margaret Ellison" where the referrer's list is searched for "Margaret
    // ELLISON", and this comparison minds the case of letters.
    const sent = cases.find((each) => each.doctorName === "Callum Reid" && each.patientName === "Margaret Ellison");
    expect(sent?.request?.fieldValues?.[0]?.value).toBe("Itching at night since May");
    expect(sent?.sharedCaseIds).toHaveLength(1);
    // Two pictures were attached and green.png was unticked, so red.png alone may reach the
    // specialists.
    expect(sent?.folder?.files?.map(({ name }) => name)).toEqual(["red.png"]);
  });

  await test.step("its referrer reads which picture the specialists don't see", async () => {
    await referrerPage.rows("Margaret ELLISON").click();
    await referrerPage.dialog.getByRole("button", { name: "Page 2" }).click();
    // With more than one match the expectation would fail, so this also says that no other picture
    // is marked.
    await expect(referrerPage.dialog.getByRole("listitem").filter({ hasText: "Not shared" })).toHaveText(/green\.png/);
  });
});

test("no letter is lost while the server is busy and a call-back is answered", async ({ page, request }) => {
  const referrerPage = new ReferrerPage(page);
  const wizard = new WizardPage(page);
  const question = page.getByRole("textbox", { name: "Your question" });
  const callBack = { type: "CALL", callback: "true", practiceId: "1", nhsNumber: "9000000041", specialityId: "1" };
  await signIn(page, "locum");
  // Created with the cookies of the page, so the call-back belongs to the account that is signed
  // in there.
  const created = await page.request.post("/consultation/create", { form: callBack });
  const callBackId = ((await created.json()) as { call: CaseRecord }).call.id;
  // Asked for once the waiting call-back is known, which takes the screen.
  const opened = page.waitForResponse("**/consultation/recentlyPatients?*");
  await page.reload();
  await opened;

  await test.step("a draft is taken up while the call-back waits", async () => {
    await referrerPage.area("Drafts").click();
    await referrerPage.rows("Sam ROWNTREE").click();
    // `times: 1` refuses the first save only; the next one reaches the server.
    await page.route("**/consultation/saveDraft", (route) => route.fulfill({ status: 409 }), { times: 1 });
    // The wait begins before the typing that sets off the save, because an answer that came
    // earlier would be missed.
    const refused = page.waitForResponse("**/consultation/saveDraft");
    await question.fill("Cracked heels that bleed");
    expect((await refused).status()).toBe(409);
    // The refusal must not put the old text back into the field.
    await expect(question).toHaveValue("Cracked heels that bleed");
  });

  await test.step("the answered call-back takes the screen, and the form is saved first", async () => {
    // Listening starts before the typing, so the save is caught whether the typing or the call
    // sets it off. As the first save was refused, this one has to bring over the earlier text as
    // well.
    const saved = page.waitForResponse("**/consultation/saveDraft");
    await question.press("End");
    await question.pressSequentially(" at night");
    // Follows the last letter at once, so that the call may come in before the letters are saved.
    await expect(await request.post("/demo/call", { form: { step: "take", id: callBackId } })).toBeOK();
    expect((await saved).ok()).toBe(true);
    await expect(question).toBeHidden();
  });

  await test.step("the draft is complete", async () => {
    await page.goto("/doctor#/consultations/drafts");
    await referrerPage.rows("Sam ROWNTREE").click();
    await expect(question).toHaveValue("Cracked heels that bleed at night");
    await expect(wizard.button("Send")).toBeEnabled();
  });
});

test("a case that was sent without an answer counts as sent", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "locum");
  await referrerPage.area("Drafts").click();
  await referrerPage.rows("Sam ROWNTREE").click();
  await page.getByRole("textbox", { name: "Your question" }).fill("Cracked heels that bleed");
  // `fetch` passes the request on and waits for the answer, and `abort` then shows the page a
  // broken connection. The server has the case, but the page is not told so.
  const loseAnswer = async (route: Route): Promise<void> => {
    await route.fetch();
    await route.abort();
  };
  // Only the first submission loses its answer. Whatever the page asks or sends after it goes
  // through, and has to lead to the usual notice.
  await page.route("**/consultation/submitDraft", loseAnswer, { times: 1 });
  await new WizardPage(page).button("Send").click();
  await expect(page.getByText(/The dEvedude case \(ID: \d+\) has been sent\./)).toBeVisible();
});

test("a text that could not be saved is named before it is lost, and its writer can go all the same", async ({
  page,
}) => {
  const referrerPage = new ReferrerPage(page);
  const question = page.getByRole("textbox", { name: "Your question" });
  const { dialog } = referrerPage;
  await signIn(page, "locum");
  await referrerPage.area("Drafts").click();
  await referrerPage.rows("Sam ROWNTREE").click();
  // Without `times` each save from here on fails, so the text stays unsaved through both steps.
  await page.route("**/consultation/saveDraft", (route) => route.fulfill({ status: 500 }));
  await question.fill("Cracked heels that bleed");

  await test.step("who stays has the text still", async () => {
    await referrerPage.signOut();
    await expect(dialog).toContainText(/Your last changes to case \d+ could not be saved\./);
    await dialog.getByRole("button", { name: "Stay" }).click();
    await expect(dialog).toBeHidden();
    await expect(question).toHaveValue("Cracked heels that bleed");
  });

  await test.step("who leaves is signed out, and is asked nothing more", async () => {
    // Collects the browser's own dialogs, such as the question before a page is left. With a
    // listener in place each has to be answered, or the page would hang. The list has to stay
    // empty, because the application's dialog has already asked.
    const boxes: string[] = [];
    page.on("dialog", (box) => {
      boxes.push(box.type());
      void box.accept();
    });
    await referrerPage.signOut();
    await dialog.getByRole("button", { name: "Leave" }).click();
    await expect(new SignInPage(page).emailAddress).toBeVisible();
    expect(boxes).toEqual([]);
  });
});

test("a question that is longer than a sheet is printed in full, and is still being typed afterwards", async ({
  page,
}) => {
  const question = page.getByRole("textbox", { name: "Your question" });
  await signIn(page, "registrar");
  await new WizardPage(page).choose("Rashes and eczema", "dEvedude");
  // Counts sheets by printing to PDF and reading the first "/Count" entry, so "/Count 3" gives
  // "3". In latin1 each byte becomes one character, which lets the binary file be searched as
  // text.
  const sheets = async () => /\/Count (\d+)/.exec((await page.pdf({ format: "A4" })).toString("latin1"))?.[1];
  // Polled because the form may still be loading. The empty question has to fit on one sheet
  // before the long one is measured.
  await expect.poll(sheets).toBe("1");
  // Seventy lines are more than one A4 sheet holds.
  await question.fill("Itching at night\n".repeat(70));
  // A field that can't be divided would begin on a sheet of its own.
  expect(await sheets()).toBe("3");
  await expect(question).toBeFocused();
  // What is typed into a field doesn't count as text for this locator. A match would be a copy for
  // the printer that was left on the page.
  await expect(page.getByText("Itching at night")).toHaveCount(0);
});
