/*
 * Walks back out of a call before dialling, chooses the same service again and asks in writing, to
 * show that the abandoned call doesn't block a written case.
 */
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("who leaves a call that was not dialled yet can ask in writing", async ({ page }) => {
  await signIn(page, "registrar");
  const wizard = await new WizardPage(page).choose("Rashes and eczema", "Call a specialist now");
  await expect(wizard.heading("Want to use a landline?")).toBeVisible();
  await wizard.button("Back").last().click();
  await expect(wizard.heading("Select where the completed specialist report should be sent")).toBeVisible();
  await wizard.button("Go back").click();
  await wizard.button("Rashes and eczema").click();
  await expect(wizard.options).toBeVisible();
  await wizard.button("dEvedude").click();
  // Listening starts before the click, or a quick response could be missed. The pattern accepts
  // both create and createTextCase as the end of the address.
  const created = page.waitForResponse(/\/consultation\/create(TextCase)?$/);
  await wizard.button("Select and continue").click();
  expect((await created).status()).toBe(200);
  await expect(wizard.heading("Complete the form")).toBeVisible();
});
