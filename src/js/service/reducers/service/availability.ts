import type { MapOf } from "immutable";
import type { AvailabilityRule } from "../../../common/records/AvailabilityRule";
import type { Reactions } from "../../../common/utils/createReducer";
import { type Persistent, persist } from "../../../common/utils/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { NamedSpecialist } from "../../actions/ServiceActions/availability";
import type { ServiceState } from ".";

export type AvailabilityState = {
  /** A specialist's hours and holidays, as they were when their dialog opened. */
  specialistRosterConfiguration: Persistent<AvailabilityRule & { specialist: NamedSpecialist }> | null;
};

export const INITIAL_AVAILABILITY_STATE: AvailabilityState = { specialistRosterConfiguration: null };

export const availabilityReactions = {
  FetchedAvailabilityRule: (state, rule) => state.set("specialistRosterConfiguration", persist(rule)),
  CancelConfigureSpecialistRoster: (state) => state.set("specialistRosterConfiguration", null),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
