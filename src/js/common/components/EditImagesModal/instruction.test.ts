/*
 * Checks the sentence above the thumbnails for mixtures of file types and request options. Each
 * row holds the types, the rest of the request and the expected text.
 */
import { expect, test } from "vitest";
import type { ImageClassification } from "../../records/services/ServiceRecord";
import { instruction } from "./instruction";

/**
 * Empty blobs suffice, because the sentence depends on their type and not on their content.
 */
const ofTypes = (...types: string[]) => types.map((type) => ({ blob: new Blob([], { type }) }));
const label = (name: string, minimumUploads: number): ImageClassification => ({
  name,
  minimumUploads,
  requiresTagging: false,
});
const [PHOTO, VIDEO, LETTER] = ["image/png", "video/mp4", "application/pdf"];
/**
 * Without the full stop, which the function adds at the very end.
 */
const FAILED =
  "Some images failed to upload, possibly due to a problem with your internet network. Press next to try uploading the failed images again";

// The first row shows that a video outweighs resend. An empty list of labels still asks for
// classification, and "Any", with a minimum of 0, is left out of the brackets.
test.each([
  [[PHOTO, VIDEO], { resend: true }, "Tap on the thumbnail to edit the file or mark it as sensitive."],
  [[VIDEO, LETTER], {}, "Tap on the thumbnail to flag the video as sensitive."],
  [[PHOTO], {}, "Click on a thumbnail to edit the image."],
  [[PHOTO], { resend: true }, `${FAILED}.`],
  [[PHOTO], { imageClassifications: [] }, "Click on a thumbnail to edit the image and add classification."],
  [
    [LETTER],
    { imageClassifications: [label("Close-up", 2), label("Any", 0), label("Overview", 1)] },
    "Click on a thumbnail to edit the image and add classification (2 x Close-up, 1 x Overview).",
  ],
])("%j with %j", (types, request, text) => {
  expect(instruction({ files: ofTypes(...types), ...request })).toBe(text);
});
