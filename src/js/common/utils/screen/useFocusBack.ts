import { useLayoutEffect, useRef } from "react";
import { focusPlaces, returnFocus } from "./useFocusReturn";

/**
 * What takes no keys for a while loses the focus; once it takes them again, whoever was typing there types on. A button
 * that has done its work may not take it: then whatever had it before.
 */
export function useFocusBack(isInert: boolean): void {
  const former = useRef<Element[]>([]);
  useLayoutEffect(() => {
    if (isInert) former.current = focusPlaces();
    else returnFocus(former.current);
  }, [isInert]);
}
