/** The patient record's own wording; the patient banner has another ("Not stated"). */
export const GENDER_LABELS: Record<string, string> = {
  male: "Male",
  female: "Female",
  nonbinary: "Non-binary",
  other: "Other",
  notstated: "Not Stated",
};
