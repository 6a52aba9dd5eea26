/** A JPEG of the picture that fits into a square of this many pixels. */
export async function compressImage(file: Blob, size: number): Promise<Blob> {
  const picture = await createImageBitmap(file);
  const scale = Math.min(1, size / Math.max(picture.width, picture.height));
  const canvas = new OffscreenCanvas(Math.round(picture.width * scale), Math.round(picture.height * scale));
  canvas.getContext("2d")?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return canvas.convertToBlob({ type: "image/jpeg" });
}
