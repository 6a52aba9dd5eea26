/*
 * Drives the report destination form in a real browser page, with a store, canned server answers
 * and the dialogs that the form relies on. Each test opens the form through openForm with its own
 * delivery settings, acts as the referrer would, and then compares the choices handed on and
 * sometimes the requests made. A choice stays pending until the test settles it, so the state of
 * the form in between can be checked as well.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../../common/actions/fixture";
import { Alert } from "../../../../common/components/Alert";
import { Theme } from "../../../../common/components/frame/Theme";
import { connectStore } from "../../../../common/immutable-store";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import type { ReportDelivery } from "../../../../common/records/cases/ReportDestination";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import type { UserRecord } from "../../../../common/records/people/UserRecord";
import type { ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import { persist } from "../../../../common/utils/store/persistent";
import type { ReportDestinationChoice } from "../../../actions/LiveCallActions/reportDestination";
import { PatientRecordActions } from "../../../actions/PatientRecordActions";
import { EditPatientMobilePhoneModal } from "../../../components/patients/EditPatientMobilePhoneModal";
import { storeAfter } from "../../../reducers/fixture";
import type { DoctorState } from "../../../store";
import { ReportDestinationForm } from ".";

/**
 * The defaults have a practice with a mailbox but no phone number; tests override single fields,
 * also with undefined to take one away.
 */
const PATIENT: PdsPatient = {
  id: 12,
  nhsNumber: "9434765919",
  firstName: "Ann",
  surname: "Bell",
  registeredPractice: "Elm Surgery",
  registeredPracticeAddress: "Elm Surgery, 2 High Street",
  registeredPracticeMailbox: "elm@nhs.net",
};

/**
 * Only the delivery setting is required. The partial records are spread over the defaults, so a
 * test names just what matters to it.
 */
type Given = {
  delivery: ReportDelivery;
  patient?: Partial<PdsPatient>;
  newCall?: Partial<NewCall>;
  service?: ServiceOffer & { isExternalHospital: true };
  answers?: Record<string, unknown>;
};

/** The form at the third step; `choices` are what it handed on, each until `settle` is called. */
async function openForm({ delivery, patient, newCall, service, answers = {} }: Given) {
  await page.viewport(1000, 900);
  const { requests } = startWith(answers);
  // The same person goes into the draft consultation and, persisted, into the patient prop, so
  // both sources agree at the start.
  const person = { ...PATIENT, ...patient };
  const user: UserRecord = {
    user: { id: 7, username: "gp@nhs.net", email: "gp@nhs.net", practices: [{ id: 3, name: "Oak", ...delivery }] },
    currentPracticeId: 3,
  };
  const store = storeAfter({ type: "EditDraftConsultation", args: { step: 3, patient: person, ...newCall } });
  store.dispatch({ type: "UserFetched", args: user });
  const choices: ReportDestinationChoice[] = [];
  // Does nothing until a choice is made; each choice then replaces it with the function that
  // resolves that choice's promise.
  let settle = (): void => {};
  const onSelect = (choice: ReportDestinationChoice): Promise<void> => {
    choices.push(choice);
    return new Promise((resolve) => {
      settle = resolve;
    });
  };
  const Root = connectStore<DoctorState>(
    (props) => (
      <Theme>
        <ReportDestinationForm
          {...props}
          user={props.store.get("user")}
          newCall={props.store.get("livecall").get("newCall")}
          patient={persist(person)}
          service={service}
          isExternalHospital={service?.isExternalHospital}
          onSelect={onSelect}
        />
        <Alert {...props} />
        <EditPatientMobilePhoneModal {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Root />);
  // The wrapper looks up the current function at each call. Returning the variable itself would
  // hand out the one that does nothing, as it is read before any choice is made.
  return { choices, requests, dispatch: store.dispatch, settle: () => settle() };
}

const box = (name: string | RegExp) => page.getByRole("checkbox", { name });
const button = (name: string) => page.getByRole("button", { name });
const submit = button("Select and continue");

test("a practice has to be named; another one is found by its name", async () => {
  const { choices, settle } = await openForm({
    delivery: { reportDeliverySetting: "PatientPractice" },
    patient: { registeredPracticeMailbox: undefined, sensitiveCode: "R" },
    answers: {
      "get /api/reference/organisation/GPPractice": ({ name }: { name: string }) => [
        { id: 9, name: `${name} House`, mailbox: "ash@nhs.net" },
      ],
    },
  });
  // The practice's name is cut from the address first, so what remains masked is "2 High Street":
  // one, four and six characters.
  await expect.element(page.getByText("* **** ******")).toBeVisible();
  // With the setting PatientPractice and no mailbox for that practice, offeredPractices makes
  // another practice ticked and fixed, so the box cannot be changed.
  await expect.element(box("Send to another GP practice")).toBeDisabled();
  // The referrer's own mailbox is now the only address, as the ticked other practice has not been
  // chosen yet. That is not enough for this setting.
  await box("Send to my registered email:").click();
  await submit.click();
  await expect.element(page.getByText(/Please select a report destination/)).toBeVisible();
  await button("OK").click();

  const practice = page.getByRole("combobox", { name: "Another GP practice" });
  await practice.click();
  await expect.element(page.getByText("Enter name of the GP practice")).toBeVisible();
  await practice.fill("Ash");
  await page.getByText("ash@nhs.net").click();
  await submit.click();
  // The promise from onSelect is still open here, which keeps the button disabled until settle is
  // called below.
  await expect.element(submit).toBeDisabled();
  // The practice comes before the referrer's mailbox in the sending order, so it supplies the main
  // address and the mailbox becomes an additional one.
  expect(choices).toEqual([
    {
      mailbox: "ash@nhs.net",
      decision: "SelectedPractice",
      optionalSummaryDecisions: [{ decision: "ReferrerMailbox", email: "gp@nhs.net" }],
      sendReportToPatientViaSms: undefined,
      selectedSendToPracticeId: 9,
      externalHospitalEmails: null,
    },
  ]);

  settle();
  await expect.element(submit).toBeEnabled();
  // Clearing removes the address but not the tick, so the form asks for a destination again and
  // the list of choices stays at one.
  await button("Select another practice").click();
  await submit.click();
  await expect.element(page.getByText(/Please select a report destination/)).toBeVisible();
  expect(choices).toHaveLength(1);
});

test("a request by e-mail is sent once its addresses were checked and confirmed", async () => {
  const { choices, requests } = await openForm({
    delivery: { reportDeliverySetting: "ThisPractice", reportEmailAddress: "oak@nhs.net" },
    service: { id: 5, name: "Eyes", hospitalName: "Harbour", isExternalHospital: true },
    answers: { "post /consultation/verifySecureEmails": { success: true } },
  });
  await submit.click();
  // Submitting before an address is filled in must not reach the server.
  expect(requests).toEqual([]);

  await page.getByLabelText("Email address", { exact: true }).fill("Eyes@NHS.net");
  await button("Add Cc recipients").click();
  await button("Add Cc recipients").click();
  await page.getByLabelText("Email address of copy 2").fill("ward@nhs.net");
  // The list goes from the service's address, an empty copy and the ward to just the service's
  // address and the ward. What was copy 2 moves up and keeps its text.
  await button("Remove copy 1").click();
  await submit.click();
  const emails = ["eyes@nhs.net", "ward@nhs.net"];
  const check = { practiceId: 3, selectedPracticeId: null, emails };
  await expect.poll(() => requests).toEqual([["post /consultation/verifySecureEmails", check]]);

  // Going back from the confirmation hands nothing on; a second submit has to bring the dialog up
  // again.
  await button("Go back").click();
  expect(choices).toEqual([]);
  await submit.click();
  // The service's address comes first and the copy last, with the referrer's practice and own
  // mailbox between them. The cells are polled because the dialog appears only after the server's
  // answer.
  await expect
    .poll(() =>
      page
        .getByRole("dialog")
        .getByRole("cell")
        .elements()
        .map((cell) => cell.textContent),
    )
    .toEqual(["eyes@nhs.net", "oak@nhs.net", "gp@nhs.net", "ward@nhs.net"]);
  await button("OK").click();
  // The main decision is the referrer's mailbox although the dialog names the practice before it:
  // sending and confirming use different orders.
  expect(choices).toMatchObject([{ decision: "ReferrerMailbox", externalHospitalEmails: emails }]);
});

test("a text message that the practice always sends is fixed once the patient has a number", async () => {
  const text = box("Send to the patient via SMS:");
  const { choices, dispatch, settle } = await openForm({
    delivery: { defaultCheckedPatientsSMS: true, ifShowPatientsSMS: true },
  });
  // The box starts ticked, so this click unticks it. That is possible only as long as the patient
  // has no number.
  await text.click();
  await submit.click();
  expect(choices).toMatchObject([{ sendReportToPatientViaSms: false }]);
  settle();
  await text.click();
  // The patient prop never changes in openForm, so the new number can reach the form only through
  // the store.
  await dispatch(PatientRecordActions.Actions.UpdateTempPatientPhoneNumber("07700900123"));
  await expect.element(text).toBeChecked();
  await expect.element(text).toBeDisabled();
});

test("a text message to the patient needs a number that was proved", async () => {
  const { choices, requests } = await openForm({
    delivery: { ifShowPatientsSMS: true },
    answers: {
      "get /patients/requestPhoneVerificationCode": { challenge: "c1" },
      "post /patients/updateMobilePhoneNumber": { success: true, patient: { phoneNumber: "07700900123" } },
    },
  });
  await box("Send to the patient via SMS:").click();
  // Ticking without a known number has opened the dialog for one, where nothing can be confirmed
  // before a code is entered.
  await expect.element(button("Verify and add")).toBeDisabled();
  await button("Close").click();
  // Closing the dialog leaves the box ticked, so submitting asks for the number instead of going
  // ahead without it.
  await submit.click();
  await expect.element(page.getByText("Please enter patient's mobile number.")).toBeVisible();
  await button("OK").click();

  await button("Enter patient’s mobile number").click();
  await page.getByLabelText("Mobile phone number").fill("07700900123");
  await button("Send verification text").click();
  await page.getByLabelText("Verification Code").fill("123456");
  await button("Verify and add").click();
  await expect.element(button("07700900123")).toBeVisible();
  // The second request returns the challenge "c1" from the first answer along with the typed code,
  // which ties the code to the number it was sent for.
  expect(requests).toEqual([
    ["get /patients/requestPhoneVerificationCode", { patientRecordId: 12, phoneNumber: "07700900123" }],
    [
      "post /patients/updateMobilePhoneNumber",
      { patientRecordId: 12, phoneNumber: "07700900123", verificationCode: "123456", verification: "c1" },
    ],
  ]);
  // Without a delivery setting no practice is offered or required, so the text message alone is
  // enough and the main address stays empty.
  await submit.click();
  expect(choices).toMatchObject([{ mailbox: "", decision: null, sendReportToPatientViaSms: true }]);
});

// The default tick counts only if there is a number to use: none in the first case, the patient's
// in the second, and the one from the questionnaire in the third, where the patient record has
// none.
test.each<[what: string, Given, sendsText: boolean]>([
  ["a patient without a number, where none can be given", { delivery: { defaultCheckedPatientsSMS: true } }, false],
  [
    "a patient with a number",
    { delivery: { defaultCheckedPatientsSMS: true }, patient: { phoneNumber: "07700900123" } },
    true,
  ],
  [
    "a patient who has answered a questionnaire",
    {
      delivery: { defaultCheckedPatientsSMS: true, ifShowPatientsSMS: true },
      newCall: { id: 8, fromQuestion: true, questionnairePhoneNumber: "07700900124" },
    },
    true,
  ],
])("the practice's own text message for %s", async (_what, given, sendsText) => {
  const { choices } = await openForm(given);
  await submit.click();
  expect(choices).toMatchObject([{ sendReportToPatientViaSms: sendsText }]);
});
