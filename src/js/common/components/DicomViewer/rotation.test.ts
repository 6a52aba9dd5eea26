/*
 * Checks the new rotation, in degrees, when a pointer moves between points around one centre; y
 * grows downwards, so ABOVE has the smaller y.
 */
import { expect, test } from "vitest";
import { PATCHED_ROTATE_STRATEGY, type Point } from "./rotation";

const CENTRE: Point = [100, 100];
const ABOVE: Point = [100, 20];
const RIGHT: Point = [130, 100];
const BELOW: Point = [100, 300];

// Past the top, 300 + 90 + 360 = 750 leaves 30 after the remainder; back past it, 0 - 90 + 360
// gives 270.
test.each<[what: string, rotation: number, from: Point, to: Point, expected: number]>([
  ["with the clock", 0, ABOVE, RIGHT, 90],
  ["against the clock", 180, RIGHT, ABOVE, 90],
  ["past the top", 300, ABOVE, RIGHT, 30],
  ["back past the top", 0, RIGHT, ABOVE, 270],
  ["half round", 0, ABOVE, BELOW, 180],
  ["away from the centre only", 45, ABOVE, [100, 60], 45],
])("the picture follows a pointer that goes %s", (_what, rotation, from, to, expected) => {
  expect(PATCHED_ROTATE_STRATEGY(rotation, CENTRE, from, to)).toBeCloseTo(expected);
});
