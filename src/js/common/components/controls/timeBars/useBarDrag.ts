import { type HTMLAttributes, type PointerEvent, useRef, useState } from "react";
import { type Grip, type ShownRange, type SlotTimes, timesAfter } from "./geometry";
import { pixelsAlong } from "./pixelsAlong";

/** In pixels; a hand is never quite still when it clicks. */
const PULL_FROM = 8;

/** Once it pulls: in a narrow window a quarter of an hour is no wider. */
const MOVED_FROM = 3;

type BarDragOptions = {
  /** Those of the bar while nobody pulls it. */
  slot: SlotTimes;
  /** What the grid shows. */
  range: ShownRange;
  /** Where the bar can be taken, when that is not the whole grid. */
  limits?: ShownRange;
  /** Whether time runs down, not to the right. */
  vertical?: boolean;
  /** A finger on the bar scrolls the page. */
  scrollsByTouch?: boolean;
  onDrop: (times: SlotTimes) => void;
};

type BarDrag = {
  /** Where the bar would be dropped now. */
  times: SlotTimes | null;
  /** Whether the last press was a drag, whose end looks like a click. */
  wasDragged: () => boolean;
  handlers: HTMLAttributes<HTMLElement>;
};

/** Moves a bar by whatever carries `data-grip` on it. */
export function useBarDrag({
  slot,
  range,
  limits = range,
  vertical = false,
  scrollsByTouch = false,
  onDrop,
}: BarDragOptions): BarDrag {
  const held = useRef<{ grip: Grip; at: number }>(null);
  const dragged = useRef(false);
  const [times, setTimes] = useState<SlotTimes | null>(null);

  function hold(event: PointerEvent<HTMLElement>): void {
    dragged.current = false;
    const pressed = event.target as HTMLElement;
    const grip = pressed.closest<HTMLElement>("[data-grip]")?.dataset.grip as Grip | undefined;
    if (!grip || event.button !== 0 || !event.isPrimary) return;
    if (scrollsByTouch && event.pointerType === "touch") return;
    pressed.setPointerCapture(event.pointerId);
    held.current = { grip, at: pixelsAlong(gridOf(event), event, vertical).at };
  }

  function timesAt(event: PointerEvent<HTMLElement>): SlotTimes | null {
    if (!held.current) return null;
    const { at, length } = pixelsAlong(gridOf(event), event, vertical);
    const distance = at - held.current.at;
    if (Math.abs(distance) < (dragged.current ? MOVED_FROM : PULL_FROM)) return null;
    dragged.current = true;
    return timesAfter(slot, held.current.grip, (distance / length) * (range.to - range.from), limits);
  }

  function letGo(): void {
    held.current = null;
    setTimes(null);
  }

  function drop(event: PointerEvent<HTMLElement>): void {
    const dropped = timesAt(event);
    letGo();
    if (dropped) onDrop(dropped);
  }

  return {
    times,
    wasDragged: () => dragged.current,
    handlers: {
      onPointerDown: hold,
      onPointerMove: (event) => setTimes(timesAt(event)),
      onPointerUp: drop,
      onPointerCancel: letGo,
    },
  };
}

const gridOf = (event: PointerEvent<HTMLElement>): Element => event.currentTarget.parentElement as Element;
