/*
 * Holds the report delivery settings of a practice or a group, the outcome of the mailbox check
 * and a page of audit records. A fetch replaces both copies of the settings, and edits then go to
 * one of them only. The check's outcome and the audits arrive through actions of their own, and a
 * fetch of settings leaves them alone.
 */
import type { ToCIntegrationActions } from "../actions/ToCIntegrationActions";
import type { AuditList } from "../records/cases/AuditRecord";
import type { Id } from "../records/people/UserRecord";
import type { ToCSettings } from "../records/practices/PracticeToCIntegrationConfig";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";

export type ToCIntegrationState = {
  /** Whose settings are shown: a practice's come with its group. */
  ccgId: Id | null;
  practiceId: Id | null;
  config: Persistent<ToCSettings> | null;
  /** As the server has them. */
  originalConfig: Persistent<ToCSettings> | null;
  version: number | null;
  saveSuccessInfo: null;
  /** The mailbox was looked for in vain. */
  showMailboxValidError: boolean;
  mailboxValid: boolean;
  /** When the settings came. */
  timestamp: number | null;
  audits: Persistent<AuditList>;
};

export const INITIAL_TOC_INTEGRATION_CONFIG_STATE = mapOf<ToCIntegrationState>({
  ccgId: null,
  practiceId: null,
  config: null,
  originalConfig: null,
  version: null,
  saveSuccessInfo: null,
  showMailboxValidError: false,
  mailboxValid: false,
  timestamp: null,
  audits: persist<AuditList>({ items: [], count: null, offset: 0, max: 10 }),
});

/** Of an organisation that has none yet. */
const toCIntegrationConfig: ToCSettings = {
  available: false,
  meshMailboxId: "",
  workflowId: "",
  attachmentType: "",
  notifyEmail: "",
  mailboxConfirm: false,
};

/** How a practice, or the practices of a group, get reports over MESH. */
export const ToCIntegrationConfig = createReducer(INITIAL_TOC_INTEGRATION_CONFIG_STATE)
  .reactOnlyTo<typeof ToCIntegrationActions>("ToCIntegration", {
    // Without a practiceId the settings are the group's own, and null takes the place of a former
    // practice's id. The clock is read in here, so the same action handled twice gives states with
    // different timestamps.
    Fetched(state, { ccgId, practiceId, config, version }) {
      const settings = persist(config ?? toCIntegrationConfig);
      return patch(state, {
        timestamp: Date.now(),
        ccgId,
        practiceId: practiceId ?? null,
        config: settings,
        originalConfig: settings,
        version: version ?? null,
        saveSuccessInfo: null,
      });
    },
    UpdateConfig(state, { key, value }) {
      // Null until the first Fetched; an edit before that returns the same state. Any edit,
      // whichever key it has, also takes back the message that the mailbox wasn't found.
      const config = state.get("config");
      return config ? patch(state, { config: config.set(key, value), showMailboxValidError: false }) : state;
    },

    // This and the next two set both flags together, so that they are never true at once: not
    // found, not checked, or found.
    ShowMailboxValidError: (state) => patch(state, { showMailboxValidError: true, mailboxValid: false }),
    CleanMailboxValidError: (state) => patch(state, { showMailboxValidError: false, mailboxValid: false }),
    MailboxValid: (state) => patch(state, { showMailboxValidError: false, mailboxValid: true }),

    // The page is replaced as a whole, with its count and offset; nothing is added to the former
    // one.
    FetchedSystemTocAuditRecord: (state, audits) => state.set("audits", persist(audits)),
  })
  .build();
