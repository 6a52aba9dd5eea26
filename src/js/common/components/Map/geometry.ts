import type { Bounds, Point } from "../../../platform/maps";
import type { MapLocation } from "../../records/people/MapLocation";

/** Where a map looks that has nothing to show. */
export const defaultCenter: Point = { lat: 51.5073509, lng: -0.1277583 };

const EARTH_RADIUS = 6_371_008.8;
const MILES_IN_A_KILOMETRE = 0.6213712;

/** 51° 30' 26.5" N; minutes, seconds and the direction may be missing. */
const SEXAGESIMAL = /^(-?[\d.]+)\s*°\s*(?:([\d.]+)\s*['′]\s*)?(?:([\d.]+)\s*["″]\s*)?([NSEW])?$/i;

/** Not a number for what names no angle. */
function degreesOf(angle: MapLocation["lat"]): number {
  const text = String(angle ?? "").trim();
  const parts = SEXAGESIMAL.exec(text);
  if (!parts) return text ? Number(text) : Number.NaN;
  const [, degrees = "", minutes = 0, seconds = 0, direction = ""] = parts;
  const size = Math.abs(Number(degrees)) + Number(minutes) / 60 + Number(seconds) / 3600;
  return degrees.startsWith("-") || /[SW]/i.test(direction) ? -size : size;
}

/** Nothing for a place that is known by its address alone. */
export function pointOf(place: MapLocation | null | undefined): Point | undefined {
  const point = { lat: degreesOf(place?.lat), lng: degreesOf(place?.lng) };
  return Number.isFinite(point.lat) && Number.isFinite(point.lng) ? point : undefined;
}

/** Over the earth's surface, in miles with two decimals; 0 when it can't be told. */
export function getDistance([from, to]: [MapLocation | null | undefined, MapLocation | null | undefined]): number {
  const [start, end] = [pointOf(from), pointOf(to)];
  if (!start || !end) return 0;
  const radians = (degrees: number): number => (degrees * Math.PI) / 180;
  const halfChord =
    Math.sin(radians(end.lat - start.lat) / 2) ** 2 +
    Math.cos(radians(start.lat)) * Math.cos(radians(end.lat)) * Math.sin(radians(end.lng - start.lng) / 2) ** 2;
  const metres = 2 * EARTH_RADIUS * Math.asin(Math.min(1, Math.sqrt(halfChord)));
  return Math.round((metres * MILES_IN_A_KILOMETRE) / 10) / 100;
}

export function boundsOf(points: Point[]): Bounds {
  const latitudes = points.map(({ lat }) => lat);
  const longitudes = points.map(({ lng }) => lng);
  return {
    north: Math.max(...latitudes),
    south: Math.min(...latitudes),
    east: Math.max(...longitudes),
    west: Math.min(...longitudes),
  };
}

export const middleOf = ({ north, south, east, west }: Bounds): Point => ({
  lat: (north + south) / 2,
  lng: (east + west) / 2,
});

/** Wider on every side by that part of its height and width. */
export function padBounds({ north, south, east, west }: Bounds, fraction: number): Bounds {
  const height = (north - south) * fraction;
  const width = (east - west) * fraction;
  return { north: north + height, south: south - height, east: east + width, west: west - width };
}
