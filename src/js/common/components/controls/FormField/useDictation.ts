import { useLayoutEffect, useState } from "react";
import { closeNotice, notify } from "../../../actions/notify";
import { useActivity } from "../../InactivityMonitoringGrid/useActivity";

/** On the page's body while one of its fields dictates: no other field starts then, and the style sheet keys on it. */
const MARK = "transcribing";
const TIME_LIMIT = 120_000;
/** One for the page: its speaker may read further down, and speak on. */
const NOTICE = { key: "dictation", seconds: 10, role: "presentation", style: { pointerEvents: "none" } } as const;

export type Dictation = {
  /** When the time is over, in milliseconds since the epoch; undefined while the field does not dictate. */
  until: number | undefined;
  /** Why the dictation ended, when nobody ended it. */
  notice: string;
  toggle: () => void;
  endWith: (notice: string) => void;
};

export function useDictation(): Dictation {
  const [until, setUntil] = useState<number>();
  const [notice, setNotice] = useState("");
  useActivity(until !== undefined);

  // Also when the screen with the field closes.
  useLayoutEffect(() => {
    if (until === undefined) return;
    document.body.classList.add(MARK);
    return () => document.body.classList.remove(MARK);
  }, [until]);

  function endWith(reason: string): void {
    setUntil(undefined);
    setNotice(reason);
    if (reason) void notify("warning", reason, NOTICE);
  }
  function toggle(): void {
    if (until !== undefined) endWith("");
    else if (!document.body.classList.contains(MARK)) {
      setNotice("");
      void closeNotice(NOTICE.key);
      setUntil(Date.now() + TIME_LIMIT);
    }
  }
  return { until, notice, toggle, endWith };
}
