import { List, type MapOf } from "immutable";
import type { CapacityEvent, RosterEntry } from "../../../common/records/RosterEntry";
import type { ServiceUserEntry } from "../../../common/records/ServiceRecord";
import type { Reactions } from "../../../common/utils/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { RosterParams } from "../../actions/ServiceActions/roster";
import type { ServiceState } from ".";

export type RosterState = {
  rosterParams: MapOf<RosterParams>;
  /** One entry for each specialist, for the days asked for. */
  roster: List<Persistent<RosterEntry>>;
  /** Of the selected day. */
  capacityEvents: List<Persistent<CapacityEvent>>;
  /** Who is called before whom, while that is edited. */
  specialistOrdering: List<Persistent<ServiceUserEntry>> | null;
};

export const INITIAL_ROSTER_STATE: RosterState = {
  rosterParams: mapOf<RosterParams>({ selectedDate: null, start: null, end: null, roles: [] }),
  roster: List(),
  capacityEvents: List(),
  specialistOrdering: null,
};

export const rosterReactions = {
  UpdateRosterParams: (state, changed) => state.update("rosterParams", (params) => patch(params, changed ?? {})),
  FetchedRoster: (state, roster) => state.set("roster", persist(roster ?? [])),
  FetchedCapacityEvents: (state, events) => state.set("capacityEvents", persist(events ?? [])),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
