import type { CaseListEntry } from "../cases/CaseRecord";
import type { Id } from "../people/UserRecord";

/** The counts that lead to lists of cases; the latter two are reports that wait to be released into the GP record. */
export type StatusFilter = "outstanding" | "completed" | "emisReportApproval" | "systemOneReportApproval";

/** Somebody's cases, by how far they are. */
export type CaseStatisticsRow = Partial<Record<StatusFilter, number>> & {
  /** Null for those that nobody has claimed. */
  id: Id | null;
  doctor: string;
};

/** The cases behind one of the counts. */
export type StatusCasePage = {
  items: CaseListEntry[];
  count: number;
  offset: number;
  max: number;
  filter: StatusFilter;
  doctorId: Id | null;
};
