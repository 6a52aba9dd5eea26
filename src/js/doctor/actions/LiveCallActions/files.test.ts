import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import type { PatientFolderRecord } from "../../../common/records/PatientFolderRecord";
import { answerConfirmation, laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { EnteredNHSNumber, FetchedPrepareFiles, RefreshedLiveCall, ShareFile, UploadFile } = LiveCallActions.Actions;

const ADDRESS = "upload /consultation/uploadFileToPatientFolder";
const HELD: PatientFolderRecord = { id: 9, files: [{ id: 1, name: "Withheld.jpg", shared: false }] };

const stored = (...ids: number[]) => ({
  folder: { id: 9, files: ids.map((id) => ({ id, name: `${id}.jpg`, shared: true })) },
  fileId: ids.at(-1),
});

async function startWithFolder(answers: Record<string, unknown>) {
  const store = startReferrer({ "get /consultation/availableHospitalDepartments": { specialities: [] }, ...answers });
  await store.dispatch(EnteredNHSNumber({ nhsNumber: "9434765919" }));
  store.dispatch(FetchedPrepareFiles(HELD));
  const livecall = () => store.getState().get("livecall");
  const filesIn = (owner: "call" | "newCall") =>
    livecall()
      .getIn([owner, "folder", "files"])
      ?.map((file) => [file.get("id"), file.get("shared")])
      .toJS();
  return { ...store, filesIn };
}

const photo = () => ({ blob: new Blob(["picture"]) });

test("what arrived before a refusal is there, and nothing waits for the rest", async () => {
  const answers = [stored(1, 2), stored(1, 2, 3), failure(415), stored(1, 2, 3, 4)];
  const { dispatch, getState, filesIn, requests } = await startWithFolder({ [ADDRESS]: () => answers.shift() });
  const upload = dispatch(UploadFile([photo(), photo(), photo(), photo()]));
  await answerConfirmation({ dispatch, getState }, false);
  await upload;
  expect(filesIn("newCall")).toEqual([
    [1, false],
    [2, true],
    [3, true],
  ]);
  expect(requests.filter(([name]) => name === ADDRESS)).toHaveLength(3);
  expect(requests.find(([name]) => name === ADDRESS)?.[1]).toMatchObject({ folderId: 9, consented: false });
  expect(getState().getIn(["ui", "progressList"]).last()?.get("percentage")).toBe("100");
});

test("a live call that takes the screen meanwhile gets none of the files", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, getState, filesIn } = await startWithFolder({ [ADDRESS]: () => slow.answer });
  const upload = dispatch(UploadFile([photo()]));
  await answerConfirmation({ dispatch, getState }, true);
  const call = { id: 80, type: "CALL" as const, status: "CALLED" as const, folder: { id: 70, files: [] } };
  await dispatch(RefreshedLiveCall({ call }));
  slow.give(stored(1, 2));
  await upload;
  expect(filesIn("call")).toEqual([]);
});

test("before there is a case a file is withheld on the screen alone", async () => {
  const { dispatch, filesIn, requests } = await startWithFolder({});
  const before = requests.length;
  await dispatch(ShareFile({ folderId: 9, fileId: 1, shared: true }));
  expect([filesIn("newCall"), requests.length]).toEqual([[[1, true]], before]);
});
