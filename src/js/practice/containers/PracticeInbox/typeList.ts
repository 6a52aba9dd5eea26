import type { CheckboxItem } from "./CheckboxList";

/** The types that lists of cases can be narrowed to. */
export const typeList: readonly CheckboxItem[] = [
  { label: "dEvedude", value: "TEXT" },
  { label: "Patient questionnaire", value: "PatientQuestionnaire" },
  { label: "Call Direct", value: "CALL" },
  { label: "Video Call", value: "VIDEO" },
];

/** Those of the practice's own inbox, which also holds cases sent to providers outside. */
export const inboxTypeList: readonly CheckboxItem[] = [
  { label: "dEvedude", value: "TEXT" },
  { label: "Email to external provider", value: "EMAIL" },
  { label: "Patient questionnaire", value: "PatientQuestionnaire" },
  { label: "Call Direct", value: "CALL" },
  { label: "Video Call", value: "VIDEO" },
];
