import { facility } from "./facility";

/** In degrees. */
export type Point = { lat: number; lng: number };

export type Bounds = { north: number; south: number; east: number; west: number };

export type Pin = {
  position: Point;
  title: string;
  /** The address of its picture; without one it looks like any other pin of the service. */
  icon?: string;
  /** What a click on it opens; each has its own cross. */
  info: HTMLElement;
};

/** One map on the page. */
export type MapView = {
  centre(point: Point, zoom: number): void;
  /** Shows all of it, as large as there is room. */
  fit(bounds: Bounds): void;
  /** Instead of those that were there. */
  pin(pins: Pin[], onInfoToggled: () => void): void;
  /** The way by car. */
  drawRoute(from: Point, to: Point): Promise<void>;
};

export type Maps = {
  /** The first one fetches the service's script. */
  draw(key: string, place: HTMLElement, centre: Point, zoom: number): Promise<MapView>;
};

export const maps = facility("maps", {
  async draw(...map) {
    const { drawMap } = await import("./providerMaps");
    return drawMap(...map);
  },
});
