/*
 * Draws the rows that formRows returns as short texts, so that a whole layout can be compared at
 * once. Places are turned into fields named by their keys, laid out for wide screens or phones,
 * and written cell by cell.
 */
import { expect, test } from "vitest";
import type { ReferralFormField } from "../../records/forms/ReferralForm";
import { formRows } from "./formRows";

type Place = [row: number, col: number, colSpan?: number, rowSpan?: number];

/** On phones the fields stand one below the other, in the order in which they are given. */
const fieldsAt = (places: Record<string, Place | null>): ReferralFormField[] =>
  Object.entries(places).map(([id, place], index) => {
    // A null place leaves row and col undefined, so the field counts as unplaced. Keys like 60 are
    // listed before the named ones, whatever their order in the literal; the columns still decide
    // where they stand.
    const [row, col, colSpan, rowSpan] = place ?? [];
    return { id, componentType: "Text", row, col, colSpan, rowSpan, rowMobile: index + 1, colMobile: 1 };
  });

/** "-" is an empty cell; what is wider or higher than one cell says so. */
const drawn = (fields: ReferralFormField[], layout: "desktop" | "mobile" = "desktop"): string[] =>
  formRows(fields, layout).map((row) =>
    row
      .map(({ colSpan, rowSpan, fields: [...shown] }) => {
        // Width comes first: 3x1 is three columns wide and one row high.
        const size = colSpan * rowSpan > 1 ? ` ${colSpan}x${rowSpan}` : "";
        return `${shown.map(({ id }) => id).join("+") || "-"}${size}`;
      })
      .join(" | "),
  );

// In the third case only rows 1, 3 and 4 and columns 2 and 5 are used, so Side, reaching over rows
// 1 to 3, shrinks to a height of 2. In the last, Wide ends at column 2, where Beside starts, and
// above Across in row 2.
test.each<[string, Record<string, Place | null>, string[]]>([
  [
    "an empty corner keeps headings above their columns",
    { "After exercise": [1, 3], "At rest": [1, 2], Pulse: [2, 1], 60: [2, 2], 90: [2, 3] },
    ["- | At rest | After exercise", "Pulse | 60 | 90"],
  ],
  [
    "empty places side by side are one cell, and there is none under what reaches down",
    { Eyes: [1, 1, 1, 2], Left: [1, 2], Right: [1, 3], Both: [1, 4], 6: [2, 3], Notes: [3, 4] },
    ["Eyes 1x2 | Left | Right | Both", "- | 6 | -", "- 3x1 | Notes"],
  ],
  [
    "rows and columns of which nothing is left vanish, also from what reached over them",
    { Side: [1, 2, 1, 3], First: [1, 5], Last: [3, 5], Below: [4, 2] },
    ["Side 1x2 | First", "Last", "Below | -"],
  ],
  [
    "what has no place goes over the whole width",
    { Loose: null, Left: [1, 1], Right: [1, 2], Stray: null },
    ["Left | Right", "Loose 2x1", "Stray 2x1"],
  ],
  [
    "fields that lie on each other all keep their column",
    { Wide: [1, 1, 3, 3], Twin: [1, 1], Beside: [1, 2, 1, 2], Across: [2, 1, 2] },
    ["Wide+Twin | Beside", "Across 2x1"],
  ],
])("%s", (_, places, rows) => {
  expect(drawn(fieldsAt(places))).toEqual(rows);
});

test("phones have places of their own", () => {
  // Loose has no place on wide screens but has one on phones.
  expect(drawn(fieldsAt({ Right: [1, 2], Left: [1, 1], Loose: null }), "mobile")).toEqual(["Right", "Left", "Loose"]);
});

test("phones keep the columns of a form that was laid out for wide screens alone if it has headings", () => {
  const places: Record<string, Place | null> = { Left: [1, 1], Right: [1, 2], "6/60": [2, 1], "6/6": [2, 2] };
  // Without these two keys no field has a place on phones, which is what makes formRows look for a
  // heading.
  const questions = fieldsAt(places).map(({ rowMobile, colMobile, ...field }) => field);
  const [left, ...others] = questions;
  const headed = [{ ...left, componentType: "StaticText" } as ReferralFormField, ...others];
  const rows = ["Left | Right", "6/60 | 6/6"];
  expect([drawn(headed), drawn(headed, "mobile")]).toEqual([rows, rows]);
  // Without a heading each question gets a row of its own, in the given order.
  expect([drawn(questions), drawn(questions, "mobile")]).toEqual([rows, Object.keys(places)]);
});
