/*
 * Checks that pressing the mark on an unmarked file leaves it marked, also when a colleague was
 * faster or the answer was lost.
 */
import { expect, test, vi } from "vitest";
import { failure, startWith } from "../fixture";
import { ImageActions } from ".";

vi.mock("../notify", () => ({ closeNotice() {}, notify() {} }));

test.each([
  { what: "as it was shown", isMarked: false, turns: 1 },
  { what: "marked by a colleague meanwhile", isMarked: true, turns: 0 },
  { what: "marked by a request whose answer is lost", isMarked: false, turns: 1, error: failure() },
])("a file that is marked stays marked: $what", async ({ isMarked, turns, error }) => {
  vi.spyOn(console, "error").mockReturnValue();
  const file = { id: 4, name: "scan", hasPid: isMarked };
  // Turns the mark over, as the request does, before it may fail. A second call would take the
  // mark off again, hence the count in `turns`.
  const turn = vi.fn(() => {
    file.hasPid = !file.hasPid;
    return error ?? { file: { ...file } };
  });
  const { dispatch } = startWith({
    "get /consultation/fetchPatientFolder": () => ({ folder: { id: 9, files: [{ ...file }] } }),
    "post /consultation/togglePatientFilePid": turn,
  });
  const callback = vi.fn();
  // `hasPid` is false in each case, being what the user saw, even where the file is already
  // marked.
  await dispatch(ImageActions.Actions.TogglePid({ folderId: 9, fileId: 4, hasPid: false, callback }));
  expect(turn).toHaveBeenCalledTimes(turns);
  expect(callback).toHaveBeenCalledExactlyOnceWith({ file: { id: 4, name: "scan", hasPid: true } });
});
