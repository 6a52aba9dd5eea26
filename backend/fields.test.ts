/*
 * Checks that parseForm reverses the client's formEncode, and that hostile field names leave other
 * objects alone.
 */
import { expect, test } from "vitest";
import { formEncode } from "../src/js/common/utils/server/formEncode";
import { parseForm } from "./fields";

test.each([
  ["plain and nested values", { name: "a&b=ü", filter: { from: "1", deep: { x: "2" } } }],
  ["lists", { ids: ["1", "2"], files: [{ id: "1", name: "x" }, { id: "2" }] }],
  ["records in records in lists", { rules: [{ when: { days: ["Mon", "Tue"] } }] }],
])("what the client encodes is read back: %s", (_what, fields) => {
  // Parsed records have no prototype; the trip through JSON makes them ordinary objects before
  // they are compared.
  expect(JSON.parse(JSON.stringify(parseForm(formEncode(fields))))).toEqual(fields);
});

test("a field's name cannot reach into other objects", () => {
  parseForm("__proto__[admin]=1&constructor[prototype][admin]=1");
  // A fresh object would show the field if Object.prototype had been changed.
  expect(({} as { admin?: string }).admin).toBeUndefined();
});
