/*
 * Runs the dictation actions against recorded server answers: what is uploaded for a picture, what
 * reaches the callback, and what becomes of sound without a channel.
 */
import { expect, test, vi } from "vitest";
import { drawPicture } from "../../../platform/drawPicture";
import { failure, startWith } from "../fixture";
import { UserActions } from ".";

const READ = "upload /transcription/transcribeImage";
const { TranscribeImage, TranscribeSpeech } = UserActions.Actions;

const widthOf = async (file: Blob): Promise<number> => (await createImageBitmap(file)).width;

test("a picture is shrunk before it is read, or sent as it is when that cannot be done", async () => {
  const { dispatch, requests } = startWith({ [READ]: { text: "aspirin" } });
  const callback = vi.fn();
  // Twice as wide as the handler's limit of 1024, so the width that is sent shows that it was
  // shrunk.
  await dispatch(TranscribeImage({ file: await drawPicture(2048, 100, () => {}), callback }));
  const strange = new Blob(["no picture"], { type: "image/heic" });
  await dispatch(TranscribeImage({ file: strange, callback }));
  const sent = requests.map(([, fields]) => (fields as { file: Blob }).file);
  expect(await widthOf(sent[0] as Blob)).toBe(1024);
  // The very same object: a failed compression must not keep the picture from being read.
  expect(sent[1]).toBe(strange);
  expect(callback.mock.calls).toEqual([[{ text: "aspirin" }], [{ text: "aspirin" }]]);
});

// The first request fails outright. The second is answered, but with `success: false`, which has
// to be caught before the callback runs.
test.each([
  ["fails", failure(500)],
  ["is refused", { success: false }],
])("when the reading %s nothing is handed on, and the page is not busy any more", async (_how, answer) => {
  const { dispatch, getState } = startWith({ [READ]: answer });
  const callback = vi.fn();
  await dispatch(TranscribeImage({ file: new Blob(), callback }));
  expect(callback).not.toHaveBeenCalled();
  expect(getState().getIn(["ui", "busy"])).toBeFalsy();
});

test("sound that finds no channel is dropped, and whoever speaks can be told", async () => {
  const { dispatch } = startWith({});
  // The state holds no `connected` channel, so the action resolves to false and does not throw.
  await expect(dispatch(TranscribeSpeech(new Blob(["sound"])))).resolves.toBe(false);
});
