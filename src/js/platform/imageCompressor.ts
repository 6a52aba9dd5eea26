import { drawPicture } from "./drawPicture";

/** A JPEG of the picture that fits into a square of this many pixels. */
export async function compressImage(file: Blob, size: number): Promise<Blob> {
  const picture = await createImageBitmap(file);
  const scale = Math.min(1, size / Math.max(picture.width, picture.height));
  const [width, height] = [Math.round(picture.width * scale), Math.round(picture.height * scale)];
  const compressed = drawPicture(width, height, (context) => context.drawImage(picture, 0, 0, width, height));
  picture.close();
  return compressed;
}
