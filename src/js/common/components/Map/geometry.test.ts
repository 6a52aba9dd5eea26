/*
 * Checks getDistance with numbers, with sexagesimal texts and with places that have no usable
 * coordinates.
 */
import { expect, test } from "vitest";
import type { MapLocation } from "../../records/people/MapLocation";
import { getDistance } from "./geometry";

const HOSPITAL: MapLocation = { lat: 51.5, lng: -0.12 };

// A degree of latitude is about 111,195.08 m on the sphere used, so 1609.344 m north gives 1 mile.
// 48° 51' 23.76" is 48 + 0.85 + 0.0066 = 48.8566. Results are rounded, so toBe can compare them
// exactly.
test.each<[string, MapLocation | null, MapLocation | null, number]>([
  ["one mile north", HOSPITAL, { lat: 51.5 + 1609.344 / 111_195.08, lng: -0.12 }, 1],
  ["London to Paris, as numbers", { lat: 51.5074, lng: -0.1278 }, { lat: 48.8566, lng: 2.3522 }, 213.48],
  ["the same as texts", { lat: "51.5074", lng: "-0.1278" }, { lat: `48° 51' 23.76" N`, lng: "2°21′7.92″E" }, 213.48],
  ["west and south", { lat: "0° 30' S", lng: "0° 30' W" }, { lat: -0.5, lng: -0.5 }, 0],
  ["the same place", HOSPITAL, HOSPITAL, 0],
  ["no coordinates", HOSPITAL, { lat: "", lng: null, address: "1 Hill Road" }, 0],
  ["no words", HOSPITAL, { lat: "north", lng: "of here" }, 0],
  ["no place", HOSPITAL, null, 0],
])("miles: %s", (_, from, to, miles) => {
  expect(getDistance([from, to])).toBe(miles);
});
