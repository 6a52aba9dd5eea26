import type { Holding } from "../store/holding";

/** What a case is about, else its service. What follows a "_" in the name is for the service's own bookkeeping. */
export function pathwayName(row: Holding<{ pathway?: string; department?: string }>): string {
  const name = row.get("pathway") || row.get("department") || "";
  const end = name.indexOf("_");
  return end > 0 ? name.slice(0, end) : name;
}
