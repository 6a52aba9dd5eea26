import type { Id } from "./UserRecord";

/** Where an address for the report comes from. */
export type SummaryDecision = "PatientPractice" | "SelectedPractice" | "ReferrerMailbox" | "ReferrerPractice";

/** Where the specialist's report goes besides the referrer. */
export type ReportDestination = {
  summaryMailbox?: string | null;
  summaryDecision?: SummaryDecision | null;
  optionalSummaryDecisions?: { decision: SummaryDecision; email: string }[];
  selectedSendToPracticeId?: Id | null;
  sendReportToPatientViaSms?: boolean;
  /** For a service that is reached by e-mail; the first address is the main one. */
  externalHospitalEmails?: string[];
};
