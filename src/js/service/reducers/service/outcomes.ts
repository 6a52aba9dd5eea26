/*
 * Keeps the filter, the counts and one page of patients for the outcomes view in the service
 * state. The two fetch reactions write what was loaded together with the parameter it belongs to,
 * so the list and its filter change in a single step.
 */
import { List, type MapOf } from "immutable";
import {
  type OutcomeCaseEntry,
  type OutcomeCount,
  type OutcomeParams,
  PATIENT_FLOW_STATUSES,
} from "../../../common/records/cases/PatientFlow";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { ServiceState } from ".";

export type OutcomesState = {
  outcomeParams: MapOf<OutcomeParams>;
  outcomes: List<Persistent<OutcomeCount>>;
  /** A page of the patients with the active one, or with the former one until they have come. */
  outcomeCases: List<Persistent<OutcomeCaseEntry>>;
};

export const INITIAL_OUTCOMES_STATE: OutcomesState = {
  outcomeParams: mapOf<OutcomeParams>({
    statuses: [...PATIENT_FLOW_STATUSES],
    activeOutcomeId: null,
    offset: 0,
    max: 10,
    startDate: null,
    endDate: null,
    outcomeType: "specialist",
  }),
  outcomes: List(),
  outcomeCases: List(),
};

export const outcomeReactions = {
  UpdateOutcomeParams: (state, changed) => state.update("outcomeParams", (params) => patch(params, changed)),
  // The active outcome comes with the counts and goes into the params here, while outcomeCases is
  // left alone until FetchedOutcomeCases replaces it.
  FetchedOutcomes: (state, { outcomes, activeOutcomeId }) =>
    patch(state, {
      outcomes: persist(outcomes),
      outcomeParams: patch(state.get("outcomeParams"), { activeOutcomeId }),
    }),
  // The offset is stored with the page it was loaded for, so the position shown moves only once
  // its rows are there.
  FetchedOutcomeCases: (state, { cases, offset }) =>
    patch(state, {
      outcomeCases: persist(cases),
      outcomeParams: patch(state.get("outcomeParams"), { offset }),
    }),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
