/*
 * Exercises the file actions of an open case against queued, delayed and failing answers. Uploads
 * that break off, are cancelled or answer late must leave the reply folder as the server has it,
 * and must go to the case on which they began. The viewer must stay closed once the user has
 * closed it, whatever is still on its way, and nothing may count as read when somebody acts for
 * the specialist. Each test starts with case 5 open and reads the result back through `shown`.
 */
import { CanceledError } from "axios";
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { ImageActions } from "../../../common/actions/ImageActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { startSpecialist } from "../fixture";
import { LiveCallActions } from ".";

/**
 * Plays the library's dialog, in which file 8 is picked. `vi.mock` is moved above the imports, so
 * the function that its factory uses has to be hoisted as well.
 */
const chosenFiles = vi.hoisted(() => vi.fn(async (_context: unknown, _nhsNumber?: string) => [8]));
vi.mock("../../../doctor/actions/chosenFiles", () => ({ chosenFiles }));

const { DeselectFile, MarkConversationQuestionFileAsRead, OpenedCompletedCall, SelectFile } = LiveCallActions.Actions;
const { ShowLinkFile, UploadIntermediateImage } = LiveCallActions.Actions;

const UPLOAD = "upload /consultation/uploadPatientIntermediateFiles";
const READ = "get /consultation/call";
/**
 * The number has dashes here, while an upload must send it without them, as 9434765919.
 */
const CASE: CaseRecord = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  patient: {
    nhsNumber: "943-476-5919",
    patientRecord: { id: 4, fullName: "Ann Bell", nhsNumber: "943-476-5919", patient: { id: 3 } },
  },
  folder: { id: 20, files: [{ id: 1, name: "Rash.jpg", shared: false }] },
};

/**
 * A reply folder as the server gives it: `stored(2, 3)` holds 2.jpg and 3.jpg.
 */
const stored = (...ids: number[]) => ({ id: 30, files: ids.map((id) => ({ id, name: `${id}.jpg` })) });

function startWithCase(answers: Record<string, unknown>) {
  const page = startSpecialist(answers);
  const open = (call: CaseRecord) => page.dispatch(OpenedCompletedCall({ call }));
  open(CASE);
  // Reads the store anew at each call, so it can be asked again after every step.
  const shown = () => page.getState().get("livecall").get("call")?.toJS() as CaseRecord & { showLightbox?: boolean };
  return { ...page, open, shown };
}

const photo = () => ({ blob: new Blob(["picture"]) });

test("what a broken line has left is looked over again, and goes with the same reply", async () => {
  // Used up in order: the first picture is stored, the second breaks off, and sending the second
  // again succeeds. The case read in between has only file 2, which tells that the second picture
  // was not stored.
  const answers = [{ draftSpecialistFolder: stored(2) }, failure(), { draftSpecialistFolder: stored(2, 3) }];
  const { dispatch, getState, open, shown, requests } = startWithCase({
    [UPLOAD]: () => answers.shift(),
    [READ]: { call: { ...CASE, draftSpecialistFolder: stored(2) } },
  });
  await dispatch(UploadIntermediateImage({ files: [photo(), photo()] }));
  expect(shown().draftSpecialistFolder).toEqual(stored(2));
  // Only the picture that failed is left to be looked over.
  const files = getState().getIn(["images", "editingImages", "files"]) ?? [];
  expect(files).toHaveLength(1);

  // Case 6 is on screen when the remaining picture is sent again, yet each upload must name
  // consultation 5.
  open({ ...CASE, id: 6 });
  dispatch(ImageActions.Actions.EditedImages(files));
  await vi.waitFor(() => expect(answers).toEqual([]));
  for (const [name, fields] of requests) {
    if (name === UPLOAD) expect(fields).toMatchObject({ nhsNumber: "9434765919", consultationId: 5 });
  }
  // The last upload succeeded, but its folder belongs to case 5 and must not appear in case 6.
  expect(shown().draftSpecialistFolder).toBeUndefined();
});

test("a file that is stored without an answer is in the reply, and the next one follows", async () => {
  // The first upload gets no answer, but the case read afterwards has file 2, which was not there
  // before. It therefore counts as stored, and the second picture is sent without the first being
  // repeated.
  const answers = [failure(), { draftSpecialistFolder: stored(2, 3) }];
  const { dispatch, getState, shown } = startWithCase({
    [UPLOAD]: () => answers.shift(),
    [READ]: { call: { ...CASE, draftSpecialistFolder: stored(2) } },
  });
  await dispatch(UploadIntermediateImage({ files: [photo(), photo()] }));
  expect(shown().draftSpecialistFolder).toEqual(stored(2, 3));
  expect(getState().get("ui").get("showErrorMessage")).toBeFalsy();
});

// The copy fails, and the folder read afterwards holds a file that is new to the reply. That is
// enough to take the copy as made and to show it.
test("so is one from the library", async () => {
  const { dispatch, shown } = startWithCase({
    "upload /consultation/uploadFileToPatientIntermediateFolder": failure(),
    [READ]: { call: { ...CASE, draftSpecialistFolder: stored(2) } },
  });
  await dispatch(ShowLinkFile());
  expect(shown().draftSpecialistFolder?.files).toMatchObject([{ id: 2 }]);
});

test("a file whose upload was cancelled too late is shown to whoever gives it up, once the line is back", async () => {
  // The first read of the case fails too, so the folder can only appear through a later attempt.
  const answers = [failure(), { call: { ...CASE, draftSpecialistFolder: stored(2) } }];
  const { dispatch, shown } = startWithCase({ [UPLOAD]: new CanceledError(), [READ]: () => answers.shift() });
  await dispatch(UploadIntermediateImage({ files: [photo()] }));
  expect(shown().draftSpecialistFolder).toBeUndefined();
  // Lets the wait between attempts pass at once. The upload before it still runs on real timers.
  vi.useFakeTimers();
  dispatch(ImageActions.Actions.EditedImages(null));
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  expect(shown().draftSpecialistFolder).toEqual(stored(2));
});

test.each([
  ["a number offers that patient's files", CASE.patient, ["9434765919"]],
  ["no number offers none", {}, []],
])("before the reply has a folder, a case with %s", async (_what, patient, offered) => {
  const { dispatch, open } = startWithCase({ "upload /consultation/uploadFileToPatientIntermediateFolder": {} });
  open({ ...CASE, patient });
  // The mock is shared by the tests above, whose calls would otherwise be counted.
  chosenFiles.mockClear();
  await dispatch(ShowLinkFile());
  expect(chosenFiles.mock.calls.map(([, nhsNumber]) => nhsNumber)).toEqual(offered);
});

test("files that arrive after another case was opened stay with their own", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, open, shown, requests } = startWithCase({
    [UPLOAD]: () => slow.answer,
    "post /consultation/selectFileInPatientFolder": () => slow.answer,
  });
  // Both begin on case 5 and hang on the same answer.
  const begun = [
    dispatch(UploadIntermediateImage({ files: [photo(), photo()] })),
    dispatch(SelectFile({ folderId: 20, fileId: 1 })),
  ];
  open({ ...CASE, id: 6, folder: { id: 21, files: [] } });
  // One answer serves both requests because they read different fields: the selection reads
  // `folder`, the upload `draftSpecialistFolder`.
  slow.give({ folder: stored(1), draftSpecialistFolder: stored(2) });
  await Promise.all(begun);
  expect(shown()).toMatchObject({ id: 6, folder: { id: 21 } });
  expect(shown().draftSpecialistFolder).toBeUndefined();
  expect(shown().showLightbox).toBeFalsy();
  // This includes the second picture, which must still go to case 5 although case 6 is open.
  for (const [, fields] of requests) expect(fields).toMatchObject({ consultationId: 5 });
});

test("an open viewer goes with its case", async () => {
  const { dispatch, open, shown } = startWithCase({
    "post /consultation/selectFileInPatientFolder": { folder: stored(1) },
  });
  await dispatch(SelectFile({ folderId: 20, fileId: 1 }));
  // Opening the same case again keeps the viewer; opening another one closes it.
  open(CASE);
  expect(shown().showLightbox).toBe(true);
  open({ ...CASE, id: 6 });
  expect(shown().showLightbox).toBeFalsy();
});

test("a viewer that is closed while its next file is on its way stays closed", async () => {
  const next = laterAnswer<object>();
  // The first file is answered at once, the second only after the viewer has been closed.
  const answers = [{ folder: CASE.folder }, next.answer];
  const { dispatch, shown } = startWithCase({
    "post /consultation/selectFileInPatientFolder": () => answers.shift(),
    "post /consultation/deselectFileInPatientFolder": {},
  });
  await dispatch(SelectFile({ folderId: 20, fileId: 1 }));
  const moved = dispatch(SelectFile({ folderId: 20, fileId: 2 }));
  await dispatch(DeselectFile(20));
  next.give({ folder: CASE.folder });
  await moved;
  expect(shown().showLightbox).toBe(false);
});

// `marks` counts the requests that mark something as read: the selection with its `markAsRead`
// field, and the separate request for the question's file. With `switchFromUser` set neither may
// occur, so 0 instead of 2.
test.each([
  ["the specialist", 2, null],
  ["an administrator in their name", 0, { fullName: "Victor Almeida" }],
])("of two new files that %s opens %i count as read", async (_who, marks, switchFromUser) => {
  const { dispatch, open, requests, shown } = startWithCase({
    "post /consultation/selectFileInPatientFolder": { folder: CASE.folder },
    "post /consultation/markConversationQuestionFileAsRead": {},
  });
  open({ ...CASE, request: { question: [{ id: 1, files: [{ id: 2, name: "Later.jpg" }] }] } });
  dispatch({ type: "UserFetched", args: { user: { id: 9, switchFromUser } } });
  await dispatch(SelectFile({ folderId: 20, fileId: 1 }));
  await dispatch(MarkConversationQuestionFileAsRead({ consultationId: 5, questionId: 1, fileId: 2 }));
  const isMark = ([name, fields]: (typeof requests)[number]) =>
    name.endsWith("AsRead") || (fields as { markAsRead: boolean }).markAsRead;
  expect(requests.filter(isMark)).toHaveLength(marks);
  // The viewer opens in both rows; only the marks differ.
  expect(shown().showLightbox).toBe(true);
  expect(Boolean(shown().request?.question?.[0]?.files?.[0]?.read)).toBe(marks > 0);
});

test("a picture that was turned is shown anew, but opens no viewer that was closed meanwhile", async () => {
  const turned = { ...CASE.folder, files: [{ id: 1, name: "Rash.jpg", version: 2 }] };
  // Once these are used up, the turned folder is answered again. A request made after the viewer
  // was closed would thus get a folder, and could open it.
  const answers = [{ folder: CASE.folder }, { folder: turned }];
  const { dispatch, shown } = startWithCase({
    "post /consultation/selectFileInPatientFolder": () => answers.shift() ?? { folder: turned },
    "post /consultation/deselectFileInPatientFolder": {},
  });
  await dispatch(SelectFile({ folderId: 20, fileId: 1 }));
  await dispatch(SelectFile({ folderId: 20, fileId: 1, again: true }));
  expect(shown()).toMatchObject({ showLightbox: true, folder: turned });
  await dispatch(DeselectFile(20));
  await dispatch(SelectFile({ folderId: 20, fileId: 1, again: true }));
  expect(shown().showLightbox).toBe(false);
});

test("the viewer closes when the server refuses to hear of it", async () => {
  const { dispatch, shown } = startWithCase({
    "post /consultation/selectFileInPatientFolder": { folder: { ...CASE.folder, specialistSelectedFileId: 1 } },
    "post /consultation/deselectFileInPatientFolder": failure(500),
  });
  await dispatch(SelectFile({ folderId: 20, fileId: 1 }));
  expect(shown().showLightbox).toBe(true);
  await dispatch(DeselectFile(20));
  // The selection is cleared by the page itself, as the refused request brings no folder.
  expect(shown()).toMatchObject({ showLightbox: false, folder: { specialistSelectedFileId: null } });
});
