import type { Choice } from "../services/choice";
import type { Case } from "./Case";
import type { Report } from "./Exchange";

/** People write their addresses now with capitals, now without. */
export const isSameAddress = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

export const reportsAt = ({ exchange }: Case, address: string): Report[] =>
  exchange.deliveries.flatMap(({ to, report }) => (report && isSameAddress(to, address) ? report : []));

/** For whoever would go by it: it may be wrong, or about somebody else. */
export const askFirst = ({ patient }: Case, choice: Choice | undefined): string =>
  `Before you act on what you were sent of it, please ask ${patient.practice.name} or ${choice?.service.name}.`;

/** Of the latest one: whoever has had an earlier one would take it for a duplicate. */
export function titleFor(consultation: Case, address: string): "New report" | "Report" {
  const latest = consultation.exchange.reports.at(-1);
  return reportsAt(consultation, address).some((report) => report !== latest) ? "New report" : "Report";
}
