/*
 * Lets a service's roster settings be edited on a copy, apart from the service itself. Opening the
 * editor picks the relevant fields from the service and stores them twice, as the draft and as the
 * state to compare it with. Updates touch only the draft, and cancelling discards it.
 */
import { List, type MapOf } from "immutable";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { RosterSettings } from "../../actions/ServiceActions/rosterSettings";
import type { ServiceState } from ".";

export type RosterSettingsState = {
  /** While they are edited. */
  rosterSettings: Persistent<RosterSettings> | null;
  /** As they were when that began. */
  storedRosterSettings: Persistent<RosterSettings> | null;
};

export const INITIAL_ROSTER_SETTINGS_STATE: RosterSettingsState = { rosterSettings: null, storedRosterSettings: null };

/**
 * The service's own id becomes departmentId. The two role lists fall back to empty ones, so that
 * users of the draft can go through them without asking whether they exist.
 */
export const rosterSettingsOf = (service: Persistent<ServiceRecord>): Persistent<RosterSettings> =>
  mapOf({
    hospitalId: service.get("hospitalId"),
    departmentId: service.get("id"),
    workingDays: service.get("workingDays"),
    workingHours: service.get("workingHours"),
    dayWorkingHours: service.get("dayWorkingHours"),
    workingHourFromMins: service.get("workingHourFromMins"),
    workingHourToMins: service.get("workingHourToMins"),
    nonWorkingDays: service.get("nonWorkingDays"),
    roleWorkingHours: service.get("roleWorkingHours") ?? List(),
    rosterNotificationType: service.get("rosterNotificationType"),
    rosterRoleNotifiers: service.get("rosterRoleNotifiers") ?? List(),
  });

export const rosterSettingsReactions = {
  // Both fields get the very same map, so they are identical until the first edit, and that edit
  // makes a new draft without altering the stored one.
  ConfigureRoster(state, service) {
    const settings = rosterSettingsOf(persist(service));
    return patch(state, { rosterSettings: settings, storedRosterSettings: settings });
  },
  // Nested values are made immutable before they are patched in, like those taken from the
  // service. An update that comes after cancelling finds null and leaves it.
  UpdateRosterSettingsFields: (state, changed) =>
    state.update("rosterSettings", (settings) => settings && patch(settings, persist(changed).toObject())),
  CancelConfigureRoster: (state) => state.set("rosterSettings", null),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
