import { facility } from "./facility";

/** In degrees. */
export type Point = { lat: number; lng: number };

export type Bounds = { north: number; south: number; east: number; west: number };

export type Pixel = { x: number; y: number };

/** One map on the page. */
export type MapView = {
  /**
   * Covers the map. What the page itself shows on it is in here, and is placed anew on each "moved" event that the layer
   * hears.
   */
  layer: HTMLElement;
  /** Of the layer. */
  size(): { width: number; height: number };
  /** Where on the layer that is. */
  pixelOf(point: Point): Pixel;
  centre(point: Point, zoom: number): void;
  /** Shows all of it, as large as there is room. */
  fit(bounds: Bounds): void;
  /** The way by car; fails when there is none to be had. */
  drawRoute(from: Point, to: Point): Promise<void>;
};

export type Maps = {
  /** The first one fetches the service's script. Without a key for it there are no map pictures. */
  draw(key: string, place: HTMLElement, centre: Point, zoom: number): Promise<MapView>;
};

export const maps = facility("maps", {
  async draw(key, ...map) {
    if (!key) return (await import("./localMaps")).drawMap(...map);
    return (await import("./providerMaps")).drawMap(key, ...map);
  },
});
