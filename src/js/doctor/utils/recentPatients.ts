import type { MapOf } from "immutable";
import type { Holding } from "../../common/utils/store/holding";
import type { Persistent } from "../../common/utils/store/persistent";
import type { LiveCallState, RecentPatients } from "../reducers/livecall/LiveCallState";

/** Any application's store; a referrer's also keeps the patients who were looked up last. */
export type HoldsRecentPatients = { livecall: unknown };

export function recentPatientsOf(store: Holding<HoldsRecentPatients>): Persistent<RecentPatients> | undefined {
  return (store.get("livecall") as MapOf<Partial<LiveCallState>>).get("recentlyPatients");
}
