/*
 * Resamples one short wave to four lengths; at 8 the step is 0.5 and the end repeats -1.
 */
import { expect, test } from "vitest";
import { resample } from "./resample";

test.each([
  ["as it is", 4, [0, 1, 0, -1]],
  ["in fewer samples", 2, [0, 0]],
  ["in more samples", 8, [0, 0.5, 1, 0.5, 0, -0.5, -1, -1]],
  ["in none", 0, []],
])("a sound %s", (_how, length, samples) => {
  expect([...resample([0, 1, 0, -1], length)]).toEqual(samples);
});
