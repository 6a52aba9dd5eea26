/*
 * Builds the patient's display text, with a no-break space so that the bracketed number does not
 * wrap away from the name.
 */
import type { CaseRecord } from "../../records/cases/CaseRecord";

/** "Ann BELL (943-476-5919)" */
export function patientOf({ patient }: CaseRecord): string {
  const { fullName = "", nhsNumber } = patient?.patientRecord ?? patient ?? {};
  return nhsNumber ? `${fullName}\u00a0(${nhsNumber})` : fullName;
}
