import { blobToDataURI } from "../../common/components/people/AvatarEditor/dataURI";
import { compressImage } from "../../platform/imageCompressor";

const SIZE = 256;

/** For showing alone: what is sent is the file itself. */
export async function makeThumbnail(picture: File): Promise<string> {
  return blobToDataURI(await compressImage(picture, SIZE));
}
