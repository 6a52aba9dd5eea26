import { useLayoutEffect, useState } from "react";
import { useActivity } from "../../InactivityMonitoringGrid/useActivity";

/** On the page's body while one of its fields dictates: no other field starts then, and the style sheet keys on it. */
const MARK = "transcribing";
const TIME_LIMIT = 120_000;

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
  }
  function toggle(): void {
    if (until !== undefined) endWith("");
    else if (!document.body.classList.contains(MARK)) {
      setNotice("");
      setUntil(Date.now() + TIME_LIMIT);
    }
  }
  return { until, notice, toggle, endWith };
}
