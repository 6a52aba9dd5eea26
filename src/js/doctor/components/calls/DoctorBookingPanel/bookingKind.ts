export const BOOKING_ICONS = { VIDEO: "video_call", CALL: "phone_in_talk", TEXT: "border_color" };

export type BookingKind = keyof typeof BOOKING_ICONS;

/** What is neither a call nor a video call is a Live Chat. */
export function bookingKind(caseType: string): BookingKind {
  const type = caseType.toUpperCase();
  return type === "VIDEO" || type === "CALL" ? type : "TEXT";
}
