import { drawPicture } from "./drawPicture";

/** The picture made to fit into a square of this many pixels. */
export async function compressImage(file: Blob, size: number, type?: "image/jpeg" | "image/png"): Promise<Blob> {
  const picture = await createImageBitmap(file);
  const scale = Math.min(1, size / Math.max(picture.width, picture.height));
  const [width, height] = [Math.round(picture.width * scale), Math.round(picture.height * scale)];
  const compressed = drawPicture(width, height, (context) => context.drawImage(picture, 0, 0, width, height), type);
  picture.close();
  return compressed;
}
