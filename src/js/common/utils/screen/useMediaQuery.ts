import { useCallback, useSyncExternalStore } from "react";
import { isPhoneDevices, PHONE_WIDTH } from "./device";

/** Whether it holds just now, for what a style sheet can't decide. */
export function useMediaQuery(query: string): boolean {
  const watch = useCallback(
    (onChange: () => void) => {
      const media = window.matchMedia(query);
      media.addEventListener("change", onChange);
      return () => media.removeEventListener("change", onChange);
    },
    [query],
  );
  return useSyncExternalStore(watch, () => window.matchMedia(query).matches);
}

/** `isPhone` for what is drawn: a window can be made wider. */
export function useIsPhone(): boolean {
  return useMediaQuery(PHONE_WIDTH);
}

/** For the layout: a phone, or a window with no more room. What a phone does without is up to `isPhoneDevices`. */
export function useIsPhoneDevices(): boolean {
  return useIsPhone() || isPhoneDevices();
}
