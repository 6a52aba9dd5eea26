import type { Id } from "../people/UserRecord";

/** Where an address for the report comes from. */
export type SummaryDecision = "PatientPractice" | "SelectedPractice" | "ReferrerMailbox" | "ReferrerPractice";

export type ReportAddress = { decision: SummaryDecision; email: string };

/** Where the specialist's report goes besides the referrer. */
export type ReportDestination = {
  summaryMailbox?: string | null;
  summaryDecision?: SummaryDecision | null;
  optionalSummaryDecisions?: ReportAddress[];
  selectedSendToPracticeId?: Id | null;
  sendReportToPatientViaSms?: boolean;
  /** For a service that is reached by e-mail; the first address is the main one. */
  externalHospitalEmails?: string[] | null;
};

/** How a practice wants the reports on its patients delivered. */
export type ReportDelivery = {
  /** Which practices get them; without it none does. "PromptMailbox" leaves it to the referrer. */
  reportDeliverySetting?: "ThisPractice" | "PatientAndThisPractice" | "PatientPractice" | "PromptMailbox";
  /** The practice's own secure inbox. */
  reportEmailAddress?: string;
  /** Referrers are offered to send them to the patient by text message. */
  ifShowPatientsSMS?: boolean;
  /** They always go to the patient, too. */
  defaultCheckedPatientsSMS?: boolean;
};

/** A practice as a search by name finds it. */
export type FoundPractice = { id: Id; name: string; address?: string; mailbox?: string };
