import { useEffect, useEffectEvent } from "react";
import type { Page } from "./Pager";

/**
 * Whoever takes the last row from the last page would be told that there are no rows at all. The page that is the last
 * one now is fetched instead; tells whether it is on its way.
 */
export function useTurnBack(
  { offset, max, count }: Page,
  isEmpty: boolean,
  onFetchAtOffset: ((offset: number) => void) | undefined,
): boolean {
  const lastOffset = Math.max(0, Math.ceil(count / max) - 1) * max;
  const isPastEnd = isEmpty && count > 0 && offset > lastOffset;
  const fetchAtOffset = useEffectEvent((start: number) => onFetchAtOffset?.(start));
  useEffect(() => {
    if (isPastEnd) fetchAtOffset(lastOffset);
  }, [isPastEnd, lastOffset]);
  return isPastEnd;
}
