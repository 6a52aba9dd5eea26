/*
 * Drives the whole report form in a browser page over a real store, with the server's answers
 * given by each test. The tests open a report by dispatching the same action the page uses, act
 * through buttons and fields found by their accessible names, then look at the screen, at the
 * report in the store and at the requests sent. Answers that are held back let a test act while a
 * connection test or a save is still under way.
 */
import type { ReactElement } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { laterAnswer } from "../../../common/actions/fixture";
import type { StoreProps } from "../../../common/immutable-store";
import type { ScheduledReportConfig } from "../../../common/records/administration/ScheduledReportConfig";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { AdminPageState } from "../../store";
import { openPart } from "../fixture";
import { ReportConfig } from ".";

const onSelectOrganisation = vi.fn();

/**
 * Shows the form for as long as the store has a current report, so the text in its place tells a
 * test that the form was left.
 */
function Form({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const report = store.get("vornalixAdmin").get("reports").get("currentReport");
  return report ? (
    <ReportConfig report={report} dispatch={dispatch} onSelectOrganisation={onSelectOrganisation} />
  ) : (
    <p>The list</p>
  );
}

/**
 * Waits for the Back button, so that a test starts with the form on screen. The returned report is
 * a function because the store's value is replaced on each edit; calling it reads the latest one
 * as a plain object.
 */
async function open(currentReport: ScheduledReportConfig, answers: Record<string, unknown> = {}) {
  const { dispatch, getState, requests } = await openPart(Form, answers);
  await dispatch(VornalixAdminActions.Actions.ToReportConfigPage({ currentReport }));
  await expect.element(button("Back")).toBeVisible();
  const report = () => getState().get("vornalixAdmin").get("reports").get("currentReport")?.toJS();
  return { report, requests };
}

/**
 * Names match by part unless exact is set, and then the radio SFTP would also find SFTP/HSCN.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const radio = (name: string) => page.getByRole("radio", { name, exact: true });
const field = (name: string) => page.getByRole("textbox", { name, exact: true });

beforeEach(() => page.viewport(1280, 900));

test("a new report is set up from its recipients to its period", async () => {
  // The practice matters further down: it leaves the user report as the only type that can be
  // chosen.
  const { report } = await open({ practices: [{ id: 3, name: "Granary Road", parentName: "Northmere" }] });
  // Before a delivery method is chosen, nothing holds Save back.
  await expect.element(button("Save")).toBeEnabled();

  // Choosing Email adds one blank address, which counts as an error at once and blocks Save.
  await radio("Email").click();
  await expect.element(field("Email address 1")).toHaveAttribute("aria-invalid", "true");
  await expect.element(button("Save")).toBeDisabled();
  await field("Email address 1").fill("ann@nhs.net");
  await button("Add Email").click();
  await field("Email address 2").fill("bo@nhs.net");
  // The second address moves into the first place, and with a single one left its remove button
  // goes too.
  await button("Remove email address 1").click();
  await expect.element(field("Email address 1")).toHaveValue("bo@nhs.net");
  await expect.element(page.getByRole("button", { name: "Remove email" })).not.toBeInTheDocument();
  await expect.element(button("Save")).toBeEnabled();

  const cadence = page.getByRole("combobox", { name: "Select how often" });
  await cadence.selectOptions("Weeks");
  await page.getByRole("combobox", { name: "Send Date" }).selectOptions("Tues");
  // With no range chosen yet, neither the count nor a named week is selected.
  await expect.element(radio("Last")).not.toBeChecked();
  // A named week needs no number, so the count box is locked until Last is chosen.
  await radio("Previous week").click();
  await expect.element(field("Last weeks")).toBeDisabled();
  await radio("Last").click();
  // 53 is more weeks than a report may cover, while 5 is within the limit, so Save goes off and
  // comes back.
  await field("Last weeks").fill("53");
  await expect.element(button("Save")).toBeDisabled();
  await field("Last weeks").fill("5");
  await expect.element(button("Save")).toBeEnabled();

  await expect.element(radio("Calls failed")).toBeDisabled();
  await radio("User report").click();
  // The range is the text "5", as typed, whereas the cadence is still the number 1 that choosing
  // Weeks put there.
  expect(report()).toMatchObject({
    communicationMethod: "Email",
    emails: ["bo@nhs.net"],
    dateType: "Weeks",
    cadence: 1,
    sendDay: 2,
    dateRange: "5",
    reportDataType: "UserReport",
  });

  // Another type drops the answers that belonged to the weekly one.
  await cadence.selectOptions("One time report");
  expect(report()).toMatchObject({ dateType: "OneTime", cadence: null, sendDay: null, dateRange: null });
  await radio("MESH").click();
  expect(report()).toMatchObject({ communicationMethod: "MESH", emails: null });
  // MESH has just been chosen and its settings are blank, which is not enough to save.
  await expect.element(button("Save")).toBeDisabled();
});

test("the blank between two words stays while the next one is typed", async () => {
  const { report } = await open({ communicationMethod: "MESH" });
  await userEvent.type(field("Subject"), "Weekly ");
  await expect.element(field("Subject")).toHaveValue("Weekly ");
  // The store gets the trimmed text while the box still shows the blank; if the box were filled
  // from the store at once, the next word would stick to the first.
  expect(report()).toMatchObject({ meshSubject: "Weekly" });
  await userEvent.type(field("Subject"), "report ");
  // Leaving the field is what brings the box in line with the trimmed value.
  await userEvent.tab();
  await expect.element(field("Subject")).toHaveValue("Weekly report");
});

test("a delivery is tried; an answer says nothing about settings that were changed meanwhile", async () => {
  const first = laterAnswer<{ success: boolean }>();
  // Each test of the connection takes the next answer: the first is held open, the second
  // succeeds, the third fails.
  const answers = [first.answer, { success: true }, { success: false }];
  const sftp: ScheduledReportConfig = { communicationMethod: "SFTP", sftpIp: "files.example", sftpPwd: "•••" };
  const { requests } = await open(sftp, { "post /sftpTest/upload": () => answers.shift() });
  await button("Connection Test").click();
  await expect.element(page.getByRole("button", { name: "Connecting ..." })).toBeVisible();
  // What stands for the stored password is replaced by what is typed.
  await field("Host").click();
  // Three tabs go from Host past Port and Username to Password.
  await userEvent.tab();
  await userEvent.tab();
  await userEvent.tab();
  await userEvent.keyboard("x1");
  // The changed password brings an untried button although the first test is still running.
  await expect.element(button("Connection Test")).toBeVisible();
  // This late success belongs to the old password; the next click has to find the button still
  // untried.
  first.give({ success: true });
  await button("Connection Test").click();
  await expect.element(button("Connection successful")).toBeVisible();
  expect(requests.at(-1)?.[1]).toMatchObject({ sftpIp: "files.example", sftpPwd: "x1", communicationMethod: "SFTP" });
  await button("Connection successful").click();
  await expect.element(button("Connection failure")).toBeVisible();
  // The host and password stay the same here, yet another method alone makes the last result void.
  await radio("SFTP/HSCN").click();
  await expect.element(button("Connection Test")).toBeVisible();
});

test("a stored report is changed after a question; refused, it stays in the form, which asks before it drops it", async () => {
  const { report, requests } = await open(
    { id: 7, dateType: "Days", cadence: 1, dateRange: 7 },
    { "post /api/admin/saveReportConfig": { success: false, error: "Choose a report type" } },
  );
  await field("Last days").fill("14");
  await button("Save").click();
  await expect.element(page.getByRole("dialog", { name: "Confirm Changes" })).toBeVisible();
  // For a report with an id, Save only opens the question; nothing is sent before Confirm.
  expect(requests).toEqual([]);
  await button("Confirm").click();
  await expect.element(page.getByText("Choose a report type")).toBeVisible();
  // This Back is the one in the error dialog, not the form's own, hence the search within the
  // dialog.
  await page.getByRole("dialog").getByRole("button", { name: "Back" }).click();
  // The refused report keeps the typed 14, and the focus returns to Save.
  expect(report()).toMatchObject({ id: 7, dateRange: "14" });
  await expect.element(button("Save")).toHaveFocus();

  // The report differs from the one that was opened, so leaving raises a question first.
  await button("Back").click();
  await expect.element(page.getByText("The changes to report 7 have not been saved.")).toBeVisible();
  await button("Leave").click();
  await expect.element(page.getByText("The list")).toBeVisible();
});

test("a report that is being saved takes no keys, and is typed on once that has failed", async () => {
  const refused = laterAnswer();
  // The save is held open so that keys can be pressed while it lasts.
  const answers = { "post /api/admin/reportConfigs": {}, "post /api/admin/saveReportConfig": () => refused.answer };
  // Without an id the report is new, so Enter saves it with no question in between.
  const { requests } = await open({ communicationMethod: "Email", emails: ["ann@nhs"] }, answers);
  await field("Email address 1").click();
  await userEvent.keyboard("{End}.net{Enter}");
  await expect.poll(() => requests).toHaveLength(2);
  // The form is inert while it saves, so this letter must not reach the address.
  await userEvent.keyboard("x");
  refused.give({ success: false, error: "Choose a report type" });
  await page.getByRole("dialog").getByRole("button", { name: "Back" }).click();
  await expect.element(field("Email address 1")).toHaveFocus();
  await expect.element(field("Email address 1")).toHaveValue("ann@nhs.net");
});

test("a report that nobody has changed is left without a question", async () => {
  // An id and no edits make a report that counts as saved; one without an id would raise the
  // question even when untouched.
  await open({ id: 7 });
  await button("Back").click();
  await expect.element(page.getByText("The list")).toBeVisible();
});
