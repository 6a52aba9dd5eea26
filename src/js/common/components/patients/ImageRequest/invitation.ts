/** What a patient reads above the link, unless the clinician writes something else. */
export const DEFAULT_MESSAGE =
  "Please send us a photo by following the link in this message.\r\nAll photos sent this way will be routinely added to your " +
  "medical record - if you do not want this to happen please do not send the photo.";

const WEB_LINK = /(?:(?:https?|ftp):\/\/|www\.)[\w-]+\.\w/i;

/** A bare domain name counts as none: a full stop without a space after it looks the same. */
export function holdsWebLink(message: string): boolean {
  return WEB_LINK.test(message);
}
