/*
 * Selects files 1 and 2, sends one more action and compares the ids that are still selected, in
 * their order.
 */
import { expect, test } from "vitest";
import type { PatientFileRecord } from "../records/files/PatientFolderRecord";
import { persist } from "../utils/store/persistent";
import { type Plain, storeAfter } from "./fixture";

const file = (id: number) => persist<PatientFileRecord>({ id, name: `${id}.jpg` });

const SELECTED: Plain[] = [
  { type: "SelectImage", args: file(1) },
  { type: "SelectImage", args: file(2) },
];

// An update of the search that names an offset is a mere change of page and keeps the selection;
// one without it, as with the keyword "Anne", empties it. Deselecting goes by id, so file 3
// changes nothing.
test.each<[string, Plain, number[]]>([
  ["turning the page", { type: "UpdateSearchFields", args: { offset: 18 } }, [1, 2]],
  ["a new search", { type: "UpdateSearchFields", args: { keyword: "Anne" } }, []],
  ["taking one back", { type: "DeselectImage", args: file(1) }, [2]],
  ["taking back another", { type: "DeselectImage", args: file(3) }, [1, 2]],
  ["the picker", { type: "ShowImagesModal", args: { nhsNumber: "9434765919" } }, []],
])("the chosen files after %s", (_what, action, ids) => {
  const selected = storeAfter(...SELECTED, action)
    .getState()
    .getIn(["images", "selected"]);
  expect(selected.map((one) => one.get("id")).toJS()).toEqual(ids);
});
