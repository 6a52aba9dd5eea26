import type { MapOf } from "immutable";
import type { AuditList } from "../../common/records/AuditRecord";
import type { CaseDeletionRequest } from "../../common/records/CaseDeletionRequest";
import type { CaseRecord } from "../../common/records/CaseRecord";
import type { DeletedCaseAnswer } from "../../common/records/DeletedCase";
import type { Id } from "../../common/records/UserRecord";
import { createReducer } from "../../common/utils/createReducer";
import { mapOf, type Persistent } from "../../common/utils/persistent";

type Callback = { callback?: () => unknown; fromAdmin?: boolean };
type Selection = Persistent<Id[]> | null;

export type VornalixAdminState = {
  audits: Persistent<AuditList> | null;
  caseAudits: Persistent<AuditList> | null;
  deleteRequests: Persistent<{ items: CaseDeletionRequest[]; count: number; offset: number; max: number }> | null;
  deletedConsultations: Persistent<DeletedCaseAnswer> | null;
  /** Null means everything, also what comes newly on offer. */
  deletedCaseFilter: MapOf<Record<"selectedServicesIds" | "selectedOutcomeIds" | "selectedPathwayIds", Selection>>;
  foundCase: Persistent<{ call?: CaseRecord; audits?: AuditList; status?: number; message?: string }> | null;
  /** The case whose report is open, to be deleted. */
  selectedReport: Persistent<CaseRecord> | null;
  showDeleteCasePrompt: { call: CaseRecord; onHide?: () => void } | null;
  showDeleteCasePopup: boolean;
  /** What follows a deletion, and whether an administrator has begun it. */
  deleteCaseCallback: Callback | null;
};

export const INITIAL_VORNALIX_ADMIN_STATE = mapOf<VornalixAdminState>({
  audits: null,
  caseAudits: null,
  deleteRequests: null,
  deletedConsultations: null,
  deletedCaseFilter: mapOf<Record<"selectedServicesIds" | "selectedOutcomeIds" | "selectedPathwayIds", Selection>>({
    selectedServicesIds: null,
    selectedOutcomeIds: null,
    selectedPathwayIds: null,
  }),
  foundCase: null,
  selectedReport: null,
  showDeleteCasePrompt: null,
  showDeleteCasePopup: false,
  deleteCaseCallback: null,
});

/** What the system's administrators look at, and the case that they are about to delete. */
export const vornalixAdmin = createReducer(INITIAL_VORNALIX_ADMIN_STATE).build();
