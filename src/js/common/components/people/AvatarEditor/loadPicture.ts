/*
 * Turns a file, an address or an image element into an opened picture; anything but a Blob is
 * fetched by its address first, so openPicture gets a Blob either way.
 */
import { openPicture, type Picture } from "../../EditImageModal/picture";

/** A file, an address or what the page has already. */
export type PictureSource = Blob | string | HTMLImageElement;

export async function loadPicture(
  source: PictureSource,
  onImageLoad?: (image: HTMLImageElement) => void,
): Promise<Picture> {
  if (source instanceof Blob) return openPicture(source);
  const image = typeof source === "string" ? Object.assign(new Image(), { src: source }) : source;
  // An image that is complete already skips the wait, and onImageLoad isn't called for it.
  if (!image.complete) {
    await image.decode();
    onImageLoad?.(image);
  }
  const answer = await fetch(image.src);
  return openPicture(await answer.blob());
}
