/*
 * Three browser tests drive a GP's pages through ReferrerPage: one sends a text message and a
 * letter and then looks for both, one tries to leave a letter unsent, and one lets a call come in
 * during the writing. The last two reach the letter by the same route: sign in, close the
 * greeting, open Patients, press "Letter" in the patient's row and confirm. The steps of the first
 * test build on one another, since the list is searched for what the earlier steps sent.
 */
import type { UserRecord } from "../../src/js/common/records/people/UserRecord";
import { answerCallBack } from "../otherCall";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

/**
 * The line break has to survive in the text field, where toHaveValue compares the string as it is.
 * getByText folds white space, so the check in the sent letter passes however the break is laid
 * out.
 */
const LETTER = "The tablets suit you.\nPlease carry on with them.";
const MESSAGE = "Please ring us about your blood test.";

test("a GP writes a letter and a text message, and finds both again", async ({ page }) => {
  const gp = new ReferrerPage(page);
  const { dialog } = gp;
  // A question opens over the dialog that caused it, so last() picks the button that comes latest
  // in the document. Without exact, a name would also match as part of a longer one.
  const press = (name: string) => dialog.getByRole("button", { name, exact: true }).last().click();
  // A locator looks nothing up until it is used, and then searches anew. So this one serves the
  // dialog of the text message and later that of the letter.
  const to = dialog.getByRole("combobox", { name: "To:" });
  await signIn(page, "referrer");
  await gp.closeGreeting();

  await test.step("a text message, from the start page", async () => {
    await page.getByRole("button", { name: "Send SMS to patient" }).click();
    await dialog.getByRole("textbox", { name: /NHS number/i }).fill("9434765919");
    await press("Confirm");
    await to.fill("07700900556");
    await dialog.getByRole("textbox", { name: "Text message" }).fill(MESSAGE);
    await press("Send");
    // The number was typed as 07700900556 and is shown in groups. Waiting for it in the last
    // dialog makes sure that "Yes" answers this question.
    await expect(dialog.last()).toContainText("07700 900 556");
    await press("Yes");
    await expect(page.getByText("Text message was sent successfully")).toBeVisible();
  });

  await test.step("a letter to the patient's practice, from the list of patients", async () => {
    await gp.area("Patients").click();
    await gp.rows("George WHITLOCK").getByRole("button", { name: "Letter" }).click();
    await press("Confirm");
    await dialog.getByRole("radio", { name: "GP Practice" }).click();
    // The check is repeated until the field holds an address with "Surgery" in it, so the name is
    // typed only after the practice's address has arrived.
    await expect(dialog.getByRole("textbox", { name: "Address:" })).toHaveValue(/Surgery/);
    await dialog.getByRole("textbox", { name: "Name:" }).fill("Dr Lowe");
    await dialog.getByRole("textbox", { name: "Text of the letter" }).fill(LETTER);
    await to.fill("lowe@nhs.test");
    await to.press("Enter");
    await press("Send");
    await press("Yes");
    await expect(page.getByText("Letter was sent successfully")).toBeVisible();
  });

  await test.step("both are in the list", async () => {
    await gp.area("Correspondence").click();
    // In the list the number is expected without the spaces that the question before sending puts
    // in.
    await expect(gp.rows(MESSAGE)).toContainText("07700900556");
    await gp.rows("lowe@nhs.test").click();
    // The salutation is no part of LETTER. Its name is the one typed into "Name:", so this shows
    // that the field reached the letter.
    await expect(dialog).toContainText("Dear Dr Lowe,");
    await expect(dialog.getByText(LETTER)).toBeVisible();
  });
});

test("a letter that was not sent is left only by who agrees to lose it", async ({ page }) => {
  const gp = new ReferrerPage(page);
  const text = gp.dialog.getByRole("textbox", { name: "Text of the letter" });
  const answer = async (name: string) => {
    // The letter's own dialog is still open under the question, hence last(). Waiting for the text
    // first keeps the click from landing in the letter's dialog.
    await expect(gp.dialog.last()).toContainText("Your letter has not been sent.");
    await gp.dialog.last().getByRole("button", { name }).click();
  };
  await signIn(page, "referrer");
  await gp.closeGreeting();
  await gp.area("Drafts").click();
  await gp.area("Patients").click();
  await gp.rows("George WHITLOCK").getByRole("button", { name: "Letter" }).click();
  await gp.dialog.getByRole("button", { name: "Confirm" }).click();
  await text.fill(LETTER);
  // Taken while the letter is open: after "Stay" the page must be at this address, after "Leave"
  // at another.
  const address = page.url();

  await test.step("by its own button", async () => {
    await gp.dialog.getByRole("button", { name: "Back" }).click();
    await answer("Stay");
    await expect(text).toHaveValue(LETTER);
  });

  await test.step("by the browser's, whose address comes back", async () => {
    await page.goBack();
    await answer("Stay");
    await expect(page).toHaveURL(address);
    await expect(text).toHaveValue(LETTER);
    await page.goBack();
    await answer("Leave");
    // A count of zero means that the question and the letter beneath it are both gone.
    await expect(gp.dialog).toHaveCount(0);
    await expect(page).not.toHaveURL(address);
  });
});

test("a call that comes while a letter is written is told of, and waits behind it", async ({ page }) => {
  const gp = new ReferrerPage(page);
  const text = gp.dialog.getByRole("textbox", { name: "Text of the letter" });
  const toCall = gp.dialog.getByRole("button", { name: "Go to the call" });
  await signIn(page, "referrer");
  await gp.closeGreeting();
  await gp.area("Patients").click();
  await gp.rows("George WHITLOCK").getByRole("button", { name: "Letter" }).click();
  await gp.dialog.getByRole("button", { name: "Confirm" }).click();
  await text.fill(LETTER);

  // page.request shares its cookies with the page, so the answer is about the GP who is signed in
  // there, and the call goes to their current practice.
  const user = (await (await page.request.get("/user/current")).json()) as UserRecord;
  await answerCallBack(page.request, String(user.currentPracticeId));
  // The click waits for the button to appear, so the call needs no wait of its own. After "Stay"
  // the button must still be there for the second try.
  await toCall.click();
  await gp.dialog.last().getByRole("button", { name: "Stay" }).click();
  await expect(text).toHaveValue(LETTER);
  await toCall.click();
  await gp.dialog.last().getByRole("button", { name: "Leave" }).click();
  await expect(gp.dialog).toHaveCount(0);
  await expect(page.getByText("You are now in a live consultation with specialist below.")).toBeVisible();
});
