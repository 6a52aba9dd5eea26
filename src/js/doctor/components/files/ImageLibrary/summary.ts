import type { MapOf } from "immutable";
import type { ImagesState } from "../../../../common/reducers/images";

/** How many files were found, and of how many patients; with a selection how many of them are selected. */
export function summary(images: MapOf<ImagesState>): string {
  const count = images.getIn(["results", "count"]);
  const patients = images.getIn(["results", "patientCount"]) ?? 0;
  const selected = images.get("selected").size;

  const start = selected > 0 ? `Selected ${selected} / ` : "Found ";
  const deleted = String(images.get("hidden")) === "true" ? "deleted " : "";
  const owners = patients === 1 ? "" : ` from ${counted(patients, "patient")}`;
  return `${start}${count} ${deleted}${count > 1 ? "items" : "item"}${owners}`;
}

const counted = (count: number, noun: string): string => `${count} ${noun}${count > 1 ? "s" : ""}`;
