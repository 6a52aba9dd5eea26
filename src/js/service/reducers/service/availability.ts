/*
 * Holds one availability rule from the moment it is fetched until the dialog is cancelled, which
 * puts null back. The field is part of the service slice, so both reactions get the whole state
 * and change nothing else in it.
 */
import type { MapOf } from "immutable";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { OpenedRule } from "../../actions/ServiceActions/availability";
import type { ServiceState } from ".";

export type AvailabilityState = {
  /** A specialist's hours and holidays, as they were when their dialog opened. */
  specialistRosterConfiguration: Persistent<OpenedRule> | null;
};

export const INITIAL_AVAILABILITY_STATE: AvailabilityState = { specialistRosterConfiguration: null };

export const availabilityReactions = {
  // A later answer replaces the former rule as a whole; nothing is merged.
  FetchedAvailabilityRule: (state, rule) => state.set("specialistRosterConfiguration", persist(rule)),
  CancelConfigureSpecialistRoster: (state) => state.set("specialistRosterConfiguration", null),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
