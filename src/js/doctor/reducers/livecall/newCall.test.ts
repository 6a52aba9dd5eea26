import { List } from "immutable";
import { describe, expect, test } from "vitest";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { NewCall } from "../../../common/records/NewCall";
import type { Plain } from "../../../common/reducers/fixture";
import { persist } from "../../../common/utils/persistent";
import { storeAfter } from "../fixture";

const ANNE = "9434765919";
const BEN = "9434765870";

const CALL: CaseRecord = { id: 70, type: "CALL", status: "CREATED" };

/** A case for Anne with everything that the wizard gathers for it. */
const ANNES_CASE: Plain[] = [
  { type: "Opened" },
  { type: "StageFiles", args: List([persist({ id: 1, name: "knee.jpg" })]) },
  { type: "FetchedNHSNumberDetail", args: { nhsNumber: ANNE } },
  { type: "FetchedFormData", args: { formData: { reason: "pain" }, referralId: 20 } },
  { type: "FetchedSpecialities", args: { specialities: [], patient: { nhsNumber: ANNE } } },
  { type: "SelectedSpeciality", args: { specialityId: 5, replyCall: { ...CALL, id: 30 } } },
  { type: "PrepareFiles", args: { id: 40 } },
  {
    type: "FetchedPreviousConsultations",
    args: { cases: [{ ...CALL, id: 50, shared: true }], count: 1, offset: 0, max: 10 },
  },
  { type: "SaveDraftConsultation", args: { id: 60 } },
  { type: "CreatedCall", args: { call: CALL } },
  { type: "UpdateTempPatientPhoneNumber", args: "07700900123" },
];

const ANNES_OWN = [
  "patient",
  "pendingCall",
  "folder",
  "previousConsultations",
  "sharedCaseIds",
  "id",
  "replyCall",
  "thirdFormData",
  "referralId",
] as const satisfies (keyof NewCall)[];

function gathered(actions: Plain[]) {
  const state = storeAfter(...ANNES_CASE, ...actions).getState();
  const newCall = state.getIn(["livecall", "newCall"]);
  return {
    keys: ANNES_OWN.filter((key) => newCall.get(key)),
    stagedFiles: state.getIn(["livecall", "stagedFiles"]).size,
    phoneNumber: state.getIn(["patientRecord", "patient", "phoneNumber"]),
  };
}

const NOTHING = { keys: [], stagedFiles: 0, phoneNumber: undefined };
const EVERYTHING = { keys: [...ANNES_OWN], stagedFiles: 1, phoneNumber: "07700900123" };

describe("what was gathered for one patient does not get into the case of another", () => {
  test.each<Plain[]>([
    [{ type: "EnteredNHSNumber", args: BEN }],
    [{ type: "EnteredStepNHSNumber", args: BEN }],
    [{ type: "FetchedNHSNumberDetail", args: { nhsNumber: BEN } }],
    [{ type: "ShowPatientCreationModal", args: { nhsNumber: BEN } }],
    [{ type: "TryAgain", args: BEN }],
    [{ type: "SwitchStep", args: 1 }],
    [{ type: "GoFirstStep" }],
    [{ type: "Opened" }],
  ])("$type", (action) => {
    expect(gathered([action])).toEqual(NOTHING);
  });

  test("a booked call brings its own case and folder along", () => {
    const booked: Plain[] = [
      { type: "CreatedCall", args: { call: { ...CALL, id: 71 } } },
      { type: "MakingBookingCall", args: { nhsNumber: BEN, folder: { id: 41 }, step: 4 } },
    ];
    expect(gathered(booked)).toEqual({ ...NOTHING, keys: ["pendingCall", "folder"] });
  });

  test("neither do files that were chosen before the referrer went elsewhere", () => {
    expect(gathered([{ type: "ShowImages" }]).stagedFiles).toBe(0);
  });
});

test.each<Plain[]>([
  [{ type: "EnteredStepNHSNumber", args: "943-476-5919" }],
  [{ type: "FetchedNHSNumberDetail", args: { nhsNumber: "943 476 5919" } }],
  [{ type: "SwitchStep", args: 2 }],
])("the same patient's case stays whole: $type $args", (action) => {
  expect(gathered([action])).toEqual(EVERYTHING);
});

test("a draft that was opened again gives way like any other case", () => {
  const newCall = storeAfter(
    { type: "EditDraftConsultation", args: { step: 5, id: 60, patient: { nhsNumber: ANNE }, folder: { id: 40 } } },
    { type: "EnteredStepNHSNumber", args: BEN },
  )
    .getState()
    .getIn(["livecall", "newCall"]);
  expect([newCall.get("id"), newCall.get("folder")]).toEqual([undefined, undefined]);
});

test("a GP system's patient number does not go out with another patient's draft", () => {
  const { tell, getState } = storeAfter(
    { type: "StageEmisCase", args: "E-1" },
    { type: "EnteredNHSNumber", args: ANNE },
    { type: "EditDraftConsultation", args: { step: 5, patient: { nhsNumber: ANNE } } },
  );
  expect(getState().getIn(["livecall", "emisInitiatedCase"])).toBe("E-1");
  tell({ type: "EditDraftConsultation", args: { step: 5, patient: { nhsNumber: BEN } } });
  expect(getState().getIn(["livecall", "emisInitiatedCase"])).toBe(false);
});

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
  expect(invited(ANNE).getIn(["folder", "id"])).toBe(42);
  expect(invited(BEN).toJS()).toEqual({ step: 1, mode: 0 });
});
