/*
 * Takes one case through its deletion with three people signed in side by side: a GP who has it
 * listed, the practice's manager who asks for it to go, and an administrator who carries it out.
 * The request made in the practice's page is what the administrator later accepts, and the GP's
 * page stays open throughout to show the effect.
 */
import { PracticePage } from "../pages/PracticePage";
import { ReferrerPage } from "../pages/ReferrerPage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

const CASE = "1253";

test("a practice asks for a deletion, and an administrator takes the case from everybody's lists", async ({
  page,
  browser,
  baseURL,
}) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "granarypartner"));
  const practice = new PracticePage(await openBrowser(browser, baseURL, "granary"));
  const asked = practice.page.getByRole("row", { name: CASE });
  // Looked up anew at each use, so it stands in turn for the case, the form with the reason and
  // the confirmation, whichever is on top.
  const dialog = page.getByRole("dialog").last();

  await test.step("a GP has it in the inbox", async () => {
    await gp.closeGreeting();
    await gp.area("Inbox").click();
    // The row must be seen here first, or its absence at the end would prove nothing.
    await expect(gp.rows("Hamish RENNIE")).toBeVisible();
  });

  await test.step("the practice's manager wants it to go", async () => {
    await practice.tab("Delete request").click();
    await practice.page.getByRole("button", { name: "Request delete case" }).click();
    await practice.dialog.getByRole("textbox", { name: "Case ID" }).fill(CASE);
    await practice.dialog.getByRole("textbox", { name: "Patient name" }).fill("Hamish Rennie");
    await practice.dialog.getByRole("textbox", { name: "Patient date of birth" }).fill("14/07/1979");
    await practice.dialog.getByRole("textbox", { name: "Reason for deletion" }).fill("Sent for the wrong patient");
    await practice.dialog.getByRole("button", { name: "Submit" }).click();
    // The row has to be pending before the administrator signs in, as the next step accepts
    // exactly this request.
    await expect(asked).toContainText("Pending");
  });

  await test.step("an administrator reads the case and deletes it for the practice's reason", async () => {
    await signIn(page, "deletions");
    await page.getByRole("tab", { name: "Delete Case" }).click();
    await page.getByRole("tab", { name: "Delete request" }).click();
    await page.getByRole("row", { name: CASE }).getByRole("button", { name: "Accept" }).click();
    await expect(dialog).toContainText("Hamish Rennie");
    await dialog.getByRole("button", { name: "Delete case" }).click();
    // The administrator types nothing: the reason given by the practice must already be filled in.
    await expect(dialog.getByRole("textbox", { name: "Reason for deletion" })).toHaveValue(
      "Sent for the wrong patient",
    );
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(dialog).toContainText(`Case ${CASE} has been deleted.`);
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(page.getByRole("row", { name: CASE })).toContainText("Case Deleted");
  });

  await test.step("the GP's open list loses it, and the trail tells who it was", async () => {
    // The GP's page is neither reloaded nor clicked, so the open list has to drop the row by
    // itself.
    await expect(gp.rows("Hamish RENNIE")).toBeHidden();
    await page.getByRole("tab", { name: "Audit trail" }).click();
    await expect(page.getByRole("row", { name: CASE }).first()).toContainText("Camille Rousseau");
  });
});
