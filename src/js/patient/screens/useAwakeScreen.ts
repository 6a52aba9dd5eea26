import { useEffect } from "react";

/** A phone that falls asleep would miss that its patient is let in, end the talk, or break off what it sends. */
export function useAwakeScreen(isNeeded = true): void {
  useEffect(() => {
    if (!isNeeded) return;
    let isShown = true;
    let lock: WakeLockSentinel | undefined;
    async function keepAwake(): Promise<void> {
      if (document.hidden) return;
      try {
        lock = await navigator.wakeLock.request("screen");
        if (!isShown) await lock.release();
      } catch {
        // An older phone, or one that saves its battery.
      }
    }
    keepAwake();
    // The lock is lost whenever the page is left.
    document.addEventListener("visibilitychange", keepAwake);
    return () => {
      isShown = false;
      document.removeEventListener("visibilitychange", keepAwake);
      lock?.release();
    };
  }, [isNeeded]);
}
