/*
 * Compresses a canvas on which nothing was drawn, and checks the size and ground of the result.
 */
import { expect, test } from "vitest";
import { compressImage } from "./imageCompressor";

test("a transparent picture becomes a small one on white", async () => {
  const canvas = new OffscreenCanvas(400, 200);
  canvas.getContext("2d");
  const picture = await createImageBitmap(await compressImage(await canvas.convertToBlob(), 128));
  // The longer side sets the scale: 128 / 400 = 0.32, and 200 * 0.32 = 64.
  expect([picture.width, picture.height]).toEqual([128, 64]);

  const shown = new OffscreenCanvas(1, 1).getContext("2d");
  shown?.drawImage(picture, 0, 0);
  expect([...(shown?.getImageData(0, 0, 1, 1).data ?? [])]).toEqual([255, 255, 255, 255]);
});
