import { useLayoutEffect, useRef } from "react";

/** What takes no keys for a while loses the focus; once it takes them again, whoever was typing there types on. */
export function useFocusBack(isInert: boolean): void {
  const focused = useRef<Element>(null);
  useLayoutEffect(() => {
    if (isInert) focused.current = document.activeElement;
    else if (document.activeElement === document.body && focused.current instanceof HTMLElement) {
      focused.current.focus({ preventScroll: true });
    }
  }, [isInert]);
}
