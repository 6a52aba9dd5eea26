/*
 * Pins the wording that `summary` derives from the counts, the selection and the filter for
 * deleted files in the images state.
 */
import { List } from "immutable";
import { expect, test } from "vitest";
import { type ImagesState, INITIAL_IMAGES_STATE } from "../../../../common/reducers/images";
import { patch, persist } from "../../../../common/utils/store/persistent";
import type { LibraryFile } from "./groupFiles";
import { summary } from "./summary";

const CHOSEN = List<LibraryFile>([persist({ id: 1, name: "a" }), persist({ id: 2, name: "b" })]);

// The patients are left out when there is exactly one, while 0 is written out. A plural begins
// above 1, hence "0 patient". With a selection, its size goes before the total: "2 / 5".
test.each<[count: number, patients: number, state: Partial<ImagesState>, expected: string]>([
  [1, 1, {}, "Found 1 item"],
  [12, 3, {}, "Found 12 items from 3 patients"],
  [2, 0, {}, "Found 2 items from 0 patient"],
  [5, 1, { selected: CHOSEN }, "Selected 2 / 5 items"],
  [5, 2, { hidden: "true" }, "Found 5 deleted items from 2 patients"],
])("%i files of %i patients", (count, patientCount, state, expected) => {
  const results = persist({ count, patientCount, items: [] });
  expect(summary(patch(INITIAL_IMAGES_STATE, { ...state, results }))).toBe(expected);
});
