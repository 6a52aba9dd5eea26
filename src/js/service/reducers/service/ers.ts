/*
 * Keeps two answers about the e-Referral Service side by side in the map `ers`. Each is null until
 * its own action has come, and a new answer replaces the old one whole.
 */
import type { MapOf } from "immutable";
import type { ErsReferenceData } from "../../../common/records/cases/ErsReferenceData";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { ServiceState } from ".";

type Reference = Persistent<ErsReferenceData> | null;

export type ErsState = {
  /** What the e-Referral Service calls its specialties and its clinic types, once somebody has asked it. */
  ers: MapOf<{ referenceData: Reference; clinicTypesData: Reference }>;
};

export const INITIAL_ERS_STATE: ErsState = {
  ers: mapOf({ referenceData: null as Reference, clinicTypesData: null as Reference }),
};

export const ersReactions = {
  // Patches inside `ers` rather than setting it anew, so the two answers can come in either order
  // without wiping each other out.
  FetchedErsReferenceData: (state, answer) =>
    state.update("ers", (ers) => patch(ers, { referenceData: persist(answer) })),
  FetchedErsClinicTypeData: (state, answer) =>
    state.update("ers", (ers) => patch(ers, { clinicTypesData: persist(answer) })),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
