import type { ReactNode } from "react";

/** "plain" has no icon; "loading" stays until another notice takes its place, or `closeNotice` takes it away. */
type NoticeKind = "success" | "info" | "warning" | "error" | "loading" | "plain";

type NoticeOptions = {
  /** A later notice with the same key takes this one's place. */
  key?: string;
  seconds?: number;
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

type Toasts = typeof import("../toasts");

let toasts: Promise<Toasts> | undefined;

/** Fetched with the first notice. All wait for the same promise: of two that come meanwhile the later one has to be last. */
function fetchToasts(): Promise<Toasts> {
  toasts ??= import("../toasts").catch((error: unknown) => {
    toasts = undefined;
    throw error;
  });
  return toasts;
}

const SECONDS = 3;
const CORNER_SECONDS = 5;

/** Tells something that needs no answer: in the middle below the header, or in a corner, where more finds room. */
export async function notify(
  kind: NoticeKind,
  text: ReactNode,
  { corner, seconds, ...others }: NoticeOptions = {},
): Promise<void> {
  const { message, notification } = await fetchToasts();
  const type = kind === "plain" ? undefined : kind;
  if (corner && type !== "loading") {
    notification.open({ ...others, type, title: text, placement: corner, duration: seconds ?? CORNER_SECONDS });
  } else {
    message.open({ ...others, type, content: text, duration: seconds ?? (type === "loading" ? 0 : SECONDS) });
  }
}

/** Takes a notice away before its time, wherever it stands. */
export async function closeNotice(key: string): Promise<void> {
  const { message, notification } = await fetchToasts();
  message.destroy(key);
  notification.destroy(key);
}
