import { List, type MapOf } from "immutable";
import type { AuditList, AuditRecord } from "../../../common/records/AuditRecord";
import type { Reactions } from "../../../common/utils/createReducer";
import { mapOf, type Persistent, persist } from "../../../common/utils/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { ServiceState } from ".";

type Audits = Persistent<AuditList>;

export type AuditsState = {
  /** What was done with the service's referrals. */
  audits: Audits;
  /** What was done with the cases of its inbox. */
  caseLogsParams: MapOf<{ audits: Audits }>;
};

const NONE_YET: Audits = mapOf({ items: List<Persistent<AuditRecord>>(), count: null, offset: 0, max: 10 });

export const INITIAL_AUDITS_STATE: AuditsState = { audits: NONE_YET, caseLogsParams: mapOf({ audits: NONE_YET }) };

export const auditReactions = {
  FetchedServiceAuditTrail: (state, audits) => state.set("audits", persist(audits)),
  FetchedServiceCasesAuditTrail: (state, audits) =>
    state.update("caseLogsParams", (params) => params.set("audits", persist(audits))),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
