/*
 * Checks the lookups between titles and codes in both directions, and which codes ask for a
 * regulator.
 */
import { expect, test } from "vitest";
import { getJobTitleCode, getJobTitles, getJobTitleValue, requireRegulators } from "./jobTitles";

test("every title is found by its code, and every code by its title however it is written", () => {
  const titles = getJobTitles();
  expect(titles).toHaveLength(50);
  for (const { code, title } of titles) {
    expect(getJobTitleValue(code)).toBe(title);
    expect(getJobTitleCode(title.toUpperCase())).toBe(code);
  }
});

// Case is ignored but blanks are not trimmed, so "Consultant " finds nothing.
test.each([undefined, null, "", "Consultant ", "Wizard"])("%j is no title", (text) => {
  expect(getJobTitleCode(text)).toBeUndefined();
});

// An unknown code asks for a regulator, even one named like an inherited method.
test.each([
  ["R1740", false],
  ["R0050", true],
  ["R0680", true],
  ["", true],
  ["toString", true],
])("a regulator is asked for with %j: %s", (code, isRequired) => {
  expect(requireRegulators(code)).toBe(isRequired);
});
