import { type HTMLAttributes, type MouseEvent, type PointerEvent, useRef } from "react";

/** Nobody has seen by then that the rows have moved. */
const REACTION_TIME = 500;

const NEVER = Number.NEGATIVE_INFINITY;

const rowOf = (target: EventTarget): Element | null => (target as Element).closest("article, tr");

type AimedClicks = Pick<HTMLAttributes<HTMLElement>, "onPointerMove" | "onPointerOver" | "onWheel" | "onClickCapture">;

/**
 * For a list that others change, too: when a row leaves it, the next one slips under a resting mouse, and the click that
 * was meant for one patient would choose another. Each row is an `article` or a table's.
 */
export function useAimedClicks(): AimedClicks {
  const mouse = useRef({ row: null as Element | null, slippedAt: NEVER, scrolledAt: NEVER });

  function aim({ target }: PointerEvent): void {
    Object.assign(mouse.current, { row: rowOf(target), slippedAt: NEVER });
  }
  /** Of a mouse that was moved here `aim` hears next, of a row that came to it nobody. */
  function noteSlip({ target, pointerType, timeStamp }: PointerEvent): void {
    const { row, scrolledAt } = mouse.current;
    const isScrolled = timeStamp - scrolledAt < REACTION_TIME;
    if (pointerType === "mouse" && !isScrolled && rowOf(target) !== row) mouse.current.slippedAt = timeStamp;
    mouse.current.row = rowOf(target);
  }
  function refuseSlippedClick(event: MouseEvent): void {
    const isByKey = event.detail === 0;
    if (isByKey || event.timeStamp - mouse.current.slippedAt > REACTION_TIME) return;
    event.preventDefault();
    event.stopPropagation();
  }
  return {
    onPointerMove: aim,
    onPointerOver: noteSlip,
    onWheel: ({ timeStamp }) => {
      mouse.current.scrolledAt = timeStamp;
    },
    onClickCapture: refuseSlippedClick,
  };
}
