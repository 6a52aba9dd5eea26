/** What a clinician confirms before a patient's pictures and videos are stored. */
export const CONSENT_TITLE = "Consent";

export const CONSENT_MESSAGE =
  "The patient or their parent/guardian give consent to an image or video to be taken and stored in their medical record and shared for the purpose of helping their care. Where consent cannot be taken, the image or video is taken in the patient's best interest.";

/** Beside the dialog's check box. */
export const CONSENT_STATEMENT =
  "The patient or their parent/guardian also consent for the image or video to be used and shared for the purposes of teaching.";

export const CONSENT_NOTE = "Please note: uploading an indecent image of a child is strictly forbidden.";
