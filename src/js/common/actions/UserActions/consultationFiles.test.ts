/*
 * Checks where an opened file lands in the store, that a late answer is dropped, and what an
 * upload sends. Each test starts with consultation 12 open in the room, and the server answers
 * from a script.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer, startWith, stubPage } from "../fixture";
import { UserActions } from ".";

const { UploadFile, VCDeselectFile, VCSelectFile } = UserActions.Actions;

const SELECT = "post /consultation/selectFileInPatientVirtualFolder";
const DESELECT = "post /consultation/deselectFileInPatientVirtualFolder";
const FILE = { folderId: 8, fileId: 3, consultationId: 12, showLightbox: true };
const FOLDER = { id: 8, selectedFileId: 3 };

function start(answers: Record<string, unknown>) {
  stubPage("/doctor");
  const store = startWith(answers);
  // The slash in the code is there on purpose: the upload address has to carry it as a%2Fb.
  store.dispatch({ type: "ArrangePatientVideoCall", args: { id: 12, code: "a/b", patient: { id: 5 } } });
  return { ...store, user: () => store.getState().get("user") };
}

test("a file opens in the room, or over the list of past consultations", async () => {
  const { dispatch, user } = start({ [SELECT]: { folder: FOLDER }, [DESELECT]: { folder: { id: 8 } } });
  await dispatch(VCSelectFile(FILE));
  expect(user().get("videoConsultation")?.toJS()).toMatchObject({ folder: FOLDER, showLightbox: true });
  // The room and the list keep separate views, so opening a file in the room leaves the list's
  // folder empty.
  expect(user().get("videoConsultationFolder").size).toBe(0);

  await dispatch(VCSelectFile({ ...FILE, fromDoctorPage: true }));
  expect(user().get("videoConsultationFolder").toJS()).toEqual({ folder: FOLDER, showLightbox: true });
  await dispatch(VCDeselectFile({ ...FILE, fromDoctorPage: true }));
  // The server still answers with folder 8, but closing from the list clears the folder
  // altogether.
  expect(user().get("videoConsultationFolder").toJS()).toEqual({ folder: null, showLightbox: false });
});

test("one patient's files do not reach the next one's room", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, user } = start({ [SELECT]: () => slow.answer });
  const selected = dispatch(VCSelectFile(FILE));
  // Consultation 13 opens while the request for 12 is still waiting. The folder that then arrives
  // belongs to the earlier patient and must not show up in the new room.
  dispatch({ type: "FetchedPatientVideoCall", args: { id: 13, patient: { id: 6 } } });
  slow.give({ folder: FOLDER });
  await selected;
  expect(user().get("videoConsultation")?.get("folder")).toBeUndefined();
});

test("files go out together, each with its name; only success is reported", async () => {
  // Taken one by one: the first upload succeeds, the second meets a 500.
  const answers = [{}, failure(500)];
  const { dispatch, getState, requests } = start({
    "upload /patients/interactions/a%2Fb/virtualFiles": () => answers.shift(),
  });
  const [rash, scan] = ["rash.jpg", "scan.pdf"].map((name) => new File(["x"], name));
  const upload = { file: [{ blob: rash as File, sensitiveFlag: true }, { blob: scan as File }], onUpload: vi.fn() };
  await dispatch(UploadFile(upload));
  // Comparing entries checks the order of the fields too. The second file has no sensitiveFlag, so
  // no sensitiveFlag1 is sent.
  expect(Object.entries(requests[0]?.[1] as object)).toEqual([
    ["dateOfBirth", ""],
    ["file0", rash],
    ["fileName0", "rash.jpg"],
    ["sensitiveFlag0", true],
    ["file1", scan],
    ["fileName1", "scan.pdf"],
    ["consented", true],
    ["filesCount", 2],
  ]);
  await dispatch(UploadFile(upload));
  // Still one call after two uploads, since the failed one must show an error instead.
  expect(upload.onUpload).toHaveBeenCalledOnce();
  expect(getState().get("ui").get("showErrorMessage")).toBeTruthy();
});
