import type { CaseListEntry } from "./CaseRecord";
import type { Id } from "./UserRecord";

/** How far a referred patient is. */
export type PatientFlowStatus = "Expected" | "Arrived" | "Admitted" | "Discharged" | "Transferred";

/** How many patients were referred with an outcome. */
export type OutcomeCount = { id: Id; outcome: string; icon?: Id | null; count: number };

/** The case of a referred patient, whole: its report is read from the list. */
export type OutcomeCaseEntry = CaseListEntry & {
  summary?: (CaseListEntry["summary"] & { lastStatusUpdated?: number }) | null;
};

/** Which of them are listed. Moments are milliseconds since 1970; null follows the day. */
export type OutcomeParams = {
  statuses: PatientFlowStatus[];
  /** The outcome's name. */
  activeOutcomeId: string | null;
  offset: number;
  max: number;
  startDate: number | null;
  endDate: number | null;
  outcomeType: "specialist";
};
