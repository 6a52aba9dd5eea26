/*
 * Checks that the wizard lets go of one patient's data when another takes over, and keeps it when
 * the patient is the same. `ANNES_CASE` plays a whole case into the store with marked strings, and
 * `annesAfter` lists the marks that are left after further actions. The later tests build shorter
 * runs of actions and read single fields, among them the GP system's number and the case that
 * comes back after a cancelled invitation. Each test makes its own store, so their order doesn't
 * matter.
 */
import { List } from "immutable";
import { describe, expect, test } from "vitest";
import type { BookedSlot } from "../../../common/records/calls/SpecialistBooking";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Plain } from "../../../common/reducers/fixture";
import { persist } from "../../../common/utils/store/persistent";
import { storeAfter } from "../fixture";

/**
 * The tests also write this number with dashes and with spaces, and it must still count as the
 * same patient.
 */
const ANNE = "9434765919";
const BEN = "9434765870";

/**
 * It names no patient, so each test adds one where it matters. Where a case has to be traced, its
 * id is replaced by a marked string.
 */
const CALL: CaseRecord = { id: 70, type: "CALL", status: "CREATED" };

/**
 * The mark sits in `consultationId`, by which a later test sees whether the booking is still
 * there.
 */
const BOOKED: BookedSlot = {
  date: "2026-03-01",
  from: 540,
  to: 555,
  specialist: { id: 8, fullname: "Ines Moreau" },
  consultationId: "Anne's booking",
};

/** A case for Anne with everything that the wizard gathers for it. */
const ANNES_CASE: Plain[] = [
  { type: "Opened" },
  { type: "StageFiles", args: List([persist({ id: 1, name: "Anne's picture" })]) },
  { type: "FetchedNHSNumberDetail", args: { nhsNumber: ANNE } },
  { type: "SelectDoctorToAssistant", args: { id: 7, fullname: "Anne's clinician" } },
  { type: "FetchedFormData", args: { formData: { reason: "Anne's referral" }, referralId: "Anne's referral number" } },
  { type: "FetchedSpecialities", args: { specialities: [], patient: { nhsNumber: ANNE, address: "Anne's address" } } },
  {
    type: "SelectedSpeciality",
    args: {
      specialityId: 5,
      specialityName: "Anne's service",
      inputForm: { id: 6, name: "Anne's form", fields: [] },
      replyCall: { ...CALL, id: "Anne's former case" },
    },
  },
  { type: "UpdateSummaryMailboxWithSelectOption", args: { mailbox: "Anne's practice" } },
  { type: "UpdateReasonOfCall", args: "Anne's reason" },
  { type: "PrepareFiles", args: { id: "Anne's folder" } },
  {
    type: "FetchedPreviousConsultations",
    args: { cases: [{ ...CALL, id: "Anne's earlier case", shared: true }], count: 1, offset: 0, max: 10 },
  },
  { type: "SaveDraftConsultation", args: { id: "Anne's draft" } },
  { type: "CreatedCall", args: { call: { ...CALL, id: "Anne's call" } } },
  { type: "SelectedBookingTime", args: BOOKED },
  { type: "UpdateTempPatientPhoneNumber", args: "Anne's telephone" },
];

/**
 * Whatever belongs to the first patient begins with "Anne's" and goes on in small letters and
 * spaces. A new value in `ANNES_CASE` must keep to that form: "Anne's Folder" would not be found,
 * and its leak would go unnoticed.
 */
function annesAfter(...actions: Plain[]): Set<string> {
  const state = storeAfter(...ANNES_CASE, ...actions).getState();
  // Without a match the result is null, and a `Set` made from null is empty, which is just what
  // the tests for a change of patient expect. Both slices are searched, since a patient's data is
  // kept in each.
  return new Set(JSON.stringify([state.get("livecall"), state.get("patientRecord")]).match(/Anne's [a-z ]+/g));
}

/**
 * The number stands in the case's own record here and not in a `newCall` beside it, so `numberIn`
 * finds it at the last place where it looks.
 */
const bens = { call: { ...CALL, patient: { nhsNumber: BEN } } };

describe("what was gathered for one patient does not get into the case of another", () => {
  // The last three rows name no patient at all: going back to the start must clear the case just
  // as another number does.
  test.each<Plain[]>([
    [{ type: "EnteredNHSNumber", args: BEN }],
    [{ type: "EnteredStepNHSNumber", args: BEN }],
    [{ type: "FetchedNHSNumberDetail", args: { nhsNumber: BEN } }],
    [{ type: "ShowPatientCreationModal", args: { nhsNumber: BEN } }],
    [{ type: "TryAgain", args: BEN }],
    [{ type: "CreatedCall", args: bens }],
    [{ type: "CreatedCallBooking", args: { call: CALL, newCall: { nhsNumber: BEN } } }],
    [{ type: "SwitchStep", args: 1 }],
    [{ type: "GoFirstStep" }],
    [{ type: "Opened" }],
  ])("$type", (action) => {
    expect(annesAfter(action)).toEqual(new Set());
  });

  // The second action names the same patient as the first, so the case that was just created has
  // to survive it.
  test("a booked call brings its own case and folder along", () => {
    const newCall = storeAfter(
      ...ANNES_CASE,
      { type: "CreatedCall", args: bens },
      { type: "MakingBookingCall", args: { nhsNumber: BEN, folder: { id: 41 }, step: 4 } },
    )
      .getState()
      .getIn(["livecall", "newCall"]);
    // The case's id, 70, comes from `CreatedCall` and the folder's, 41, from `MakingBookingCall`;
    // neither may be the first patient's.
    expect([newCall.getIn(["pendingCall", "id"]), newCall.getIn(["folder", "id"])]).toEqual([CALL.id, 41]);
  });

  test("neither do files that were chosen before the referrer went elsewhere", () => {
    // Only the staged picture is asked about; what else remains after this action is left open.
    expect(annesAfter({ type: "ShowImages" })).not.toContain("Anne's picture");
  });
});

// The first two rows write the known number in another way. If it were compared as plain text,
// `takePatient` would see a new patient and clear the case.
test.each<Plain[]>([
  [{ type: "EnteredStepNHSNumber", args: "943-476-5919" }],
  [{ type: "FetchedNHSNumberDetail", args: { nhsNumber: "943 476 5919" } }],
  [{ type: "SwitchStep", args: 4 }],
  [{ type: "CreatedCall", args: { call: { ...CALL, id: "Anne's call" }, newCall: { inputForm: null } } }],
])("the same patient's case stays whole: $type $args", (action) => {
  // The measure is the same case without a further action, so no mark may be lost. Fields without
  // a mark, such as the step, are free to change.
  expect(annesAfter(action)).toEqual(annesAfter());
});

// `ShowUploadShareFiles` compares the id with that of `pendingCall`. "Anne's call" is the one
// created in `ANNES_CASE`, so the state is kept; 90 is another, so the case is forgotten first.
test.each([
  ["the booking just made stays on the screen", "Anne's call", true],
  ["another booking takes the place of the case", 90, false],
])("while files are attached to it, %s", (_what, id, stays) => {
  // The number is the same in both rows, which leaves the id alone to decide.
  expect(annesAfter({ type: "ShowUploadShareFiles", args: { id, nhsNumber: ANNE } }).has("Anne's booking")).toBe(stays);
});

// The open creation dialog is what tells `EnteredNHSNumber` that the record was just made. It then
// spares `thirdFormData` and `referralId`, though the number changes from `ANNE` to `BEN`.
test("a referral's answers stay with the patient whose record had to be created", () => {
  const newCall = storeAfter(
    { type: "Opened" },
    { type: "ShowPatientCreationModal", args: { nhsNumber: ANNE, fromErs: true } },
    { type: "FetchedFormData", args: { formData: { reason: "pain" }, referralId: 20 } },
    { type: "EnteredNHSNumber", args: BEN },
  )
    .getState()
    .getIn(["livecall", "newCall"]);
  expect(newCall.toJS()).toMatchObject({ nhsNumber: BEN, thirdFormData: { reason: "pain" }, referralId: 20 });
});

// This draft names its patient in the record alone. Unless `numberOf` looked there as well, there
// would seem to be no former patient, and the draft's id and folder would pass to the next one.
test("a draft that was opened again gives way like any other case", () => {
  const newCall = storeAfter(
    { type: "EditDraftConsultation", args: { step: 5, id: 60, patient: { nhsNumber: ANNE }, folder: { id: 40 } } },
    { type: "EnteredStepNHSNumber", args: BEN },
  )
    .getState()
    .getIn(["livecall", "newCall"]);
  expect([newCall.get("id"), newCall.get("folder")]).toEqual([undefined, undefined]);
});

// `EnteredNHSNumber` notes in `startedFor` whom the GP system's number belongs to. A draft for
// that patient keeps "E-1", one for another loses it.
test("a GP system's patient number does not go out with another patient's draft", () => {
  const { tell, getState } = storeAfter(
    { type: "StageEmisCase", args: "E-1" },
    { type: "EnteredNHSNumber", args: ANNE },
    { type: "EditDraftConsultation", args: { step: 5, patient: { nhsNumber: ANNE } } },
  );
  expect(getState().getIn(["livecall", "emisInitiatedCase"])).toBe("E-1");
  tell({ type: "EditDraftConsultation", args: { step: 5, patient: { nhsNumber: BEN } } });
  // The value is `false` and not undefined, as it is when `StageEmisCase` brings no number.
  expect(getState().getIn(["livecall", "emisInitiatedCase"])).toBe(false);
});

// The call in between is about `BEN`, yet the number still belongs to `ANNE`. It is `startedFor`
// that counts here, not the patient whom the wizard saw last.
test("nor with another patient's call that is repeated after a call has taken the wizard", () => {
  const numberAfterRetry = (nhsNumber: string) =>
    storeAfter(
      { type: "StageEmisCase", args: "E-1" },
      { type: "EnteredNHSNumber", args: ANNE },
      { type: "RefreshedLiveCall", args: bens },
      { type: "TryAgain", args: nhsNumber },
    )
      .getState()
      .getIn(["livecall", "emisInitiatedCase"]);
  expect([ANNE, BEN].map(numberAfterRetry)).toEqual(["E-1", false]);
});

// The wizard's case is saved, a video call takes over, and its invitation is cancelled. Whether
// the saved case returns depends on whom that call was about.
test("a cancelled invitation does not bring back the case of an earlier patient", () => {
  const invited = (nhsNumber: string) =>
    storeAfter(
      ...ANNES_CASE,
      { type: "SaveNewCaseStep" },
      {
        type: "RefreshedLiveCall",
        args: { call: { ...CALL, type: "VIDEO", patient: { nhsNumber }, folder: { id: 42 } } },
      },
      { type: "CanceledInvitation" },
    )
      .getState()
      .getIn(["livecall", "newCall"]);

  expect(invited(ANNE).get("specialityId")).toBe(5);
  // The call's folder, 42, wins over "Anne's folder" from the saved case, while the speciality
  // chosen before, 5, is taken from that case.
  expect(invited(ANNE).getIn(["folder", "id"])).toBe(42);
  // The whole case is compared, so any field left from the earlier patient would fail here, except
  // one whose value is undefined, which `toEqual` passes over.
  expect(invited(BEN).toJS()).toEqual({ step: 1, mode: 0 });
});
