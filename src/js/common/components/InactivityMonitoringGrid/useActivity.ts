import { useEffect } from "react";
import { isOverdue, noteActivity } from "../../utils/session/sharedSession";

const INTERVAL = 60_000;

/** People who talk, or watch a long run, leave the mouse alone: as long as that lasts the page stays open. */
export function useActivity(isAtWork: boolean): void {
  useEffect(() => {
    if (!isAtWork) return;
    // After a sleep of the machine it may be somebody else who wakes it.
    const note = (): void => {
      if (!isOverdue()) noteActivity();
    };
    note();
    const timer = setInterval(note, INTERVAL);
    return () => clearInterval(timer);
  }, [isAtWork]);
}
