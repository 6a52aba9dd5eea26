/*
 * Browser tests of how a service's roster decides who is rung and when. A manager changes it by
 * import, drawing, settings or call order, and the effect is read on other people's pages: the
 * specialist's alerts and rota, or the GP's wizard. Each person has a page of their own, so
 * changes have to travel through the server. The last test puts two managers' pages against each
 * other, where the order of saving decides who is asked about a conflict.
 */
import type { Browser, Page } from "@playwright/test";
import { hoursOn, WEEK } from "../../backend/demo/serviceParts";
import { FAKE_CAMERA } from "../calls/cameras";
import { RosterPage } from "../pages/RosterPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

// Without a camera nobody is offered a video call.
test.use(FAKE_CAMERA);

/** With its manager. */
async function openCardiology(browser: Browser, baseURL: string | undefined): Promise<RosterPage> {
  const manager = new RosterPage(await openBrowser(browser, baseURL, "directorate"));
  await manager.press("Northmoor General Hospital Cardiology", manager.dialog);
  await manager.section("Service Roster").click();
  // Callers read the day at once, so the roster has to be on the page before it is handed over.
  await expect(manager.day).toBeVisible();
  return manager;
}

test("whom an imported roster puts on duty is rung until that duty is deleted", async ({ browser, baseURL }) => {
  test.slow();
  const manager = await openCardiology(browser, baseURL);
  const naomi = await openBrowser(browser, baseURL, "rhythm");
  const gp = await openBrowser(browser, baseURL, "registrar");
  // Means her duty on whatever day the roster shows, so the same locator serves again after "Next
  // day".
  const duty = manager.dutyOf("Naomi Okafor");
  const room = gp.getByRole("region", { name: "Video call" });
  const accept = (specialist: Page) => specialist.getByRole("alert").getByRole("button", { name: "Accept" });

  // Goes from the search for the patient to the ringing call. It needs a page on which that search
  // is shown, which matters when it is run a second time.
  async function callCardiology(): Promise<void> {
    const wizard = new WizardPage(gp);
    await wizard.findPatient("9434765919");
    await wizard.chooseService("Northmoor General Hospital", "Cardiology");
    await wizard.button("Heart failure").click();
    await wizard.dialog.getByRole("textbox").fill("Ankles swollen since May");
    await wizard.dialog.getByRole("button", { name: "Next" }).click();
    await wizard.button("Video call with a specialist now").click();
    await wizard.button("Select and continue").click();
    await gp.getByRole("button", { name: "Video Call", exact: true }).click();
  }

  await test.step("the service is open, at whatever hour this runs", async () => {
    // Open from 0 to 24 on each day of the week, so that the hour of the run does not decide
    // whether a call is on offer.
    const hours = { workingDays: WEEK, workingHours: hoursOn(WEEK, [0, 24]), dayWorkingHours: [] };
    const data = { ...hours, departmentId: 2, skipResult: true };
    await expect(await manager.page.request.post("/api/admin/hospitals/1/departments/2", { data })).toBeOK();
  });

  await test.step("the manager imports a workbook", async () => {
    const { dialog, page } = manager;
    // Fetched as bytes and handed to the file chooser from memory, so no file is needed on disk.
    const buffer = await (await page.request.get("/demo/roster.xlsx")).body();
    const chooser = page.waitForEvent("filechooser");
    await manager.press("Import Roster");
    await manager.press("Upload file", dialog);
    await (await chooser).setFiles({ name: "roster.xlsx", mimeType: "application/octet-stream", buffer });
    await dialog.getByRole("combobox", { name: "Roster columns" }).click();
    for (const shift of ["00:00-23:59", "09:00-17:00"]) await page.getByTitle(shift, { exact: true }).click();
    // Closes the list of columns, which stays open for further choices and could cover the button
    // below.
    await page.keyboard.press("Escape");
    await dialog.getByRole("button", { name: "Naomi Okafor" }).first().click();
    // The label is a check as well: the button is found only if exactly 3 records were read for
    // her.
    await manager.press("Import (3 records)", dialog);
    // The duty from the column 00:00-23:59 covers all of today, so she is on duty at whatever hour
    // the call comes.
    await expect(duty).toHaveAccessibleName("00:00 am to 23:59 pm");
  });

  await test.step("its specialist is on call, and takes the next one", async () => {
    await expect(naomi.getByText("On call until midnight for Cardiology")).toBeVisible();
    await callCardiology();
    await accept(naomi).click();
    await expect(room.locator("video")).toHaveCount(2);
    await room.hover();
    await room.getByRole("button", { name: "Finish" }).click();
    await expect(gp.getByText("Your consultation with Naomi Okafor has ended.")).toBeVisible();
  });

  await test.step("without the duty a colleague is rung in her place", async () => {
    await duty.getByRole("button", { name: /^Delete/ }).click();
    await manager.press("Yes", manager.dialog);
    // The next call must not be made before the duty is gone, or she might still be rung.
    await expect(duty).toBeHidden();
    const ines = await openBrowser(browser, baseURL, "smartcard");
    // The caller's page still shows the ended consultation, while the next call begins with the
    // search for a patient.
    await gp.goto("/");
    await callCardiology();
    await expect(accept(ines)).toBeVisible();
    // Comes after the colleague's alert, which shows that the call is ringing; asked earlier, it
    // would pass without any call.
    await expect(accept(naomi)).toBeHidden();
  });

  await test.step("her other duties stand, those of her series and the imported one", async () => {
    // From today two presses lead to the day after tomorrow. The loop then checks that day and the
    // two after it: 13:00 to 18:00, 09:00 to 17:00, and 13:00 to 18:00 again.
    await manager.press("Next day");
    await manager.press("Next day");
    for (const times of ["13:00 pm to 18:00 pm", "09:00 am to 17:00 pm", "13:00 pm to 18:00 pm"]) {
      await expect(duty).toHaveAccessibleName(times);
      await manager.press("Next day");
    }
  });
});

test("a duty that a manager plans for tomorrow, first on call, is in its specialist's rota", async ({
  browser,
  baseURL,
}) => {
  const manager = await openCardiology(browser, baseURL);
  const naomi = await openBrowser(browser, baseURL, "rhythm");
  const duty = manager.dutyOf("Naomi Okafor");
  // Keeps the text up to the first space. It tells below whether the roster has moved on, and
  // names the link in the specialist's rota.
  const [today = ""] = (await manager.day.innerText()).split(" ");
  await manager.press("Next day");
  // Waits until the day has changed. The next line reads the text once, without waiting, and could
  // otherwise take today for tomorrow.
  await expect(manager.day).not.toContainText(today);
  const tomorrow = await manager.day.innerText();

  await manager.drawDuty("Naomi Okafor", 10);
  // Only the start is fixed by drawing, so the end is left open here; pulling then sets it to
  // 16:00.
  await expect(duty).toHaveAccessibleName(/^10:00 am to /);
  await manager.pullDuty("Naomi Okafor", 16);
  await expect(duty).toHaveAccessibleName("10:00 am to 16:00 pm");
  await manager.placeOf("Naomi Okafor").click();
  await manager.page.getByRole("menuitem", { name: "First on call" }).click();
  await expect(manager.placeOf("Naomi Okafor")).toHaveAccessibleName(/First on call$/);

  await test.step("today somebody else still is", async () => {
    await manager.press("Previous day");
    // Being first on call belongs to a single day: the change made for tomorrow must not replace
    // today's.
    await expect(manager.placeOf("Ines Moreau")).toHaveAccessibleName(/First on call$/);
  });

  await naomi.getByRole("link", { name: "My rota" }).click();
  // One step on from today's link is tomorrow, whose group has to bear the very text read from the
  // roster.
  await naomi.getByRole("link", { name: today }).click();
  await naomi.getByRole("link", { name: "Next" }).click();
  await expect(naomi.getByRole("group", { name: tomorrow }).getByRole("button")).toHaveAccessibleName(
    "First on call: 10:00 to 16:00",
  );
});

test("a service that its manager closes for today takes no calls, and the wizard says so", async ({
  browser,
  baseURL,
}) => {
  const gp = await openBrowser(browser, baseURL, "registrar");
  const wizard = new WizardPage(gp);
  const dermatology = wizard.button(/^Dermatology/);
  const callDirect = wizard.button(/^Call Direct/);
  const manager = new RosterPage(await openBrowser(browser, baseURL, "manager"));
  // Needed twice, since a reload drops the chosen patient and hospital.
  async function showServices(): Promise<void> {
    await wizard.findPatient("9434765919");
    await wizard.button("Northmoor General Hospital").click();
  }

  await showServices();
  // The state before the change: open all day and callable, so that what is seen later is due to
  // the closed day.
  await expect(dermatology).toContainText("Calls: Available 24 hours a day");
  await wizard.button("Rashes and eczema").click();
  await expect(callDirect).toBeEnabled();

  await manager.section("Service Roster").click();
  await manager.press("Roster Notification Settings");
  // British format puts the day first. The time zone is fixed because the machine may run in
  // another: 23:30 UTC on 30 June is already 01/07 in London.
  const today = new Date().toLocaleDateString("en-GB", { timeZone: "Europe/London" });
  await manager.enter("Non-working days", today);
  await manager.press("Add non-working day", manager.dialog);
  await manager.press("Save", manager.dialog);
  // The dialog closes once the settings are saved; only then is it worth reloading the GP's page.
  await expect(manager.dialog).toBeHidden();

  await gp.reload();
  await showServices();
  await expect(dermatology).toContainText("Calls: Currently closed.");
  await wizard.button("Rashes and eczema").click();
  await expect(wizard.options).toBeVisible();
  // The button stays in the list of options but cannot be pressed.
  await expect(callDirect).toBeDisabled();
});

test("what is changed in two places at once holds, and of two changes to the same one is chosen", async ({
  browser,
  baseURL,
}) => {
  const first = await openCardiology(browser, baseURL);
  const second = await openCardiology(browser, baseURL);
  const both = [first, second];
  // Only the second page can be asked, as it is the one that saves after the other.
  const question = second.dialog.filter({ hasText: "Somebody else has changed this, too" });

  // Saves strictly one after the other: the first dialog has to be gone before the second is sent,
  // or it would be open which of them meets the conflict. What becomes of the second dialog is
  // left to the caller, as it may close or ask.
  async function saveBoth(): Promise<void> {
    await first.press("Save", first.dialog);
    await expect(first.dialog).toBeHidden();
    await second.press("Save", second.dialog);
  }

  await test.step("both add a closed day", async () => {
    for (const manager of both) await manager.press("Roster Notification Settings");
    for (const [index, manager] of both.entries()) {
      // The index makes the dates differ: 0 gives 01/01/2090 and 1 gives 02/01/2090.
      await manager.dialog.getByLabel("Non-working days").fill(`0${index + 1}/01/2090`);
      await manager.page.keyboard.press("Tab");
      await manager.press("Add non-working day", manager.dialog);
    }
    await saveBoth();
    // Two different days do not contradict each other, so the second page closes without a
    // question.
    await expect(second.dialog).toBeHidden();
    // Opened again on the first page, which entered only the 1st: the 2nd can have come only from
    // the other one.
    await first.press("Roster Notification Settings");
    await first.dialog.getByRole("button", { name: "Show non-working days" }).click();
    for (const day of ["1st", "2nd"]) {
      await expect(first.dialog.getByRole("button", { name: `Delete ${day} Jan 2090` })).toBeVisible();
    }
    await first.press("Cancel", first.dialog);
  });

  await test.step("both change a specialist's Monday", async () => {
    for (const { dialog, page } of both) {
      await page.getByRole("button", { name: "Naomi Okafor", exact: true }).click();
      await dialog.getByRole("checkbox", { name: "Mon" }).check();
    }
    // The same field gets two values, "6:00 AM" on the first page and "7:00 AM" on the second, and
    // this is what calls for a choice.
    for (const [index, { dialog }] of both.entries()) {
      await dialog
        .getByRole("group", { name: "Monday" })
        .getByLabel("From")
        .first()
        .selectOption(`${index + 6}:00 AM`);
    }
    await saveBoth();
    // Both versions have to be shown, 06:00 - 12:30 and 07:00 - 12:30; the end is the same because
    // neither page touched it.
    for (const start of ["06:00", "07:00"]) await expect(question).toContainText(`${start} - 12:30`);
    await second.press("Save mine", question);
    await expect(second.dialog).toBeHidden();
  });

  await test.step("both change the call order", async () => {
    for (const manager of both) await manager.press("Call Ordering");
    // The pages move different entries, yet the order is treated as one value, so the second save
    // asks here too.
    await first.press("Move down", first.dialog.getByRole("listitem").first());
    await second.press("Move up", second.dialog.getByRole("listitem").last());
    await saveBoth();
    await expect(question).toContainText("Call order");
    await second.press("Keep theirs", question);
    await expect(second.dialog).toBeHidden();
  });
});
