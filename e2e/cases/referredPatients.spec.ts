/*
 * On a screen as narrow as a telephone's, a service's manager reads what was written about one
 * patient and then marks them as arrived and as discharged. The steps change the same record on
 * the server, so each relies on the status that the one before has left.
 */
import { ServicePage } from "../pages/ServicePage";
import { expect, test } from "../road";
import { signIn } from "../signIn";

test.use({ viewport: { width: 390, height: 844 } });

test("a referred patient is followed from their arrival until they are discharged", async ({ page }) => {
  const manager = new ServicePage(page);
  await signIn(page, "inbox");
  await page.goto("/services?id=12#/outcomes");
  const outcome = page.getByRole("combobox", { name: "Outcome" });
  await expect(outcome).toHaveValue("Day unit");
  const patient = manager.person("Agatha Bloom");
  // The button and the question word the same change differently, as in "Change to Arrived" and
  // "arrived", so both are passed in.
  const mark = async (change: string, status: string): Promise<void> => {
    await manager.press(change, patient);
    await expect(manager.dialog).toContainText(`Are you sure you want to mark patient Agatha Bloom as ${status}?`);
    await manager.press("Yes", manager.dialog);
  };

  await test.step("what the specialist and the referrer have written is read", async () => {
    await manager.press("Report", patient);
    await expect(manager.dialog).toContainText("Please send the patient to us; we expect them.");
    await manager.press("Close report dialog", manager.dialog);
    await manager.press("Attachments", patient);
    await expect(manager.dialog).toContainText("Comes by ambulance, and needs a wheelchair.");
    await manager.press("Done", manager.dialog);
  });

  await test.step("an arrival that was marked by mistake is taken back", async () => {
    await mark("Change to Arrived", "arrived");
    await expect(patient).toContainText("0min");
    await manager.press("Undo", patient);
    await expect(patient).toContainText("Expected");
  });

  await test.step("whoever is discharged leaves the list of those who have arrived", async () => {
    await mark("Change to Arrived", "arrived");
    await manager.press("Show filter");
    // A click turns a box over, whatever its state. After these four the arrived patient is still
    // listed, and has to vanish once discharged.
    for (const status of ["Expected", "Admitted", "Discharged", "Transferred"]) {
      await page.getByRole("checkbox", { name: status }).click();
    }
    await mark("Discharged", "discharged");
    await expect(patient).toBeHidden();
    // The reload drops the filter, so the patient is listed again, with the status that the server
    // has kept.
    await page.reload();
    await expect(patient).toContainText("Discharged");
  });
});
