import { MIME_TYPES } from "./mimeTypes";

export const MODE_PHOTO = "photo";
export const MODE_VIDEO = "video";
export const MODE_PHOTO_OR_VIDEO = "photoOrVideo";
export const MODE_GALLERY = "gallery";

/** What the file chooser offers where there is no phone to take a picture with. */
export const ACCEPT_LISTS = {
  [MODE_PHOTO]: "image/*",
  [MODE_VIDEO]: "video/mp4",
  [MODE_PHOTO_OR_VIDEO]: "image/*,video/mp4",
  [MODE_GALLERY]: MIME_TYPES.join(","),
};

export type CaptureMode = keyof typeof ACCEPT_LISTS;

/** Which of a device's cameras a browser should open: the one at its back. */
export type CaptureHint = "environment";
