/*
 * Runs the creation window in a real browser and checks what it looks up, what it records and when
 * it closes. The three callbacks are mocks shared by all tests: a look-up stays open until a test
 * answers it by its index, which lets answers come late or out of order. As onCancel is a mock
 * too, cancelling leaves the window on screen.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Dialogs } from "../../../../common/components/dialogs/Dialogs";
import { Theme } from "../../../../common/components/frame/Theme";
import { connectStore } from "../../../../common/immutable-store";
import type { PatientCreation } from "../../../../common/records/cases/NewCall";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import { persist } from "../../../../common/utils/store/persistent";
import { storeAfter } from "../../../reducers/fixture";
import type { DoctorState } from "../../../store";
import { PatientRecordCreationModal } from ".";

const NUMBER = "9434765919";
const ANN = { firstName: "Ann", surname: "Bell", gender: "female", postcode: "NM1 1AA" };
const FOUND: PdsPatient = { ...ANN, nhsNumber: NUMBER, birthday: "05/11/1962", city: "Northmoor", email: "a@b.test" };

const onSubmit = vi.fn();
const onCancel = vi.fn();
const onLookUp = vi.fn<(search: { dob: string; callback: (patient: PdsPatient | null) => void }) => void>();

beforeEach(() => {
  // The mocks outlive a test, and both the call counts and the indexes given to answer start from
  // zero only after this.
  for (const callback of [onSubmit, onCancel, onLookUp]) callback.mockClear();
});

/**
 * The default number stands in for undefined only; a test without a number has to pass null.
 */
const open = (initialValue: PatientCreation, nhsNumber: string | null = NUMBER) => {
  const Root = connectStore<DoctorState>(
    (props) => (
      <Theme>
        <PatientRecordCreationModal
          initialValue={persist(initialValue)}
          nhsNumber={nhsNumber}
          dispatch={props.dispatch}
          onSubmit={onSubmit}
          onCancel={onCancel}
          onGetPatientDetailsByNHSNumber={onLookUp}
        />
        <Dialogs {...props} />
      </Theme>
    ),
    storeAfter(),
  );
  return render(<Root />);
};
const openReferral = (details: PatientCreation["initialValue"]) =>
  open({ nhsNumber: NUMBER, skipSearch: true, fromErs: true, initialValue: details });

const field = (name: string) => page.getByRole("textbox", { name });
const next = page.getByRole("button", { name: "Next" });
const birthday = field("Patient's date of birth");
/**
 * An index without a look-up is passed over silently, so a wrong one shows up only in the
 * expectations that follow.
 */
const answer = (index: number, patient: PdsPatient | null) => onLookUp.mock.calls[index]?.[0].callback(patient);

test("typed details are sent once they are complete", async () => {
  await open({ nhsNumber: null, skipSearch: true, initialValue: ANN }, null);
  await next.click();
  await page.getByRole("checkbox").click();
  await field("Surname").fill("Bell ");
  await next.click();
  await field("Surname").fill("Bell");
  await next.click();
  await expect.element(page.getByText("Please fill out this field。")).toBeVisible();
  // Covers all three presses so far: with the box unticked, with a space after the surname, and
  // with only the date missing.
  expect(onSubmit).not.toHaveBeenCalled();

  await field("Date of birth").fill("05/11/1962");
  await field("NHS Number").fill("943 476 5919");
  // The focus is still in the NHS Number field, so this sends the form by Enter instead of the
  // button.
  await userEvent.keyboard("{Enter}");
  expect(onLookUp).not.toHaveBeenCalled();
  expect(onSubmit).toHaveBeenCalledOnce();
  const { postcode: postalCode, ...names } = ANN;
  const sent = { ...names, postalCode, birthday: "1962-11-05", nhsNumber: "", unverifiedNhsNumber: "943 476 5919" };
  const record = onSubmit.mock.lastCall?.[0];
  // toEqual passes over keys whose value is undefined, so the checks below ask whether a key
  // exists at all: gpCode must not, placeId must, even without a value.
  expect(record).toEqual(sent);
  expect(record).not.toHaveProperty("gpCode");
  // An address goes to the server empty.
  expect(record).toHaveProperty("placeId");
});

test("a referral's patient is looked up at once and recorded as the register has it", async () => {
  await openReferral({ ...ANN, dob: "05/11/1962" });
  await expect.element(page.getByText("Please wait while we obtain patient details...")).toBeVisible();
  // One date has three forms: 05/11/1962 in the fields, 19621105 in the look-up and 1962-11-05 in
  // the record.
  const search = { nhsNumber: NUMBER, dob: "19621105", firstName: "Ann", surname: "Bell" };
  // Comparing the whole list of calls also proves that there was just one look-up.
  expect(onLookUp.mock.calls).toEqual([[expect.objectContaining(search)]]);
  answer(0, FOUND);
  const known = { birthday: "1962-11-05", nhsNumber: NUMBER, city: "Northmoor", email: "a@b.test" };
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(known));
});

test("of a referral's patient whom the register doesn't know, the birth date is asked for again", async () => {
  await openReferral({ ...ANN, dob: "05/11/1962" });
  answer(0, null);
  await page.getByRole("button", { name: "No", exact: true }).click();
  // The keys typed next go to whatever has the focus, so this has to hold first.
  await expect.element(birthday).toHaveFocus();
  await userEvent.keyboard("05/11/1926");
  expect(onLookUp.mock.lastCall?.[0]).toMatchObject({ nhsNumber: NUMBER, dob: "19261105" });
  answer(1, FOUND);
  expect(onSubmit).toHaveBeenCalledOnce();
});

test("a birth date is looked up when it is complete, and only the latest one counts", async () => {
  await openReferral({});
  await expect.element(page.getByText("943-476-5919")).toBeVisible();
  // Nine of the ten characters, so the date is not complete yet.
  await birthday.fill("05/11/196");
  expect(onLookUp).not.toHaveBeenCalled();
  await birthday.fill("05/11/1962");
  await birthday.fill("05/11/1963");
  // The first look-up is answered after the second was sent, so even a found patient must be
  // dropped.
  answer(0, FOUND);
  expect(onSubmit).not.toHaveBeenCalled();

  answer(1, null);
  await page.getByRole("button", { name: "No", exact: true }).click();
  await expect.element(birthday).toHaveValue("");
  await birthday.fill("05/11/1964");
  answer(2, null);
  await page.getByRole("button", { name: "Yes" }).click();
  // After "Yes" the details are entered by hand, and the date already typed is carried over.
  await expect.element(field("Date of birth")).toHaveValue("05/11/1964");
  await expect.element(page.getByRole("checkbox")).toHaveFocus();
});

// Each row gives the title, the details filled in beforehand, the surname typed and the expected
// calls of onCancel. The empty window counts 2, one for the click and one for Escape, because the
// mock does not close it.
test.each([
  ["closes it while it is empty", undefined, "", 2],
  ["takes away nothing that is typed", undefined, "B", 0],
  ["takes away nothing that was filled in", ANN, "", 0],
])("a click beside the window, or Escape, %s", async (_what, initialValue, typed, closed) => {
  await page.viewport(1280, 800);
  // Right after its opening it does so nowhere.
  const clock = vi.spyOn(performance, "now").mockReturnValue(0);
  await open({ nhsNumber: null, skipSearch: true, initialValue });
  // The window opened at time 0 and the click comes at the real time, so the opening seems long
  // past without a wait.
  clock.mockRestore();
  if (typed) await field("Surname").fill(typed);
  await page.elementLocator(document.elementFromPoint(5, 5) as Element).click({ position: { x: 5, y: 5 } });
  await userEvent.keyboard("{Escape}");
  expect(onCancel).toHaveBeenCalledTimes(closed);
});

test("an answer that comes after the window was closed records nobody", async () => {
  const { unmount } = await openReferral({ dob: "05/11/1962" });
  await userEvent.keyboard("{Escape}");
  expect(onCancel).toHaveBeenCalledOnce();
  // Cancelling only calls the mock, so the window is taken away by hand before the late answer
  // arrives.
  await unmount();
  answer(0, FOUND);
  expect(onSubmit).not.toHaveBeenCalled();
});
