/** A key as a person would write it: "REFERRING_CLINICIAN" and "ReferringClinician" read "Referring clinician". */
export function humanise(key: string): string {
  const text = key
    .replace(/([a-z\d])([A-Z])/g, "$1_$2")
    .replace(/[-\s]+/g, "_")
    .toLowerCase()
    .replace(/_id$/, "")
    .replaceAll("_", " ")
    .trim();
  return text.charAt(0).toUpperCase() + text.slice(1);
}
