import { MAX_ZOOM_LEVEL, MIN_ZOOM_LEVEL, ZOOM_RATIO } from "../../utils/imageLightboxUtil";

export type Size = { width: number; height: number };
export type Point = { x: number; y: number };

/** How the current picture lies in the window: enlarged about its centre, and shifted to the left and up. */
export type View = { zoomLevel: number; offsetX: number; offsetY: number };

export const FITTED_VIEW: View = { zoomLevel: MIN_ZOOM_LEVEL, offsetX: 0, offsetY: 0 };

export const getZoomMultiplier = (zoomLevel: number): number => ZOOM_RATIO ** zoomLevel;

/** The largest size with the picture's proportions. A picture is never enlarged; one that stands in for it may be. */
export function getFitSizes(picture: Size, box: Size, padding: number, stretch: boolean): Size {
  const limit = stretch ? Number.POSITIVE_INFINITY : 1;
  const scale = Math.min((box.width - 2 * padding) / picture.width, (box.height - 2 * padding) / picture.height, limit);
  return { width: picture.width * scale, height: picture.height * scale };
}

type Zoom = {
  /** The picture as it fits into the box. */
  picture: Size;
  box: Size;
  /** The point of the picture that lies here stays here. */
  anchor?: Point;
  isPinching?: boolean;
};

export function changeZoom(view: View, level: number, { picture, box, anchor, isPinching }: Zoom): View {
  const zoomLevel = Math.min(Math.max(level, MIN_ZOOM_LEVEL), MAX_ZOOM_LEVEL);
  if (zoomLevel === view.zoomLevel) return view;
  if (zoomLevel === MIN_ZOOM_LEVEL) return FITTED_VIEW;

  const growth = getZoomMultiplier(zoomLevel) / getZoomMultiplier(view.zoomLevel);
  const fromCentre = {
    x: (anchor?.x ?? box.width / 2) - box.width / 2,
    y: (anchor?.y ?? box.height / 2) - box.height / 2,
  };
  const zoomed = {
    zoomLevel,
    offsetX: (view.offsetX + fromCentre.x) * growth - fromCentre.x,
    offsetY: (view.offsetY + fromCentre.y) * growth - fromCentre.y,
  };
  const isSmaller = zoomLevel < view.zoomLevel;
  return isSmaller && !isPinching ? withinBounds(zoomed, picture, box, view.zoomLevel) : zoomed;
}

/** The picture's edges don't leave those of the box. */
export function withinBounds(view: View, picture: Size, box: Size, zoomLevel = view.zoomLevel): View {
  const zoom = getZoomMultiplier(zoomLevel);
  const clamp = (offset: number, size: number, room: number): number => {
    const furthest = Math.abs(size * zoom - room) / 2;
    return Math.min(Math.max(offset, -furthest), furthest);
  };
  return {
    ...view,
    offsetX: clamp(view.offsetX, picture.width, box.width),
    offsetY: clamp(view.offsetY, picture.height, box.height),
  };
}

export function getTransform({ x = 0, y = 0, zoom = 1 }: Partial<Point> & { zoom?: number }): string {
  return `translate3d(${x}px, ${y}px, 0) scale3d(${zoom}, ${zoom}, 1)`;
}
