import { List, type MapOf } from "immutable";
import type { ConfigurationChangeLog } from "../../../common/records/administration/ConfigurationChange";
import type { AuditList, AuditRecord } from "../../../common/records/cases/AuditRecord";
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import { selectionOf } from "../../../common/utils/store/ticks";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { ServiceState } from ".";

type Audits = Persistent<AuditList>;

export type AuditsState = {
  /** What was done with the service's referrals. */
  audits: Audits;
  /** What was done with the cases of its inbox. */
  caseLogsParams: MapOf<{ audits: Audits }>;
  /** What its people did, and those of them who are chosen: null for all. */
  auditLogsParams: MapOf<PeoplesAudits>;
  /** What was changed in the settings of the service, or of a part of it, and by whom it may have been. */
  changeLog: ChangeLog;
};

type ChangeLog = Persistent<Required<ConfigurationChangeLog>>;
type PeoplesAudits = { audits: Audits; users: List<Persistent<UserEntry>>; selectedDoctors: Id[] | null };

const NONE_YET: Audits = mapOf({ items: List<Persistent<AuditRecord>>(), count: null, offset: 0, max: 10 });

export const INITIAL_AUDITS_STATE: AuditsState = {
  audits: NONE_YET,
  caseLogsParams: mapOf({ audits: NONE_YET }),
  auditLogsParams: mapOf<PeoplesAudits>({ audits: NONE_YET, users: List(), selectedDoctors: null }),
  changeLog: persist<Required<ConfigurationChangeLog>>({ items: [], count: null, offset: 0, max: 10, users: [] }),
};

export const auditReactions = {
  FetchedServiceAuditTrail: (state, audits) => state.set("audits", persist(audits)),
  FetchedServiceCasesAuditTrail: (state, audits) =>
    state.update("caseLogsParams", (params) => params.set("audits", persist(audits))),
  FetchedServiceAdminAuditTrail: (state, { users, ...audits }) =>
    state.update("auditLogsParams", (params) =>
      patch(params, { audits: persist(audits), ...(users && { users: persist(users) }) }),
    ),
  /** Whoever chooses nobody sees everybody. */
  UpdateSelectUsers: (state, ids) =>
    state.update("auditLogsParams", (params) => {
      const users = params.get("users").map((user) => user.get("id"));
      return params.set("selectedDoctors", ids.length > 0 ? selectionOf(users.toArray(), ids) : null);
    }),
  FetchedServiceChangeLog: (state, log) =>
    state.update("changeLog", (former) => patch(former, persist(log).toObject())),
  /** Another one's changes. */
  SelectConfigurationLogsEntity: (state, selectedKey) =>
    patch(state, {
      configurationLogs: patch(state.get("configurationLogs"), { selectedKey }),
      changeLog: INITIAL_AUDITS_STATE.changeLog,
    }),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
