import type { ReactNode } from "react";
import { browserBoxes } from "../../platform/browserBoxes";
import { fetchedAhead } from "../utils/pages/later";

/** "plain" has no icon; "loading" stays until another notice takes its place, or `closeNotice` takes it away. */
type NoticeKind = "success" | "info" | "warning" | "error" | "loading" | "plain";

type NoticeOptions = {
  /** A later notice with the same key takes this one's place. */
  key?: string;
  seconds?: number;
  /** All that it tells, for a plain box, where `text` is not that by itself. */
  words?: string;
  /** For one that may lie over what it asks to press. */
  style?: { pointerEvents: "none" };
  /** For one that stands in the page, too, and is read out there. */
  role?: "presentation";
} & (
  | { corner?: undefined }
  | {
      corner: "topRight" | "bottomLeft";
      /** Below the text, in smaller letters. */
      description?: string;
      actions?: ReactNode;
      /** For a click anywhere on the notice. */
      onClick?: () => void;
    }
);

/** Of two notices that come before it the later one has to be last. */
const fetchToasts = fetchedAhead(() => import("../toasts"));

const SECONDS = 3;
const CORNER_SECONDS = 5;

/**
 * Tells something that needs no answer: in the middle below the header, or in a corner, where more finds room. It never
 * fails: what it tells of has been done.
 */
export async function notify(
  kind: NoticeKind,
  text: ReactNode,
  { corner, seconds, words, role, ...others }: NoticeOptions = {},
): Promise<void> {
  const toasts = await fetchToasts().catch(() => undefined);
  if (!toasts) {
    const plain = words ?? (typeof text === "string" ? text : undefined);
    if (plain && kind !== "loading") browserBoxes().alert(plain);
    return;
  }
  const { message, notification } = toasts;
  const type = kind === "plain" ? undefined : kind;
  if (corner && type !== "loading") {
    notification.open({ ...others, type, title: text, placement: corner, duration: seconds ?? CORNER_SECONDS });
  } else {
    // The toolkit takes a role here, too, which its type doesn't name.
    const notice = { ...others, role, type, content: text, duration: seconds ?? (type === "loading" ? 0 : SECONDS) };
    message.open(notice);
  }
}

/** Takes a notice away before its time, wherever it stands. */
export async function closeNotice(key: string): Promise<void> {
  const toasts = await fetchToasts().catch(() => undefined);
  toasts?.message.destroy(key);
  toasts?.notification.destroy(key);
}
