export const BOOKING_ICONS = { VIDEO: "video_call", CALL: "phone_in_talk", TEXT: "border_color" };

/** For those who can't see the icon. */
export const BOOKING_NAMES = { VIDEO: "Video call", CALL: "Call", TEXT: "Live Chat" };

export type BookingKind = keyof typeof BOOKING_ICONS;

/** What is neither a call nor a video call is a Live Chat. */
export function bookingKind(caseType: string): BookingKind {
  const type = caseType.toUpperCase();
  return type === "VIDEO" || type === "CALL" ? type : "TEXT";
}
