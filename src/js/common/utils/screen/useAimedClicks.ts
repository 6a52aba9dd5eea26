import { type HTMLAttributes, type MouseEvent, type PointerEvent, type RefCallback, useCallback, useRef } from "react";

/** Nobody has seen by then that the rows have moved. */
const REACTION_TIME = 500;

const NEVER = Number.NEGATIVE_INFINITY;

const ROW = "article, tr";

const rowOf = (target: EventTarget): Element | null => (target as Element).closest(ROW);

const holdsRow = (node: Node): boolean =>
  node instanceof Element && (node.matches(ROW) || node.querySelector(ROW) !== null);

type AimedClicks = Pick<
  HTMLAttributes<HTMLElement>,
  "onPointerMove" | "onPointerOver" | "onWheel" | "onClickCapture"
> & { ref: RefCallback<HTMLElement> };

/**
 * For a list that others change, too: when a row leaves it, the next one slips under a resting mouse or an aiming
 * finger, and the click that was meant for one patient would choose another. Each row is an `article` or a table's.
 */
export function useAimedClicks(): AimedClicks {
  const mouse = useRef({ row: null as Element | null, slippedAt: NEVER, scrolledAt: NEVER });
  const finger = useRef({ isUsed: false, rowsMovedAt: NEVER });

  /** A finger is nowhere before it touches, and no event tells what moves under it. */
  const watchRows = useCallback((list: HTMLElement | null) => {
    if (!list) return;
    const watcher = new MutationObserver((changes) => {
      const nodes = changes.flatMap(({ addedNodes, removedNodes }) => [...addedNodes, ...removedNodes]);
      if (nodes.some(holdsRow)) finger.current.rowsMovedAt = performance.now();
    });
    watcher.observe(list, { childList: true, subtree: true });
    return () => watcher.disconnect();
  }, []);

  function aim({ target }: PointerEvent): void {
    Object.assign(mouse.current, { row: rowOf(target), slippedAt: NEVER });
  }
  /** Of a mouse that was moved here `aim` hears next, of a row that came to it nobody. */
  function noteSlip({ target, pointerType, timeStamp }: PointerEvent): void {
    const { row, scrolledAt } = mouse.current;
    const isScrolled = timeStamp - scrolledAt < REACTION_TIME;
    if (pointerType === "mouse" && !isScrolled && rowOf(target) !== row) mouse.current.slippedAt = timeStamp;
    mouse.current.row = rowOf(target);
    finger.current.isUsed = pointerType === "touch";
  }
  function refuseSlippedClick(event: MouseEvent): void {
    const isByKey = event.detail === 0;
    const { isUsed: isFinger, rowsMovedAt } = finger.current;
    const movedAt = isFinger ? rowsMovedAt : mouse.current.slippedAt;
    const isBesideRows = isFinger && !rowOf(event.target);
    if (isByKey || isBesideRows || event.timeStamp - movedAt > REACTION_TIME) return;
    event.preventDefault();
    event.stopPropagation();
  }
  return {
    ref: watchRows,
    onPointerMove: aim,
    onPointerOver: noteSlip,
    onWheel: ({ timeStamp }) => {
      mouse.current.scrolledAt = timeStamp;
    },
    onClickCapture: refuseSlippedClick,
  };
}
