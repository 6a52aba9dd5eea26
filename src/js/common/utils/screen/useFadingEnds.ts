import { type RefObject, useEffect } from "react";

/** Less of it in sight, and something is left to see. */
const WHOLE = 0.98;

/** Marks a strip on each side where it goes on beyond its edge: it fades there. Its first and last item have these ids. */
export function useFadingEnds(strip: RefObject<HTMLElement | null>, firstId: string, lastId: string): void {
  useEffect(() => {
    const root = strip.current;
    if (!root) return;
    const observer = new IntersectionObserver(
      (entries) => {
        for (const { target, intersectionRatio } of entries) {
          const goesOn = intersectionRatio < WHOLE;
          if (target.id === firstId) root.toggleAttribute("data-goes-on-left", goesOn);
          if (target.id === lastId) root.toggleAttribute("data-goes-on-right", goesOn);
        }
      },
      { root, threshold: WHOLE },
    );
    for (const item of root.children) if ([firstId, lastId].includes(item.id)) observer.observe(item);
    return () => observer.disconnect();
  }, [strip, firstId, lastId]);
}
