/*
 * Checks the handlers for selected files against a server whose answers are set in each test. The
 * delete request turns each named file over, so the first test repeats a deletion and expects that
 * nothing comes back. The second checks which text the user reads for each status that e-mailing
 * can fail with.
 */
import { List } from "immutable";
import { expect, test, vi } from "vitest";
import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import { persist } from "../../utils/store/persistent";
import { failure } from "../fixture";
import { ImageActions } from ".";

const { startReferrer } = await import("../../../doctor/actions/fixture");

vi.mock("../notify", () => ({ closeNotice() {}, notify() {} }));

// `deleted` are the files that are hidden before the user acts, `turned` those that the request is
// expected to name.
test.each([
  { what: "as they were shown", deleted: [], turned: [1, 2] },
  { what: "one deleted by a colleague meanwhile", deleted: [2], turned: [1] },
  { what: "deleted by a request whose answer is lost", deleted: [], turned: [1, 2], error: failure() },
])("files that are deleted stay deleted: $what", async ({ deleted, turned, error }) => {
  vi.spyOn(console, "error").mockReturnValue();
  const files: PatientFileRecord[] = [1, 2].map((id) => ({ id, name: `${id}`, folderId: 9 }));
  const images = List(files.map((file) => persist(file)));
  // Marked after the selection was made: the user still sees as present what a colleague has
  // deleted.
  for (const file of files) if (deleted.some((id) => id === file.id)) file.hidden = true;
  // For `turned` [1, 2] this is "post /api/images/delete?ids=1&ids=2". A request with other ids
  // would not meet this answer.
  const address = `post /api/images/delete?${turned.map((id) => `ids=${id}`).join("&")}`;
  const { dispatch, requests } = startReferrer({
    "get /consultation/fetchPatientFolder": () => ({ folder: { id: 9, files: structuredClone(files) } }),
    [address]: () => {
      // Turns the mark over even when the answer is then a failure, as when the work was done but
      // its answer was lost.
      for (const file of files) if (turned.some((id) => id === file.id)) file.hidden = !file.hidden;
      return error ?? { success: true };
    },
    "get /api/images": { count: 0, items: [] },
  });
  await dispatch(ImageActions.Actions.DeleteSelectedImages({ images }));
  // The same selection again, still shown as undeleted. By now both files are hidden in their
  // folder, so no second request may go out; it would undelete them.
  await dispatch(ImageActions.Actions.DeleteSelectedImages({ images }));
  expect(files.map(({ hidden }) => hidden)).toEqual([true, true]);
  expect(requests.filter(([name]) => name === address)).toHaveLength(1);
});

// 0 and 504 leave open whether the mail went out, 400 stands for a virus, and the others are told
// as too large.
test.each([
  [0, "may have been sent, or not"],
  [504, "may have been sent, or not"],
  [500, "too large"],
  [413, "too large"],
  [400, "computer virus"],
])("files that are sent by e-mail, answered by %i: %s", async (status, told) => {
  vi.spyOn(console, "error").mockReturnValue();
  const { dispatch, getState } = startReferrer({ "post /api/images/email?ids=1": failure(status) });
  const images = List([persist<PatientFileRecord>({ id: 1, name: "1" })]);
  await dispatch(ImageActions.Actions.EmailSelectedImages({ emailAddress: "desk@nhs.test", images }));
  expect(String(getState().get("ui").get("showErrorMessage"))).toContain(told);
});
