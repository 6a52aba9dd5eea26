/*
 * A GP invites a patient by text message, the patient answers on a page of their own, and the GP
 * opens what was sent. Both pages stay open throughout, and the GP's learns of the answers at the
 * end. It is one long test whose steps lean on each other: answers typed early are looked for
 * after going back, after a reload, before sending and at last among the GP's files.
 */
import { PatientPage } from "../pages/PatientPage";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

test("a patient sends pictures and answers from their phone, and the GP sees them", async ({ browser, baseURL }) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const { page, dialog } = gp;

  await test.step("the GP asks for them", async () => {
    await page.getByRole("button", { name: /Invite patient to send images/ }).click();
    await dialog.getByRole("textbox", { name: /NHS number/i }).fill("9434765919");
    await dialog.getByRole("button", { name: "Confirm" }).click();
    await dialog.getByRole("radio", { name: "Questionnaire" }).check();
    await dialog.getByRole("combobox", { name: "Questionnaire" }).selectOption("Your skin");
    const number = dialog.getByRole("textbox", { name: "Mobile phone number" });
    await number.fill("07700900555");
    await number.press("Enter");
    // Enter in the field must not send the invitation; only "Invite" does. The second argument is
    // printed if the check fails.
    await expect(dialog, "a changed number is looked at before anything goes to it").toBeVisible();
    await dialog.getByRole("button", { name: "Invite" }).click();
    await expect(page.getByText("Invitation sent!")).toBeVisible();
  });

  // The number has to be the one typed into the dialog, since the invitation went there.
  const patient = await PatientPage.open(browser, page, "07700900555");

  await test.step("a wrong date of birth shows nothing", async () => {
    await expect(patient.heading).toHaveText("What is your date of birth?");
    await patient.enterDateOfBirth("01/01/1990");
    await expect(patient.notice).toContainText("This is not the date of birth that we have.");
    // The questionnaire is called "Your skin", so even its name would give something away. The
    // notice is awaited first, because a check for missing text passes at once on a page that has
    // not answered yet.
    await expect(patient.page.locator("body")).not.toContainText("skin");
    await patient.enterDateOfBirth("12/04/1951");
  });

  await test.step("questions that don't concern the patient are left out", async () => {
    await patient.page.getByRole("textbox", { name: /What has changed/ }).fill("A red, scaling patch.");
    await patient.press("Continue");
    await patient.page.getByRole("radio", { name: "No" }).check();
    await patient.press("Continue");
    // The request for a picture must follow directly on the answer "No"; a further question in
    // between would fail this.
    await expect(patient.page.getByText("Please add a picture of the place")).toBeVisible();
  });

  await test.step("the phone's Back leads to the question before, and keeps the answers", async () => {
    await patient.page.goBack();
    await expect(patient.page.getByRole("radio", { name: "No" })).toBeChecked();
    await patient.press("Continue");
  });

  // Adds one picture for each name and waits until every name is listed. The names differ, but the
  // content is the same.
  const addPictures = async (...names: string[]): Promise<void> => {
    // The wait starts before the press and is awaited only later, otherwise the event could pass
    // before anybody listens.
    const chooser = patient.page.waitForEvent("filechooser");
    await patient.press("Take or choose pictures");
    // A screenshot is a real PNG, so the test needs no picture file of its own.
    const buffer = await patient.page.screenshot();
    await (await chooser).setFiles(names.map((name) => ({ name, mimeType: "image/png", buffer })));
    for (const name of names) await expect(patient.page.getByText(name)).toBeVisible();
  };

  await test.step("when the phone loads the page again, the answers wait for the date of birth", async () => {
    await addPictures("elbow.png");
    // The page may ask before it lets itself be reloaded, and the reload would then hang on the
    // answer, so the handler must be in place beforehand. It serves for one dialog only.
    patient.page.once("dialog", (question) => question.accept());
    await patient.page.reload();
    await expect(patient.heading).toHaveText("What is your date of birth?");
    // The word comes from the typed answer, which must stay hidden until the date of birth is
    // given again.
    await expect(patient.page.locator("body")).not.toContainText("scaling");
    await patient.enterDateOfBirth("12/04/1951");
    await expect(patient.page.getByRole("textbox", { name: /What has changed/ })).toHaveValue("A red, scaling patch.");
    await patient.press("Continue");
    await expect(patient.page.getByRole("radio", { name: "No" })).toBeChecked();
    await patient.press("Continue");
    // The text and the choice outlive the reload, but the pictures do not, and the patient is told
    // so.
    await expect(patient.page.getByText("Please add them again.")).toBeVisible();
  });

  await test.step("whoever has chosen too many pictures reads why they can't go on, with each try", async () => {
    // Eight names, from "elbow 0.png" to "elbow 7.png"; the loop below uses the last two, 6 and 7.
    const names = Array.from({ length: 8 }, (_, index) => `elbow ${index}.png`);
    await addPictures(...names);
    const removeButton = (name: string) => patient.page.getByRole("button", { name: `Remove ${name}` });
    // Two rounds, because the second press meets a notice that is already on the page and must
    // bring it into view all the same.
    for (const name of names.slice(-2)) {
      await removeButton(name).scrollIntoViewIfNeeded();
      // Scrolling to a picture far down moves the notice out of sight. Without this check the one
      // after the press could pass though nothing had moved.
      await expect(patient.notice).not.toBeInViewport();
      await patient.press("Continue");
      await expect(patient.notice).toBeInViewport();
    }
    // All eight go, so that the next step starts with no pictures and sends a single one.
    for (const name of names) await removeButton(name).click();
  });

  await test.step("everything is sent at once", async () => {
    await addPictures("elbow.png");
    await expect(patient.page.getByText("Please add them again.")).toBeHidden();
    await patient.press("Continue");
    await expect(patient.heading).toHaveText("Check before you send");
    await expect(patient.page.getByText("A red, scaling patch.")).toBeVisible();
    await patient.press("Send");
    await expect(patient.heading).toHaveText("Thank you, it is sent");
    await expect(patient.page.getByText("within two working days")).toBeVisible();
    // The storage is read inside the patient's page and made into one string, so the answer is
    // found under whatever key it might be kept.
    const kept = await patient.page.evaluate(() => JSON.stringify(sessionStorage));
    expect(kept, "for whoever has the phone next").not.toContain("scaling");
  });

  await test.step("the GP is told, and finds pictures and answers among the files", async () => {
    await page.getByText("Image(s) uploaded by patient.").click();
    await expect(page).toHaveURL(/#\/documents$/);
    const files = page.getByRole("main");
    // Had any of the eight removed pictures been sent as well, there would be more than two.
    await expect(files).toContainText("Found 2 items");
    // More than one button can match, and a click on several matches is an error, hence first().
    await files
      .getByRole("button", { name: /^Open Margaret Ellison/ })
      .first()
      .click();
    await dialog.getByRole("button", { name: "View questionnaire" }).click();
    // The questionnaire opens over the file's dialog, so the last one is read.
    await expect(dialog.last()).toContainText("A red, scaling patch.");
  });
});
