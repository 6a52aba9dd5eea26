/** The files that the system takes: by media type, and by ending where browsers know no type. */
export const MIME_TYPES: readonly string[] = [
  "image/*",
  "application/x-pdf",
  "application/pdf",
  "application/acrobat",
  "applications/vnd.pdf",
  "application/msword",
  "application/vnd.openxmlformats-officedocument.wordprocessingml.document",
  "application/vnd.ms-excel",
  "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet",
  "application/vnd.ms-powerpoint",
  "application/vnd.openxmlformats-officedocument.presentationml.presentation",
  "video/quicktime",
  "video/mp4",
  "application/rtf",
  "application/dicom",
  "application/zip",
  ".xlsx",
  ".docx",
  ".xls",
  ".doc",
  ".ppt",
  ".pptx",
  ".pdf",
  ".rtf",
  ".dcm",
  ".zip",
];

export const isImage = ({ type }: Blob): boolean => type.startsWith("image/");

export const isVideo = ({ type }: Blob): boolean => type.startsWith("video/");

/** What a file chooser would have offered. */
export function isAccepted(file: File): boolean {
  const { name, type } = file;
  const ending = name.slice(name.lastIndexOf(".")).toLowerCase();
  return isImage(file) || MIME_TYPES.includes(type) || MIME_TYPES.includes(ending);
}
