/*
 * A browser test that takes one referral form through everything that could lose its edits: a
 * refused name, a failing server, a copy, an attempt to leave the view, and at last an export that
 * is imported again. The new name stays unsaved through the middle steps, which is what they
 * check, and is saved only before the export. The steps therefore depend on their order.
 */
import { ServicePage } from "./pages/ServicePage";
import { expect, test } from "./road";
import { signIn } from "./signIn";

test("a form's edits outlast whatever is refused or fetched, and an exported form comes back as the same one", async ({
  page,
}) => {
  test.slow();
  const manager = new ServicePage(page);
  const { dialog } = manager;
  const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
  const name = page.getByRole("textbox", { name: "Name", exact: true });
  const selected = page.getByRole("combobox", { name: "Selected Form" });
  // Saving takes two presses, as the page's button opens a dialog that wants a ticket URL. The
  // outcome is left to the caller, since it is a refusal, a failure or a success by turns.
  const save = async (): Promise<void> => {
    await press("Save");
    await dialog.getByRole("textbox", { name: "Zendesk ticket URL :" }).fill("https://help.vornalix.test/tickets/7");
    await dialog.getByRole("button", { name: "Save" }).click();
  };
  await signIn(page, "manager");
  await manager.section("Referral Form Configuration").click();

  await test.step("a name that another form has, and a server that fails", async () => {
    await name.fill("Treatment plan");
    await save();
    await expect(dialog).toContainText("The name “Treatment plan” has already been used by another form.");
    await dialog.getByRole("button", { name: "OK" }).click();
    await name.fill("Moles & lesions");
    // Fails a single request, so the later save gets through without the route being removed.
    await page.route("**/forms/*", (route) => route.fulfill({ status: 500 }), { times: 1 });
    await save();
    await expect(dialog).toContainText("There was an issue saving the form.");
    await dialog.getByRole("button", { name: "OK" }).click();
    await expect(name).toHaveValue("Moles & lesions");
  });

  await test.step("a copy within the service takes the form as it was saved", async () => {
    await page.getByRole("combobox", { name: "Make a copy of this form in" }).pressSequentially("derma");
    await page.getByTitle("Dermatology Northmoor General Hospital").click();
    await expect(page.getByText("Form copied!")).toBeVisible();
    // The copy is named after the saved form, "Skin lesion", although the field already says
    // otherwise. Options of a closed list do not count as visible, so being attached is what can
    // be asked.
    await expect(selected.getByRole("option", { name: "Skin lesion (2)" })).toBeAttached();
    await expect(name).toHaveValue("Moles & lesions");
  });

  await test.step("another view asks first", async () => {
    await manager.section("Service Configuration").click();
    await dialog.getByRole("button", { name: "Stay" }).click();
    await expect(name).toHaveValue("Moles & lesions");
  });

  await save();
  await expect(selected.getByRole("option", { name: "Moles & lesions" })).toBeAttached();
  await expect(page.getByRole("button", { name: "Save", exact: true })).toBeDisabled();

  await test.step("the export is read back", async () => {
    const layout = page.getByRole("button", { name: /^Select the field/ });
    // The labels in their order are the measure for the imported form.
    const fields = await layout.evaluateAll((all) => all.map((field) => field.ariaLabel));
    // The file comes in a window of its own, which closes at once.
    const asked = page.context().waitForEvent("request", (request) => request.url().includes("exportReferralForm"));
    await press("Export");
    // The window is gone by now, so its address is fetched once more, with the same cookies, to
    // get the bytes of the file.
    const buffer = await (await page.request.get((await asked).url())).body();
    const chooser = page.waitForEvent("filechooser");
    await press("Import");
    await (await chooser).setFiles({ name: "moles.json", mimeType: "application/json", buffer });
    // The exported name belongs to the form just saved, and the first step shows that a name in
    // use is refused.
    await dialog.getByRole("textbox").fill("Moles, second version");
    await page.keyboard.press("Enter");
    await expect(name).toHaveValue("Moles, second version");
    // The labels are read once, without waiting. The check of the name before makes sure that the
    // imported form is the one shown.
    expect(await layout.evaluateAll((all) => all.map((field) => field.ariaLabel))).toEqual(fields);
  });
});
