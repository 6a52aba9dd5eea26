/**
 * Display texts by lower-case gender key; other keys yield undefined.
 */
export const GENDER_LABELS: Record<string, string> = {
  male: "Male",
  female: "Female",
  nonbinary: "Non-binary",
  other: "Other",
  notstated: "Not stated",
};
