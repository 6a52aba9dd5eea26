import { useEffect, useSyncExternalStore } from "react";
import { isOverdue, noteActivity } from "../../utils/session/sharedSession";

const INTERVAL = 60_000;

let conversations = 0;
const watchers = new Set<() => void>();

function count(change: 1 | -1): void {
  conversations += change;
  for (const watcher of watchers) watcher();
}

function watch(watcher: () => void): () => void {
  watchers.add(watcher);
  return () => void watchers.delete(watcher);
}

/** Whether somebody talks, or watches a long run, on this page. */
export const isSomebodyAtWork = (): boolean => conversations > 0;

export const useIsAtWork = (): boolean => useSyncExternalStore(watch, isSomebodyAtWork);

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
    count(1);
    return () => {
      clearInterval(timer);
      count(-1);
    };
  }, [isAtWork]);
}
