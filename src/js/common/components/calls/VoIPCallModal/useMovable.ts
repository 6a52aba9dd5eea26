import { type CSSProperties, type PointerEvent, useRef, useState } from "react";

type Movable = {
  /** For the panel: its style sheet reads `--left` and `--top`, which are not set before the first move. */
  place: CSSProperties;
  /** For the part of the panel that it is moved by. */
  handle: { onPointerDown: (event: PointerEvent) => void; onPointerMove: (event: PointerEvent) => void };
};

/** A panel that the user can move about the window. */
export function useMovable(): Movable {
  const [place, setPlace] = useState<CSSProperties>({});
  const grip = useRef({ x: 0, y: 0 });

  const onPointerDown = ({ currentTarget, clientX, clientY, pointerId }: PointerEvent): void => {
    const panel = currentTarget.closest("[role=dialog]")?.getBoundingClientRect();
    if (!panel) return;
    grip.current = { x: clientX - panel.left, y: clientY - panel.top };
    currentTarget.setPointerCapture(pointerId);
  };

  const onPointerMove = ({ currentTarget, clientX, clientY, pointerId }: PointerEvent): void => {
    if (!currentTarget.hasPointerCapture(pointerId)) return;
    const { x, y } = grip.current;
    setPlace({ "--left": `${clientX - x}px`, "--top": `${clientY - y}px` } as CSSProperties);
  };

  return { place, handle: { onPointerDown, onPointerMove } };
}
