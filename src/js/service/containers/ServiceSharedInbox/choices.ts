/*
 * Fixed choices for filtering and sorting the lists, each pairing the label shown with the value
 * that goes into the filter.
 */
import type { InboxListFilter } from "../../../common/records/cases/ServiceInbox";

/** The types that the lists can be narrowed to. */
export const typeList = [
  { label: "dEvedude", value: "DEVEDUDE" },
  { label: "Email to external provider", value: "EMAIL" },
  { label: "Patient questionnaire", value: "PatientQuestionnaire" },
  { label: "Call Direct", value: "CALL" },
  { label: "Video Call", value: "VIDEO" },
  { label: "e-RS", value: "ERS" },
];

/**
 * Serves both the status filter and the status column, so the two read alike. A status without an
 * entry here has no label.
 */
export const ERS_STATUS_LABELS: Record<string, string> = {
  Queued: "Pending release",
  Submitted: "Released to e-RS",
  Failed: "Failed to send",
};

/**
 * The filter offers the statuses in the order of the keys above.
 */
export const ersStatusList = Object.entries(ERS_STATUS_LABELS).map(([value, label]) => ({ value, label }));

export const sortTypes: { label: string; value: InboxListFilter["sortBy"] }[] = [
  { label: "Oldest created", value: "dateCreated" },
  { label: "Recently updated", value: "dateUpdated" },
  { label: "Latest case", value: "latestCase" },
  { label: "Urgent case", value: "urgent" },
];
