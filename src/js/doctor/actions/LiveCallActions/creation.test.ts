import { List } from "immutable";
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import { persist } from "../../../common/utils/store/persistent";
import { startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { Cancel, ConsultByCall, EnteredNHSNumber, PreSelectConsultationOption, StageFiles } = LiveCallActions.Actions;

const PATIENT = { nhsNumber: "9434765919" };
const CREATED = { call: { id: 40, type: "CALL", callback: false, patient: PATIENT } };

/** As far as the way of contact, for one patient and one service. */
async function startChosen(answers: Record<string, unknown>) {
  const store = startReferrer({
    "get /consultation/availableHospitalDepartments": { specialities: [], patient: PATIENT },
    "get /consultation/createPatientFolder": { folder: { id: 9, files: [] } },
    "post /consultation/availability": { callAvailable: true, callbackAvailable: true },
    "post /consultation/current": { call: null },
    "get /user/stats": {},
    ...answers,
  });
  await store.dispatch(EnteredNHSNumber(PATIENT));
  const choice = { specialityId: 1, pathwayId: 11, pathwaySelectionReason: "Worse since May" };
  await store.dispatch(LiveCallActions.Actions.SelectedSpeciality(choice));
  await store.dispatch(PreSelectConsultationOption("call"));
  const sent = (name: string) => store.requests.filter(([each]) => each === name).map(([, fields]) => fields);
  return { ...store, sent };
}

test("a call is created with exactly what the server knows, in its order", async () => {
  const { dispatch, getState, sent } = await startChosen({ "post /consultation/create": CREATED });
  await dispatch(ConsultByCall({ type: "CALL" }));
  const [fields] = sent("post /consultation/create") as Record<string, unknown>[];
  expect(Object.keys(fields ?? {}).join(" ")).toBe(
    "specialityId nhsNumber patientFolderId callback type phoneNumber pathwayId triageHubId practiceId pathwaySelectionReason reasonOfCall replyCallId prescreenForms summaryMailbox summaryDecision optionalSummaryDecisions selectedSendToPracticeId emisInitiatedCase emisPatientNumber systemOneInitiatedCase sendReportToPatientViaSms appVersionId isApp",
  );
  expect(fields).toMatchObject({
    specialityId: 1,
    nhsNumber: "9434765919",
    patientFolderId: 9,
    callback: false,
    practiceId: 3,
    pathwaySelectionReason: "Worse since May",
    replyCallId: null,
    prescreenForms: [],
  });
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(4);
});

test("a busy server is asked again until the referrer has left the case", async () => {
  vi.useFakeTimers();
  try {
    const answers = [failure(409), failure(409), failure(409)];
    const { dispatch, getState, sent } = await startChosen({
      "post /consultation/create": () => answers.shift() ?? CREATED,
    });
    const creation = dispatch(ConsultByCall({ type: "CALL" }));
    await vi.advanceTimersByTimeAsync(1600);
    expect(sent("post /consultation/create")).toHaveLength(2);

    await dispatch(Cancel());
    await vi.advanceTimersByTimeAsync(10_000);
    await creation;
    expect(sent("post /consultation/create")).toHaveLength(2);
    expect(getState().getIn(["livecall", "newCall", "pendingCall"])).toBeUndefined();
    expect(getState().getIn(["ui", "busy"])).toBeFalsy();
  } finally {
    vi.useRealTimers();
  }
});

test("files chosen beforehand are copied into each folder that the patient's case gets, once", async () => {
  const folders = [9, 9, 10];
  const { dispatch, sent } = await startChosen({
    "get /consultation/createPatientFolder": () => ({ folder: { id: folders.shift(), files: [] } }),
    "upload /consultation/uploadFileToPatientFolder": ({ folderId }: { folderId: number }) => ({
      folder: { id: folderId, files: [{ id: 71 }] },
      fileId: 71,
    }),
  });
  dispatch(StageFiles(List([persist<PatientFileRecord>({ id: 70, name: "Rash.jpg" })])));
  for (const _folder of [...folders]) await dispatch(LiveCallActions.Actions.PrepareFiles());
  expect(sent("upload /consultation/uploadFileToPatientFolder")).toEqual([
    expect.objectContaining({ fileId: 70, folderId: 9 }),
    expect.objectContaining({ fileId: 70, folderId: 10 }),
  ]);
});
