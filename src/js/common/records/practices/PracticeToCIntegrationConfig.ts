import type { Id } from "../people/UserRecord";

/** How a practice gets its reports over the health service's message exchange (MESH). */
export type ToCSettings = {
  /** Present once they are stored. */
  id?: Id;
  available: boolean;
  /** The mailbox's owner has confirmed it. The server alone decides. */
  mailboxConfirm?: boolean;
  pause?: boolean;
  meshMailboxId: string;
  workflowId: string;
  attachmentType: string;
  /** Who gets status reports. */
  notifyEmail: string;
};

/** A practice's settings or, without a practice, those of its commissioning group: their switch `available`. */
export type PracticeToCIntegrationConfig = {
  ccgId: Id;
  practiceId?: Id;
  /** Absent until there are settings. */
  config?: ToCSettings;
  /** A practice's: another one after each change. */
  version?: number;
};
