import type { CaseRecord } from "../../common/records/CaseRecord";

/** The referrer waits to be called back. What has been dialled, or is asked about again, is answered as a case. */
export function isToBeDialled({ callback, clarified, status }: CaseRecord): boolean {
  return Boolean(callback && !clarified) && status !== "ASSIGNED" && status !== "COMPLETED";
}
