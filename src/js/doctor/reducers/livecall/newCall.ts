import { List } from "immutable";
import type { NewCall } from "../../../common/records/NewCall";
import type { Reactions } from "../../../common/utils/createReducer";
import { isSameNhsNumber } from "../../../common/utils/isSameNhsNumber";
import { type Persistent, patch, persist } from "../../../common/utils/persistent";
import type { LiveCallActions } from "../../actions/LiveCallActions";
import type { LiveCallSlice } from "./LiveCallState";

/** What one group of the set's actions does to the slice. */
export type LiveCallReactions = Reactions<LiveCallSlice, typeof LiveCallActions>;

/** Lays these fields over the case being built. */
export function build(state: LiveCallSlice, fields: Partial<NewCall>): LiveCallSlice {
  return state.update("newCall", (newCall) => patch(newCall, persist(fields).toObject()));
}

/** What was gathered for one patient's case and must not get into another's. */
const GATHERED = [
  "patient",
  "acceptedPatientConsent",
  "pendingCall",
  "id",
  "folder",
  "folders",
  "showFolderSelector",
  "folderShared",
  "showLightbox",
  "previousConsultations",
  "sharedCaseIds",
  "transcriptions",
  "replyCall",
  "thirdFormData",
  "referralId",
] as const satisfies (keyof NewCall)[];

type Gathered = (typeof GATHERED)[number];

export function forgetPatient(state: LiveCallSlice, except: Gathered[] = []): LiveCallSlice {
  const dropped = GATHERED.filter((key) => !except.includes(key));
  return state.set("stagedFiles", List()).update("newCall", (newCall) => newCall.deleteAll(dropped));
}

/** A draft that was opened again may name its patient in the record alone. */
export const numberOf = (newCall: Persistent<NewCall>): string | undefined =>
  newCall.get("nhsNumber") || newCall.getIn(["patient", "nhsNumber"]);

/** From now on the case being built is about this patient. */
export function takePatient(state: LiveCallSlice, nhsNumber: string, except?: Gathered[]): LiveCallSlice {
  const former = numberOf(state.get("newCall"));
  const replacesAnother = former && !isSameNhsNumber(former, nhsNumber);
  return build(replacesAnother ? forgetPatient(state, except) : state, { nhsNumber });
}
