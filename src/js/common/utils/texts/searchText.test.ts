/*
 * Holds searchText and fitsSearch to what people type on phones and keyboards: curly apostrophes,
 * missing accents, double blanks, words in another order.
 */
import { expect, test } from "vitest";
import { fitsSearch, searchText } from "./searchText";

test("a name that was typed on a phone is the one on record", () => {
  expect(searchText(" SIAN  O’Neill ")).toBe(searchText("Siân O'Neill"));
});

test.each([
  ["Ellison, Margaret", true],
  ["margaret  elli ", true],
  ["o’neill", true],
  ["sian", true],
  ["pawlowski SORENSEN dordevic", true],
  ["Pawłowski", true],
  ["sian@", true],
  ["", true],
  ["Margaret Osei", false],
  ["Margaret Siân", false],
])("among names %j finds what has all its words: %s", (keyword, isFound) => {
  // "Margaret Siân" finds nothing, since all the words must stand in one and the same name.
  expect(
    fitsSearch(
      keyword,
      "Margaret Ellison",
      "Siân O'Neill",
      "sian@practice.test",
      "Đorđević Sørensen-PAWŁOWSKI",
      undefined,
    ),
  ).toBe(isFound);
});
