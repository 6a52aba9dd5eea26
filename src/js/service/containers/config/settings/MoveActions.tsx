import { type ReactElement, useLayoutEffect, useRef } from "react";
import { ItemAction } from "./ItemAction";

type MoveActionsProps = { index: number; isLast: boolean; className?: string; onMove: (to: number) => void };

/** Put an item of a list one place up or down. */
export function MoveActions({ index, isLast, className, onMove }: MoveActionsProps): ReactElement {
  const buttons = useRef<HTMLSpanElement>(null);
  const hasMoved = useRef(false);
  // At either end the button that was pressed takes no more presses, and would lose the focus.
  useLayoutEffect(() => {
    if (hasMoved.current && !buttons.current?.querySelector(":focus:enabled")) {
      buttons.current?.querySelector<HTMLElement>("button:enabled")?.focus();
    }
    hasMoved.current = false;
  });

  function move(to: number): void {
    hasMoved.current = true;
    onMove(to);
  }
  return (
    <span ref={buttons} className={className}>
      <ItemAction title="Move up" icon="fa-chevron-up" disabled={index === 0} onClick={() => move(index - 1)} />
      <ItemAction title="Move down" icon="fa-chevron-down" disabled={isLast} onClick={() => move(index + 1)} />
    </span>
  );
}
