import { useState } from "react";
import { MIN_ZOOM_LEVEL } from "../../utils/imageLightboxUtil";
import { changeZoom, FITTED_VIEW, type Point, type Size, withinBounds } from "./geometry";

type ZoomOptions = {
  /** The current picture as it fits into the window; none while it isn't there. */
  picture: Size | undefined;
  box: Size;
  enableZoom: boolean;
  onSnapBack: () => void;
};

/** Enlarges the current picture and moves it about. */
export function useZoom({ picture, box, enableZoom, onSnapBack }: ZoomOptions) {
  const [view, setView] = useState(FITTED_VIEW);
  const canZoom = enableZoom && picture !== undefined;

  return {
    view,
    isZoomed: view.zoomLevel > MIN_ZOOM_LEVEL,
    reset: () => setView(FITTED_VIEW),

    zoomBy(levels: number, anchor?: Point, isPinching?: boolean): void {
      if (!canZoom) return;
      setView((from) => changeZoom(from, from.zoomLevel + levels, { picture, box, anchor, isPinching }));
    },
    /** The picture follows the finger, also too far. */
    pan({ x, y }: Point): void {
      if (!canZoom) return;
      setView((from) => ({ ...from, offsetX: from.offsetX - x, offsetY: from.offsetY - y }));
    },
    endPan(): void {
      if (!canZoom) return;
      const { offsetX, offsetY } = withinBounds(view, picture, box);
      if (offsetX === view.offsetX && offsetY === view.offsetY) return;
      setView((from) => withinBounds(from, picture, box));
      onSnapBack();
    },
  };
}

export type Zoom = ReturnType<typeof useZoom>;
