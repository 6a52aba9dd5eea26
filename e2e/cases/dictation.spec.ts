/*
 * Dictates into the referrer's question and the specialist's advice, and checks what ends up in
 * the field and in the request. Half-understood words stand in the field with a small first letter
 * until their sentence is completed, so the patterns tell the two states apart by case and full
 * stop. The tests send in the middle of a sentence, over a delayed socket, and from a page where
 * nobody has pressed a key for a while. Each request is waited for before the press that sets it
 * off.
 */
import { FAKE_CAMERA } from "../calls/cameras";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

// With it comes a microphone.
test.use(FAKE_CAMERA);

/** Whole sentences: what is only half understood begins with a small letter. */
const SENTENCES = "(?: [A-Z][^.\\u200B]+\\.)+";

test("a referral and its answer are dictated, and sent in the middle of a sentence without losing its end", async ({
  browser,
  baseURL,
}) => {
  const page = await openBrowser(browser, baseURL, "registrar");
  const wizard = new WizardPage(page);
  const question = page.getByRole("textbox", { name: "Your question" });
  const microphone = page.getByRole("button", { name: "Transcribe text from speech" }).first();
  // A second tab of the same session with the same kind of field open. It stays empty if dictated
  // words go just to the tab whose microphone was pressed.
  const otherPage = await page.context().newPage();
  const otherField = otherPage.getByRole("textbox", { name: "Your question" });

  await test.step("the GP types a few words and dictates the others, beside another case", async () => {
    await otherPage.goto("/");
    await new WizardPage(otherPage).choose("Rashes and eczema", "dEvedude");
    await otherField.click();
    await wizard.choose("Rashes and eczema", "dEvedude");
    await question.fill("Seen today.");
    await microphone.click();
    await expect(page.getByText("Remaining time: 1:")).toBeVisible();
    // The pattern ends in a small letter on purpose: one sentence is complete, and the next is
    // still being understood.
    await expect(question).toHaveValue(/^Seen today\. The patient has had chest pain on exertion since May\. the pain/);
  });

  await test.step("after the end of the dictation the GP types on while its last sentence is completed", async () => {
    await microphone.click();
    await expect(question).toBeEditable();
    await question.press("Control+End");
    // 27 characters at 60 ms each take about 1.6 seconds, which leaves time for the completed
    // sentence to arrive between two keys. It must then be put in before the typed words without
    // breaking them up.
    await question.pressSequentially(" Thank you for your advice.", { delay: 60 });
    // A fragment that was left uncompleted begins with a small letter or lacks its full stop, and
    // a zero-width space is excluded as well, so any of these makes the match fail.
    await expect(question).toHaveValue(new RegExp(`^Seen today\\.${SENTENCES} Thank you for your advice\\.$`));
    await expect(otherField).toHaveValue("");
  });

  await test.step("the GP sends the case while dictating", async () => {
    await microphone.click();
    // The small letter after the typed sentence shows that a new one is under way. Sending before
    // that would not test an unfinished sentence.
    await expect(question).toHaveValue(/ Thank you for your advice\. [a-z]/);
    await wizard.button("Send").click();
  });

  await test.step("the specialist reads whole sentences, and dictates the answer in the same way", async () => {
    const notice = page.getByText(/The dEvedude case \(ID: \d+\) has been sent\./);
    // The name in the notice has no digits, so the first run of digits is the ID: from (ID: 1067)
    // it takes 1067.
    const [id = ""] = /\d+/.exec((await notice.textContent()) ?? "") ?? [];
    const specialist = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
    await specialist.page.getByRole("button", { name: "Latest case" }).click();
    await specialist.start(id).click();
    const asked = specialist.openCase.getByText(/^Seen today\./);
    // Anchored at both ends, so no half sentence may follow the last full stop. The typed thanks
    // count as one of the sentences.
    await expect(asked).toHaveText(new RegExp(`^Seen today\\.${SENTENCES}$`));

    await specialist.chooseOutcome("Advice given");
    const advice = specialist.openCase.getByRole("textbox", { name: "Advice" });
    await specialist.openCase.getByRole("button", { name: "Transcribe text from speech" }).first().click();
    await expect(advice).toHaveValue(/^the patient/);
    const report = specialist.page.waitForRequest("**/consultation/summary");
    await specialist.openCase.getByRole("button", { name: "Send response" }).click();
    // Decoding leaves the plus signs that stand for spaces in a form body, hence the dots between
    // the words. The part without an ampersand keeps the match inside one field. When Send was
    // pressed the field began with a small letter; the body has the finished sentence.
    expect(decodeURIComponent((await report).postData() ?? "")).toMatch(/The.patient.has.had[^&]+since.May\./);
  });
});

test("on a slow line a case waits for the words that still come, and later ones don't land in the next patient's", async ({
  browser,
  baseURL,
}) => {
  const page = await (await browser.newContext({ baseURL })).newPage();
  // Set up before signing in, because a socket that is already open would not be routed. Just the
  // direction from server to page is handled here; what the page sends is still passed on by
  // Playwright itself.
  await page.routeWebSocket("**/stomp/**", (socket) => {
    const server = socket.connectToServer();
    server.onMessage((message) => {
      const isHeard = String(message).includes("transcribe");
      // Messages about the transcription come 5 seconds late, and the others go on at once and may
      // overtake them. The page therefore has to cope with words that arrive after it was told to
      // send.
      setTimeout(() => socket.send(message), isHeard ? 5000 : 0);
    });
  });
  await signIn(page, "registrar");
  const wizard = new WizardPage(page);
  const question = page.getByRole("textbox", { name: "Your question" });
  const microphone = page.getByRole("button", { name: "Transcribe text from speech" }).first();
  await wizard.choose("Rashes and eczema", "dEvedude");
  await question.fill("Seen today.");
  await microphone.click();
  await expect(question).toHaveValue(/^Seen today\. [a-z]/i);
  const sent = page.waitForRequest("**/consultation/submitDraft");
  await wizard.send();
  // Two finished sentences must follow the typed one, though the field may have held no more than
  // the first letters when Send was pressed.
  expect(decodeURIComponent((await sent).postData() ?? "")).toMatch(/Seen.today\.(?:.[A-Z][^.]+\.){2}/);

  await wizard.choose("Rashes and eczema", "dEvedude");
  await question.fill("Seen again.");
  await microphone.click();
  // The countdown is awaited here instead of words, which are still held back by the 5 seconds.
  // They can then arrive when the next patient's case is already open.
  await expect(page.getByText("Remaining time: 1:57")).toBeVisible();
  await wizard.send();
  await wizard.findPatient("9434765870");
  await wizard.chooseContact("Rashes and eczema", "dEvedude");
  await question.click();
  // The notice has to come first. An empty field before it would prove nothing, as the late words
  // might still be on their way.
  await expect(page.getByText("came too late for your text about Margaret ELLISON:")).toBeVisible();
  await expect(question).toHaveValue("");
});

test("what is dictated at another computer is asked about at this one, before the text that was left open is sent", async ({
  browser,
  baseURL,
}) => {
  const left = await openBrowser(browser, baseURL, "registrar");
  const used = await openBrowser(browser, baseURL, "registrar");
  const question = left.getByRole("textbox", { name: "Your question" });
  await new WizardPage(left).choose("Rashes and eczema", "dEvedude");
  await question.fill("Seen today.");
  await left.evaluate(() => {
    // The page's clock jumps 16 seconds ahead and then stands still. Time measured since the last
    // press comes out as at least 16 seconds, without the test having to wait that long.
    const withoutPress = performance.now() + 16_000;
    performance.now = () => withoutPress;
  });

  await new WizardPage(used).choose("Rashes and eczema", "dEvedude");
  await used.getByRole("button", { name: "Transcribe text from speech" }).first().click();
  await expect(left.getByText("Does it belong here?")).toContainText("chest pain");
  // The words are offered in a question beside the field, and the text itself is not touched until
  // somebody answers.
  await expect(question).toHaveValue("Seen today.");
  const sent = left.waitForRequest("**/consultation/submitDraft");
  // Send is pressed while the question is still open. The request goes out with the dictated words
  // after Insert, so the answer decides what is in it.
  await new WizardPage(left).button("Send").click();
  await left.getByRole("button", { name: "Insert" }).click();
  expect(decodeURIComponent((await sent).postData() ?? "")).toMatch(/Seen.today\..[^}]*chest.pain/);
});
