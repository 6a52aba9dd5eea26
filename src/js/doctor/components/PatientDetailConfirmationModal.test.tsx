/*
 * Checks the dialog that confirms a patient's identity, together with the store and the requests
 * behind it. `open` sets up the answers of the server, signs in a user and renders the dialog, and
 * each test then varies the patient or the user's role. Covered are what is shown or hidden, what
 * is handed on at Confirm, the refusal of teaching, a patient who has died and an assistant's
 * choice of clinician.
 */
import { List } from "immutable";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import { Theme } from "../../common/components/frame/Theme";
import { connectStore } from "../../common/immutable-store";
import type { FoundPatient } from "../../common/records/cases/NewCall";
import type { PatientFileRecord } from "../../common/records/files/PatientFolderRecord";
import { persist } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import { storeAfter } from "../reducers/fixture";
import type { DoctorState } from "../store";
import { AssistantRecheckModal } from "./AssistantRecheckModal";
import { PatientDetailConfirmationModal } from "./PatientDetailConfirmationModal";

const { PrepareFiles, StageFiles } = LiveCallActions.Actions;

/**
 * These names, a method and a path, serve twice: as keys to the prepared answers and as what the
 * tests expect in `requests`.
 */
const SEARCH = "get /api/admin/doctors/assistant";
/**
 * The path ends in the id of `ANN`, so the two must change together.
 */
const ACCEPT_CHANGE = "post /patients/confirmPatientKeyValueChange/12";
const COPY = "upload /consultation/uploadFileToPatientFolder";
/**
 * An adult with a verified number and nothing restricted; the tests override single fields of
 * this.
 */
const ANN: FoundPatient = {
  id: 12,
  firstName: "Ann",
  surname: "Bell",
  dateOfBirth: "05/11/1962",
  nhsNumber: "9434765919",
  type: "Verified",
  address: "12 High Street",
};

/**
 * The names differ in capitals and accents on purpose, as the tests for search and order rely on
 * that.
 */
const CLINICIANS = [
  { id: 1, firstName: "anne", surname: "Cole", fullname: "anne Cole", email: "anne.cole@nhs.test" },
  { id: 2, firstName: "Bob", surname: "Smith", fullname: "Bob Smith", email: "bob@nhs.test" },
  { id: 3, firstName: "Anne", surname: "Müller", fullname: "Anne Müller", email: "am@nhs.test" },
];

const button = (name: string) => page.getByRole("button", { name, exact: true });
const clinician = page.getByRole("combobox", { name: "Please select the clinician you're creating this case for" });
/**
 * What the list offers, in the order shown. The pattern finds elements whose text begins with a
 * name, and `firstChild` keeps the name without whatever stands after it.
 */
const offered = () =>
  page
    .getByText(/^(anne Cole|Bob Smith|Anne Müller)/)
    .elements()
    .map((name) => name.firstChild?.textContent);

/**
 * Without options the user is no assistant and the first dialog is shown; `recheck` renders
 * `AssistantRecheckModal` in its place, which ignores `patient`.
 */
async function open(patient: Partial<FoundPatient>, { isDoctorAssistant = false, recheck = false } = {}) {
  const folder = { id: 9, files: [] };
  // `requests` collects each call as its name and its arguments, in order.
  const { requests } = startWith({
    [SEARCH]: { items: CLINICIANS },
    [ACCEPT_CHANGE]: {},
    "get /consultation/createPatientFolder": { folder },
    [COPY]: { folder, fileId: 71 },
  });
  const store = storeAfter();
  const user = { id: 7, username: "a@nhs.test", practices: [{ id: 3, name: "Elm Surgery", isDoctorAssistant }] };
  // Has to come before the render, as the dialog takes the user from the store.
  store.dispatch(UIActions.Actions.UserFetched({ user, currentPracticeId: 3 }));
  const [onConfirm, onCancel] = [vi.fn(), vi.fn()];
  // Connected to the store, so a clinician chosen in the dialog comes back to it as a new render.
  const Root = connectStore<DoctorState>((props) => {
    const shared = { ...props, user: props.store.get("user"), busy: false };
    return (
      <Theme>
        {recheck ? (
          <AssistantRecheckModal {...shared} />
        ) : (
          <PatientDetailConfirmationModal
            {...shared}
            patient={{ ...ANN, ...patient }}
            consent
            onConfirm={onConfirm}
            onCancel={onCancel}
          />
        )}
      </Theme>
    );
  }, store);
  await render(<Root />);
  // A function, so that each call reads the state of that moment.
  const selected = () => store.getState().getIn(["livecall", "assistantSearching", "selected", "id"]);
  return { ...store, onConfirm, onCancel, requests, selected };
}

test.each<[what: string, patient: Partial<FoundPatient>, title: string, shown: string, hidden: string]>([
  ["a child", { dateOfBirth: "2020-03-05" }, "Consent", "Please note: uploading", "safeguarding"],
  [
    "whose consent is not asked",
    { noShowConsent: true },
    "Confirm patient's identity",
    "943-476-5919",
    "purposes of teaching",
  ],
  ["a restricted record", { sensitiveCode: "R" }, "Consent [SENSITIVE]", "** **** ******", "High Street"],
  ["an unverified number", { type: "Uncoded" }, "Consent", "12 High Street", "943-476-5919"],
])("%s", async (_what, patient, title, shown, hidden) => {
  const { onConfirm, requests } = await open(patient);
  await expect.element(page.getByRole("dialog", { name: title })).toBeVisible();
  await expect.element(page.getByText(shown)).toBeVisible();
  // Looked up at once, without waiting, which is enough because the line above has already waited
  // for the dialog's content.
  expect(page.getByText(hidden).query()).toBeNull();
  await button("Confirm").click();
  // Neither system started this case, hence two times `undefined`, and no key data has changed,
  // hence `null` for the record.
  expect(onConfirm.mock.calls).toEqual([[ANN.nhsNumber, undefined, undefined, null]]);
  // A clinician is not asked to choose anyone, so not even the list of clinicians is fetched.
  expect(requests).toEqual([]);
});

test("no to teaching goes with the files that the case begins with, unless it is taken back", async () => {
  const { dispatch, requests } = await open({});
  // The order matters: Confirm marks the files that are staged by then, and `PrepareFiles` sends
  // them with that mark. The last request is the copy.
  const copied = async () => {
    dispatch(StageFiles(List([persist<PatientFileRecord>({ id: 70, name: "Rash.jpg", consented: true })])));
    await button("Confirm").click();
    await dispatch(PrepareFiles(ANN.nhsNumber));
    return requests.at(-1);
  };
  const statement = page.getByRole("checkbox", { name: /purposes of teaching/ });
  // The first click refuses teaching, so the file is copied with `consented: false`.
  await statement.click();
  expect(await copied()).toEqual([COPY, { fileId: 70, nhsNumber: ANN.nhsNumber, folderId: 9, consented: false }]);
  await statement.click();
  // With the refusal taken back, the request has no `consented` field at all.
  expect(await copied()).toEqual([COPY, { fileId: 70, nhsNumber: ANN.nhsNumber, folderId: 9 }]);
});

test("where the case was started and whose key data changed goes on with the patient", async () => {
  // A changed gender is enough for the patient's id, 12, to go along as the last argument.
  const { onConfirm } = await open({ changedPatientInfo: ["gender"], emisInitiatedCase: "E1" });
  await button("Confirm").click();
  expect(onConfirm.mock.calls).toEqual([[ANN.nhsNumber, "E1", undefined, 12]]);
});

test("a patient who has died is accepted as such, and the case goes no further", async () => {
  const { onCancel, onConfirm, requests } = await open({ changedPatientDetail: { deceased: true } });
  await button("Confirm").click();
  // Compares the names of the requests only: the change is accepted, and nothing else is sent.
  expect(requests.map(([name]) => name)).toEqual([ACCEPT_CHANGE]);
  expect(onCancel).toHaveBeenCalledOnce();
  expect(onConfirm).not.toHaveBeenCalled();
});

// An assistant's Confirm is disabled at first, so the focus goes to the choice that enables it.
test.each([
  ["a clinician answers at once", false, () => button("Confirm")],
  ["an assistant begins with the clinician", true, () => clinician],
])("by key %s", async (_what, isDoctorAssistant, first) => {
  await open({}, { isDoctorAssistant });
  await expect.element(first()).toHaveFocus();
});

test("an assistant finds the clinician however the name is spelled, and can take the choice back", async () => {
  const { requests, selected } = await open({}, { isDoctorAssistant: true });
  // One request on opening, with an empty keyword, for the practice the user is signed in to.
  expect(requests).toEqual([[SEARCH, { keyword: "", practiceId: 3 }]]);
  await expect.element(button("Confirm")).toBeDisabled();

  await clinician.click();
  // Not the order of the server's answer: the name with a small first letter comes last here,
  // though it was sent first.
  await expect.poll(offered).toEqual(["Anne Müller", "Bob Smith", "anne Cole"]);
  // Capitals without the umlaut still find the name.
  await clinician.fill("MULLER");
  await expect.poll(offered).toEqual(["Anne Müller"]);
  await page.getByText("Anne Müller").click();
  await expect.element(button("Confirm")).toBeEnabled();
  // Here the choice is in the store as soon as it is made, before Confirm.
  expect(selected()).toBe(3);

  // A click on the chosen clinician takes the choice back, in the store as well, and Confirm is
  // disabled again.
  await page.getByRole("dialog").getByText("Anne Müller").click();
  await expect.element(button("Confirm")).toBeDisabled();
  expect(selected()).toBeUndefined();
});

test("asked once more, an assistant's choice counts when it is confirmed", async () => {
  const { selected } = await open({}, { isDoctorAssistant: true, recheck: true });
  await clinician.fill("smith");
  await page.getByText("Bob Smith").click();
  // Unlike in the first dialog, the choice stays out of the store until Confirm.
  expect(selected()).toBeUndefined();
  await button("Confirm").click();
  expect(selected()).toBe(2);
});
