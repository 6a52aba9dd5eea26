/*
 * Takes the prompt through its outcomes: a patient confirmed, refused, given up or typed in by
 * hand. openPrompt mounts it on a store with a faked server and then opens it by an action; the
 * tests type a number, search or dispatch a result, and read the outcome from the page, the
 * callback, the recorded requests or the error text in the store.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { Theme } from "../../../common/components/frame/Theme";
import { connectStore } from "../../../common/immutable-store";
import type { NhsNumberPromptOptions } from "../../../common/records/dialogs";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { claimWizard } from "../../actions/caseInWizard";
import { storeAfter } from "../../reducers/fixture";
import type { DoctorState } from "../../store";
import { NhsNumberPrompt } from ".";

const { CheckedNhsNumber, ShowNhsNumberPrompt } = UIActions.Actions;

const LOOK_UP = "get /pds/getPatientDetailsByNHSNumber";
const CREATE = "post /patients/create";
const NUMBER = "9434765919";
const ANN: PdsPatient = {
  firstName: "Ann",
  surname: "Bell",
  birthday: "1962-11-05",
  nhsNumber: NUMBER,
  address: "12 High Street",
};

const button = (name: string) => page.getByRole("button", { name, exact: true });
const numberField = page.getByRole("textbox", { name: "NHS number" });

async function openPrompt(answers: Record<string, unknown>, options: NhsNumberPromptOptions = {}) {
  const { requests } = startWith(answers);
  const store = storeAfter();
  const Root = connectStore<DoctorState>(
    (props) => (
      <Theme>
        <NhsNumberPrompt {...props} user={props.store.get("user")} />
      </Theme>
    ),
    store,
  );
  await render(<Root />);
  const callback = vi.fn();
  // The options are spread last, so a test may replace the title or the callback.
  store.dispatch(ShowNhsNumberPrompt({ title: "Upload files", callback, ...options }));
  // A function, so that a poll reads the store afresh each time; no message reads as empty text.
  const alert = (): string => String(store.getState().get("ui").get("showErrorMessage") ?? "");
  return { callback, dispatch: store.dispatch, requests, alert };
}

test("the patient whom the user confirms is handed over, with the answer about teaching", async () => {
  const { callback } = await openPrompt({ [LOOK_UP]: { patient: { ...ANN, sensitive: "R" } } }, { consent: true });
  await numberField.fill(NUMBER);
  await expect.element(page.getByRole("dialog", { name: "Consent [SENSITIVE]" })).toBeVisible();
  await expect.element(page.getByText("** **** ******")).toBeVisible();
  await expect.element(page.getByText("943-476-5919")).toBeVisible();
  // The checkbox starts ticked, so one click turns the answer into false.
  await page.getByRole("checkbox").click();
  await button("Confirm").click();
  // Compares the full list of calls, so a second call would fail here as well.
  expect(callback.mock.calls).toEqual([[expect.objectContaining({ nhsNumber: NUMBER, consented: false })]]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a test patient whose number is typed is refused where the caller has no use for one", async () => {
  // The text in noTestPatient is both the switch and the message: the refusal shows it to the
  // user.
  const { alert } = await openPrompt({ [LOOK_UP]: { patient: { ...ANN, test: true } } }, { noTestPatient: "No tests" });
  await numberField.fill(NUMBER);
  await expect.poll(alert).toContain("No tests");
});

test("a replaced number is shown as it is now", async () => {
  const { callback } = await openPrompt({ [LOOK_UP]: { patient: { ...ANN, nhsNumber: "9434765870" } } });
  await numberField.fill(NUMBER);
  await expect.element(page.getByText("943-476-5870")).toBeVisible();
  await button("Confirm").click();
  // Consent was not asked for here, so consented is null and not false.
  expect(callback).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ consented: null }));
});

test("nobody is handed over when the user gives up, once the caller's own question allows it", async () => {
  const warningClose = vi.fn<(proceed: () => void) => void>();
  const { callback } = await openPrompt({ [LOOK_UP]: {} }, { warningClose });
  await numberField.fill(NUMBER);
  await expect.element(page.getByRole("alert")).toHaveTextContent("We couldn't find a patient");
  await button("Close").click();
  expect(callback).not.toHaveBeenCalled();
  // warningClose receives the function that goes on with closing. Until the caller runs it, the
  // callback hears nothing; then it gets null for nobody.
  warningClose.mock.lastCall?.[0]();
  expect(callback.mock.calls).toEqual([[null]]);
});

test("where giving up would lose something, a wrong patient is cancelled alone", async () => {
  // This mock does not call the function it gets, so Close goes no further than the caller's
  // question.
  const warningClose = vi.fn();
  const { callback, dispatch } = await openPrompt({ [LOOK_UP]: { patient: ANN } }, { warningClose });
  await numberField.fill(NUMBER);
  await button("Cancel").click();
  await expect.element(numberField).toHaveValue("");
  // Switches to the form for a new patient, whose Cancel must lead back to the empty number field
  // in the same way.
  dispatch(CheckedNhsNumber({ createNew: true }));
  await button("Cancel").click();
  await expect.element(numberField).toHaveValue("");
  expect(warningClose).not.toHaveBeenCalled();

  await numberField.fill(NUMBER);
  await expect.element(button("Confirm")).toBeVisible();
  await button("Close").click();
  expect(warningClose).toHaveBeenCalledOnce();
  expect(callback).not.toHaveBeenCalled();
});

test("a search by details leaves the case in the wizard alone", async () => {
  const { requests } = await openPrompt({
    "get /pds/findPatients": { nhsNumber: NUMBER },
    [LOOK_UP]: { patient: ANN },
  });
  // The claim is taken before the search, so isSameCase at the end tells whether the search has
  // taken the wizard over.
  const isSameCase = claimWizard();
  await button("Search by patient details.").click();
  await page.getByRole("textbox", { name: "First Name" }).fill("Ann");
  await page.getByRole("textbox", { name: "Surname" }).fill("Bell");
  await page.getByRole("textbox", { name: "Date of birth" }).fill("05/11/1962");
  await button("Search for patient").click();
  await expect.element(page.getByText("943-476-5919")).toBeVisible();
  // The search gives a number, and that number is then looked up: two requests.
  expect(requests).toHaveLength(2);
  expect(isSameCase()).toBe(true);
});

test("a patient recorded by hand is recorded once, and confirmed without the number that the system gave them", async () => {
  // A placeholder until the promise's executor, which runs at once, puts resolve in its place. The
  // request stays open until the test calls it.
  let answer = (_created: unknown): void => {};
  const created = new Promise((resolve) => {
    answer = resolve;
  });
  const { callback, dispatch, requests } = await openPrompt({ [CREATE]: () => created });
  dispatch(CheckedNhsNumber({ patient: null, createNewTip: true }));
  await page.getByRole("button", { name: "add patient details manually" }).click();

  await page.getByRole("checkbox").click();
  await page.getByRole("textbox", { name: "First Name" }).fill("Ann");
  await page.getByRole("textbox", { name: "Surname" }).fill("Bell");
  await page.getByRole("textbox", { name: "Date of birth" }).fill("05/11/1962");
  await page.getByRole("combobox", { name: "Gender" }).selectOptions("female");
  await page.getByRole("textbox", { name: "Post Code" }).fill("NM1 1AA");
  // The second Enter arrives while the first request is still open, and must not record the
  // patient twice.
  await userEvent.keyboard("{Enter}{Enter}");
  await expect.element(button("Please wait...")).toBeDisabled();
  expect(requests).toHaveLength(1);

  // The number handed over in the end is that of the nested patient, not the outer 9434765919.
  answer({ patient: { ...ANN, patient: { id: 5, type: "Uncoded", nhsNumber: "P000000001" } } });
  await expect.element(page.getByText("Ann BELL")).toBeVisible();
  // The number is kept from the user but not from the caller, who gets it below.
  expect(page.getByText("P000000001").elements()).toEqual([]);
  await button("Confirm").click();
  expect(callback).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ nhsNumber: "P000000001" }));
});
