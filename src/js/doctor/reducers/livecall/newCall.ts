import { List } from "immutable";
import type { NewCall } from "../../../common/records/cases/NewCall";
import { isSameNhsNumber } from "../../../common/utils/cases/isSameNhsNumber";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { LiveCallActions } from "../../actions/LiveCallActions";
import type { CreatedCase } from "../../actions/LiveCallActions/creation";
import { INITIAL_ASSISTANT_SEARCH_STATE, type LiveCallSlice } from "./LiveCallState";

/** What one group of the set's actions does to the slice. */
export type LiveCallReactions = Reactions<LiveCallSlice, typeof LiveCallActions>;

/** Lays these fields over the case being built. */
export function build(state: LiveCallSlice, fields: Partial<NewCall>): LiveCallSlice {
  return state.update("newCall", (newCall) => patch(newCall, persist(fields).toObject()));
}

/**
 * What may outlive a patient: where the wizard is, what it offers and the dialogs that tell nothing of anybody. All else
 * was gathered for one patient's case.
 */
const OUTLIVING = [
  "step",
  "mode",
  "specialities",
  "hospitals",
  "selectHospital",
  "providerName",
  "showSelector",
  "showNhsNumberConfirmationModal",
  "showPatientSearchModal",
  "showPatientConsent",
  "patientConsentViewMode",
  "showAssistantRecheckModal",
] as const satisfies (keyof NewCall)[];

export const WITHOUT_GP_SYSTEM = { emisInitiatedCase: false, systemOneInitiatedCase: false } as const;

export function forgetPatient(state: LiveCallSlice, except: (keyof NewCall)[] = []): LiveCallSlice {
  const kept = new Set<string>([...OUTLIVING, ...except]);
  return state
    .set("stagedFiles", List())
    .set("assistantSearching", INITIAL_ASSISTANT_SEARCH_STATE)
    .update("newCall", (newCall) => newCall.deleteAll([...newCall.keys()].filter((key) => !kept.has(key))));
}

/** A draft that was opened again may name its patient in the record alone. */
export const numberOf = (newCall: Persistent<NewCall>): string | undefined =>
  newCall.get("nhsNumber") || newCall.getIn(["patient", "nhsNumber"]);

/** Whom a case is about that the server has created. */
export const numberIn = ({ call, newCall }: CreatedCase): string | undefined =>
  newCall?.nhsNumber || newCall?.patient?.nhsNumber || call.patient?.nhsNumber;

/** From now on the case being built is about this patient, who may have no number yet. */
export function takePatient(state: LiveCallSlice, nhsNumber: string | null, except?: (keyof NewCall)[]): LiveCallSlice {
  const former = numberOf(state.get("newCall"));
  const replacesAnother = former && !isSameNhsNumber(former, nhsNumber);
  const taken = replacesAnother ? forgetPatient(state, except) : state;
  // Whom it named may have left the wizard long before.
  const isStartedFor = isSameNhsNumber(state.get("startedFor"), nhsNumber);
  return build(isStartedFor ? taken : patch(taken, WITHOUT_GP_SYSTEM), { nhsNumber });
}
