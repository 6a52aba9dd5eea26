import type { PdsPatient } from "../patients/PdsPatient";
import type { ImageClassification } from "../services/ServiceRecord";

export type ImageMetadata = Record<string, unknown>;

/** A chosen file on its way to the server. */
export type UploadFileEntry = {
  blob: File | Blob;
  metadata?: ImageMetadata | null;
  sensitiveFlag?: boolean;
  /** The file stays the same one when its upload is tried again. */
  uuid?: string;
  /** The phone keeps what its camera has taken until this is called: when it is stored, or given up. */
  dropCopy?: () => void;
  /** Its upload was cancelled, perhaps too late: the server may have it. */
  wasCancelled?: boolean;
};

export type EditedImageResult = Omit<UploadFileEntry, "uuid" | "dropCopy" | "wasCancelled">;

/** One picture, to be drawn on, cropped or flagged. */
export type ImageEditRequest = {
  file: File | Blob;
  cropMode?: boolean;
  okButton?: string;
  sensitiveFlag?: boolean;
  metadata?: ImageMetadata;
  /** Reads what the picture itself says about how it was taken. */
  collectAttachmentMetadata?: boolean;
  imageClassifications?: ImageClassification[];
  /** Gets null when the user gives up. */
  callback?: (result: EditedImageResult | null) => void;
};

/** Several files, to be looked over before they are sent. */
export type UploadReviewRequest = {
  title?: string;
  files: UploadFileEntry[];
  okButton?: string;
  collectAttachmentMetadata?: boolean;
  imageClassifications?: ImageClassification[];
  /** Some of the files were not sent: those after `progressIndex`. */
  resend?: boolean;
  progressIndex?: number;
  /** Whose they are, where the page below may show somebody else by now. */
  patient?: PdsPatient;
  /** Present when more files may be added to those so far. */
  addMoreCallback?: (files: UploadFileEntry[]) => void;
  /** Gets null when the user gives up. */
  callback?: (files: UploadFileEntry[] | null) => void;
};
