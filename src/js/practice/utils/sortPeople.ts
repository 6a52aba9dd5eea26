/*
 * Sorts people for display by a chain of comparisons, where each later one counts only if those
 * before it give 0. Immutable's sort returns a new list and leaves people who tie in their old
 * order.
 */
import type { List } from "immutable";
import type { PracticeUser } from "./userStatus";

type Options = { order?: "asc" | "desc"; ignoresCase?: boolean };

/**
 * Gives 1, 0 or -1. False counts as less than true, so compare(true, false) is 1 and puts the
 * person who has left behind.
 */
const compare = <Value extends string | boolean>(one: Value, other: Value): number =>
  Number(one > other) - Number(one < other);

/** By surname and first name. Whoever has left comes last in either direction. */
export function sortPeople(people: List<PracticeUser>, { order = "asc", ignoresCase }: Options = {}) {
  const direction = order === "asc" ? 1 : -1;
  // A missing name counts as "", which comes first in ascending order and last in descending.
  const by = (one: PracticeUser, other: PracticeUser, field: "surname" | "firstName"): number => {
    const [first, second] = [one.get(field) ?? "", other.get(field) ?? ""];
    return direction * (ignoresCase ? compare(first.toUpperCase(), second.toUpperCase()) : compare(first, second));
  };
  return people.sort(
    (one, other) =>
      compare(Boolean(one.get("removed")), Boolean(other.get("removed"))) ||
      by(one, other, "surname") ||
      by(one, other, "firstName"),
  );
}
