/*
 * Tells from the list of uploads whether one is still below 100 percent.
 */
import type { List, MapOf } from "immutable";
import type { UploadProgress } from "../../common/reducers/ui";

/** An upload is under way. */
export function hasProgress(progressList?: List<MapOf<UploadProgress>> | null): boolean {
  // A percentage that isn't a number parses to NaN, which is not below 100, so it counts as
  // finished; so does a missing list.
  return progressList?.some((upload) => Number.parseInt(upload.get("percentage"), 10) < 100) ?? false;
}
