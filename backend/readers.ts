/*
 * Checks what a request brings and gives it a type, one small reader for each kind of value.
 * `listOf`, `recordOf` and `optional` build larger readers from smaller ones, and `settingsIn`
 * applies a table of them to the fields of a request. A value that doesn't fit throws by way of
 * `refuse`, so a caller gets either a complete result or none.
 */
import dayjs from "dayjs";
import type { Id } from "../src/js/common/records/people/UserRecord";
import { ISO_DATE } from "../src/js/common/utils/times/dates";
import { Refusal } from "./state/Refusal";

/** Takes a setting as a request brings it; null is unset. */
export type Reader<Value> = (given: unknown) => Value;
type Readers = Record<string, Reader<unknown>>;
type Whole<Of extends Readers> = { [Key in keyof Of]: ReturnType<Of[Key]> };

/**
 * `Object(null)` and `Object(undefined)` are empty objects, so a missing body reads as one without
 * fields.
 */
const fieldsOf = (given: unknown) => Object(given) as Record<string, unknown>;

/** Of what the request brings only these; what it lacks stays as it is. */
export function settingsIn<Of extends Readers>(readers: Of, given: unknown): Partial<Whole<Of>> {
  const fields = fieldsOf(given);
  // Absent and null differ here: `{ name: null }` unsets the name, `{}` doesn't mention it.
  const known = Object.entries(readers).filter(([key]) => Object.hasOwn(fields, key));
  return Object.fromEntries(known.map(([key, read]) => [key, read(fields[key])])) as Partial<Whole<Of>>;
}

/** Part of a setting: what it lacks is unset. */
export const recordOf =
  <Of extends Readers>(readers: Of): Reader<Whole<Of>> =>
  (given) => {
    // Null passes, as its type is "object" too; each reader below is then given null.
    if (typeof given !== "object") refuse();
    return Object.fromEntries(
      Object.entries(readers).map(([key, read]) => [key, read(fieldsOf(given)[key] ?? null)]),
    ) as Whole<Of>;
  };

export const listOf =
  <Item>(read: Reader<Item>): Reader<Item[]> =>
  (given) =>
    given === null ? [] : Array.isArray(given) ? given.map(read) : refuse();

/**
 * Returning `never` lets it stand in an expression where any type is expected.
 */
export function refuse(): never {
  throw new Refusal(400, "Something can't be set to this value.");
}

const orNull =
  <Value>(fits: (given: unknown) => given is Value): Reader<Value | null> =>
  (given) =>
    given === null || fits(given) ? given : refuse();

export const flag = orNull((given) => typeof given === "boolean");
export const text = orNull((given) => typeof given === "string");
/**
 * 0 and 3 pass; -1, 1.5 and the text "3" are refused.
 */
export const count = orNull((given): given is number => Number.isInteger(given) && Number(given) >= 0);
export const oneOf = <Value extends string>(...values: Value[]) =>
  orNull((given): given is Value => values.includes(given as Value));

/** Forms send an empty text for what is unset. */
export const optional =
  <Value>(read: Reader<Value>): Reader<Value | null> =>
  (given) =>
    given === null || given === "" ? null : read(given);
/**
 * Null is refused here, unlike in the readers made by `orNull`.
 */
export const id: Reader<Id> = (given) => (typeof given === "string" || typeof given === "number" ? given : refuse());
/** "YYYY-MM-DD", however it comes. */
export const day =
  (format = ISO_DATE): Reader<string> =>
  (given) => {
    const date = dayjs(filledText(given), format, true);
    return date.isValid() ? date.format(ISO_DATE) : refuse();
  };
export const isOn: Reader<boolean> = (given) => flag(given) === true;
export const optionalText: Reader<string | undefined> = (given) => text(given) ?? undefined;
/**
 * Blank text is refused, but what passes keeps its outer spaces.
 */
export const filledText: Reader<string> = (given) => (text(given)?.trim() ? String(given) : refuse());
export const anyId: Reader<Id | undefined> = (given) =>
  typeof given === "string" || typeof given === "number" ? given : undefined;
