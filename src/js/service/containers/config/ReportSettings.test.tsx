/*
 * Clicks through the reminder settings in a browser and checks the edited fields at the end, above
 * all that switching off or hiding a setting leaves the right value behind.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { openSettings } from "./fixture";

test("reminders are switched on and off, and keep what belongs to them", async () => {
  const { edited } = await openSettings("Reminders", { sendNewShiftNotification: true, reportReminderPeriod: 30 });
  // Several groups have a "Yes" and a "No", so a radio button is looked up within its labelled
  // group.
  const choice = (label: string, name: string) =>
    page.getByRole("radiogroup", { name: label }).getByRole("radio", { name, exact: true });

  await expect.element(choice("Send case summary e-mail at the start of a shift", "Yes")).toBeChecked();
  await choice("Send case summary e-mail at the start of a shift", "No").click();
  await choice("Send text message to remind specialist to complete report", "Yes").click();
  // An emptied number has to end up as null, not as 0 or the former 30.
  await userEvent.clear(page.getByRole("spinbutton", { name: "Minutes between reminders" }));
  await choice("Send e-mail notifications to", "shared mailbox").click();
  // The address is typed while its field is shown. The next choice hides the field, yet the
  // address must survive.
  await userEvent.fill(page.getByRole("textbox", { name: "Shared mailbox" }), "ward@nhs.test");
  await choice("Send e-mail notifications to", "no one").click();
  await choice("Send reminders for new cases", "Yes").click();
  // "Yes" has set one day, which brings up this select; 7 then replaces it.
  await page.getByRole("combobox").selectOptions("7");
  await choice("Send reminders for redirected cases", "Yes").click();
  await choice("Send reminders for redirected cases", "No").click();

  expect(edited()).toMatchObject({
    sendNewShiftNotification: "false",
    reportReminder: true,
    reportReminderPeriod: null,
    newCaseNotificationMethod: "",
    newCaseNotificationEmail: "ward@nhs.test",
    newCaseReleaseDay: 7,
    redirectedCaseReleaseDay: null,
  });
});
