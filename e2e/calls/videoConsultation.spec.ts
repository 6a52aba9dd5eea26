/*
 * Follows one virtual consultation from the GP's invitation to its end, with the patient in a
 * browser of their own and later on a second device. Each step starts from the state the one
 * before left, so the order can't be changed. Besides the picture it checks what has to outlast a
 * reload or a change of tab: the muted microphone, the notes and the shared file. A second GP tab
 * waits in another video call for a while, to show that the two calls don't mix.
 */
import type { Locator } from "@playwright/test";
import { PatientPage } from "../pages/PatientPage";
import { ReferrerPage } from "../pages/ReferrerPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";
import { expectMovingPicture, FAKE_CAMERA } from "./cameras";

test.use(FAKE_CAMERA);

test("a GP talks with a patient by video, shares a file and finds the consultation again", async ({
  browser,
  baseURL,
}) => {
  const gp = new ReferrerPage(await openBrowser(browser, baseURL, "registrar"));
  const { page, dialog } = gp;
  const notes = "Virtual consultation notes";
  const viewer = page.getByRole("dialog", { name: "Lightbox" });
  // Looks in the GP's dialog unless told otherwise, and takes the last match because dialogs can
  // lie on top of each other. The exact name keeps a short one such as "Close" from matching
  // longer labels.
  const press = (name: string, within: Locator = dialog) =>
    within.getByRole("button", { name, exact: true }).last().click();

  await test.step("the GP invites", async () => {
    await page.getByRole("button", { name: "Invite participant to a virtual consultation" }).click();
    await dialog.getByRole("textbox", { name: /NHS number/i }).fill("9434765919");
    await press("Confirm");
    await dialog.getByRole("textbox", { name: "Mobile phone number" }).fill("07700900556");
    await press("Invite Participant");
    await expect(dialog).toContainText("Invitation sent to patient");
  });

  const patient = await PatientPage.open(browser, page, "07700900556");
  const behind = new ReferrerPage(await page.context().newPage());
  const call = behind.page.getByRole("region", { name: "Video call" });

  await test.step("in another tab the GP waits for a specialist's video call", async () => {
    await behind.page.goto("/");
    await new WizardPage(behind.page).choose("Rashes and eczema", "Video call with a specialist now");
    await press("Video Call", behind.page.getByRole("main"));
    // A single video while waiting: there is no second one until a specialist accepts.
    await expect(call.locator("video")).toHaveCount(1);
  });

  await test.step("the patient comes into the waiting room and is let in", async () => {
    await expect(dialog.getByText("Patient has opened the private link: done")).toBeVisible();
    await patient.enterDateOfBirth("12/04/1951");
    await expect(patient.heading).toHaveText("You are in the waiting room");
    await expect(patient.page.getByText("Your camera works")).toBeVisible();
    await press("Start Consultation");
    await expect(patient.heading).toHaveText("Video consultation");
  });

  await test.step("whoever accepts the call does not hear them", async () => {
    // Starting the consultation in the first tab has taken the GP out of the waiting call here.
    await expect(call).toContainText("You went on in another tab or on another device.");
    // Even when read anew, the tab must not rejoin by itself. It offers the call, and "Cancel"
    // gives it up before the tab is closed.
    await behind.page.reload();
    await expect(call).toContainText("This video call has begun.");
    await press("Cancel", call);
    await expect(call).toBeHidden();
    await behind.page.close();
  });

  await test.step("they see each other once the GP has turned the camera on", async () => {
    await expectMovingPicture(dialog.locator("video").first());
    // The GP already sees the patient, but the patient gets a second video after this button is
    // pressed.
    await press("Turn on video");
    await expect(patient.page.locator("video")).toHaveCount(2);
    await expectMovingPicture(patient.page.locator("video").first());
  });

  await test.step("a patient who is muted stays so when their phone loads the page anew", async () => {
    await patient.press("Mute");
    await patient.page.reload();
    // The date of birth is asked for again after each load of the patient's page.
    await patient.enterDateOfBirth("12/04/1951");
    // The pressed state has to come from something that survived the reload, as the new page was
    // never muted by hand.
    await expect(patient.page.getByRole("button", { name: "Mute", pressed: true })).toBeEnabled();
    await expect(dialog.getByText("Margaret Ellison has muted the microphone")).toBeVisible();
    // The same button also takes the muting back, so the later steps start with the microphone on.
    await patient.press("Mute");
  });

  await test.step("the GP's notes and a file stay with the consultation", async () => {
    await press("Consultation Notes");
    await dialog.getByRole("textbox", { name: notes }).fill("Carry on with the ointment.");
    await patient.press("Files");
    // Waiting starts before the press that opens the chooser, or the event could pass unnoticed.
    const chooser = patient.page.waitForEvent("filechooser");
    await patient.press("Add a photo or file");
    // A screenshot provides real PNG data, so the test needs no image file of its own.
    const buffer = await patient.page.screenshot();
    await (await chooser).setFiles({ name: "shin.png", mimeType: "image/png", buffer });
    await press("Open attach folder");
    await dialog.getByRole("img", { name: "shin.png" }).click();
    await expect(viewer).toBeVisible();
    // A step back closes just the viewer. The consultation behind it must stay, since the next
    // press looks for "Close" in its dialog.
    await page.goBack();
    await expect(viewer).toBeHidden();
    await press("Close");
  });

  await test.step("notes that went on in another tab are there when the GP comes back", async () => {
    const tab = new ReferrerPage(await page.context().newPage());
    // The same address opens the same consultation in the new tab, and editing the notes there
    // takes them away from the first.
    await tab.page.goto(page.url());
    await press("Consultation Notes", tab.dialog);
    await tab.dialog.getByRole("textbox", { name: notes }).fill("Carry on with the ointment. See again in May.");
    await expect(dialog.getByRole("textbox", { name: notes })).toBeHidden();
    await press("Go on here");
    // The ending in "May." was typed in the other tab alone, so finding it here proves that the
    // newer text came over and the older wasn't kept.
    await expect(dialog.getByRole("textbox", { name: notes })).toHaveValue(/May\.$/);
    await tab.page.close();
  });

  const tablet = await PatientPage.open(browser, page, "07700900556");

  await test.step("the patient goes on with another device, and the first one leaves it there", async () => {
    // Once the date of birth is entered the call moves to the tablet, and the first device just
    // offers to take it back.
    await tablet.enterDateOfBirth("12/04/1951");
    await expect(patient.page.getByRole("button", { name: "Continue here" })).toBeVisible();
    await expect(tablet.page.locator("video")).toHaveCount(2);
    await expectMovingPicture(tablet.page.locator("video").first());
  });

  await test.step("it ends for both", async () => {
    await press("End call");
    await press("Yes");
    // Both devices must be told, including the one that had already left the call to the other.
    for (const { heading } of [patient, tablet]) await expect(heading).toHaveText("Your consultation has ended");
    await expect(page).toHaveURL(/#\/virtualconsultations$/);
    // The opening words are in both versions of the notes, so a count of one also shows that the
    // second tab did not create another entry.
    await expect(gp.rows("Carry on with the ointment.")).toHaveCount(1);
  });

  await test.step("a step back does not open the room again", async () => {
    await page.goBack();
    // The address goes back to the one before, yet the finished consultation must not reopen.
    await expect(page).toHaveURL(/#\/live$/);
    await expect(dialog).toBeHidden();
  });
});
