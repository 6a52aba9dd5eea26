/*
 * Drives the whole integration screen in a browser against canned answers and judges it by the
 * page and by the recorded requests. Infirmary (4) has full settings; Saltmarsh (5) answers
 * without a config, so its fields come up empty. Answers given to open are spread last and replace
 * the usual ones. The steps of a test build on each other, since the selected hospital and typed
 * texts carry over, so their order matters.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../../common/actions/fixture";
import type { TieSettings } from "../../../common/records/administration/HospitalTieMessageConfig";
import { hasUnsavedWork } from "../../../common/utils/typing/unsavedWork";
import { openPart } from "../fixture";
import { TiEIntegrationComponent } from ".";

// Vitest hoists this above the imports, so the screen gets a notify that does nothing.
vi.mock("../../../common/actions/notify", () => ({ notify() {} }));

/**
 * What Infirmary has stored, and the base of the expected requests. The confirmation address is
 * empty, which matters where a confirmation email is asked for.
 */
const SETTINGS: TieSettings = {
  available: true,
  paused: false,
  ip: "engine.nhs.uk",
  port: "2575",
  attachmentType: "THUMBNAIL",
  notifyEmail: "",
  confirmEmail: "",
  confirmed: true,
};
const SAVE = "post /api/admin/saveHospitalTieMessageConfig/4";
const TEST = "post /api/admin/sendTestTieMessage";

const field = (name: string | RegExp) => page.getByRole("textbox", { name });
/**
 * Without exact, "Save" would also match "Save & Send Confirmation Email".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const press = (name: string) => userEvent.click(button(name));
/**
 * Exact here too, so that "Infirmary" finds the tree's node and not the panel title that contains
 * the name.
 */
const select = (name: string) => userEvent.click(page.getByText(name, { exact: true }));

const open = (answers: Record<string, unknown> = {}) =>
  openPart(TiEIntegrationComponent, {
    "get /api/admin/allHospitals": {
      items: [
        { id: 4, name: "Infirmary" },
        { id: 5, name: "Saltmarsh" },
      ],
    },
    "get /api/admin/getHospitalTieMessageConfig/4": {
      hospitalId: 4,
      hospitalName: "Infirmary",
      odsCode: "RX1",
      config: SETTINGS,
    },
    "get /api/admin/getHospitalTieMessageConfig/5": { hospitalId: 5, hospitalName: "Saltmarsh" },
    ...answers,
  });

test("settings are saved again after a failure, with blanks only between words", async () => {
  // The route reads this variable at each call, so the answer can change between two saves of one
  // open screen.
  let answer: unknown = failure(500);
  const { requests } = await open({ [SAVE]: () => answer });
  await select("Infirmary");
  await expect.element(button("Save")).toBeDisabled();
  // Typed key by key because the blank at the end must stay while the field has the focus and go
  // when it is left.
  await userEvent.click(field("Email Address"));
  await userEvent.keyboard("a@nhs.net b@nhs.net ");
  await expect.element(field("Email Address")).toHaveValue("a@nhs.net b@nhs.net ");
  await press("Save");
  await press("OK");
  // The outer blank is gone, while the one between the two addresses stays.
  const config = { ...SETTINGS, notifyEmail: "a@nhs.net b@nhs.net" };
  expect(requests.findLast(([name]) => name === SAVE)).toEqual([SAVE, { ...config, sendEmail: false }]);
  await expect.element(field("Email Address")).toHaveValue("a@nhs.net b@nhs.net");
  // A failed save leaves the stored settings as they were, so the edit still counts as unsaved.
  expect(hasUnsavedWork()).toBe(true);

  // The answer brings the saved config back. It then equals the edited one, which disables Save
  // and ends the unsaved work.
  answer = { hospitalId: 4, hospitalName: "Infirmary", config };
  await press("Save");
  await expect.element(button("Save")).toBeDisabled();
  expect(hasUnsavedWork()).toBe(false);
});

test("settings that could not be loaded are asked for again in their place", async () => {
  const load = "get /api/admin/getHospitalTieMessageConfig/5";
  // Used up in order, one for each request about hospital 5: two failures, then an answer that
  // loads.
  const answers = [failure(500), failure(409), { hospitalId: 5, hospitalName: "Saltmarsh" }];
  await open({ [load]: () => answers.shift() });
  await select("Infirmary");
  await select("Saltmarsh");
  await press("OK");
  await expect.element(page.getByText("The settings could not be loaded.")).toBeVisible();
  // Infirmary's form was open before, so a Save button here would mean that its settings were
  // still shown under another hospital.
  await expect.element(button("Save")).not.toBeInTheDocument();
  await press("Try again");
  await expect.element(page.getByText("TiE Integration Status (Saltmarsh)")).toBeVisible();
});

test("faulty settings stay here, and whoever leaves them for another hospital is asked", async () => {
  const { requests } = await open();
  await select("Infirmary");
  // Trimming does not touch a blank inside the text, so this reaches the check as a fault.
  await field("Port No.").fill("25 75");
  // Address and port are both at fault now, and the missing address is the one reported.
  await press("Save & Send Confirmation Email");
  await expect.element(page.getByText("Email required.")).toBeVisible();
  await press("OK");
  await field("Confirmation email").fill("it@nhs.net");
  await press("Save");
  await expect.element(page.getByText("Invalid port number format.")).toBeVisible();
  await press("OK");
  // The hospital list and Infirmary's settings were asked for; neither of the faulty saves led to
  // a request.
  expect(requests).toHaveLength(2);

  await select("Saltmarsh");
  await press("Stay");
  await expect.element(field("Port No.")).toHaveValue("25 75");
  await select("Saltmarsh");
  await press("Leave");
  await expect.element(page.getByText("TiE Integration Status (Saltmarsh)")).toBeVisible();
  // Saltmarsh has no port of its own, so an empty field shows that "25 75" was not carried over.
  await expect.element(field("Port No.")).toHaveValue("");
  // The root of the tree stands for no hospital, and selecting it closes the settings.
  await select("Vornalix");
  await expect.element(field("Port No.")).not.toBeInTheDocument();
});

test("a case typed for one hospital stays there while its dialog is closed, and never stands ready for another", async () => {
  // The path gives the case, the type, the hospital and whether to send immediately.
  const sending = "get /api/admin/sendTieMessage/77/T06/4/false";
  const { requests } = await open({ [sending]: "", "post /api/admin/system/audit": { items: [] } });
  await select("Infirmary");
  await press("Send Case");
  await expect.element(button("Send immediately")).toBeDisabled();
  // The blanks must be gone before the ID becomes part of the path.
  await field(/Case ID/).fill(" 77 ");
  await userEvent.click(page.getByRole("radio", { name: "T06" }));
  await press("Save to send queue");
  await expect.poll(() => requests.at(-1)?.[0]).toBe(sending);
  // Closing unmounts the dialog, so the 77 found afterwards comes from the settings around it.
  await press("Cancel");
  await press("Send Case");
  await expect.element(field(/Case ID/)).toHaveValue("77");
  await press("Cancel");

  await select("Saltmarsh");
  await press("Send Case");
  await expect.element(page.getByText("Send Case (Saltmarsh)")).toBeVisible();
  // The kept case belongs to Infirmary's form and must not be ready to send for Saltmarsh.
  await expect.element(field(/Case ID/)).toHaveValue("");
});

test("a connection is tested with a listed patient, with a case and with one who is typed", async () => {
  // The paths start with the NHS number, address, port, type and case ID. What a subject does not
  // give appears as undefined, and so does a new patient's empty number.
  const { requests } = await open({
    [`${TEST}/9990007004/engine.nhs.uk/2575/T02/undefined/undefined`]: "",
    [`${TEST}/undefined/engine.nhs.uk/2575/T06/162314/undefined`]: "",
    [`${TEST}/undefined/engine.nhs.uk/2575/T02/162314/undefined`]: "",
    [`${TEST}/undefined/engine.nhs.uk/2575/T02/undefined/undefined`]: "",
  });
  // Leaves out the two requests made by opening the screen and selecting the hospital.
  const asked = () => requests.length - 2;
  await select("Infirmary");
  await press("Test connection");
  await press("Send message");
  await expect.element(button("Addendum message")).toBeEnabled();

  await userEvent.click(page.getByRole("tab", { name: "Select Case" }));
  // The message just sent was about a listed patient, so it does not allow an addendum about a
  // case.
  await expect.element(button("Addendum message")).toBeDisabled();
  await press("Send message");
  await press("Addendum message");
  // One for the listed patient and two for the case, T02 and T06.
  expect(asked()).toBe(3);

  await userEvent.click(page.getByRole("tab", { name: "New Patient" }));
  await expect.element(field("ODS Code")).toHaveValue("RX1");
  await field("First Name").fill("Ann");
  await field("Surname").fill("Frost");
  await field("Postal Code").fill("NM1 1AA");
  await field("Date of birth").fill("03/02/1980");
  // The gender is still not entered, so an alert appears and the count stays at 3.
  await press("Send message");
  await expect.element(page.getByText("Please ensure all input fields are completed.")).toBeVisible();
  await press("OK");
  expect(asked()).toBe(3);
  await userEvent.selectOptions(page.getByLabelText("Gender"), "female");
  await press("Send message");
  // The body carries the typed patient. The empty NHS number is accepted, and the ODS code comes
  // from the hospital.
  expect(requests.at(-1)?.[1]).toEqual({
    nhsNumber: "",
    firstName: "Ann",
    surname: "Frost",
    dob: "03/02/1980",
    gender: "female",
    postalCode: "NM1 1AA",
    odsCode: "RX1",
  });
});
