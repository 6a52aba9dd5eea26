/*
 * Checks which locks are kept once more names were tried than there is room for.
 */
import { expect, test } from "vitest";
import { UnknownNames } from "./UnknownNames";

test("however many names are tried, as many as there is room for stay locked: the latest", () => {
  const names = new UnknownNames(2);
  const lock = (name: string) => {
    for (let guess = 0; guess < 5; guess += 1) names.lockOf(name).fail();
  };
  // "First " is the same name as "first" and moves it behind "second", so "third" pushes out
  // "second".
  for (const name of ["first", "second", "First ", "third"]) lock(name);
  // "second" is asked last because that makes a new, open lock, which takes the place of "third".
  expect(["third", "first", "second"].map((name) => names.lockOf(name).isClosed)).toEqual([true, true, false]);
});
