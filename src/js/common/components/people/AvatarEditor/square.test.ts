/*
 * Checks the arithmetic of the crop square without a browser page: the size a picture is shown at,
 * where the square begins, and how moves and resizes are limited. The cases lie on both sides of
 * each limit.
 */
import { expect, test } from "vitest";
import { firstSquare, moved, resized, shownSize } from "./square";

const ROOM = 900;
const STAGE = { width: 450, height: 300 };
/**
 * A third of the shorter side is the radius, 100, so the corner lies at 225 - 100 and 150 - 100.
 */
const SQUARE = { x: 125, y: 50, side: 200 };

test.each([
  ["a height", { height: 300 }, { width: 450, height: 300 }],
  ["a height of its own", { height: 300, imageHeight: 200 }, { width: 300, height: 200 }],
  ["a width, which wins", { height: 300, imageHeight: 200, imageWidth: 150 }, { width: 150, height: 100 }],
  ["nothing", {}, { width: 600, height: 400 }],
  ["more than there is room for", { height: 300, room: 300 }, { width: 300, height: 200 }],
])("a picture of 600 × 400 that is given %s", (_what, wanted, shown) => {
  expect(shownSize({ width: 600, height: 400 }, { room: ROOM, ...wanted })).toEqual(shown);
});

test("the square begins in the middle, and never too small", () => {
  expect(firstSquare(STAGE, { minCropRadius: 30 })).toEqual(SQUARE);
  // The least radius of 30 beats 30 / 3 = 10, even though the square then sticks out at the left:
  // 15 - 30 = -15.
  expect(firstSquare({ width: 30, height: 300 }, { minCropRadius: 30 })).toEqual({ x: -15, y: 120, side: 60 });
});

// The furthest corner is 450 - 200 - 1 = 249 across and 300 - 200 - 1 = 99 down.
test.each([
  [10, -20, { x: 135, y: 30 }],
  [-500, -500, { x: 1, y: 1 }],
  [500, 500, { x: 249, y: 99 }],
])("moved by %i, %i it stays on the picture", (right, down, place) => {
  expect(moved(SQUARE, right, down, STAGE)).toEqual({ ...place, side: 200 });
});

// The height limits growth: 50 + 249 is still under 300, 50 + 250 is not. A side must exceed 2 *
// 30, so 61 passes and 60 leaves the square as it was.
test.each([
  ["grows", 49, 249],
  ["does not reach the edge", 50, 200],
  ["shrinks", -139, 61],
  ["does not get too small", -140, 200],
])("pulled, it %s", (_what, step, side) => {
  expect(resized(SQUARE, step, STAGE, 30)).toEqual({ ...SQUARE, side });
});
