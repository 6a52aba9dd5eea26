/*
 * Plays a user at the phone's camera: the test dispatches the review's actions itself and reads
 * the open review from the store. A new picture leads to another review that holds the earlier
 * ones, too, and giving up the last review ends the gathering.
 */
import { expect, test, vi } from "vitest";
import { storeAfter } from "../../doctor/reducers/fixture";
import type { Camera } from "../../platform/camera";
import type { UploadFileEntry } from "../records/files/ImageEditing";
import { MODE_PHOTO } from "../utils/files/captureModes";
import { gatherFiles } from "./gatherFiles";

const { ImageActions } = await import("./ImageActions");
const { AddMoreImage, EditedImages } = ImageActions.Actions;

test("what was gathered outlives a camera that is closed without a picture, and on the phone until its review is given up", async () => {
  const getPicture = vi.fn<Camera["getPicture"]>(async () => "/cache/1.jpg");
  const remove = vi.fn(async () => {});
  const picture = { open: async () => new Blob(["x"]), remove };
  const camera = { askPermissions: async () => true, getPicture, resolveFile: async () => picture };
  globalThis.PLATFORM = { camera: camera as unknown as Camera };

  const { dispatch, getState } = storeAfter();
  const review = () => getState().get("images").get("editingImages");
  const shown = () => review()?.get("files") as UploadFileEntry[];

  const gathering = gatherFiles(dispatch, { mode: MODE_PHOTO, review: {} });
  await vi.waitUntil(review);
  dispatch(AddMoreImage(shown()));
  // The old review closes at once, while `gatherFiles` goes on a turn later, so the wait below can
  // only be met by a new review.
  expect(review()).toBeNull();
  await vi.waitUntil(review);
  expect(shown()).toHaveLength(2);

  getPicture.mockRejectedValueOnce("no picture selected");
  dispatch(AddMoreImage(shown()));
  await vi.waitUntil(review);
  expect(shown()).toHaveLength(2);

  expect(remove).not.toHaveBeenCalled();
  dispatch(EditedImages(null));
  expect(await gathering).toBeNull();
  // `gatherFiles` doesn't wait for the copies to be removed, so that may happen after it has given
  // null.
  await vi.waitFor(() => expect(remove).toHaveBeenCalledTimes(2));
  globalThis.PLATFORM = undefined;
});
