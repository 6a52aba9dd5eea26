/*
 * Keeps the roster for a range of days, the capacity events and, while it is edited, the order in
 * which specialists are called. Fetched rosters are compared with the ones held, so that unchanged
 * entries can keep their identity. Changes to a schedule or to who is first on call are written
 * straight into the loaded data, the latter into the roles of the selected service. The ordering
 * is a separate draft, worked out from service, roster and selected date when editing begins and
 * dropped on cancel.
 */
import { List, type MapOf } from "immutable";
import type { Id } from "../../../common/records/people/UserRecord";
import type { CapacityEvent, RosterBar, RosterEntry } from "../../../common/records/services/RosterEntry";
import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { RosterParams } from "../../actions/ServiceActions/roster";
import { inCallOrder } from "../../utils/inCallOrder";
import type { ServiceState } from ".";

type Entry = Persistent<RosterEntry>;
type Bar = Persistent<RosterBar>;
type Roster = List<Entry>;

export type RosterState = {
  rosterParams: MapOf<RosterParams>;
  /** One entry for each specialist, for the days asked for. */
  roster: Roster;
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
  UpdateRosterParams: (state, changed) => state.update("rosterParams", (params) => patch(params, changed)),
  // A missing answer counts as an empty roster, which removes the former entries.
  FetchedRoster: (state, entries) => state.update("roster", (roster) => keepEntries(roster, persist(entries ?? []))),
  FetchedCapacityEvents: (state, events) => state.set("capacityEvents", persist(events ?? [])),

  // The bar is found by specialist, then day, then id, and the other entries are returned as the
  // same objects. A startTime of 540 and an endTime of 600 become fromMins 540 and toMins 600. A
  // day without bars gives undefined, which the optional call passes through.
  UpdateSchedule(state, { id, startTime, endTime, specialistId, day }) {
    const move = (bar: Bar): Bar => (bar.get("id") === id ? patch(bar, { fromMins: startTime, toMins: endTime }) : bar);
    const moveOn = (entry: Entry): Entry =>
      entry.update("rosters", (days) => days.update(day, (bars) => bars?.map(move)));
    return state.update("roster", (roster) =>
      roster.map((entry) => (idOf(entry) === specialistId ? moveOn(entry) : entry)),
    );
  },
  /** One for another day is no present one. */
  UpdateServiceFirstOnCall: (state, { roleId, userId, day }) =>
    state.update("selected", (service) => {
      // When a day is given, each role is returned as it was. Without a service or its roles, the
      // service is put back untouched.
      const roles = service
        ?.get("roles")
        ?.map((role) => (role.get("id") === roleId && !day ? role.set("firstOnCallUserId", userId) : role));
      return service && roles ? patch(service, { roles }) : service;
    }),

  ConfigureSpecialistOrdering: (state) =>
    state.set(
      "specialistOrdering",
      inCallOrder(state.get("selected"), state.get("roster"), state.get("rosterParams").get("selectedDate")),
    ),
  /** Both change places. */
  UpdateSpecialistOrdering: (state, { specialistId, newPosition }) =>
    state.update("specialistOrdering", (order) => {
      // An order that is null and a specialist who is not in it both give -1.
      const position = order?.findIndex((specialist) => specialist.get("id") === specialistId) ?? -1;
      // Negative positions have to stop here, since List.get(-1) would read the last specialist
      // and swap the wrong one.
      if (!order || Math.min(position, newPosition) < 0) return order;
      // Both are read before either is written, or the first would be lost. In A, B, C, moving A
      // to position 2 gives C, B, A. A position past the end finds nobody, and the order stays.
      const [one, other] = [order.get(position), order.get(newPosition)];
      return one && other ? order.set(position, other).set(newPosition, one) : order;
    }),
  CancelConfigureSpecialistOrdering: (state) => state.set("specialistOrdering", null),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;

const idOf = (entry: Entry): Id => entry.get("specialist").get("id");

/** Only the rows of those whose times have changed are drawn again. */
function keepEntries(former: Roster, roster: Roster): Roster {
  // Entries are matched by specialist and not by position, so a changed order does not make them
  // all look new. The result follows the new roster: whoever is missing from it is gone, and a
  // newcomer is compared with undefined.
  const known = new Map(former.map((entry) => [idOf(entry), entry]));
  return roster.map((entry) => keepUnchanged(known.get(idOf(entry)), entry));
}
