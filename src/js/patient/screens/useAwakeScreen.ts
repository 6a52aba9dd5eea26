import { useEffect } from "react";

/** A phone that falls asleep would miss that its patient is let in, or end the talk. */
export function useAwakeScreen(): void {
  useEffect(() => {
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
  }, []);
}
