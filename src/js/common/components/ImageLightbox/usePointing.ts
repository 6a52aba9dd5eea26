/*
 * Turns what the gesture and wheel listeners report into zooming, panning and steps to another
 * file. The listeners are attached once for each outer element and ask for the options of the
 * latest render at every event, so a new zoom or callback needs no new listeners.
 */
import { type RefObject, useEffect, useEffectEvent, useRef } from "react";
import { MIN_SWIPE_DISTANCE } from "../../utils/imageLightboxUtil";
import type { Point } from "./geometry";
import { listenForGestures } from "./gestures";
import type { Step } from "./useSequence";
import type { Zoom } from "./useZoom";
import { listenForWheel } from "./wheel";

type PointingOptions = {
  zoom: Zoom;
  /** A swipe over a quarter of it is enough. */
  width: number;
  isAnimating: boolean;
  onMove: (step: Step, event: Event) => void;
};

/** Fingers, mouse and wheel on the viewer. Gives the time at which the last gesture ended. */
export function usePointing(outer: HTMLElement | null, options: PointingOptions): RefObject<number> {
  // Before the first gesture, any time compared with this one lies infinitely far after it.
  const endedAt = useRef(Number.NEGATIVE_INFINITY);
  const latest = useEffectEvent(() => options);

  useEffect(() => {
    if (!outer) return;

    function swipe({ x, y }: Point, event: Event): void {
      const { width, onMove } = latest();
      // A swipe of x = -90, y = 50 counts as sideways, since 90 >= 75; with y = 70 it would need
      // 105. Leftwards brings the next file. In a window 320 wide, 80 pixels are enough at the
      // most.
      const isSideways = x !== 0 && Math.abs(x) >= 1.5 * Math.abs(y);
      const isFar = Math.abs(x) >= Math.min(MIN_SWIPE_DISTANCE, width / 4);
      if (isSideways && isFar) onMove(x < 0 ? 1 : -1, event);
    }
    const stopGestures = listenForGestures(outer, {
      isZoomed: () => latest().zoom.isZoomed,
      onPan: (by) => latest().zoom.pan(by),
      onPanEnd: () => latest().zoom.endPan(),
      onPinch: (growth, centre) => latest().zoom.zoomBy(growth, centre, true),
      onSwipe: swipe,
      onEnd: ({ timeStamp }) => {
        endedAt.current = timeStamp;
      },
    });
    const stopWheel = listenForWheel(outer, {
      isBusy: () => latest().isAnimating,
      onZoom: (levels, { clientX: x, clientY: y }) => latest().zoom.zoomBy(levels, { x, y }),
      onMove: (step, event) => latest().onMove(step, event),
    });
    return () => {
      stopGestures();
      stopWheel();
    };
  }, [outer]);
  return endedAt;
}
