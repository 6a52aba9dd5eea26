/*
 * Dictates part of a referral with a fake microphone and follows the text to the specialist who
 * opens the case. `WizardPage` fills in the form and `SpecialistPage` reads the result. The text
 * is taken from the field just before sending, and the last step compares against exactly that.
 */
import { FAKE_CAMERA } from "./cameras";
import { SpecialistPage } from "./pages/SpecialistPage";
import { WizardPage } from "./pages/WizardPage";
import { expect, test } from "./road";
import { openBrowser } from "./signIn";

// With it comes a microphone.
test.use(FAKE_CAMERA);

test("a referral is dictated, and the specialist reads what stood there when it was sent", async ({
  browser,
  baseURL,
}) => {
  const page = await openBrowser(browser, baseURL, "registrar");
  const wizard = new WizardPage(page);
  const question = page.getByRole("textbox", { name: "Your question" });
  const microphone = page.getByRole("button", { name: "Transcribe text from speech" }).first();
  let dictated = "";

  await test.step("the GP types a few words and dictates the others", async () => {
    await wizard.choose("Rashes and eczema", "dEvedude");
    await question.fill("Seen today.");
    await microphone.click();
    await expect(page.getByText("Remaining time: 1:")).toBeVisible();
    // The dictated words have to follow the typed ones and leave them as they are.
    await expect(question).toHaveValue(/^Seen today\. The patient has had chest pain on exertion since May\./);
  });

  await test.step("after the end of the dictation the text is the GP's again, and sent", async () => {
    await microphone.click();
    // The field has to be open for typing again before the last words are added at its end.
    await expect(question).toBeEditable();
    await question.press("Control+End");
    await question.pressSequentially(" Thank you.");
    dictated = await question.inputValue();
    // No zero-width space (U+200B) may be left in the dictated part.
    expect(dictated).toMatch(/^Seen today\. The patient[^\u200B]+ Thank you\.$/);
    await wizard.button("Send").click();
  });

  await test.step("the specialist reads it", async () => {
    const notice = page.getByText(/The dEvedude case \(ID: \d+\) has been sent\./);
    // The case number is the first run of digits in the notice.
    const [id = ""] = /\d+/.exec((await notice.textContent()) ?? "") ?? [];
    const specialist = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
    await specialist.page.getByRole("button", { name: "Latest case" }).click();
    await specialist.start(id).click();
    await expect(specialist.openCase).toContainText(dictated);
  });
});
