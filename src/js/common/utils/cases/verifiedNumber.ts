import type { CaseRecord } from "../../records/cases/CaseRecord";

/** The NHS number of a case's patient. Whoever was entered by hand goes by one of the system's own, which says nothing. */
export const verifiedNumber = ({ patient }: Pick<CaseRecord, "patient">): string | undefined =>
  patient?.type === "Verified" ? patient.patientRecord?.nhsNumber : undefined;
