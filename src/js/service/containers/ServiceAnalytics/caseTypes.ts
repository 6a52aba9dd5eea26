import { type CaseType, type ConsultationType, TYPE_LABELS } from "../../../common/records/figures/ConsultationType";

export {
  CASE_TYPES,
  type CaseType,
  type ConsultationType,
  TYPE_LABELS,
  TYPES,
} from "../../../common/records/figures/ConsultationType";

/** For a type as the server writes it: "TEXT", "Email", "PatientQuestionnaire". Not every one has a label. */
export function typeLabelOf(type: string): string | undefined {
  const key = type === "PatientQuestionnaire" ? "patientQuestionnaire" : type.toLowerCase();
  return Object.hasOwn(TYPE_LABELS, key) ? TYPE_LABELS[key as ConsultationType] : undefined;
}

export const CASE_TYPES_LABELS: Record<CaseType, string> = {
  CALLALL: "Direct Call & Call Back",
  CALL: "Direct Call",
  CALLBACK: "Call Back",
  VIDEO: "Video",
  TEXT: "dEvedude",
  EMAIL: "Email to external provider",
};

type FilterTypeLabels = { assigned: string; unassigned: string; cancelled?: string };

const CALLS: FilterTypeLabels = {
  assigned: "Calls connected",
  unassigned: "Calls not connected",
  cancelled: "Calls cancelled",
};
const WRITTEN: FilterTypeLabels = { assigned: "Cases assigned", unassigned: "Cases not assigned" };

/** What a list of cases of one type can be narrowed to further. */
export const FILTER_TYPE_LABELS: Record<CaseType, FilterTypeLabels> = {
  CALLALL: CALLS,
  CALL: CALLS,
  CALLBACK: CALLS,
  VIDEO: CALLS,
  TEXT: WRITTEN,
  EMAIL: WRITTEN,
};
