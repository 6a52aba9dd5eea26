import type { PatientRecord } from "../../records/patients/PatientRecord";

const DETAILS = ["firstName", "surname", "dateOfBirth", "gender", "postalCode", "unverifiedNhsNumber"] as const;

type TypedPatient = Pick<PatientRecord, (typeof DETAILS)[number]>;

const spelt = (text: string | null | undefined): string => (text ?? "").replace(/[\s-]/g, "").toLowerCase();

/**
 * Whoever is typed in is on record already only if all of it is the same: newborn twins have their name, their day of
 * birth and their home in common. A second record does less harm than two patients in one.
 */
export const isTypedAgain = (known: TypedPatient & Pick<PatientRecord, "type">, typed: TypedPatient): boolean =>
  known.type !== "Verified" && DETAILS.every((name) => spelt(known[name]) === spelt(typed[name]));
