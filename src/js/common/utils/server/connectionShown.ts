import type { MapOf } from "immutable";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { UIState } from "../../reducers/ui";
import type { Persistent } from "../store/persistent";

/** The channel is worth a mark while it is down, and while somebody is being called. */
export function connectionShown(
  ui: MapOf<UIState>,
  call: Persistent<CaseRecord> | null | undefined,
): boolean | undefined {
  if (!ui.get("connected")) return false;
  const isCall = call?.get("type") === "CALL" || call?.get("type") === "VIDEO";
  return isCall && call?.get("status") !== "COMPLETED" ? true : undefined;
}
