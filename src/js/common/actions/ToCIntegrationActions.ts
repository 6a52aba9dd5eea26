import type { AuditPage } from "../records/AuditRecord";
import type { PracticeToCIntegrationConfig, ToCSettings } from "../records/PracticeToCIntegrationConfig";
import { buildActions, SimpleAction } from "../utils/buildActions";

/** How practices get their reports over MESH, as the system's administrators set it up. */
export const ToCIntegrationActions = buildActions(
  {
    Fetched: SimpleAction<PracticeToCIntegrationConfig>(),
    UpdateConfig: SimpleAction<{ key: keyof ToCSettings; value: string }>(),
    ShowMailboxValidError: SimpleAction<unknown>(),
    CleanMailboxValidError: SimpleAction(),
    MailboxValid: SimpleAction(),
    FetchedSystemTocAuditRecord: SimpleAction<AuditPage>(),
  },
  "ToCIntegration",
);
