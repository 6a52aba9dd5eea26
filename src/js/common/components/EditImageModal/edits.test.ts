/*
 * Checks the arithmetic of edits and geometry on plain numbers, without a browser page or real
 * pictures. It covers the first crop, fitting a picture into the room, rounding a crop to whole
 * pixels, and turning strokes.
 */
import { expect, test } from "vitest";
import { startEdits, withTurned } from "./edits";
import { fitInto, wholePixels } from "./geometry";

/**
 * The blob is empty; width and height are all that these tests draw on.
 */
const picture = (width: number, height: number) => ({ file: new Blob(), width, height });

// The side is half the shorter side, but at least 50, and never more than the shorter side itself:
// 300 gives 150, 80 gives 50 instead of 40, and 30 gives 30.
test.each([
  [400, 300, { x: 125, y: 75, width: 150, height: 150 }],
  [80, 300, { x: 15, y: 125, width: 50, height: 50 }],
  [40, 30, { x: 5, y: 0, width: 30, height: 30 }],
])("the first crop of %i by %i pixels is a square in the middle", (width, height, area) => {
  expect(startEdits(picture(width, height), "cropping").cropArea).toEqual(area);
});

test("a picture is never shown larger than it is", () => {
  expect(fitInto({ width: 1000, height: 500 }, { width: 200, height: 100 })).toEqual({ width: 200, height: 100 });
  // The tighter direction decides: 1000 / 4000 is 0.25 and 500 / 1000 is 0.5, so 0.25 is used and
  // the height becomes 250.
  expect(fitInto({ width: 1000, height: 500 }, { width: 4000, height: 1000 })).toEqual({ width: 1000, height: 250 });
  expect(fitInto({ width: 1000, height: 500 }, { width: 1000, height: 4000 })).toEqual({ width: 125, height: 500 });
});

test("a crop never reaches beyond the picture", () => {
  const size = { width: 100, height: 50 };
  // The corner is rounded and the size cut down. From y 11 a height of 39 ends exactly at 50;
  // rounding 39.6 up to 40 would reach 51.
  expect(wholePixels({ x: -0.4, y: 10.6, width: 100.9, height: 39.6 }, size)).toEqual({
    x: 0,
    y: 11,
    width: 100,
    height: 39,
  });
});

test("strokes turn with the picture, and the crop is gone", () => {
  const points = [
    { x: 0, y: 0 },
    { x: 400, y: 10 },
  ];
  const edits = startEdits(picture(400, 300), "cropping");
  const drawn = { ...edits, segments: [{ penSize: 15 as const, penColor: "red" as const, points }] };
  // A quarter turn to the left takes x, y to y, 400 - x, where 400 is the old width: 400, 10
  // becomes 10, 0.
  expect(withTurned(drawn, picture(300, 400))).toMatchObject({
    mode: "drawing",
    cropArea: null,
    segments: [
      {
        points: [
          { x: 0, y: 400 },
          { x: 10, y: 0 },
        ],
      },
    ],
  });
});
