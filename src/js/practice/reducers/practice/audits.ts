import type { MapOf } from "immutable";
import type { ConfigurationChangeLog } from "../../../common/records/administration/ConfigurationChange";
import type { AuditList } from "../../../common/records/cases/AuditRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { PracticeState } from ".";

export type AuditsState = {
  /** What was done in the practice. */
  managerAudits: Persistent<AuditList>;
  /** What was changed in its settings, and by whom it may have been. */
  changeLog: Persistent<Required<ConfigurationChangeLog>>;
};

export const INITIAL_AUDITS_STATE: AuditsState = {
  managerAudits: persist<AuditList>({ items: [], count: null, offset: 0, max: 10 }),
  changeLog: persist<Required<ConfigurationChangeLog>>({ items: [], count: null, offset: 0, max: 10, users: [] }),
};

export const auditReactions = {
  FetchedPracticeManagerAudit: (state, audits) => state.set("managerAudits", persist(audits)),
  FetchedPracticeChangeLog: (state, log) =>
    state.update("changeLog", (former) => patch(former, persist(log).toObject())),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
