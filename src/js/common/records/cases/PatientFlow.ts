import type { Id } from "../people/UserRecord";
import type { CaseListEntry } from "./CaseRecord";

/** How far a referred patient is. */
export const PATIENT_FLOW_STATUSES = ["Expected", "Arrived", "Admitted", "Discharged", "Transferred"] as const;

export type PatientFlowStatus = (typeof PATIENT_FLOW_STATUSES)[number];

/** How many patients were referred with an outcome. */
export type OutcomeCount = { id: Id; outcome: string; icon?: Id | null; count: number };

/** The case of a referred patient, whole: its report is read from the list. */
export type OutcomeCaseEntry = CaseListEntry & {
  summary?: (CaseListEntry["summary"] & { lastStatusUpdated?: number }) | null;
};

/** Which of them are listed. */
export type OutcomeParams = {
  statuses: PatientFlowStatus[];
  /** The outcome's name; null until it is known which there are. */
  activeOutcomeId: string | null;
  offset: number;
  max: number;
  /** "DD/MM/YYYY"; null as long as nobody has chosen them. */
  startDate: string | null;
  endDate: string | null;
  outcomeType: "specialist";
};
