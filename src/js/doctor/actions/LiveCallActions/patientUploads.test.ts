import { expect, test } from "vitest";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import { laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { RefreshedLiveCall, UploadImage } = LiveCallActions.Actions;

const CALL: CaseRecord = { id: 70, type: "CALL", status: "ASSIGNED", patient: { nhsNumber: "9434765870" } };

test.each([
  ["the library shows it", false, "/documents"],
  ["a call that has come meanwhile keeps the screen", true, "#/patients"],
])("once a patient's picture is stored, %s", async (_what, isCalled, address) => {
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
