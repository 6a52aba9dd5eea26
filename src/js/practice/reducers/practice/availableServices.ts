/*
 * Keeps the services that a practice has available, and a second copy for the time in which
 * somebody configures them. The two are set apart: fetching replaces the first and leaves the
 * second as it was.
 */
import type { MapOf } from "immutable";
import type { AvailableServices } from "../../../common/records/practices/AvailableServices";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { PracticeState } from ".";

export type AvailableServicesState = {
  availableServices: Persistent<AvailableServices>;
  /** As they were when somebody began to configure them; null while nobody does. */
  configuredServices: Persistent<AvailableServices> | null;
};

/**
 * Empty lists serve until the first fetch, so readers of availableServices need no check for null.
 */
export const INITIAL_AVAILABLE_SERVICES_STATE: AvailableServicesState = {
  availableServices: persist<AvailableServices>({ departments: [], exclusions: [] }),
  configuredServices: null,
};

export const availableServicesReactions = {
  FetchedAvailableServices: (state, services) => state.set("availableServices", persist(services)),
  // The copy comes from the action and not from availableServices, so the caller decides what the
  // configuring starts from.
  StartConfiguringAvailableServices: (state, services) => state.set("configuredServices", persist(services)),
  CancelConfiguringAvailableServices: (state) => state.set("configuredServices", null),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
