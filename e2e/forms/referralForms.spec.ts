/*
 * Carries one unsaved change of a form's name through refusals, a copy, a new fetch and an attempt
 * to leave, and saves it only then. After each of these the name field must still hold the edit,
 * so the steps depend on their order. The saved form is then exported and imported under another
 * name, and its field labels are compared with those from before.
 */
import { FormDesignerPage } from "../pages/FormDesignerPage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test("a form's edits outlast whatever is refused or fetched, and an exported form comes back as the same one", async ({
  page,
}) => {
  test.slow();
  const manager = new FormDesignerPage(page);
  const { dialog, name } = manager;
  // The locator is looked up anew at each expectation, so it also finds options that are added
  // later.
  const option = (form: string) => manager.selectedForm.getByRole("option", { name: form });
  await signIn(page, "manager");
  await manager.open();

  await test.step("a name that another form has, and a server that fails", async () => {
    await name.fill("Treatment plan");
    await manager.save();
    await expect(dialog).toContainText("The name “Treatment plan” has already been used by another form.");
    await dialog.getByRole("button", { name: "OK" }).click();
    await name.fill("Moles & lesions");
    // With times set to 1, a single request is answered with the error and the later saves reach
    // the server again.
    await page.route("**/forms/*", (route) => route.fulfill({ status: 500 }), { times: 1 });
    await manager.save();
    await expect(dialog).toContainText("There was an issue saving the form.");
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(name).toHaveValue("Moles & lesions");
  });

  await test.step("a copy within the service takes the form as it was saved", async () => {
    await page.getByRole("combobox", { name: "Make a copy of this form in" }).pressSequentially("derma");
    await page.getByTitle("Dermatology Northmoor General Hospital").click();
    await expect(page.getByText("Form copied!")).toBeVisible();
    // The copy is named after the saved "Skin lesion" and not after the unsaved "Moles & lesions",
    // which the field still shows.
    await expect(option("Skin lesion (2)")).toBeAttached();
    await expect(name).toHaveValue("Moles & lesions");
  });

  await test.step("a pathway uses the form, which is then fetched again", async () => {
    await manager.useFor("Rashes and eczema");
    await expect(name).toHaveValue("Moles & lesions");
  });

  await test.step("another view asks first", async () => {
    await manager.section("Service Configuration").click();
    await dialog.getByRole("button", { name: "Stay" }).click();
    await expect(name).toHaveValue("Moles & lesions");
  });

  // This is the first save that goes through. From here on the form has no unsaved edits, so the
  // export can be compared with what the page shows.
  await manager.save();
  await expect(option("Moles & lesions")).toBeAttached();
  await expect(manager.saveButton).toBeDisabled();

  await test.step("the export is read back", async () => {
    // The labels are read in one go and without retrying, so whoever calls this must first have
    // waited for the form to appear. Their order counts in the comparison, too.
    const labels = () => manager.fields.evaluateAll((all) => all.map((field) => field.ariaLabel));
    const fields = await labels();
    // The file comes in a window of its own, which closes at once.
    const asked = page.context().waitForEvent("request", (request) => request.url().includes("exportReferralForm"));
    await manager.press("Export");
    // The address is taken from the window's request and fetched once more. The page's request
    // context shares its cookies, so the manager's session applies.
    const buffer = await (await page.request.get((await asked).url())).body();
    const chooser = page.waitForEvent("filechooser");
    await manager.press("Import");
    await (await chooser).setFiles({ name: "moles.json", mimeType: "application/json", buffer });
    await dialog.getByRole("textbox").fill("Moles, second version");
    await page.keyboard.press("Enter");
    // The new name shows that the import has arrived. Reading the labels earlier could compare the
    // old form with itself.
    await expect(name).toHaveValue("Moles, second version");
    expect(await labels()).toEqual(fields);
  });
});
