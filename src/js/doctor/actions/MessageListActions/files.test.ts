/*
 * Exercises the file handlers through a store whose server answers are given per address. Both
 * handlers stop to ask the user something, so the tests start a dispatch without awaiting it,
 * answer through the callback that the question left in the state, and only then await the result.
 */
import { expect, test, vi } from "vitest";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { http } from "../../../common/utils/server/http";
import { startReferrer } from "../fixture";
import { MessageListActions } from ".";

const { ShowLinkFile, UploadFile } = MessageListActions.Actions;

const UPLOAD = "upload /consultation/uploadFileToPatientFolder";

test("files from the library are copied one after the other, under one progress", async () => {
  const { dispatch, getState, subscribe, tell } = startReferrer({ "get /api/images": { items: [], count: 0 } });
  // Reporting 100 at once makes each file complete in a single step, so the percentages seen by
  // the subscriber come from the file's position among the three.
  const upload = vi.spyOn(http, "upload").mockImplementation(async (_address, { fileId }, options) => {
    options?.onProgress?.(100);
    return { folder: { id: 30, selectedFileId: fileId } } as never;
  });
  // A Set keeps the first appearance of each value in order, so repeated notifications don't
  // matter.
  const shown = new Set<string | undefined>();
  subscribe(() => shown.add(getState().getIn(["ui", "progressList", 0, "percentage"])));
  const call: CaseRecord = { id: 1, type: "CALL", status: "CALLED", folder: { id: 30 } };
  tell({ type: "RefreshedLiveCall", args: { call } });

  const linking = dispatch(ShowLinkFile("9434765919"));
  getState().getIn(["images", "showModal", "callback"])?.([4, 5, 6]);

  expect(await linking).toEqual({ id: 30, selectedFileId: 6 });
  expect(upload.mock.calls.map(([, fields]) => fields)).toEqual(
    [4, 5, 6].map((fileId) => ({ fileId, nhsNumber: "9434765919", folderId: 30, hidden: false })),
  );
  expect([...shown]).toEqual([undefined, "0", "33", "66", "67", "100"]);
  expect(getState().getIn(["ui", "progressList"]).size).toBe(1);
});

test.each([
  ["with consent to teaching", true, [true]],
  ["without it", false, [false]],
  ["given up", null, []],
])("an upload %s", async (_how, answer, consented) => {
  const { dispatch, getState, requests } = startReferrer({ [UPLOAD]: { folder: { id: 30 } } });
  const uploading = dispatch(UploadFile({ file: new Blob(["x"]), nhsNumber: "9434765919", folderId: 30 }));
  // Null is neither yes nor no: it ends the upload, and no request is recorded.
  getState().getIn(["ui", "showConfirmation", "callback"])?.(answer);
  await uploading;
  expect(requests.map(([, fields]) => (fields as { consented: boolean }).consented)).toEqual(consented);
});
