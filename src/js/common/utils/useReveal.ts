import { type RefObject, useCallback, useRef } from "react";

/** For what opens beside a list: on a phone it is under the list, and is scrolled to when it is opened. */
export function useReveal(): [place: RefObject<HTMLDivElement | null>, reveal: () => void] {
  const place = useRef<HTMLDivElement>(null);
  const reveal = useCallback((): void => {
    const top = place.current?.getBoundingClientRect().top ?? 0;
    if (top > window.innerHeight) place.current?.scrollIntoView();
  }, []);
  return [place, reveal];
}
