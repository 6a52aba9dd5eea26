/*
 * Defines the administration page's own slice of the state and the reducer that answers the
 * `VornalixAdmin` actions. Most payloads arrive as plain objects and go through `persist` before
 * they are stored. Some replace their field whole, others are patched over the former value, so
 * that what they leave out stays. The scheduled reports form a map within the slice, and their
 * handlers are wrapped by `inReports` to see that map alone.
 */
import type { MapOf } from "immutable";
import type { ConfigurationChangeLog } from "../../common/records/administration/ConfigurationChange";
import type { AuditList } from "../../common/records/cases/AuditRecord";
import type { DeletionRequestPage } from "../../common/records/cases/CaseDeletionRequest";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { DeletedCaseAnswer } from "../../common/records/cases/DeletedCase";
import type { Id } from "../../common/records/people/UserRecord";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AfterDeletion, DeletionPrompt } from "../actions/VornalixAdminActions/deletion";
import type { FoundCase } from "../actions/VornalixAdminActions/foundCase";
import { INITIAL_REPORTS, type ReportsState } from "./reports";

/** Null means everything, also what comes newly on offer. */
export type DeletedCaseFilter = Record<
  "selectedServicesIds" | "selectedOutcomeIds" | "selectedPathwayIds",
  Id[] | null
>;

/**
 * A persistent value is not changed in place, so this one can serve both as the initial filter and
 * wherever else an unrestricted one is needed.
 */
export const UNFILTERED = persist<DeletedCaseFilter>({
  selectedServicesIds: null,
  selectedOutcomeIds: null,
  selectedPathwayIds: null,
});

/** `count` is null until the server has told it. */
export type DeletedCasePage = Omit<DeletedCaseAnswer, "count"> & { count: number | null; offset: number; max: number };

export type VornalixAdminState = {
  /** Who did what in the system. */
  audits: Persistent<AuditList>;
  /** Who had which case deleted. */
  caseAudits: Persistent<AuditList>;
  deleteRequests: Persistent<DeletionRequestPage>;
  deletedConsultations: Persistent<DeletedCasePage>;
  deletedCaseFilter: Persistent<DeletedCaseFilter>;
  /** What came of the latest search, with the page of its trail. */
  foundCase: Persistent<FoundCase & { audits?: AuditList }> | null;
  /** The case whose report is open, to be deleted. */
  selectedReport: Persistent<CaseRecord> | null;
  showDeleteCasePrompt: DeletionPrompt | null;
  showDeleteCasePopup: boolean;
  /**
   * Changed by `DeleteCaseCallback` alone: closing the prompt or the popup leaves it standing.
   */
  deleteCaseCallback: AfterDeletion | null;
  /** The scheduled ones. */
  reports: MapOf<ReportsState>;
  /** Who changed what in them. */
  reportChanges: Persistent<Required<ConfigurationChangeLog>>;
};

/** Before a trail has come. */
export const NO_AUDITS = persist<AuditList>({ items: [], count: null, offset: 0, max: 10 });

/**
 * Each list begins empty at offset 0 with pages of 10. The deletion requests begin with a count of
 * 0 where the other lists have null.
 */
export const INITIAL_VORNALIX_ADMIN_STATE = mapOf<VornalixAdminState>({
  audits: NO_AUDITS,
  caseAudits: NO_AUDITS,
  deleteRequests: persist<DeletionRequestPage>({ items: [], count: 0, offset: 0, max: 10 }),
  deletedConsultations: persist<DeletedCasePage>({
    items: [],
    count: null,
    offset: 0,
    max: 10,
    filterServices: [],
    filterOutcomes: [],
    filterPathways: [],
  }),
  deletedCaseFilter: UNFILTERED,
  foundCase: null,
  selectedReport: null,
  showDeleteCasePrompt: null,
  showDeleteCasePopup: false,
  deleteCaseCallback: null,
  reports: INITIAL_REPORTS,
  reportChanges: persist<Required<ConfigurationChangeLog>>({ items: [], count: null, offset: 0, max: 10, users: [] }),
});

/** What the system's administrators look at, and the case that they are about to delete. */
export const vornalixAdmin = createReducer(INITIAL_VORNALIX_ADMIN_STATE)
  .reactOnlyTo<typeof VornalixAdminActions>("VornalixAdmin", {
    FetchedSystemManagerAudit: (state, audits) => state.set("audits", persist(audits)),
    FetchedCaseManagerAudit: (state, audits) => state.set("caseAudits", persist(audits)),
    FetchedDeletedRequest: (state, requests) => state.set("deleteRequests", persist(requests)),

    // Only the outer level becomes a plain object for the patch; the lists within stay persistent.
    // An answer with `items` and `count` but no `offset` keeps the offset of the page before.
    FetchedDeletedCase: (state, answer) =>
      state.update("deletedConsultations", (page) => patch(page, persist(answer).toObject())),
    // Changes one of the three fields and leaves the other two. Null lifts the restriction of that
    // field.
    ChangeFilterField: (state, { field, value }) =>
      state.update("deletedCaseFilter", (filter) => filter.set(field, persist(value))),

    // Replaces the former result whole, so the trail of the case found before does not end up
    // under the new one.
    FoundCase: (state, found) => state.set("foundCase", persist(found)),
    // The trail belongs to the found case. If there is none by the time it arrives, the trail is
    // dropped and the field stays null.
    FoundCaseAudit: (state, audits) =>
      state.update("foundCase", (found) => found?.set("audits", persist(audits)) ?? null),

    // Stored without `persist`, unlike the answers above, so the action has to carry a case that
    // is persistent already.
    OpenReport: (state, call) => state.set("selectedReport", call),
    CloseReport: (state) => state.set("selectedReport", null),
    ShowDeleteCasePrompt: (state, prompt) => state.set("showDeleteCasePrompt", prompt),
    CloseDeleteCasePrompt: (state) => state.set("showDeleteCasePrompt", null),
    OpenDeletePopup: (state, isOpen) => state.set("showDeleteCasePopup", isOpen),
    DeleteCaseCallback: (state, after) => state.set("deleteCaseCallback", after),

    // Patched, not replaced: a field that a log leaves out, such as `users`, keeps its former
    // value, as the state's type requires every field to be there.
    FetchedReportChangeLog: (state, log) =>
      state.update("reportChanges", (former) => patch(former, persist(log).toObject())),
    FetchedReportConfigs: inReports((reports, page) => patch(reports, persist(page).toObject())),
    UpdateReportConfigParams: inReports((reports, filter) =>
      reports.update("params", (params) => patch(params, persist(filter).toObject())),
    ),
    FetchedCcgs: inReports((reports, { ccgs }) => reports.set("ccgs", persist(ccgs))),
    FetchedReportConfigRecord: inReports((reports, { records }) =>
      records ? reports.set("records", persist(records)) : reports,
    ),
    CloseReportConfigRecordModal: inReports((reports) => reports.set("records", null)),
    FetchedReportConfigEmails: inReports((reports, { reportConfigEmails }) =>
      reportConfigEmails ? reports.set("reportConfigEmails", persist(reportConfigEmails)) : reports,
    ),
    CloseReportConfigEmailModal: inReports((reports) => reports.set("reportConfigEmails", null)),
    ChangeReportsPage: inReports((reports, { page, currentReport }) => {
      // Converted once, so that both fields start as the very same value. Later edits replace
      // `currentReport` only, and `openedReport` remains to compare them with. With null for the
      // report, both become null.
      const opened = currentReport && persist(currentReport);
      return patch(reports, { page, currentReport: opened, openedReport: opened });
    }),
    UpdateReportConfigFields: inReports((reports, fields) =>
      reports.update("currentReport", (report) => report && patch(report, persist(fields).toObject())),
    ),
  })
  .build();

/**
 * Turns a handler of the reports into one of the whole slice. When the handler gives back the same
 * map, as for an answer without `records`, the slice stays the same object too. It has to remain a
 * function declaration: the reducer above calls it while the module loads, before a constant down
 * here would have its value.
 */
function inReports<Args>(react: (reports: MapOf<ReportsState>, args: Args) => MapOf<ReportsState>) {
  return (state: MapOf<VornalixAdminState>, args: Args) => state.update("reports", (reports) => react(reports, args));
}
