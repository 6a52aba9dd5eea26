import { expect, test } from "vitest";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import { persist } from "../../../common/utils/persistent";
import { laterAnswer, startReferrer } from "../fixture";
import { MessageListActions } from ".";

const { AttachFileToConsultationReply, ReadReport, ShowFurtherQuestionModal } = MessageListActions.Actions;

const caseOf = (id: number, nhsNumber: string) =>
  persist<CaseRecord>({ id, type: "TEXT", status: "COMPLETED", patient: { nhsNumber }, folder: { id: id * 10 } });

const UPLOAD = "upload /consultation/uploadFileToPatientFolder";

test("a file goes to the case whose reply is written, over another case's report, and only once", async () => {
  const { dispatch, getState, requests } = startReferrer({ [UPLOAD]: { file: { id: 5, name: "scan.pdf" } } });
  await dispatch(ReadReport(caseOf(1, "9434765919")));
  await dispatch(ShowFurtherQuestionModal(caseOf(2, "9434765870")));

  expect(await dispatch(AttachFileToConsultationReply({ id: 5, name: "scan.pdf" }))).toBe(true);
  expect(await dispatch(AttachFileToConsultationReply({ id: 5, name: "scan.pdf" }))).toBe(false);

  expect(requests).toEqual([[UPLOAD, { fileId: 5, nhsNumber: "9434765870", folderId: 20, hidden: true }]]);
  expect(getState().getIn(["messageList", "consultationOfFurtherQuestion", "attachFiles"])?.size).toBe(1);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe("File already selected: ID 5");
});

test("a file that arrives after the reply was closed does not join another patient's", async () => {
  const stored = laterAnswer();
  const { dispatch, getState } = startReferrer({ [UPLOAD]: stored.answer });
  await dispatch(ShowFurtherQuestionModal(caseOf(1, "9434765919")));
  const attaching = dispatch(AttachFileToConsultationReply(new Blob(["x"])));

  await dispatch(ShowFurtherQuestionModal(caseOf(2, "9434765870")));
  stored.give({ file: { id: 5, name: "scan.pdf" } });

  expect(await attaching).toBe(false);
  expect(getState().getIn(["messageList", "consultationOfFurtherQuestion", "attachFiles"])).toBeUndefined();
});
