export const GENDER_LABELS: Record<string, string> = {
  male: "Male",
  female: "Female",
  nonbinary: "Non-binary",
  other: "Other",
  notstated: "Not stated",
};

/** In a patient's own record; its wording differs. */
export const RECORD_GENDER_LABELS: Record<string, string> = { ...GENDER_LABELS, notstated: "Not Stated" };
