/*
 * Tries the name rule on samples: "An*" passes with two letters before the asterisk, "A*" fails
 * with one.
 */
import { expect, test } from "vitest";
import { isSearchableName } from "./isSearchableName";

test.each(["A", "Ann*", "An*", "O'Neil-Brontë", "O’Neill", "Éloïse", "Anne M2", " Ann "])(
  "%j can be searched for",
  (name) => {
    expect(isSearchableName(name)).toBe(true);
  },
);

test.each(["A*", "*Ann", "2nd", "Anne  Marie", "   ", "", "Ann×", "Ann_e", "Ann 2"])("%j can't", (name) => {
  expect(isSearchableName(name)).toBe(false);
});
