/*
 * Drives the live call wizard through the doctor's store and checks where it lands and what it
 * carries along. The cases put newCall straight into a chosen step by reopening a draft or a
 * questionnaire, then send the action under test and read the resulting state. They cover going
 * back, the files that follow to another way of contact, the timed reset of a call, and the choice
 * of a provider. The timer cases run on a fake clock.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { NewCall, WizardStep } from "../../../common/records/cases/NewCall";
import { persist } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { storeAfter } from "../fixture";
import type { StagedFile } from "./LiveCallState";

const CALL: CaseRecord = { id: 70, type: "CALL", status: "CREATED" };

// Going back takes one from the step after capping it at 4, and never goes below 1: step 10 gives
// 3 and step 1 stays 1. A demonstration hub goes from 5 to 2. A booked video call goes from 7 to
// 10, and as that is above 3 the case and its call are kept.
test.each<[string, NewCall, WizardStep, keepsCase: boolean]>([
  ["a patient", { step: 1 }, 1, false],
  ["a service", { step: 2 }, 1, false],
  ["a way of contact", { step: 3 }, 2, false],
  ["a written request", { step: 5, triageHubName: "Knee clinic" }, 3, false],
  ["a written request to a demonstration", { step: 5, triageHubName: "One Stop Veins Clinic Referral" }, 2, false],
  ["the time of a booked call", { step: 7, type: "CALL", pendingCall: CALL }, 3, false],
  ["the time of a booked video call", { step: 7, type: "VIDEO", pendingCall: CALL }, 10, true],
  ["a video call", { step: 10 }, 3, false],
])("back from %s", (_what, newCall, step, keepsCase) => {
  const left = storeAfter({ type: "EditDraftConsultation", args: { ...newCall, id: 60 } }, { type: "GoBack" })
    .getState()
    .getIn(["livecall", "newCall"]);
  expect(left.get("step")).toBe(step);
  // A pendingCall that was set to null reads as undefined through getIn, hence the two different
  // empty values.
  expect([left.get("id"), left.getIn(["pendingCall", "id"])]).toEqual(keepsCase ? [60, CALL.id] : [null, undefined]);
});

// In the first case 70 and 74 have copies in folder 9, so just 73 stays as it was; the shared 72
// and 75 are then added, and the withheld 71 is not. Step 8 goes by isUploaded alone and drops 74.
// A questionnaire leaves out 72, which no staged file was copied to.
test.each<[string, NewCall, copied: number[]]>([
  ["a written request, but for those that were withheld", { step: 5 }, [73, 72, 75]],
  ["a booking that was made, but for those that were uploaded", { step: 8 }, [70, 73]],
  ["a patient's questionnaire, but for its own", { step: 5, fromQuestion: true }, [73, 75]],
])("another way of contact gets the files of %s", (_what, newCall, copied) => {
  const files = [
    { id: 71, name: "Withheld.jpg", shared: false },
    { id: 72, name: "Rash.jpg", shared: true },
    { id: 75, name: "Uploaded before.jpg", shared: true },
  ];
  // The keys of copies are folder ids and the values are the ids of the files there: 74 was copied
  // into folder 9 as 75, and goes on under that id.
  const chosenBefore: StagedFile[] = [
    { id: 70, name: "Withheld.jpg", copies: { 9: 71 } },
    { id: 73, name: "Not copied yet.jpg" },
    { id: 74, name: "Uploaded before.jpg", isUploaded: true, copies: { 9: 75 } },
  ];
  // The draft is opened before the files are staged, since reopening for another patient empties
  // them.
  const staged = storeAfter(
    { type: "EditDraftConsultation", args: { ...newCall, id: 60, folder: { id: 9, files } } },
    { type: "StageFiles", args: persist(chosenBefore) },
    { type: "GoBack" },
  )
    .getState()
    .getIn(["livecall", "stagedFiles"]);
  expect(staged.map((file) => file.get("id")).toJS()).toEqual(copied);
});

test("back at the patient no dialog opens that nobody asked for", () => {
  const newCall = storeAfter(
    { type: "SearchingPatient" },
    { type: "EnteredStepNHSNumber", args: "9434765919" },
    { type: "PreSelectConsultationOption", args: "call" },
    { type: "GoBack" },
    { type: "GoBack" },
  )
    .getState()
    .getIn(["livecall", "newCall"]);
  // Landing below step 3 is what resets requiresSummaryMailbox.
  expect(newCall.toJS()).toMatchObject({ step: 1, showPatientSearchModal: false, requiresSummaryMailbox: false });
});

describe("a call that nobody dials", () => {
  const { AutoReset } = LiveCallActions.Actions;
  const MINUTE = 60_000;

  // The fake clock has to be in place before AutoReset starts its timer, or advancing it would
  // have no effect.
  beforeEach(() => {
    vi.useFakeTimers();
  });
  afterEach(() => {
    vi.useRealTimers();
  });

  // CreatedCall with a call of type CALL puts the wizard at step 4, and AutoReset then starts the
  // wait. The step is read afresh at each call, because the state is immutable and an earlier
  // reading would not change.
  function created() {
    const store = storeAfter({ type: "Opened" }, { type: "CreatedCall", args: { call: CALL } });
    store.dispatch(AutoReset());
    return { ...store, step: () => store.getState().getIn(["livecall", "newCall", "step"]) };
  }

  test("takes the wizard back after four and a half minutes", () => {
    const { step } = created();
    vi.advanceTimersByTime(4 * MINUTE);
    expect(step()).toBe(4);
    vi.advanceTimersByTime(MINUTE);
    expect(step()).toBe(1);
  });

  // Eight minutes pass since the first AutoReset but four since the second: a first timer still
  // running would have fired at four and a half.
  test("has the whole time when it is placed again", () => {
    const { dispatch, step } = created();
    vi.advanceTimersByTime(4 * MINUTE);
    dispatch(AutoReset());
    vi.advanceTimersByTime(4 * MINUTE);
    expect(step()).toBe(4);
  });

  // Six minutes exceed the whole wait, so the call itself must be holding the reset back; one
  // second after it ends the wizard is at step 1.
  test("stays while the referrer is on the line, and no longer", () => {
    const { tell, step } = created();
    tell({ type: "Connecting" });
    vi.advanceTimersByTime(6 * MINUTE);
    expect(step()).toBe(4);
    tell({ type: "Disconnected" });
    vi.advanceTimersByTime(1000);
    expect(step()).toBe(1);
  });
});

test.each([
  ["one provider", ["Elm"], undefined, "Elm", false],
  ["two, one of them chosen before", ["Elm", "Oak", "Elm"], "Oak", "Oak", false],
  ["two", ["Elm", "Oak", "Elm"], undefined, undefined, true],
])("services of %s", (_case, hospitals, providerName, chosen, asks) => {
  const specialities = hospitals.map((hospitalName, id) => ({ id, name: `Service ${id}`, hospitalName }));
  // Reopening replaces newCall as a whole, so the remembered provider has to be there before the
  // services are fetched and grouped.
  const newCall = storeAfter(
    { type: "EditQuestionConsultation", args: { step: 1, providerName } },
    { type: "FetchedHospitalSpecialities", args: { specialities } },
    { type: "FetchedHospitals" },
  )
    .getState()
    .getIn(["livecall", "newCall"]);
  // A Set keeps the order of first appearance, so this checks the order of the groups as well as
  // their names.
  expect(
    newCall
      .get("hospitals")
      ?.map((group) => group.get("hospitalName"))
      .toJS(),
  ).toEqual([...new Set(hospitals)]);
  expect(newCall.get("selectHospital")?.get("hospitalName")).toBe(chosen);
  expect(newCall.get("showSelector")).toBe(asks);
});
