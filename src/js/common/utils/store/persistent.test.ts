import { List, type MapOf } from "immutable";
import { expect, test } from "vitest";
import { mapOf, patch, persist } from "./persistent";

type Person = { name: string; age?: number };
type Ward = { id: number; lead?: Person | null; beds: Person[] };

const ward = persist<Ward>({ id: 1, lead: null, beds: [{ name: "Ada" }] });

test("a key path has the type of what it leads to, or nothing on the way there", () => {
  const name: string | undefined = ward.getIn(["beds", 0, "name"]);
  const lead: string | undefined = ward.getIn(["lead", "name"]);
  const id: number = ward.getIn(["id"]);
  expect([name, lead, id]).toEqual(["Ada", undefined, 1]);
});

// The compiler checks these: each line below its mark has to be refused.
test("the compiler refuses wrong keys and values", () => {
  // @ts-expect-error no such key
  expect(ward.getIn(["beds", 0, "nam"])).toBeUndefined();
  // @ts-expect-error a list has numbers for keys
  expect(ward.getIn(["beds", "first"])).toBeUndefined();
  // @ts-expect-error it may be missing
  const name: string = ward.getIn(["lead", "name"]);
  // @ts-expect-error no such field
  const patched = patch(ward, { idd: 2 });
  // @ts-expect-error a field of another type
  const other: MapOf<{ id: string }> = mapOf({ id: 2 });
  // @ts-expect-error a list is no map
  const list: typeof ward = List();
  expect([name, patched.get("id"), other.get("id"), list.size]).toEqual([undefined, 1, 2, 0]);
});
