/*
 * Drives CameraButton in a real browser page against a store from storeAfter, with the file
 * chooser and the upload replaced by mocks. press renders the button for one application, clicks
 * it and hands back helpers that play the user's part: confirming the reviewed files, answering
 * the patient prompt, answering the question about discarding. The order in which a test calls
 * these helpers is what it checks, because each one waits for, or expects, its own step in the
 * store.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { storeAfter } from "../../../../doctor/reducers/fixture";
import { UIActions } from "../../../actions/UIActions";
import type { UploadFileEntry } from "../../../records/files/ImageEditing";
import type { AppId } from "../../../reducers/ui";
import { chooseFiles } from "../../../utils/files/chooseFiles";
import { hasUnsavedWork } from "../../../utils/typing/unsavedWork";
import { CameraButton } from ".";

// With spy the module keeps its real code, but its exports can be given results and asked about
// their calls.
vi.mock("../../../utils/files/chooseFiles", { spy: true });

const { ImageActions } = await import("../../../actions/ImageActions");
const { LiveCallActions } = await import("../../../../doctor/actions/LiveCallActions");

const PATIENT = { nhsNumber: "9434765919", consented: true };

async function press(appId: AppId) {
  // The upload code reads UploadImage from this same object at the moment of uploading, so the spy
  // is what it finds. The spy returns an empty thunk, which dispatch can run.
  const upload = vi.spyOn(LiveCallActions.Actions, "UploadImage").mockReturnValue(async () => {});
  vi.mocked(chooseFiles)
    .mockReset()
    .mockResolvedValue([new File(["x"], "rash.png", { type: "image/png" })]);
  const { dispatch, getState } = storeAfter();
  await render(<CameraButton appId={appId} dispatch={dispatch} />);
  await page.getByRole("button", { name: "Upload a file about a patient" }).click();

  // Read anew at each call, so that polling sees the state after later dispatches.
  const review = () => getState().get("images").get("editingImages");
  const prompt = () => getState().get("ui").get("showNhsNumberPrompt");
  return {
    prompt,
    async confirmFiles(): Promise<void> {
      await expect.poll(review).toBeTruthy();
      dispatch(ImageActions.Actions.EditedImages(review()?.get("files") as UploadFileEntry[]));
    },
    async answerPrompt(patient: typeof PATIENT | null): Promise<void> {
      await expect.poll(prompt).toBeTruthy();
      dispatch(UIActions.Actions.HideNhsNumberPrompt(patient));
    },
    async answerQuestion(answer: boolean): Promise<void> {
      expect(getState().get("ui").getIn(["showConfirmation", "message"])).toContain("will be discarded");
      dispatch(UIActions.Actions.HideConfirmation(answer));
      // A turn of the event loop lets the code that awaits the answer run on; otherwise a check
      // that nothing was called would pass too early.
      await new Promise((done) => setTimeout(done));
    },
    upload,
  };
}

/**
 * Fits both orders of asking: the callback that only a referrer's upload carries isn't compared.
 */
const UPLOADED = expect.objectContaining({
  ...PATIENT,
  files: [expect.objectContaining({ blob: expect.any(File), uuid: expect.stringMatching(/^[\da-f-]{36}$/) })],
});

test("a referrer chooses the files first and then whom they are about", async () => {
  const { confirmFiles, answerPrompt, upload } = await press("doctor");
  await confirmFiles();
  await answerPrompt(PATIENT);
  await expect.poll(() => upload.mock.lastCall).toEqual([UPLOADED]);
});

test("elsewhere the patient comes first, and without one no file is asked for", async () => {
  const given = await press("specialist");
  expect(chooseFiles).not.toHaveBeenCalled();
  await given.answerPrompt(PATIENT);
  await given.confirmFiles();
  await expect.poll(() => given.upload.mock.lastCall).toEqual([UPLOADED]);

  await page.getByRole("button", { name: "Upload a file about a patient" }).click();
  await given.answerPrompt(null);
  // That nothing happens can't be polled for, so a chooser opened by mistake gets 50 ms to show
  // itself. The one call counted below is from the first round.
  await new Promise((done) => setTimeout(done, 50));
  expect(chooseFiles).toHaveBeenCalledOnce();
});

test("a referrer is asked before chosen files are dropped", async () => {
  const { confirmFiles, prompt, answerQuestion } = await press("doctor");
  await confirmFiles();
  await expect.poll(prompt).toBeTruthy();
  // Chosen files count as unsaved work while the patient is still being asked for.
  expect(hasUnsavedWork()).toBe(true);
  const close = vi.fn();
  prompt()?.get("warningClose")?.(close);
  await answerQuestion(false);
  expect(close).not.toHaveBeenCalled();
  prompt()?.get("warningClose")?.(close);
  await answerQuestion(true);
  // Two attempts to close, one refused and one agreed to, make one call.
  await expect.poll(() => close.mock.calls).toHaveLength(1);
});
