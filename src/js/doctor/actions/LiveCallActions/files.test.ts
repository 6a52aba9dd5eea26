/*
 * Drives uploading, sharing, opening and deleting of a patient's files through the store, and
 * checks both the state that the page shows and the requests that went out. Each test scripts the
 * server's answers by address, mostly starts from one folder that holds a withheld file,
 * dispatches actions and then compares. Uploads stop at the consent question, so their promise is
 * kept and awaited only once that question has been answered. Where timing matters, an answer is
 * held back and released after another call or action has come in between.
 */
import dayjs from "dayjs";
import { expect, type Mock, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { ImageActions } from "../../../common/actions/ImageActions";
import { UIActions } from "../../../common/actions/UIActions";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import { hasUnsavedWork } from "../../../common/utils/typing/unsavedWork";
import { CONSENT_NOTE } from "../../utils/consentTexts";
import { saveNow } from "../draftSaving";
import { answerConfirmation, laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const {
  ChangeInputFormValue,
  DeleteFile,
  DeselectFile,
  EnteredNHSNumber,
  FetchedPrepareFiles,
  RefreshedLiveCall,
  SaveDraftConsultation,
  SelectFile,
  ShareFile,
  ShowUploadShareFiles,
  UploadFile,
} = LiveCallActions.Actions;

/**
 * Verb and path together are the key under which an answer is scripted, and also the name under
 * which the request is recorded.
 */
const ADDRESS = "upload /consultation/uploadFileToPatientFolder";
const SHARE = "post /consultation/shareFileInPatientFolder";
const SAVE = "post /consultation/saveDraft";
/**
 * File 1 is withheld on the page, which lets a test notice when an answer from the server wrongly
 * turns it into a shared one.
 */
const HELD: PatientFolderRecord = { id: 9, files: [{ id: 1, name: "Withheld.jpg", shared: false }] };

/**
 * Like the server after an upload, it lists the whole folder and names the last id as the new
 * file: stored(1, 2) has files 1 and 2, with fileId 2. It calls every file shared, also file 1, so
 * the page has to keep by itself what was withheld.
 */
const stored = (...ids: number[]) => ({
  folder: { id: 9, files: ids.map((id) => ({ id, name: `${id}.jpg`, shared: true })) },
  fileId: ids.at(-1),
});

/**
 * The folder is put in place by an action instead of a request, so it belongs to a case that has
 * no id yet. Tests that need a case id dispatch SaveDraftConsultation or bring in a call.
 */
async function startWithFolder(answers: Record<string, unknown>) {
  const store = startReferrer({ "get /consultation/availableHospitalDepartments": { specialities: [] }, ...answers });
  await store.dispatch(EnteredNHSNumber({ nhsNumber: "9434765919" }));
  store.dispatch(FetchedPrepareFiles(HELD));
  const livecall = () => store.getState().get("livecall");
  // Gives pairs of id and shared flag, read afresh at each call; undefined where that owner has no
  // folder.
  const filesIn = (owner: "call" | "newCall") =>
    livecall()
      .getIn([owner, "folder", "files"])
      ?.map((file) => [file.get("id"), file.get("shared")])
      .toJS();
  return { ...store, filesIn };
}

const QUESTION = { id: 4, name: "Complaint", componentType: "LongText" as const, row: 1, col: 1 };

/**
 * The spy tells whether the copy of a picture was given up: as long as it has not been called, the
 * file still counts as kept.
 */
type OnPhone = { blob: File; dropCopy: Mock<() => void> };

const photo = (name = "") => ({ blob: new File(["picture"], name) });

test("nobody leaves without the chosen files while consent is asked", async () => {
  const { dispatch, getState } = await startWithFolder({});
  expect(hasUnsavedWork()).toBe(false);
  // Not awaited here, since the upload can't end before the question is answered below.
  const upload = dispatch(UploadFile([photo()]));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showConfirmation"])).toBeTruthy());
  expect(hasUnsavedWork()).toBe(true);
  // Null means cancelled and ends the upload. An answer of false is something else: the files are
  // then sent with consented set to false, as the next test shows.
  await dispatch(UIActions.Actions.HideConfirmation(null));
  await upload;
  expect(hasUnsavedWork()).toBe(false);
});

test("a file that is refused is named, and keeps none of the others away", async () => {
  // One answer for each of the four files, in order: the first becomes file 2, the second file 3,
  // form.exe is refused with 415, and the last becomes file 4.
  const answers = [stored(1, 2), stored(1, 2, 3), failure(415), stored(1, 2, 3, 4)];
  const { dispatch, getState, filesIn, requests } = await startWithFolder({ [ADDRESS]: () => answers.shift() });
  const upload = dispatch(UploadFile([photo(), photo(), photo("form.exe"), photo()]));
  await answerConfirmation({ dispatch, getState }, false);
  await upload;
  // The last answer calls all four files shared. File 1 was known as withheld and stays so, while
  // 2, 3 and 4 are new to the page and therefore shared.
  expect(filesIn("newCall")).toEqual([
    [1, false],
    [2, true],
    [3, true],
    [4, true],
  ]);
  // The markup follows the name at once, so form.exe is the only file named.
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toMatch(/Not uploaded: form.exe<.*ERROR CODE: 415/);
  // A refused file would be refused again, so it is not offered for another sending as a missing
  // one is.
  expect(getState().getIn(["images", "editingImages"])).toBeNull();
  const [, fields] = requests.find(([name]) => name === ADDRESS) ?? [];
  expect(fields).toMatchObject({ folderId: 9, consented: false });
  expect(fields, "there is no case yet").not.toHaveProperty("consultationId");
  // The batch is closed with 100 also when a file in it was refused, because whoever waits for the
  // uploads waits for this entry.
  expect(getState().getIn(["ui", "progressList"]).last()?.get("percentage")).toBe("100");
});

// The columns are what the folder holds when it is looked up after the lost answer, what the page
// shows in the end, and how many uploads went out. With [1, 2] found, file 2 is new, so the first
// picture has arrived and the second is sent. With [1] found nothing is new, and the batch stops
// after one request.
test.each([
  ["arrived is shown, and the next one follows", [1, 2], [1, 2, 3], 2],
  ["did not arrive is told to have failed", [1], [1], 1],
])("a file without an answer that %s", async (_what, found, shown, sent) => {
  const answers = [failure(), stored(1, 2, 3)];
  const store = await startWithFolder({
    [ADDRESS]: () => answers.shift(),
    "get /consultation/fetchPatientFolder": { folder: stored(...found).folder },
  });
  const upload = store.dispatch(UploadFile([photo(), photo()]));
  await answerConfirmation(store, true);
  await upload;
  expect(store.filesIn("newCall")?.map(([id]) => id)).toEqual(shown);
  expect(store.requests.filter(([name]) => name === ADDRESS)).toHaveLength(sent);
  expect(Boolean(store.getState().getIn(["ui", "showErrorMessage"]))).toBe(sent === 1);
});

test.each([
  ["is gone leaves the screen", [2], [[2, true]]],
  [
    "is still there stays",
    [1, 2],
    [
      [1, false],
      [2, true],
    ],
  ],
])("a deleted file without an answer that %s", async (_what, found, shown) => {
  // The deletion gets no answer, so the fetched folder decides. If file 1 is missing there, that
  // folder is shown; if it is still listed, the page keeps its own folder, which is why file 1
  // remains withheld although the fetched one calls it shared.
  const { dispatch, filesIn } = await startWithFolder({
    "post /consultation/deleteFileFromPatientFolder": failure(),
    "get /consultation/fetchPatientFolder": { folder: stored(...found).folder },
  });
  dispatch(FetchedPrepareFiles({ id: 9, files: [...(HELD.files ?? []), { id: 2, name: "2.jpg", shared: true }] }));
  await dispatch(DeleteFile({ folderId: 9, fileId: 1 }));
  expect(filesIn("newCall")).toEqual(shown);
});

test("after a broken line what is missing is looked over again, goes to its own case, and none of it twice", async () => {
  // All three share one name and differ only in size: 1, 2 and 3 bytes.
  const [a, b, c] = ["a", "bb", "ccc"].map((text) => ({ blob: new File([text], "image.jpg"), dropCopy: vi.fn() })) as [
    OnPhone,
    OnPhone,
    OnPhone,
  ];
  // As cameras name them.
  const folder = (...files: OnPhone[]) => {
    // The size gives the id as well: a becomes 2, b becomes 3 and c becomes 4, clear of the
    // withheld file 1.
    const record = ({ blob }: OnPhone) => ({ id: blob.size + 1, name: "", fileName: blob.name, size: blob.size });
    return { folder: { id: 9, files: [...(HELD.files ?? []), ...files.map(record)] } };
  };
  // Uploads and looks interlock. First a arrives, b gets no answer and the look fails too, so b
  // and c are missing. The second round fails at its look and sends nothing. In the third, the
  // look finds b, then c is sent without an answer and is not found. The last round looks once
  // more, misses c and sends it again.
  const answers = [folder(a), failure(), failure(), folder(a, b, c)];
  const looks = [failure(), failure(), folder(a, b), folder(a, b), folder(a, b)];
  const store = await startWithFolder({
    [ADDRESS]: () => answers.shift(),
    "get /consultation/fetchPatientFolder": () => looks.shift(),
  });
  const { dispatch, getState, requests } = store;
  const review = () => getState().getIn(["images", "editingImages"]);
  const sendAgain = () => dispatch(ImageActions.Actions.EditedImages(review()?.get("files") ?? []));
  const kept = () => [a, b, c].filter(({ dropCopy }) => dropCopy.mock.calls.length === 0);
  const upload = dispatch(UploadFile([a, b, c]));
  await answerConfirmation(store, true);
  await upload;
  expect(review()?.get("files")).toEqual([b, c]);
  expect(kept()).toEqual([b, c]);
  expect(review()?.get("patient")).toMatchObject({ nhsNumber: "9434765919" });

  sendAgain();
  // The review lists b and c already before this round, so checking it alone would prove nothing.
  // Of five looks the first round took one; three left means that this round has taken its own.
  await vi.waitFor(() => expect(looks).toHaveLength(3));
  await vi.waitFor(() => expect(review()?.get("files"), "still without reception").toEqual([b, c]));

  // From here on another patient's call has the screen, yet the remaining files must still go to
  // folder 9.
  await dispatch(RefreshedLiveCall({ call: OTHER_CALL }));
  sendAgain();
  await vi.waitFor(() => expect(review()?.get("files")).toEqual([c]));
  expect(kept()).toEqual([c]);
  sendAgain();
  await vi.waitFor(() => expect(kept()).toEqual([]));
  const sent = requests.filter(([name]) => name === ADDRESS).map(([, fields]) => fields);
  // b was sent once, since a look found it in the folder. c appears twice, since its first sending
  // never arrived.
  expect(sent).toMatchObject([a, b, c, c].map(({ blob: file }) => ({ file, folderId: 9, consented: true })));
  expect(review()).toBeNull();
  expect(store.filesIn("call")).toEqual([]);
});

/**
 * Its folder is empty and has another id, so any file that turns up under the call has strayed
 * there.
 */
const OTHER_CALL = {
  id: 80,
  type: "CALL" as const,
  status: "CALLED" as const,
  patient: { nhsNumber: "943-476-5870" },
  folder: { id: 70, files: [] },
};

test.each(["while they are chosen", "while they are sent"])(
  "files go to the case that they were chosen for, also when another patient's call comes %s",
  async (moment) => {
    const chosen = laterAnswer<ReturnType<typeof photo>[]>();
    const sent = laterAnswer<object>();
    const { dispatch, getState, filesIn, requests } = await startWithFolder({
      [ADDRESS]: () => sent.answer,
      [SHARE]: { folder: stored(1, 2).folder },
      [SAVE]: { success: true },
    });
    // With a case id the upload is followed by a share request, which must carry this id and not
    // that of the call.
    await dispatch(SaveDraftConsultation({ id: 55 }));
    // The handler notes the case before it waits for the choice, so a call that arrives in between
    // doesn't change where the files go.
    const upload = dispatch(UploadFile(chosen.answer));
    const takeCall = () => dispatch(RefreshedLiveCall({ call: OTHER_CALL }));
    if (moment === "while they are chosen") await takeCall();
    chosen.give([photo()]);
    await answerConfirmation({ dispatch, getState }, true);
    if (moment === "while they are sent") await takeCall();
    sent.give(stored(1, 2));
    await upload;
    const fieldsOf = (address: string) => requests.find(([name]) => name === address)?.[1];
    expect(fieldsOf(ADDRESS)).toMatchObject({ nhsNumber: "9434765919", folderId: 9 });
    expect(fieldsOf(SHARE)).toMatchObject({ nhsNumber: "9434765919", folderId: 9, consultationId: 55 });
    expect(filesIn("call")).toEqual([]);
  },
);

test.each([
  [17, CONSENT_NOTE],
  [18, undefined],
])("files of a live call's patient who is %i years old are asked about with this note: %s", async (years, note) => {
  const { dispatch, getState } = await startWithFolder({});
  // The birthday falls on today, which tests the very edge: whoever turns 18 today is no longer a
  // minor and gets no note.
  const dateOfBirth = dayjs().subtract(years, "year").format("DD/MM/YYYY");
  const patientRecord = { id: 31, patient: { id: 5001 }, fullName: "Chloe BENNETT", dateOfBirth };
  await dispatch(RefreshedLiveCall({ call: { ...OTHER_CALL, patient: { ...OTHER_CALL.patient, patientRecord } } }));
  dispatch(UploadFile([photo()]));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showConfirmation"])).toBeTruthy());
  expect(getState().getIn(["ui", "showConfirmation"])?.get("note")).toBe(note);
});

test("a picture that was turned slowly is asked for no more once another case has the screen", async () => {
  const { dispatch, filesIn, requests } = await startWithFolder({});
  await dispatch(RefreshedLiveCall({ call: OTHER_CALL }));
  // Counted after the call has come in, so that only requests for folder 9 could raise the number.
  const before = requests.length;
  await dispatch(ShareFile({ folderId: 9, fileId: 1, shared: true }));
  await dispatch(SelectFile({ folderId: 9, fileId: 1 }));
  expect([filesIn("call"), requests.length]).toEqual([[], before]);
});

test("a viewer that is closed while its next file is on its way stays closed", async () => {
  const next = laterAnswer<object>();
  // The first file opens at once; the answer for the second is a promise that stays open until the
  // viewer has been closed.
  const answers = [{ folder: OTHER_CALL.folder }, next.answer];
  const { dispatch, getState } = await startWithFolder({
    "post /consultation/selectFileInPatientFolder": () => answers.shift(),
    "post /consultation/deselectFileInPatientFolder": {},
  });
  await dispatch(RefreshedLiveCall({ call: OTHER_CALL }));
  await dispatch(SelectFile({ folderId: 70, fileId: 1 }));
  const moved = dispatch(SelectFile({ folderId: 70, fileId: 2 }));
  // Closing claims the viewer anew, so the late answer for file 2 finds its own claim outdated and
  // shows nothing.
  await dispatch(DeselectFile(70));
  next.give({ folder: OTHER_CALL.folder });
  await moved;
  expect(getState().getIn(["livecall", "call", "showLightbox"])).toBe(false);
});

test("the files of a booking leave the written case its own text", async () => {
  const { dispatch, getState, requests } = await startWithFolder({
    [SAVE]: { success: true },
    "get /consultation/fetchPreviousConsultationsSharedStatus": { cases: [], offset: 0, max: 10, count: 0 },
  });
  await dispatch(SaveDraftConsultation({ id: 55, inputForm: { id: 1, name: "Request", fields: [QUESTION] } }));
  await dispatch(ChangeInputFormValue({ id: 4, value: "Itches at night" }));
  await dispatch(ShowUploadShareFiles({ id: 60, nhsNumber: "9434765870" }));
  await vi.waitFor(() => expect(requests.some(([name]) => name === SAVE)).toBe(true));
  const saves = requests.filter(([name]) => name === SAVE).map(([, fields]) => fields);
  // The text is saved under case 55, although the booking with id 60 is taking the screen.
  expect(saves).toMatchObject([{ id: 55, inputForms: [expect.stringContaining("Itches at night")] }]);
  expect(await saveNow()).toBe(true);
  expect(getState().getIn(["livecall", "newCall", "id"])).toBe(60);
  // Still the one save from before: saveNow found nothing left to send, and the booking was not
  // saved with the text of the other case.
  expect(requests.filter(([name]) => name === SAVE)).toHaveLength(1);
});

test.each([
  ["", { folder: HELD }],
  [", though the answer was lost", failure()],
])("a call-back takes no file that was withheld before there is a case%s", async (_when, answer) => {
  const withhold = "post /consultation/unshareFileInPatientFolder";
  const { dispatch, filesIn, getState, requests } = await startWithFolder({
    [withhold]: answer,
    "get /consultation/fetchPatientFolder": { folder: HELD },
  });
  // Replaces the withheld file by a shared one, so that withholding it changes something.
  dispatch(FetchedPrepareFiles(stored(1).folder));
  // Without a case id no request is made; the open file is known to the page alone. The folder
  // that comes back later names none, so the page must carry it over.
  await dispatch(SelectFile({ folderId: 9, fileId: 1 }));
  await dispatch(ShareFile({ folderId: 9, fileId: 1, shared: false }));
  const asked = requests.find(([name]) => name === withhold)?.[1];
  expect(asked).toMatchObject({ folderId: 9, consultationId: undefined });
  expect(filesIn("newCall")).toEqual([[1, false]]);
  expect(getState().getIn(["livecall", "newCall", "folder", "selectedFileId"]), "it stays open").toBe(1);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
});

test("where the folder could not be fetched before there is a case, it is asked for again with the first file", async () => {
  const answers = [failure(503), { folder: { id: 9, files: [] } }];
  // Starts without the helper, which would put a folder in place and leave nothing to ask for
  // again.
  const store = startReferrer({
    "get /consultation/availableHospitalDepartments": { specialities: [] },
    "get /consultation/createPatientFolder": () => answers.shift(),
    [ADDRESS]: () => stored(1),
  });
  await store.dispatch(EnteredNHSNumber({ nhsNumber: "9434765919" }));
  await store.dispatch(LiveCallActions.Actions.PreConsultByCallback("callBack"));
  const upload = store.dispatch(UploadFile([photo()]));
  await answerConfirmation(store, true);
  await upload;
  // Folder 9 can only come from the second answer, as the first request failed with 503.
  expect(store.requests.find(([name]) => name === ADDRESS)?.[1]).toMatchObject({ folderId: 9 });
  expect(store.getState().getIn(["livecall", "newCall", "folder", "files"])?.size).toBe(1);
});

test("a booking takes files also when those that it has can't be fetched", async () => {
  const { dispatch, getState, requests } = await startWithFolder({
    "get /consultation/fetchPatientFolder": failure(503),
    "get /consultation/fetchPreviousConsultationsSharedStatus": { cases: [], offset: 0, max: 10, count: 0 },
    [ADDRESS]: stored(1),
    [SHARE]: { folder: stored(1).folder },
  });
  // The booking brings its folder id along, and that is enough to upload: only the list of files
  // already there is missing after the failed fetch.
  await dispatch(ShowUploadShareFiles({ id: 60, nhsNumber: "9434765870", patientFolderId: 70 }));
  const upload = dispatch(UploadFile([photo()]));
  await answerConfirmation({ dispatch, getState }, true);
  await upload;
  expect(requests.find(([name]) => name === ADDRESS)?.[1]).toMatchObject({ nhsNumber: "9434765870", folderId: 70 });
});
