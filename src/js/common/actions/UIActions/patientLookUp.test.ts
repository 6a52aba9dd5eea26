/*
 * Runs the look-up handlers against a store whose server answers are given per address, and checks
 * what ends up in the `ui` state: a patient offered, an alert, a question or nothing. Timers are
 * faked, since closing a question and handing a patient over both wait for one. Most look-ups go
 * through `lookUp`, which opens the prompt with a number and returns readers for the outcome.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import type { PdsAnswer } from "../../records/patients/PdsPatient";
import { toMarkup } from "../../utils/texts/markup";
import { failure, laterAnswer, startWith } from "../fixture";
import { UIActions } from ".";

const {
  CheckedNhsNumber,
  CheckNhsNumber,
  CreatePatientRecord,
  HideConfirmation,
  HideNhsNumberPrompt,
  ShowNhsNumberPrompt,
  SyncAndShowPatientPhone,
} = UIActions.Actions;

const LOOK_UP = "get /pds/getPatientDetailsByNHSNumber";
/**
 * The same number as the one in `PATIENT`, but with dashes. Only the digits are compared, so this
 * pair must not count as a replacement.
 */
const ENTERED = "943-476-5919";
const PATIENT = { firstName: "Ann", surname: "Bell", nhsNumber: "9434765919" };

beforeEach(() => {
  vi.useFakeTimers();
  // Vitest runs a function returned from `beforeEach` as the clean-up after the test.
  return () => vi.useRealTimers();
});

async function lookUp(answer: PdsAnswer, options = {}) {
  const store = startWith({ [LOOK_UP]: answer });
  // Waits for the answer to arrive, but not for a question it may raise. A test can therefore read
  // the question and answer it afterwards.
  await store.dispatch(ShowNhsNumberPrompt({ nhsNumber: ENTERED, ...options }));
  const ui = () => store.getState().get("ui");
  return {
    dispatch: store.dispatch,
    // Stays `undefined` until a result was dispatched with `CheckedNhsNumber`, which is how tests
    // see that nobody was offered.
    found: () => ui().getIn(["showNhsNumberPrompt", "validated"])?.toJS(),
    alert: () => String(ui().get("showErrorMessage") ?? ""),
    // Turned into HTML so that plain text and markup can be searched alike.
    question: () => toMarkup((ui().getIn(["showConfirmation", "message"]) as string) ?? "").html,
  };
}

describe("a look-up by NHS number", () => {
  test("offers the patient found, with the number that replaced the one entered", async () => {
    const same = await lookUp({ patient: PATIENT });
    expect(same.found()?.patient).toMatchObject({ surname: "Bell", nhsNumber: ENTERED, newNhsNumber: null });
    const replaced = await lookUp({ patient: { ...PATIENT, nhsNumber: "943-476-5870" } });
    // The digits 9434765870 differ from the 9434765919 entered. The entered number stays in
    // `nhsNumber`, and the new one appears beside it without dashes.
    expect(replaced.found()?.patient).toMatchObject({ nhsNumber: ENTERED, newNhsNumber: "9434765870" });
  });

  test("asks for the date of birth first and offers a record made by hand second", async () => {
    expect((await lookUp({})).found()).toEqual({ requiresDob: true, patient: null, createNew: false });
  });

  test.each<[what: string, answer: PdsAnswer, options: object, message: string]>([
    ["a number no longer valid", { invalidated: true, patient: PATIENT }, {}, "no longer valid"],
    ["a deceased patient", { patient: { ...PATIENT, dateOfDeath: "2020-01-01" } }, {}, "recorded as deceased"],
    ["a test patient", { patient: { ...PATIENT, test: true } }, { noTestPatient: "Not <here>" }, "Not &lt;here&gt;"],
  ])("refuses %s", async (_what, answer, options, message) => {
    const { alert, found } = await lookUp(answer, options);
    expect(alert()).toContain(message);
    expect(found()).toBeUndefined();
  });

  test("offers a patient whose gender changed only once that was accepted, and a deceased one never", async () => {
    const changed = await lookUp({
      patient: PATIENT,
      changedPatientInfo: ["nhsNumber", "gender"],
      changedPatientDetail: { originalGender: "Male", newGender: "Female" },
    });
    expect(changed.question()).toContain("Gender: Male has been changed to Female.");
    // The callback runs on a timer after the question has closed, so the timers have to run before
    // the patient can appear.
    changed.dispatch(HideConfirmation(true));
    await vi.runAllTimersAsync();
    expect(changed.found()?.patient).toMatchObject({ surname: "Bell" });

    const deceased = await lookUp({ patient: PATIENT, changedPatientInfo: ["dateOfDeath"] });
    // Accepting makes no difference here: a death reported as a change refuses the patient
    // whatever the answer.
    deceased.dispatch(HideConfirmation(true));
    await vi.runAllTimersAsync();
    expect(deceased.found()).toBeUndefined();
  });

  test("offers nobody once it was given up", async () => {
    const { answer, give } = laterAnswer<PdsAnswer>();
    const { dispatch, getState } = startWith({ [LOOK_UP]: answer });
    await dispatch(ShowNhsNumberPrompt({}));
    const search = dispatch(CheckNhsNumber({ nhsNumber: ENTERED }));
    // Ends the search while its answer is still outstanding. The answer given next has to be
    // ignored, which leaves the result empty instead of holding Ann Bell.
    dispatch(CheckedNhsNumber({}));
    give({ patient: PATIENT });
    await search;
    expect(getState().getIn(["ui", "showNhsNumberPrompt", "validated"])?.size).toBe(0);
  });

  test("hands a patient over only to the prompt that asked", async () => {
    const [first, second] = [vi.fn(), vi.fn()];
    const { dispatch } = await lookUp({ patient: PATIENT }, { noConfirmation: true, callback: first });
    // Closes the first prompt before the hand-over delay has passed. The patient still on the way
    // must reach neither the first callback again nor the second prompt.
    dispatch(HideNhsNumberPrompt(null));
    dispatch(ShowNhsNumberPrompt({ callback: second }));
    await vi.runAllTimersAsync();
    expect(first.mock.calls).toEqual([[null]]);
    expect(second).not.toHaveBeenCalled();

    const third = vi.fn();
    await lookUp({ patient: PATIENT }, { noConfirmation: true, callback: third });
    await vi.runAllTimersAsync();
    // Left open, the prompt hands the patient over once, with the number as it was entered.
    expect(third.mock.calls).toEqual([[{ ...PATIENT, nhsNumber: ENTERED }]]);
  });
});

describe("a patient's telephone numbers", () => {
  test.each([
    [
      "each on its line",
      { allPhoneNumbers: "07700900123,020 7946 0958" },
      "<div>07700900123</div><div>020 7946 0958</div>",
    ],
    ["not of a sensitive patient", { allPhoneNumbers: "07700900123", sensitive: "R" }, "sensitive patient"],
    ["none", { sensitive: "U" }, "There is no phone number for this patient."],
  ])("%s", async (_what, fields, shown) => {
    const { dispatch, getState } = startWith({ [LOOK_UP]: { patient: { ...PATIENT, ...fields } } });
    await dispatch(SyncAndShowPatientPhone({ fullName: "BELL Ann", nhsNumber: ENTERED }));
    expect(String(getState().getIn(["ui", "showConfirmation", "message"]))).toContain(shown);
  });

  test("a national record that cannot be reached", async () => {
    // Keeps the expected failure out of the test output.
    vi.spyOn(console, "error").mockReturnValue();
    const { dispatch, getState } = startWith({ [LOOK_UP]: failure() });
    await dispatch(SyncAndShowPatientPhone({ fullName: "BELL Ann", nhsNumber: ENTERED }));
    expect(getState().getIn(["ui", "showErrorMessage"])).toContain("temporary issue connecting to NHS Spine");
    expect(getState().getIn(["ui", "busy"])).toBe(false);
  });
});

test("a patient who was recorded by hand is found again when the answer is lost, and not recorded twice", async () => {
  const zoe = { firstName: "Zoe", surname: "Unheard", postalCode: "NM1 1AA" };
  // The outer fields describe the case and the nested `patient` holds the number, which is where
  // the handler takes it from.
  const recorded = { ...zoe, dateOfBirth: "1999-02-03", id: 42, patient: { id: 5042, nhsNumber: "P000000042" } };
  const { dispatch, getState } = startWith({
    "post /patients/create": failure(),
    "get /patients": { cases: [recorded], count: 1 },
  });
  // The practice of the new record is read from the user in the state, so one has to be there
  // before the record is made.
  dispatch({ type: "UserFetched", args: { user: { id: 7, username: "gp@nhs.test" }, currentPracticeId: 3 } });
  await dispatch(ShowNhsNumberPrompt({}));
  await dispatch(CreatePatientRecord({ ...zoe, birthday: "1999-02-03" }));
  const validated = getState().getIn(["ui", "showNhsNumberPrompt", "validated"]);
  expect(validated?.getIn(["patient", "nhsNumber"])).toBe("P000000042");
});
