/*
 * Uploads a patient's pictures through a started store and checks what is left afterwards in the
 * state, the list of requests and the address. The server's answers are set up by method and path;
 * where one is a function that shifts a list, successive requests use up successive entries, so
 * the order of the list decides which file fails. Files that were not stored turn up under
 * "editingImages", and dispatching EditedImages plays the user who closes that review: with files
 * they are sent again, with null they are given up.
 */
import { type AxiosError, CanceledError } from "axios";
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { ImageActions } from "../../../common/actions/ImageActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { UploadFileEntry } from "../../../common/records/files/ImageEditing";
import { hasToAsk, hasUnsavedWork } from "../../../common/utils/typing/unsavedWork";
import { laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { RefreshedLiveCall, UploadImage } = LiveCallActions.Actions;

type Files = UploadFileEntry[];

/**
 * Its patient has another number than the ones in the uploads, so a mix-up of the call's patient
 * with the upload's would show.
 */
const CALL: CaseRecord = { id: 70, type: "CALL", status: "ASSIGNED", patient: { nhsNumber: "9434765870" } };

test.each([
  ["the library shows it", false, "/documents"],
  ["a call that has come meanwhile keeps the screen", true, "#/patients"],
])("once a patient's picture is stored, %s", async (_what, isCalled, address) => {
  // The answer is held back until `give`, so that the call can arrive while the upload is still
  // under way. For the same reason the upload's promise is awaited only at the end.
  const upload = laterAnswer();
  const answers = { "upload /consultation/uploadPatientImage": upload.answer };
  const { dispatch, location } = startReferrer(answers, "#/patients");
  const nhsNumber = "9434765919";
  const isUploaded = dispatch(UploadImage({ nhsNumber, patient: { nhsNumber }, files: [{ blob: new Blob(["x"]) }] }));
  if (isCalled) await dispatch(RefreshedLiveCall({ call: CALL }));
  upload.give({});
  await isUploaded;
  expect(location.hash).toBe(address);
});

test.each([
  ["are stored", {}],
  ["break off", failure()],
])("until files %s, nobody leaves the page without a question", async (_end, answer) => {
  // One entry is pushed per request, so the single expected pair also proves that the file was
  // sent just once.
  const asked: boolean[][] = [];
  const store = (): unknown => {
    // This runs while the request is being answered, the only moment at which the hold on the
    // files can be seen from here.
    asked.push([hasUnsavedWork(), hasToAsk()]);
    return answer;
  };
  const { dispatch } = startReferrer({ "upload /consultation/uploadPatientImage": store });
  await dispatch(UploadImage({ patient: { nhsNumber: "9434765919" }, files: [{ blob: new Blob(["x"]) }] }));
  expect(asked, "its views can be left").toEqual([[true, false]]);
  // The hold has to end after a failure as well, or the page would go on asking for no reason.
  expect(hasUnsavedWork()).toBe(false);
});

test("files that could not be stored are offered again with their patient's name", async () => {
  const { dispatch, getState } = startReferrer({ "upload /consultation/uploadPatientImage": failure(500) });
  await dispatch(RefreshedLiveCall({ call: CALL }));
  // Only `fullName` is given: a `firstName` would make UploadImage create the patient first, which
  // needs an answer of its own.
  const patient = { nhsNumber: "9434765919", fullName: "Margaret ELLISON" };
  await dispatch(UploadImage({ patient, files: [{ blob: new Blob(["x"]) }] }));
  expect(getState().getIn(["images", "editingImages", "patient"])).toEqual(patient);
});

test("files that could not be stored wait for others that are being looked over", async () => {
  const { dispatch, getState } = startReferrer({ "upload /consultation/uploadPatientImage": failure() });
  const review = () => getState().getIn(["images", "editingImages", "files"]);
  // Two separate lists of one file, so that the review shows at a glance which of them is open.
  const [others, files] = ["a.jpg", "b.jpg"].map((name) => [{ blob: new File(["x"], name) }]) as [Files, Files];
  dispatch(ImageActions.Actions.EditImages({ files: others }));
  await dispatch(UploadImage({ patient: { nhsNumber: "9434765919" }, files }));
  expect(review()).toEqual(others);
  // Closing the first review is what lets the waiting files in. Neither list may replace or join
  // the other.
  dispatch(ImageActions.Actions.EditedImages(others));
  expect(review()).toEqual(files);
});

test("a refused file is named, and holds up neither those behind it nor what is sent again", async () => {
  // In order: a is stored, b is refused for its type, c fails at the server, d is stored, and the
  // last answer is for c when it is sent again.
  const answers = [{}, failure(415), failure(500), {}, {}];
  const { dispatch, getState, requests, location } = startReferrer({
    "upload /consultation/uploadPatientImage": () => answers.shift(),
    "get /consultation/recentlyPatients": {},
  });
  const patient = { nhsNumber: "9434765919" };
  const files = ["a.jpg", "b.exe", "c.jpg", "d.jpg"].map((name) => ({ blob: new File(["x"], name) }));
  const [a, b, c, d] = files;
  await dispatch(UploadImage({ patient, files }));
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain("Not uploaded: b.exe<");
  const review = getState().getIn(["images", "editingImages"]);
  // Stored files come first, so a and d stand before c, and index 1 points to d, the last one that
  // is done. The refused b is left out altogether.
  expect([review?.get("files"), review?.get("progressIndex")]).toEqual([[a, d, c], 1]);

  // Sending again starts behind index 1, which leaves only c. It goes on without being awaited,
  // hence the wait for the address.
  dispatch(ImageActions.Actions.EditedImages(review?.get("files") ?? []));
  await vi.waitFor(() => expect(location.hash).toBe("/documents"));
  const sent = requests.filter(([name]) => name.startsWith("upload")).map(([, fields]) => fields);
  // Five requests for four files: d was sent although c had failed before it, and only c was sent
  // twice.
  expect(sent).toMatchObject([a, b, c, d, c].map((file) => ({ file: file?.blob })));
});

// The first column of data is used up by the requests, the second is the order in the review at
// the end. A file that breaks off once keeps its place, while one that breaks off twice or is
// cancelled moves behind the others.
test.each<[string, AxiosError[], string[]]>([
  ["a broken line", [failure()], ["a", "b", "c"]],
  ["a line that breaks again on the same one", [failure(), failure()], ["b", "c", "a"]],
  ["a cancelled upload", [new CanceledError()], ["b", "c", "a"]],
])("after %s the missing files are in order", async (_what, failures, order) => {
  const { dispatch, getState } = startReferrer({ "upload /consultation/uploadPatientImage": () => failures.shift() });
  const patient = { nhsNumber: "9434765919" };
  const review = () => getState().getIn(["images", "editingImages", "files"]);
  await dispatch(UploadImage({ patient, files: ["a", "b", "c"].map((name) => ({ blob: new File(["x"], name) })) }));
  // A failure is left over only in the row with two of them. There the review is confirmed once,
  // so that the second try meets it; the other rows look at the first review.
  if (failures.length > 0) {
    // Whoever looks them over makes new entries of them.
    dispatch(ImageActions.Actions.EditedImages(review()?.map((entry) => ({ ...entry, metadata: {} })) ?? []));
  }
  await vi.waitFor(() => expect(review()?.map(({ blob }) => (blob as File).name)).toEqual(order));
});

// Both rows fail twice and are then given up; they differ only in the first failure. A cancelled
// upload may have reached the server, so the library is shown even though the second try broke
// off.
test.each<[string, AxiosError[], string]>([
  ["was cancelled, perhaps too late, sees the library", [new CanceledError(), failure()], "/documents"],
  ["broke off stays where they are", [failure(), failure()], "#/patients"],
])("whoever gives up a file whose upload %s", async (_how, failures, address) => {
  const answers = { "upload /consultation/uploadPatientImage": () => failures.shift() };
  const { dispatch, getState, location } = startReferrer(answers, "#/patients");
  const review = () => getState().getIn(["images", "editingImages", "files"]);
  await dispatch(UploadImage({ patient: { nhsNumber: "9434765919" }, files: [{ blob: new Blob(["x"]) }] }));
  // What is drawn on it makes another picture of it.
  dispatch(ImageActions.Actions.EditedImages(review()?.map((file) => ({ ...file, blob: new Blob(["y"]) })) ?? []));
  // Both conditions are needed: the second failure has been used up, and the file is back in the
  // review. Giving up earlier would end the wrong round.
  await vi.waitFor(() => expect([failures.length, review()?.length]).toEqual([0, 1]));
  // Null stands for giving the files up, unlike a list, which sends them again.
  dispatch(ImageActions.Actions.EditedImages(null));
  expect(location.hash).toBe(address);
});
