import type { CaseRecord, CaseStatus } from "../../common/records/cases/CaseRecord";

const OVER: CaseStatus[] = ["ASSIGNED", "COMPLETED", "TERMINATED", "HUNGUP"];

/** The referrer waits to be called back. What has been dialled, or is asked about again, is answered as a case. */
export function isToBeDialled({ callback, clarified, status }: CaseRecord): boolean {
  return Boolean(callback && !clarified) && !OVER.includes(status);
}
