import { type RefObject, useCallback, useRef } from "react";

/** For what opens beside a list: where it stands under the list, it is scrolled to once it is there. */
export function useReveal(): [place: RefObject<HTMLDivElement | null>, reveal: () => void] {
  const place = useRef<HTMLDivElement>(null);
  const reveal = useCallback((): void => {
    requestAnimationFrame(() => {
      const top = place.current?.getBoundingClientRect().top ?? 0;
      if (top > window.innerHeight / 2) place.current?.scrollIntoView();
    });
  }, []);
  return [place, reveal];
}
