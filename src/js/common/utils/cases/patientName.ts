type Name = string | null | undefined;

/** As lists and banners name a patient: "Ann BELL". */
export function patientName(firstName: Name, surname: Name): string {
  return [firstName, surname?.toUpperCase()].filter(Boolean).join(" ");
}
