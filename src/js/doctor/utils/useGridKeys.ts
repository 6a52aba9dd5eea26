import { type FocusEvent, type KeyboardEvent, useState } from "react";

/** A grid of buttons is one stop for the Tab key, at first at `start`; the arrow keys lead through it. */
export function useGridKeys(columns: number, start: number) {
  const [reached, setReached] = useState<number>();
  const steps: Record<string, number> = { ArrowRight: 1, ArrowLeft: -1, ArrowDown: columns, ArrowUp: -columns };
  const cellsOf = (grid: Element): HTMLElement[] => [...grid.querySelectorAll("button")];

  return {
    tabIndexOf: (index: number): 0 | -1 => (index === (reached ?? start) ? 0 : -1),
    gridProps: {
      onFocus({ currentTarget, target }: FocusEvent): void {
        setReached(cellsOf(currentTarget).indexOf(target as HTMLElement));
      },
      onKeyDown(event: KeyboardEvent): void {
        const step = steps[event.key];
        if (!step) return;
        event.preventDefault();
        const cells = cellsOf(event.currentTarget);
        cells[cells.indexOf(event.target as HTMLElement) + step]?.focus();
      },
    },
  };
}
