/*
 * Sorts the fixed list of contact options into those a referrer can take and those shown as
 * unavailable. The case holds one flag per option that says it is missing; a full call queue and
 * the browser's lack of video also count. The tiles get the result without the fields used for
 * sorting.
 */
import type { ConsultationOption } from "../../../../common/records/cases/ConsultationOption";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import type { Persistent } from "../../../../common/utils/store/persistent";

type ContactOption = {
  key: ConsultationOption;
  icon: string;
  heading: string;
  line: string;
};

/**
 * The missing field names the flag on the case that rules the option out. The template type admits
 * only keys of that shape, so an unrelated field does not compile.
 */
type Option = ContactOption & { missing: Extract<keyof NewCall, `no${string}Availability`>; isVideo?: true };

/** In the order in which they are offered. */
const OPTIONS: readonly Option[] = [
  {
    key: "call",
    icon: "phone_in_talk",
    heading: "Call Direct",
    line: "Call a specialist now",
    missing: "noCallAvailability",
  },
  {
    key: "videocall",
    icon: "voice_chat",
    heading: "Video Call",
    line: "Video call with a specialist now",
    missing: "noVideoAvailability",
    isVideo: true,
  },
  {
    key: "callBack",
    icon: "ring_volume",
    heading: "Call Back",
    line: "Receive a call back from a specialist",
    missing: "noCallbackAvailability",
  },
  {
    key: "textBooking",
    icon: "question_answer",
    heading: "Live Chat",
    line: "Chat to a specialist on line now",
    missing: "noChatAvailability",
  },
  { key: "text", icon: "border_color", heading: "dEvedude", line: "dEvedude", missing: "noMailAvailability" },
  {
    key: "callBooking",
    icon: "date_range",
    heading: "Book",
    line: "Book a specialist to call",
    missing: "noBookingAvailability",
  },
  {
    key: "videocallBooking",
    icon: "voice_chat",
    heading: "Book Video Call",
    line: "Book a specialist for a video call",
    missing: "noVideoBookingAvailability",
    isVideo: true,
  },
];

/** Why an option that the service may have cannot be taken here and now. */
const NO_SPECIALIST = "(No Specialist Available)";
/**
 * Replaces the option's own line, whereas the text above is added to it as a remark.
 */
const NO_BROWSER = "(Browser Not Supported)";

export type OfferedOption = ContactOption & { isFull?: boolean; remark?: string };

/** The options that can be taken, and those that cannot. With every line taken the call stays among the first. */
export function sortOptions(
  newCall: Persistent<NewCall>,
  canVideo: boolean,
): { offered: OfferedOption[]; others: OfferedOption[]; isAnythingOffered: boolean } {
  const isFull = Boolean(newCall.get("callCapacityReached"));
  const offered: OfferedOption[] = [];
  const others: OfferedOption[] = [];
  // The order of the branches matters. A full queue is tested first, so the call stays offered
  // even when its own flag says missing; video support comes next, so an unsupported browser is
  // the reason given. With the queue full, no video support and noMailAvailability set, call,
  // callBack, textBooking and callBooking are offered, while videocall, text and videocallBooking
  // go to the others.
  for (const { missing, isVideo, ...option } of OPTIONS) {
    // The flags are negative: one that is not set means the option is available.
    const isMissing = Boolean(newCall.get(missing));
    const remark = isMissing && (option.key === "call" || option.key === "videocall") ? NO_SPECIALIST : undefined;
    if (option.key === "call" && isFull) offered.push({ ...option, isFull, remark });
    else if (isVideo && !canVideo) others.push({ ...option, line: NO_BROWSER });
    else if (isMissing) others.push({ ...option, remark });
    else offered.push(option);
  }
  // A browser without camera still shows what the service has.
  const isAnythingOffered = isFull || OPTIONS.some(({ missing }) => !newCall.get(missing));
  // The flag can be true with an empty offered list, when only video options are available and the
  // browser lacks support.
  return { offered, others, isAnythingOffered };
}
