import type { Id } from "../people/UserRecord";
import type { ServiceTarget } from "../services/ServiceTarget";
import type { CasePerson, ReportOutcome } from "./CaseRecord";

/** Where a specialist passes a case on to. */
export type Reassignment = {
  /** The case's. */
  id?: Id;
  departmentId?: Id | null;
  pathwayId?: Id | null;
  triageHubId?: Id | null;
  specialistId?: Id | null;
  department?: ServiceTarget | null;
  specialist?: CasePerson | null;
  /** The outcome that asks for it. */
  outcome?: ReportOutcome | null;
  /** It goes to a service that sees the cases of others first. */
  isIntermediateCase?: boolean;
};
