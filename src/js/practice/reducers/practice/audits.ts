import type { MapOf } from "immutable";
import type { ConfigurationChangeLog } from "../../../common/records/administration/ConfigurationChange";
import type { AuditList } from "../../../common/records/cases/AuditRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { PracticeState } from ".";

type Audits = Persistent<AuditList>;

export type AuditsState = {
  /** What was done in the practice. */
  managerAudits: Audits;
  /** What some of its people did. */
  userAudits: Audits;
  /** What was done in the days of the figures, by the clinicians that they are about. */
  auditTrail: Audits;
  /** What was changed in its settings, and by whom it may have been. */
  changeLog: Persistent<Required<ConfigurationChangeLog>>;
};

const NONE_YET: Audits = persist<AuditList>({ items: [], count: null, offset: 0, max: 10 });

export const INITIAL_AUDITS_STATE: AuditsState = {
  managerAudits: NONE_YET,
  userAudits: NONE_YET,
  auditTrail: NONE_YET,
  changeLog: persist<Required<ConfigurationChangeLog>>({ items: [], count: null, offset: 0, max: 10, users: [] }),
};

export const auditReactions = {
  FetchedPracticeManagerAudit: (state, audits) => state.set("managerAudits", persist(audits)),
  FetchedUserManagerAudit: (state, audits) => state.set("userAudits", persist(audits)),
  FetchPracticeAuditTrail: (state, offset) => state.update("analyticsParams", (params) => params.set("offset", offset)),
  FetchedPracticeAuditTrail: (state, audits) => state.set("auditTrail", persist(audits)),
  FetchedPracticeChangeLog: (state, log) =>
    state.update("changeLog", (former) => patch(former, persist(log).toObject())),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
