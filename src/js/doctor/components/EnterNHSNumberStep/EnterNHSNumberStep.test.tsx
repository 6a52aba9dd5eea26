/*
 * Drives the step in a browser page against a faked server: finding, typing in and confirming a
 * patient, and listing services by opening time. Each test calls openStep with a starting call,
 * services or answers, works the page by roles and labels, then checks the page or the recorded
 * requests. Requests are kept in order as pairs of name and arguments, so some checks read them by
 * position.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer, startWith } from "../../../common/actions/fixture";
import { Dialogs } from "../../../common/components/dialogs/Dialogs";
import { Theme } from "../../../common/components/frame/Theme";
import { connectStore } from "../../../common/immutable-store";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import { wizardHandlers } from "../../newVersion/component/CreateCaseWizard/wizardHandlers";
import { storeAfter } from "../../reducers/fixture";
import type { DoctorState } from "../../store";
import { EnterNHSNumberStep } from ".";

/**
 * The birthday is day first, as it is typed into the page. The step sends it on in other forms:
 * 19621105 in a search and 1962-11-05 in a new record.
 */
const ANN = { firstName: "Ann", surname: "Bell", birthday: "05/11/1962", gender: "female" };
const FIRST = { ...ANN, nhsNumber: "9434765919" };
const SECOND = { ...ANN, nhsNumber: "9434765870" };

/** What is sent of a new patient, be it known or not. */
const RECORD = [
  ...["address", "birthday", "city", "country", "firstName", "gender", "lat", "lng", "nhsNumber", "placeId"],
  ...["postalCode", "practiceId", "registeredPracticeOdsCode", "street", "streetNumber", "surname"],
];

type Given = { newCall?: Partial<NewCall>; services?: ServiceOffer[]; answers?: Record<string, unknown> };

/** The step as the wizard would show it, with a server that has these answers. */
async function openStep({ newCall, services = [], answers = {} }: Given = {}) {
  await page.viewport(1280, 900);
  const { requests } = startWith(answers);
  // newCall is spread after step, so a test can open the step with a dialog already showing by
  // setting that dialog's field.
  const store = storeAfter(
    { type: "EditDraftConsultation", args: { step: 1, ...newCall } },
    { type: "FetchedAvailableDepartments", args: { specialities: services } },
  );
  const practices = [{ id: 3, name: "Elm Surgery" }];
  store.dispatch({ type: "UserFetched", args: { user: { id: 7, username: "gp", practices }, currentPracticeId: 3 } });
  const Root = connectStore<DoctorState>(
    (props) => (
      <Theme>
        <EnterNHSNumberStep
          {...props}
          {...wizardHandlers(props.store, props.dispatch)}
          newCall={props.store.get("livecall").get("newCall")}
          user={props.store.get("user")}
          busy={false}
        />
        <Dialogs {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Root />);
  return { ...store, requests };
}

/**
 * Exact names matter: "Search" would otherwise also match "search for patient", since names are
 * matched by substring and without regard to case.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = (name: string) => page.getByRole("textbox", { name });

async function searchForAnn(gender = "female"): Promise<void> {
  await button("search for patient").click();
  await field("First Name").fill("Ann");
  await field("Surname").fill("Bell");
  await page.getByRole("combobox", { name: "Gender" }).selectOptions(gender);
  await field("Date of birth").fill("05/11/1962");
}

test("of several patients who fit a search the referrer chooses one", async () => {
  const { requests } = await openStep({
    answers: {
      "get /pds/findPatients": { patients: [FIRST, SECOND] },
      "get /consultation/patientDetail": { success: true, patient: { ...SECOND, type: "Verified" } },
    },
  });
  await searchForAnn();
  await button("Search").click();
  // The button bears the number in groups: 9434765870 is shown as 943-476-5870. This picks SECOND,
  // so taking the first entry regardless would fail the check below.
  await page.getByRole("button", { name: "943-476-5870" }).click();
  await expect.element(page.getByText("Confirm patient's identity")).toBeVisible();
  // The typed 05/11/1962 goes out as 19621105, and the details are asked for with the chosen
  // number. Array lengths must match as well, so a third request would fail the test.
  expect(requests).toMatchObject([
    ["get /pds/findPatients", { firstName: "Ann", surname: "Bell", gender: "female", dob: "19621105" }],
    ["get /consultation/patientDetail", { nhsNumber: "9434765870" }],
  ]);
});

test("a search that was given up finds nobody any more", async () => {
  // The answer is held back until give is called, which lets the search be closed while its
  // request is still under way.
  const { answer, give } = laterAnswer();
  const { requests } = await openStep({ answers: { "get /pds/findPatients": () => answer } });
  await searchForAnn();
  await button("Search").click();
  await userEvent.keyboard("{Escape}");
  await expect.element(field("Surname")).not.toBeInTheDocument();
  give({ nhsNumber: FIRST.nhsNumber });
  await answer;
  await searchForAnn();
  // A late answer that was acted upon by asking for the patient's details would make a second
  // request.
  expect(requests).toHaveLength(1);
});

test("a record made by hand is sent once the patient and their consent are confirmed", async () => {
  const { requests } = await openStep({
    answers: {
      "get /pds/findPatients": {},
      "post /patients/create": failure(400),
    },
  });
  await searchForAnn("indeterminate");
  await button("Search").click();
  await expect.element(page.getByText("No patient was found with these criteria.")).toBeVisible();
  await button("OK").click();

  await button("Manually create patient record").click();
  await page.getByRole("checkbox", { name: /does not have a NHS number/ }).click();
  await field("Post Code").fill("NM1 1AA");
  await button("Next").click();
  // The gender of the search is not carried over: indeterminate was searched for, yet the form
  // starts with none chosen.
  await expect.element(page.getByRole("combobox", { name: "Gender" })).toHaveValue("");
  await page.getByRole("combobox", { name: "Gender" }).selectOptions("nonbinary");
  await button("Next").click();

  const consent = page.getByRole("checkbox", { name: /given their consent/ });
  await expect.element(consent).toHaveFocus();
  await expect.element(page.getByText("05 Nov 1962")).toBeVisible();
  await button("Confirm").click();
  // Without the tick for consent Confirm sends nothing, so the one request is still the search.
  expect(requests).toHaveLength(1);
  await consent.click();
  vi.spyOn(console, "error").mockReturnValue();
  await button("Confirm").click();
  await expect.element(page.getByText(/There was an error creating the patient record/)).toBeVisible();
  await button("OK").click();
  await expect.element(button("Next")).toHaveFocus();

  await field("Post Code").fill("NM1 1AB");
  await button("Next").click();
  // Consent has to be ticked anew for the second try. Had the first tick been kept, this click
  // would remove it and Confirm would send nothing.
  await consent.click();
  await button("Confirm").click();
  const record = { firstName: "Ann", surname: "Bell", gender: "nonbinary", birthday: "1962-11-05", nhsNumber: "" };
  // Polled because the second request may leave only after the click has returned. The filter
  // drops the search and leaves both attempts in order.
  await expect
    .poll(() => requests.filter(([name]) => name === "post /patients/create"))
    .toMatchObject([
      ["post /patients/create", { ...record, postalCode: "NM1 1AA" }],
      ["post /patients/create", { ...record, postalCode: "NM1 1AB" }],
    ]);
  // Index 0 is the search, so this is the first record. Its keys are sorted for the comparison,
  // which is why RECORD has to stay in alphabetical order.
  expect(Object.keys(requests[1]?.[1] as object).sort()).toEqual(RECORD);
});

test("a referral's patient is typed in here with what the referral says, but for the postcode", async () => {
  const initialValue = { firstName: "Ann", dob: ANN.birthday, postcode: "NM1 1AA" };
  const opening = { nhsNumber: FIRST.nhsNumber, skipSearch: true, fromErs: true, initialValue };
  await openStep({ newCall: { nhsNumber: FIRST.nhsNumber, showPatientCreationModal: opening } });
  await expect.element(field("First Name")).toHaveValue("Ann");
  await expect.element(field("Post Code")).toHaveValue("");
});

test("a patient from the register is confirmed, too, and a restricted address stays hidden", async () => {
  const found = { ...FIRST, address: "1 Elm Road NM1 1AA", postalCode: "NM1 1AA", sensitiveCode: "R" };
  // The register answers with another number and an email address. The checks below show that the
  // number first asked for is what gets sent, and that the email is dropped.
  const { requests } = await openStep({
    newCall: { nhsNumber: FIRST.nhsNumber, showPatientCreationModal: { nhsNumber: FIRST.nhsNumber, dob: "19621105" } },
    answers: {
      "get /pds/getPatientDetailsByNHSNumber": {
        patient: { ...found, nhsNumber: SECOND.nhsNumber, email: "a@b.test" },
      },
      "post /patients/create": new Error("offline"),
    },
  });
  await expect.element(page.getByRole("dialog", { name: "Confirm patient details" })).toBeVisible();
  // Each character of the address but the spaces becomes an asterisk, the postcode at its end
  // included.
  await expect.element(page.getByText("* *** **** *** ***")).toBeVisible();
  await expect.element(page.getByText("NM1 1AA")).not.toBeInTheDocument();
  await page.getByRole("checkbox", { name: /given their consent/ }).click();
  vi.spyOn(console, "error").mockReturnValue();
  await button("Confirm").click();
  await button("OK").click();
  expect(requests[1]?.[1]).toMatchObject({ ...FIRST, birthday: "1962-11-05", postalCode: "NM1 1AA" });
  expect(Object.keys(requests[1]?.[1] as object).sort()).toEqual(RECORD);

  await button("Cancel").click();
  await expect.element(field("Enter the patient's NHS number")).toHaveValue("");
});

test("the services are listed by whether they are open, those for Covid first", async () => {
  // A Wednesday in June, as months count from 0, at 17:59 or minute 1079: the last minute before
  // the usual closing at 1080. Only Date is faked, so real timers go on running for the waits of
  // the test.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 5, 3, 17, 59) });
  onTestFinished(() => void vi.useRealTimers());
  const hours = { hospitalName: "Harbour", workingDays: ["Weds"], workingHourFromMins: 480, workingHourToMins: 1080 };
  // Hours for one weekday come before the general ones: closing at 1050, or 17:30, has Skin closed
  // at 17:59 though the general hours run until 18:00.
  const early = { day: "Weds", workingHourFromMins: 480, workingHourToMins: 1050 };
  await openStep({
    services: [
      { id: 1, name: "Cardiology", ...hours },
      { id: 2, name: "COVID-19 Hub", ...hours },
      { id: 3, name: "Asthma Covid Clinic", ...hours },
      { id: 4, name: "Skin", ...hours, dayWorkingHours: [early] },
      { id: 5, name: "Eyes", ...hours, nonWorkingDays: [{ date: "2026-06-03" }] },
    ],
  });
  const names = page.getByRole("listitem").elements();
  expect(names.map(({ textContent }) => textContent).slice(-5)).toEqual([
    "Asthma Covid Clinic",
    "COVID-19 Hub",
    "Cardiology",
    "Eyes",
    "Skin",
  ]);
  // Only open services carry the hours as a title, hence three and not five.
  const open = page.getByTitle("Opening hours: 08:00 am to 18:00 pm");
  expect(open.elements()).toHaveLength(3);
});
