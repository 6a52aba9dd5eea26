/*
 * Keeps the referrer's page open while a specialist answers and corrects a case through requests,
 * and checks that counters, lists and open dialogs follow without a reload. The case number from
 * the first answer is kept for the two corrections, and the counters tell whether a report counts
 * as read. Drafts matter as much: a half-typed address and a begun reply must survive a report
 * that arrives meanwhile.
 */
import { ReferrerPage } from "../pages/ReferrerPage";
import { SignInPage } from "../pages/SignInPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";
import { amendAsSpecialist, answerAsSpecialist } from "./answerAsSpecialist";

test("an answer reaches the referrer at once, and is rated at the next sign-in", async ({ page, request }) => {
  const referrerPage = new ReferrerPage(page);
  const inbox = referrerPage.area("Inbox");
  const awaitingResponse = referrerPage.area("Awaiting response");
  let id = "";

  await test.step("a case waits", async () => {
    await signIn(page, "registrar");
    // The counter is part of the accessible name, and the whole name is compared. "Awaiting
    // response 1" means one case, and the bare name means that no number is shown.
    await expect(awaitingResponse).toHaveAccessibleName("Awaiting response 1");
    await awaitingResponse.click();
    await expect(referrerPage.rows()).toContainText(["Awaiting specialist"]);
  });

  await test.step("the answer moves the counters and the list", async () => {
    id = await answerAsSpecialist(request, "Sam Rowntree", "Ivermectin cream once a day for three months.");
    await expect(inbox).toHaveAccessibleName("Inbox 1");
    await expect(awaitingResponse).toHaveAccessibleName("Awaiting response");
    await expect(page.getByText("No outstanding cases.")).toBeVisible();
  });

  await test.step("once the report is opened it counts as read", async () => {
    await inbox.click();
    await referrerPage.rows("Sam ROWNTREE").click();
    await expect(referrerPage.dialog).toContainText("Ivermectin cream once a day for three months.");
    await expect(inbox).toHaveAccessibleName("Inbox");
    await referrerPage.dialog.getByRole("button", { name: "Next page" }).click();
    await expect(referrerPage.dialog).toContainText("Rosacea that has come back under metronidazole gel.");
  });

  await test.step("whoever reads on while it is corrected is told", async () => {
    const { dialog } = referrerPage;
    // The e-mail form opens on top of the report, so the last dialog is the one being typed in.
    const address = dialog.last().getByRole("textbox");
    await dialog.getByRole("button", { name: "E-mail case report to a NHS mailbox." }).click();
    await address.fill("abbey-lane");
    await amendAsSpecialist(request, id, "Not while pregnant.");
    await expect(inbox).toHaveAccessibleName("Inbox 1");
    await address.pressSequentially("@nhs.net");
    await expect(address).toHaveValue("abbey-lane@nhs.net");
    await dialog.last().getByRole("button", { name: "Cancel" }).click();
    // The notice is looked for after the form is cancelled, and its "OK" brings up the corrected
    // report, which then counts as read.
    await expect(dialog.last()).toContainText(`A new report on case ${id} has arrived.`);
    await dialog.last().getByRole("button", { name: "OK" }).click();
    await expect(dialog).toContainText("Not while pregnant.");
    await expect(inbox).toHaveAccessibleName("Inbox");
  });

  await test.step("a reply waits until the report that came meanwhile is read", async () => {
    const { dialog } = referrerPage;
    const toReply = dialog.getByRole("button", { name: "Add further clinical information or images in reply" });
    await toReply.click();
    await dialog.getByRole("textbox").fill("It has come back");
    await amendAsSpecialist(request, id, "Stop the cream today.");
    await expect(inbox).toHaveAccessibleName("Inbox 1");
    // Even a double click must not send the reply or dismiss the notice. The counter still at 1
    // shows that the correction hasn't been taken as read.
    await dialog.getByRole("button", { name: "Send", exact: true }).dblclick();
    await expect(dialog.last()).toContainText("Please read it first");
    await expect(inbox).toHaveAccessibleName("Inbox 1");
    await dialog.last().getByRole("button", { name: "OK" }).click();
    await expect(dialog).toContainText("Stop the cream today.");
    await expect(inbox).toHaveAccessibleName("Inbox");
    await toReply.click();
    // The refused reply was kept and is offered again, so nothing has to be typed twice.
    await expect(dialog.getByRole("textbox")).toHaveValue("It has come back");
  });

  await test.step("a reply that was begun is lost only by who agrees", async () => {
    const { dialog } = referrerPage;
    // Escape would close the report together with the unsent reply, hence the question that
    // follows.
    await page.keyboard.press("Escape");
    await expect(dialog.last()).toContainText(/Your reply to case \d+ has not been sent\./);
    await dialog.last().getByRole("button", { name: "Leave" }).click();
    await expect(dialog).toBeHidden();
  });

  await test.step("after the next sign-in nothing is left to ask once it is rated", async () => {
    await referrerPage.signOut();
    await new SignInPage(page).enter("registrar");
    await expect(referrerPage.dialog).toContainText("Please rate each of the cases listed below");
    await referrerPage.dialog.getByRole("radio", { name: "4 stars" }).click();
    // The dialog goes away by itself after one rating, as this was the single case left to rate.
    await expect(referrerPage.dialog).toBeHidden();
  });
});
