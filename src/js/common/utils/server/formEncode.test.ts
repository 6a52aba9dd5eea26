/*
 * Runs a table of field records through `formEncode` and compares each result with the form text
 * expected for it.
 */
import { expect, test } from "vitest";
import { formEncode } from "./formEncode";

test.each([
  ["a list", { ids: [1, 2] }, "ids[]=1&ids[]=2"],
  ["nested values", { filter: { from: "a b", deep: { x: 1 } } }, "filter[from]=a+b&filter[deep][x]=1"],
  ["records in a list", { files: [{ id: 1, name: "x" }, { id: 2 }] }, "files[0][id]=1&files[0][name]=x&files[1][id]=2"],
  ["unset values", { keyword: null, offset: undefined }, "keyword=&offset="],
  ["flags and zero", { training: false, offset: 0 }, "training=false&offset=0"],
  ["an empty list", { ids: [], max: 10 }, "max=10"],
  ["what would end a field", { text: "a&b=c" }, "text=a%26b%3Dc"],
])("%s", (_what, fields, encoded) => {
  // Only the brackets are decoded again, to keep the table readable; `%26` and `%3D` stay visible
  // as they are sent.
  expect(formEncode(fields).replaceAll("%5B", "[").replaceAll("%5D", "]")).toBe(encoded);
});
