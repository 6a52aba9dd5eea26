import { createContext, use, useLayoutEffect } from "react";
import type { MapView } from "../../../platform/maps";

type MapOnScreen = {
  map: MapView;
  /** The markers whose pop-overs are open. */
  opened: readonly string[];
  toggle: (marker: string) => void;
};

export const OnMap = createContext<MapOnScreen | null>(null);

/** For what is shown on a map. */
export function useOnMap(): MapOnScreen {
  const onMap = use(OnMap);
  if (!onMap) throw new Error("It is not on a map.");
  return onMap;
}

/** Draws or places something on the map, and again whenever that has moved. */
export function useDrawing(draw: (map: MapView) => void): void {
  const { map } = useOnMap();
  useLayoutEffect(() => {
    const drawAgain = (): void => draw(map);
    drawAgain();
    map.layer.addEventListener("moved", drawAgain);
    return () => map.layer.removeEventListener("moved", drawAgain);
  });
}
