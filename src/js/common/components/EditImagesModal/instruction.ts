/*
 * Builds the one sentence that tells the user what to do with the files under review. A video
 * among them decides the wording at once, and neither resend nor labels are looked at then.
 * Otherwise the task comes first, then the wish for classification, then the full stop.
 */
import type { UploadReviewRequest } from "../../records/files/ImageEditing";
import { isImage, isVideo } from "../../utils/files/mimeTypes";
import { isApp } from "../../utils/screen/device";

type Reviewed = Pick<UploadReviewRequest, "files" | "resend" | "imageClassifications">;

/** What the user can do with these files. */
export function instruction({ files, resend, imageClassifications }: Reviewed): string {
  // With a picture beside the video, editing is offered too; other files don't count.
  if (files.some(({ blob }) => isVideo(blob))) {
    return files.some(({ blob }) => isImage(blob))
      ? "Tap on the thumbnail to edit the file or mark it as sensitive."
      : "Tap on the thumbnail to flag the video as sensitive.";
  }
  const task = resend
    ? "Some images failed to upload, possibly due to a problem with your internet network. Press next to try uploading the failed images again"
    : `${isApp() ? "Tap" : "Click"} on a thumbnail to edit the image`;
  // An empty list is truthy, so it still asks for classification; only a missing one doesn't.
  return `${task}${imageClassifications ? labelling(imageClassifications) : ""}.`;
}

function labelling(labels: NonNullable<Reviewed["imageClassifications"]>): string {
  // Labels that need no upload are dropped: minimums of 2, 0 and 1 leave two parts, such as "2 x
  // Close-up, 1 x Overview".
  const wanted = labels
    .filter(({ minimumUploads }) => minimumUploads > 0)
    .map(({ minimumUploads, name }) => `${minimumUploads} x ${name}`);
  // Without a required label the brackets are left out as well.
  return ` and add classification${wanted.length > 0 ? ` (${wanted.join(", ")})` : ""}`;
}
