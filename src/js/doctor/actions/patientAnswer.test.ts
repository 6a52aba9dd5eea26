/*
 * Sends look-ups of patients through the store against prepared answers, and checks what the
 * referrer is told, which patient is shown and which requests went out. Each test gets a page of
 * its own. Where the look-up asks a question, its promise is kept, the question is answered and
 * only then is the promise awaited; awaiting it at once would never end.
 */
import { expect, test } from "vitest";
import type { PatientDetailAnswer } from "../../common/records/patients/PatientDetailAnswer";
import { answerConfirmation, laterAnswer, startReferrer } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";
import { PatientListActions } from "./PatientListActions";

const { Cancel, FetchNHSNumberDetailByWizard, RefreshedLiveCall, ShowPatientCreationModal, StartCaseFor } =
  LiveCallActions.Actions;
const { SearchingPatient } = PatientListActions.Actions;

const PATIENT = { id: 5, nhsNumber: "9434765919", firstName: "Ann", surname: "Bell" };
const FOUND = { success: true, patient: PATIENT };

/**
 * The answer is picked by the NHS number asked for, so one test can serve several patients. A
 * promise in place of an answer lets the test decide when it arrives.
 */
function lookUp(answers: Record<string, PatientDetailAnswer | Promise<PatientDetailAnswer>>) {
  // The address that confirms a change ends in 5, the id of PATIENT.
  const store = startReferrer({
    "get /consultation/patientDetail": ({ nhsNumber }: { nhsNumber: string }) => answers[nhsNumber],
    "post /patients/confirmPatientKeyValueChange/5": {},
    "get /consultation/availableHospitalDepartments": { specialities: [] },
  });
  // The patient who is presented for confirmation, or something falsy while there is none.
  const shown = () => store.getState().getIn(["livecall", "newCall", "showPatientDetailConfirmationModal"]);
  // No message becomes "", so that a test can also compare with silence.
  const said = () => String(store.getState().getIn(["ui", "showErrorMessage"]) ?? "");
  return { ...store, shown, said };
}

// The first row gives two reasons at once, and the approval must win over the death. The last
// gives none, which leaves only the general message.
test.each<[reason: string, answer: PatientDetailAnswer, told: string]>([
  ["approval comes first", { success: false, requiresApproval: true, deceased: true }, "authorise your account"],
  ["training", { success: false, trial: true }, "currently in training mode"],
  ["testing", { success: false, testing: true }, "currently in testing mode"],
  ["demonstration", { success: false, demo: true }, "currently in demo mode"],
  ["death", { success: false, deceased: true }, "recorded as deceased"],
  ["gaps", { success: false, incomplete: true }, "incomplete information on SPINE"],
  ["an invalid number", { success: false, invalidated: true }, "no longer valid"],
  ["nobody", { success: false }, "We couldn't find a patient"],
])("a patient who can't be used: %s", async (_reason, answer, told) => {
  const { dispatch, said, shown } = lookUp({ 9434765919: answer });
  await dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9434765919" }));
  expect(said()).toContain(told);
  expect(shown()).toBeFalsy();
});

test("an unreachable register is the caller's to explain", async () => {
  const { dispatch, said } = lookUp({ 9434765919: { success: false, pdsApiError: true } });
  let isTold = false;
  const onPdsApiErrorCallback = () => {
    isTold = true;
  };
  await dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9434765919", onPdsApiErrorCallback }));
  // The callback has to replace the alert, not come on top of it, so both are compared.
  expect([isTold, said()]).toEqual([true, ""]);
});

// The result tells whether the patient is shown and how many confirmations reach the server. A new
// number is only announced, hence 0. In the last row the death is handled before the gender:
// accepting it sends 1 confirmation, yet the patient is not shown.
test.each<[change: string, answer: Partial<PatientDetailAnswer>, isAccepted: boolean, result: [boolean, number]]>([
  ["a gender, accepted", { changedPatientInfo: ["gender"] }, true, [true, 1]],
  ["a gender, rejected", { changedPatientInfo: ["gender"] }, false, [false, 0]],
  ["a number", { changedPatientInfo: ["nhsNumber"] }, true, [true, 0]],
  ["a death, accepted", { changedPatientInfo: ["gender", "dateOfDeath"] }, true, [false, 1]],
])("changed data: %s", async (_change, answer, isAccepted, [isShown, confirmations]) => {
  const { dispatch, getState, requests, shown } = lookUp({ 9434765919: { ...FOUND, ...answer } });
  const search = dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9434765919" }));
  await answerConfirmation({ dispatch, getState }, isAccepted);
  await search;
  expect(Boolean(shown())).toBe(isShown);
  // Counted by address, because the look-up itself is among the requests too.
  expect(requests.filter(([name]) => name.includes("confirmPatientKeyValueChange"))).toHaveLength(confirmations);
});

test("a merged record is looked up under its new number", async () => {
  const { dispatch, getState, requests, shown } = lookUp({
    9000000238: { success: false, superseded: "9434765919" },
    9434765919: FOUND,
  });
  const search = dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9000000238" }));
  await answerConfirmation({ dispatch, getState }, true);
  await search;
  // The look-up under the new number is started without being awaited by the first one, so the
  // patient may appear only after the search has ended.
  await expect.poll(() => shown()?.get("nhsNumber")).toBe("9434765919");
  // One request for the old number, one for the new.
  expect(requests).toHaveLength(2);
});

test("a call that comes while the referrer is asked about a merged record stays", async () => {
  const { dispatch, getState } = lookUp({ 9000000238: { success: false, superseded: "9434765919" } });
  const search = dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9000000238" }));
  // The call must arrive while the question is open; without this wait it could come before the
  // look-up has got that far.
  await expect.poll(() => getState().getIn(["ui", "showConfirmation"])).toBeTruthy();
  await dispatch(RefreshedLiveCall({ call: { id: 40, type: "CALL", status: "ASSIGNED", callback: true } }));
  // "No" normally cancels the case. Here the call has taken the screen in between, and cancelling
  // would remove call 40.
  await answerConfirmation({ dispatch, getState }, false);
  await search;
  expect(getState().getIn(["livecall", "call", "id"])).toBe(40);
});

test("a slow answer shows nobody once the referrer has turned to another patient or left the case", async () => {
  const slow = laterAnswer<PatientDetailAnswer>();
  const { dispatch, shown } = lookUp({
    9000000009: slow.answer,
    9434765919: FOUND,
  });
  const first = dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9000000009" }));
  await dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9434765919" }));
  // This answer would be a success, and comes after the second look-up has finished. Only the
  // change of patient can keep it from replacing the one shown.
  slow.give({ success: true, patient: { id: 6, nhsNumber: "9000000009" } });
  await first;
  expect(shown()?.get("nhsNumber")).toBe("9434765919");

  // Takes the former patient off the screen, so that the checks below can't be confused by that
  // one.
  await dispatch(Cancel());
  for (const leave of [Cancel(), ShowPatientCreationModal({ nhsNumber: null, skipSearch: true }), SearchingPatient()]) {
    // The slow answer has been given by now, so nothing holds this look-up up for long. The
    // leaving action is therefore dispatched at once, without an await between the two, to come
    // before the answer is dealt with.
    const abandoned = dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9000000009" }));
    dispatch<unknown>(leave);
    await abandoned;
    expect(shown()).toBeFalsy();
  }
});

test("who was chosen already goes on at the services; for somebody who has died no case begins", async () => {
  const { dispatch, getState, requests, said, shown } = lookUp({
    9434765919: FOUND,
    9000000106: { success: false, deceased: true },
  });
  // The request for the departments serves as the sign that the case has reached the choice of
  // services.
  const services = () => requests.filter(([name]) => name.endsWith("availableHospitalDepartments")).length;
  await dispatch(StartCaseFor({ nhsNumber: "9000000106" }));
  expect([said(), services()]).toEqual([expect.stringContaining("recorded as deceased"), 0]);
  await dispatch(StartCaseFor({ nhsNumber: "9434765919", emisInitiatedCase: "77" }));
  // null: the patient was chosen before, so no confirmation is shown, and the services are asked
  // for once.
  expect([shown(), services()]).toEqual([null, 1]);
  expect(getState().get("livecall").toJS()).toMatchObject({
    newCall: { nhsNumber: "9434765919" },
    emisInitiatedCase: "77",
  });
});

test("what a referral brought goes with its own patient alone", async () => {
  const referral = { formData: { question: "Migraine" }, referralId: 8 };
  const { dispatch, getState } = lookUp({ 9000000009: { success: false, deceased: true }, 9434765919: FOUND });
  const kept = () => getState().getIn(["livecall", "newCall", "referralId"]);

  // This patient is refused, so referral 8 must not wait in the state for whoever is looked up
  // next.
  await dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9000000009", fromErs: true, referral }));
  expect(kept()).toBeUndefined();
  await dispatch(FetchNHSNumberDetailByWizard({ nhsNumber: "9434765919", fromErs: true, referral }));
  expect(kept()).toBe(8);
  // Entering another number is enough to drop the referral, before any look-up.
  await dispatch(LiveCallActions.Actions.EnteredNHSNumber({ nhsNumber: "9000000009" }));
  expect(kept()).toBeUndefined();
});
