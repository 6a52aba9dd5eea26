/*
 * These tests drive the action handlers through a store whose server is a table of answers, each
 * keyed by method and path and given as a value or as a function of the request. One helper takes
 * a referrer as far as the way of contact; another builds on it and lets the service's
 * availability change from one look to the next. Each test then dispatches the actions a referrer
 * would cause, and checks what was sent and what the state holds afterwards. The order of the
 * answers matters: many are taken off an array, one for each request.
 */
import { List } from "immutable";
import { expect, test, vi } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import { persist } from "../../../common/utils/store/persistent";
import type { StagedFile } from "../../reducers/livecall/LiveCallState";
import { answerConfirmation, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { Cancel, ConsultByCall, EnteredNHSNumber, PreSelectConsultationOption, StageFiles } = LiveCallActions.Actions;

const PATIENT = { nhsNumber: "9434765919" };
/**
 * It is no call-back, so CreatedCall goes on to the step for dialling instead of only refreshing
 * the live call.
 */
const CREATED = { call: { id: 40, type: "CALL", callback: false, patient: PATIENT } };

/** As far as the way of contact, for one patient and one service. */
async function startChosen(answers: Record<string, unknown>) {
  // The test's own answers are spread last, so they replace a default of the same name.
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
  // Requests are kept as pairs of name and fields, so this gives the fields of each request with
  // that name, in the order they were sent.
  const sent = (name: string) => store.requests.filter(([each]) => each === name).map(([, fields]) => fields);
  return { ...store, sent };
}

test("a call is created with exactly what the server knows, in its order", async () => {
  const { dispatch, getState, sent } = await startChosen({ "post /consultation/create": CREATED });
  await dispatch(ConsultByCall({ type: "CALL" }));
  const [fields] = sent("post /consultation/create") as Record<string, unknown>[];
  // Object.keys also lists fields whose value is undefined, such as phoneNumber for a plain call.
  // A field that is added to fieldsOf, removed or moved therefore fails here, even if it is empty.
  expect(Object.keys(fields ?? {}).join(" ")).toBe(
    "specialityId nhsNumber patientFolderId callback type phoneNumber pathwayId triageHubId practiceId pathwaySelectionReason reasonOfCall replyCallId prescreenForms summaryMailbox summaryDecision optionalSummaryDecisions selectedSendToPracticeId emisInitiatedCase emisPatientNumber systemOneInitiatedCase sendReportToPatientViaSms appVersionId isApp",
  );
  // The folder id 9 comes from the answer to createPatientFolder. A case that replies to no other
  // sends null for replyCallId, not undefined.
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
  // Step 4 is the one in which AutoReset still regards a call as not dialled.
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(4);
});

test("a busy server is asked again until the referrer has left the case", async () => {
  vi.useFakeTimers();
  try {
    // Three conflicts come before a success, so a creation that went on asking after the case was
    // left would show as further requests, and in the end as a case.
    const answers = [failure(409), failure(409), failure(409)];
    const { dispatch, getState, sent } = await startChosen({
      "post /consultation/create": () => answers.shift() ?? CREATED,
    });
    // This isn't awaited yet: it can't settle before the fake clock moves.
    const creation = dispatch(ConsultByCall({ type: "CALL" }));
    // The first request goes at once and the second after the delay of 1500 ms, so 1600 ms see
    // exactly two.
    await vi.advanceTimersByTimeAsync(1600);
    expect(sent("post /consultation/create")).toHaveLength(2);

    await dispatch(Cancel());
    // Ten seconds leave room for several more delays of 1500 ms; the count must still be two.
    await vi.advanceTimersByTimeAsync(10_000);
    // Leaving the case must also let the waiting creation settle, or the test would hang here.
    await creation;
    expect(sent("post /consultation/create")).toHaveLength(2);
    expect(getState().getIn(["livecall", "newCall", "pendingCall"])).toBeUndefined();
    expect(getState().getIn(["ui", "busy"])).toBeFalsy();
  } finally {
    // This is done in finally, so that a failed expectation doesn't leave the fake clock to the
    // tests that follow.
    vi.useRealTimers();
  }
});

test("files chosen beforehand are copied into each folder that the patient's case gets, once", async () => {
  const folders = [9, 9, 10, 9];
  const { dispatch, sent } = await startChosen({
    "get /consultation/createPatientFolder": () => ({ folder: { id: folders.shift(), files: [] } }),
    "upload /consultation/uploadFileToPatientFolder": ({ folderId }: { folderId: number }) => ({
      folder: { id: folderId, files: [{ id: 71 }] },
      fileId: 71,
    }),
  });
  dispatch(StageFiles(List([persist<PatientFileRecord>({ id: 70, name: "Rash.jpg" })])));
  // The loop runs over a copy because the answers shift the same array. With one folder taken in
  // each round, a loop over the array itself would end after two rounds, before folder 10 came up.
  for (const _folder of [...folders]) await dispatch(LiveCallActions.Actions.PrepareFiles());
  // Four rounds make two uploads: folder 9 gets its copy in the first round and none in the second
  // or fourth, though folder 10 came in between.
  expect(sent("upload /consultation/uploadFileToPatientFolder")).toEqual([
    expect.objectContaining({ fileId: 70, folderId: 9 }),
    expect.objectContaining({ fileId: 70, folderId: 10 }),
  ]);
});

test("before there is a case, files from the library outlast each step back, whatever is told of their sharing", async () => {
  // This array plays the server's folder. It is replaced on upload and deletion, and folder()
  // reads it anew for each answer.
  let files: PatientFileRecord[] = [];
  const folder = () => ({ folder: { id: 9, files } });
  const { dispatch, getState } = await startChosen({
    "get /consultation/createPatientFolder": folder,
    "upload /consultation/uploadFileToPatientFolder": ({ fileId }: { fileId: number }) => {
      // A copy gets the id of its source plus 100, so file 70 becomes 170. It is reported as not
      // shared, which by itself must not cost the file its place among the staged ones.
      files = [...files, { id: fileId + 100, name: `${fileId}.jpg`, shared: false }];
      return { ...folder(), fileId: fileId + 100 };
    },
    "post /consultation/deleteFileFromPatientFolder": ({ fileId }: { fileId: number }) => {
      files = files.filter(({ id }) => id !== fileId);
      return folder();
    },
    "post /consultation/unshareFileInPatientFolder": folder,
  });
  const staged = [70, 71, 72, 73].map((id) => persist<PatientFileRecord>({ id, name: `${id}.jpg` }));
  dispatch(StageFiles(List(staged)));
  // Copies 170 and 171 are deleted, one before each step back, so their sources 70 and 71 must not
  // return to the staged files.
  for (const fileId of [170, 171]) {
    await dispatch(LiveCallActions.Actions.PrepareFiles());
    await dispatch(LiveCallActions.Actions.DeleteFile({ folderId: 9, fileId }));
    dispatch(LiveCallActions.Actions.GoBack());
  }
  await dispatch(LiveCallActions.Actions.PrepareFiles());
  // Here the referrer withdraws the sharing of copy 172, which counts like a deletion: file 72 is
  // not staged again.
  await dispatch(LiveCallActions.Actions.ShareFile({ folderId: 9, fileId: 172, shared: false }));
  dispatch(LiveCallActions.Actions.GoBack());
  const names = getState()
    .getIn(["livecall", "stagedFiles"])
    .map((file) => file.get("name"));
  // Of the four, 70 and 71 went by deletion and 72 by the end of its sharing. Only 73 is left,
  // although the server called its copy unshared too.
  expect(names.toJS()).toEqual(["73.jpg"]);
});

test("files from the library that can't be copied are named, and the others are attached", async () => {
  const store = await startChosen({
    "get /consultation/createPatientFolder": { folder: { id: 9, files: [] } },
    "upload /consultation/uploadFileToPatientFolder": ({ fileId }: { fileId: number }) =>
      fileId === 70 ? failure(404) : { folder: { id: 9, files: [{ id: 71 }] }, fileId: 71 },
  });
  const names = ["Rash.jpg", "Letter.pdf"];
  // The ids follow the order of the names: Rash.jpg is 70, which the server refuses, and
  // Letter.pdf is 71, which it copies.
  store.dispatch(StageFiles(List(names.map((name, index) => persist<PatientFileRecord>({ id: 70 + index, name })))));
  await store.dispatch(LiveCallActions.Actions.PrepareFiles());
  // The markup that follows directly after the ID shows that no second file is named behind it.
  expect(String(store.getState().getIn(["ui", "showErrorMessage"]))).toContain("Not attached: Rash.jpg (ID 70)<");
  expect(store.getState().getIn(["livecall", "newCall", "folder", "files"])?.size).toBe(1);
});

test("no to teaching goes with each copy, also with that of a copy, and of a picture chosen again after a failure", async () => {
  const copy = "upload /consultation/uploadFileToPatientFolder";
  const folders = [9, 10];
  // Only the first copy succeeds, as file 71; once this array is empty, each further upload fails
  // with 404.
  const answers = [{ folder: { id: 9, files: [{ id: 71, name: "Rash.jpg" }] }, fileId: 71 }];
  const { dispatch, getState, sent } = await startChosen({
    "get /consultation/createPatientFolder": () => ({ folder: { id: folders.shift(), files: [] } }),
    "get /api/images": { items: [] },
    [copy]: () => answers.shift() ?? failure(404),
  });
  dispatch(StageFiles(List([persist<StagedFile>({ id: 70, name: "Rash.jpg", isTeachingRefused: true })])));
  await dispatch(LiveCallActions.Actions.PrepareFiles());
  // After the step back the next folder is 10, so what is copied now is file 71, itself a copy of
  // 70.
  dispatch(LiveCallActions.Actions.GoBack());
  await dispatch(LiveCallActions.Actions.PrepareFiles());
  // The action waits for a choice in the picture dialogue, so it is awaited only after the
  // callback has been given one.
  const linking = dispatch(LiveCallActions.Actions.ShowLinkFile(PATIENT.nhsNumber));
  getState().getIn(["images", "showModal", "callback"])?.([71]);
  await linking;
  // The refusal was noted on file 70 alone, yet it must go with 71 as well, both when it is copied
  // into folder 10 and when it is picked by hand after that failed. The array also fixes the
  // number of uploads at three.
  expect(sent(copy)).toMatchObject([70, 71, 71].map((fileId) => ({ fileId, consented: false })));
});

const CREATE = "post /consultation/create";
const CALLS = { callAvailable: true, callbackAvailable: true };
/**
 * No way of contact is offered here, only the text that says where the patient should go.
 */
const WALK_IN = { enableSignposting: true, signposting: "Send these patients to the walk-in clinic today" };

/** The service as it is found by one look after the other; the last one lasts. */
const startBefore = (looks: unknown[], answers: Record<string, unknown> = {}) =>
  startChosen({
    "post /consultation/availability": () => (looks.length > 1 ? looks.shift() : looks[0]),
    [CREATE]: CREATED,
    ...answers,
  });

type Store = Awaited<ReturnType<typeof startBefore>>;

const call = ({ dispatch }: Store) => dispatch(ConsultByCall({ type: "CALL" }));
const callBack = ({ dispatch }: Store) => dispatch(LiveCallActions.Actions.ConsultByCallback("01632960511"));
const book = ({ dispatch }: Store) => dispatch(LiveCallActions.Actions.ConsultByCallBooking(false));

// With signposting no alert is expected, since the text in the state tells enough. Without it the
// message depends on whether another way of contact, such as a booking, is still open.
test.each<[what: string, create: (store: Store) => Promise<unknown>, offer: object, told: string | null]>([
  ["call", call, WALK_IN, null],
  ["call", call, {}, "The specialist service is not accepting any new requests. Please try again later."],
  ["call", call, { bookingAvailable: true }, "This contact option is no longer available. Please choose another one."],
  ["call-back", callBack, WALK_IN, null],
  ["booking", book, WALK_IN, null],
])("a %s that has closed meanwhile leads back to what is offered now", async (_what, create, offer, told) => {
  // The first look is used up while the service is chosen; the second, just before the creation,
  // finds the changed offer.
  const store = await startBefore([CALLS, offer]);
  await create(store);
  expect(store.sent(CREATE)).toEqual([]);
  const newCall = store.getState().getIn(["livecall", "newCall"]);
  expect(newCall.toJS()).toMatchObject({
    step: 3,
    pathwaySelectionReason: "Worse since May",
    noCallAvailability: true,
  });
  expect(newCall.get("requiresSummaryMailbox")).toBe(false);
  // For an offer without signposting this expects undefined, so no text may be left over.
  expect(newCall.get("signposting")).toBe((offer as typeof WALK_IN).signposting);
  expect(store.getState().getIn(["ui", "showErrorMessage"]) ?? null).toBe(told);
});

/**
 * Department, patient and the callback flag match what was asked for, which is what newCallBack
 * needs to take it for the lost one.
 */
const CALL_BACK = { id: 40, callback: true, status: "CALLED", departmentId: 1, patient: PATIENT };

/**
 * Only the patient differs, so this call-back must not be taken for the one that was asked for.
 */
const ANOTHERS = { ...CALL_BACK, patient: { nhsNumber: "9000000009" } };

// A failure with status 0 counts as a lost answer. Only a call-back is then looked for; a plain
// call may exist all the same, so its message is NOT_COMPLETED and not that of an error.
test.each([
  ["call-back", "was arranged all the same is not told as failed", callBack, CALL_BACK, ""],
  [
    "call-back",
    "didn't arrive is told, whoever else is to be called back",
    callBack,
    ANOTHERS,
    "error creating the call",
  ],
  ["call", "can't be looked for is not told as missing", call, null, NOT_COMPLETED],
])("a %s without an answer that %s", async (_what, _how, create, found, told) => {
  const store = await startBefore([CALLS], { [CREATE]: failure(0), "post /consultation/current": { call: found } });
  await create(store);
  const alert = String(store.getState().getIn(["ui", "showErrorMessage"]) ?? "");
  // Every string contains the empty one, so silence has to be checked by equality.
  if (told) expect(alert).toContain(told);
  else expect(alert).toBe("");
});

test("whoever finds nobody on call may write instead", async () => {
  const store = await startBefore([CALLS, { textAvailable: true }], {
    "post /consultation/createTextCase": {
      call: { newCall: { id: 41 } },
      folder: { id: 9 },
      previousConsultations: { cases: [] },
    },
    "post /consultation/saveDraft": {},
  });
  // The call can't be awaited yet: it first asks whether the referrer wants to write instead.
  const isCalled = call(store);
  await answerConfirmation(store, true);
  await isCalled;
  expect(store.sent(CREATE)).toEqual([]);
  // The reason given for the call is carried over into the written case.
  expect(store.sent("post /consultation/createTextCase")).toMatchObject([
    { pathwaySelectionReason: "Worse since May" },
  ]);
  expect(store.getState().getIn(["livecall", "newCall", "step"])).toBe(5);
});

// The second look either fails or stays open for good. Neither may block the creation, so the wait
// for it has to end by itself.
test.each([
  ["fails", failure(500)],
  ["never comes", new Promise(() => {})],
])("a look at the service that %s keeps nobody from a call, and two clicks make one", async (_how, look) => {
  vi.useFakeTimers();
  try {
    const store = await startBefore([CALLS, look]);
    // Both clicks come before anything is awaited, so the second one meets a creation that is
    // still under way.
    const clicks = [call(store), call(store)];
    // Five seconds on the fake clock must be enough for an unanswered look to be given up.
    await vi.advanceTimersByTimeAsync(5000);
    await Promise.all(clicks);
    expect(store.sent(CREATE)).toHaveLength(1);
    expect(store.getState().getIn(["livecall", "newCall", "step"])).toBe(4);
  } finally {
    vi.useRealTimers();
  }
});

test.each([
  ["because it has just closed is told by its signposting", WALK_IN, null],
  ["for another reason is told in the server's words", CALLS, "Nobody is there."],
])("a call that is refused %s", async (_why, offer, told) => {
  const refusal = failure(400, { message: "Nobody is there." });
  // Three looks are needed: one at the choice of service, one before the creation that still finds
  // it open, and one after the refusal that decides what is told.
  const store = await startBefore([CALLS, CALLS, offer], { [CREATE]: refusal });
  await call(store);
  expect(store.getState().getIn(["ui", "showErrorMessage"]) ?? null).toBe(told);
  const newCall = store.getState().getIn(["livecall", "newCall"]);
  // The referrer is back at step 3 either way; signposting is there only when no words of the
  // server were shown.
  expect([newCall.get("step"), newCall.get("signposting")]).toEqual([3, told ? undefined : WALK_IN.signposting]);
});

const UPLOAD = "upload /consultation/uploadFileToPatientFolder";

test.each<[what: string, create: (store: Store) => Promise<unknown>]>([
  ["call", call],
  ["call-back", callBack],
  ["booking", book],
  ["written case", ({ dispatch }) => dispatch(LiveCallActions.Actions.ConsultByMail("text"))],
])(
  "a %s whose folder could not be fetched takes the files into the folder that it was created with",
  async (_, create) => {
    const folder = { id: 12, files: [] };
    // The folder fails with 503, so the case is built without one. The files can then only go into
    // folder 12, which comes with the created case.
    const store = await startBefore([{ ...CALLS, bookingAvailable: true, textAvailable: true }], {
      "get /consultation/createPatientFolder": failure(503),
      "get /consultation/previousConsultations": { cases: [] },
      "get /consultation/availableSpecialistsForBook": { availableSpeciallists: [] },
      "post /consultation/current": { call: { ...CREATED.call, callback: true, folder } },
      "post /consultation/saveDraft": {},
      "post /consultation/shareFileInPatientFolder": ({ folderId }: { folderId: number }) => ({
        folder: { id: folderId },
      }),
      // A written case is answered with the folder beside it, any other with the folder on the
      // call. The callback flag is echoed, because CreatedCall goes another way for a call-back.
      [CREATE]: ({ type, callback }: { type: string; callback: boolean }) =>
        type === "TEXT" ? { call: { folder, newCall: { id: 40 } } } : { call: { ...CREATED.call, callback, folder } },
      [UPLOAD]: ({ folderId }: { folderId: number }) => ({ folder: { id: folderId, files: [{ id: 71 }] }, fileId: 71 }),
    });
    store.dispatch(StageFiles(List([persist<PatientFileRecord>({ id: 70, name: "Rash.jpg" })])));
    await create(store);
    expect(store.sent(UPLOAD)).toEqual([expect.objectContaining({ fileId: 70, folderId: 12 })]);
  },
);

test("a call takes the files of the call-back that was no longer offered", async () => {
  const { PreConsultByCallback, UploadedFile } = LiveCallActions.Actions;
  const folders = [9, 10];
  // The call-back is offered at first and gone at the second look, while a call stays possible.
  const store = await startBefore([CALLS, { callAvailable: true }], {
    "get /consultation/createPatientFolder": () => ({ folder: { id: folders.shift(), files: [] } }),
    [UPLOAD]: { folder: { id: 10, files: [{ id: 71 }] }, fileId: 71 },
  });
  await store.dispatch(PreConsultByCallback("callBack"));
  // This file was uploaded straight into folder 9 and never staged from the library.
  store.dispatch(UploadedFile({ id: 9, files: [{ id: 70, name: "Rash.jpg", shared: true }] }));
  await callBack(store);
  await call(store);
  // The call gets folder 10, so file 70 has to be copied over from the folder that was prepared
  // for the call-back.
  expect(store.sent(UPLOAD)).toEqual([expect.objectContaining({ fileId: 70, folderId: 10 })]);
});
