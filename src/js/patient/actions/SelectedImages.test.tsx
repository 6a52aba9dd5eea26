/*
 * Sends three files through the real actions and reducers, then reads from the store which were
 * added, in what order and how large the preview is.
 */
import { expect, test } from "vitest";
import { createImmutableStore } from "../../common/immutable-store";
import { drawPicture } from "../../platform/drawPicture";
import * as reducers from "../reducers/PatientReducers";
import type { PatientPageState } from "../reducers/PatientState";
import { PatientActions } from "./PatientActions";

test("pictures get a small preview, other files none, and what cannot be opened is named", async () => {
  const picture = new File([await drawPicture(1000, 500, () => {})], "rash.jpg", { type: "image/jpeg" });
  // Its type makes it count as a picture, so it fails only when the thumbnail is made.
  const broken = new File(["no picture"], "broken.jpg", { type: "image/jpeg" });
  const video = new File(["film"], "walk.mp4", { type: "video/mp4" });
  const { dispatch, getState } = createImmutableStore<PatientPageState>(reducers);

  await dispatch(PatientActions.Actions.SelectedImages([broken, picture, video]));

  // The film was chosen last but comes first: files that are no pictures are added before any
  // thumbnail is awaited.
  const [first, second, ...others] = getState().get("patient").get("images");
  expect([first?.get("file"), first?.get("thumbnail")]).toEqual([video, null]);
  expect(second?.get("file")).toBe(picture);
  expect(others).toEqual([]);
  const preview = new Image();
  preview.src = second?.get("thumbnail") ?? "";
  await preview.decode();
  // The longer side shrinks to 256, the other with it: 500 * 256 / 1000 = 128.
  expect([preview.naturalWidth, preview.naturalHeight]).toEqual([256, 128]);
  expect(String(getState().get("ui").get("showErrorMessage"))).toContain("broken.jpg");
});
