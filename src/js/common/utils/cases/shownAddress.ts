import type { PdsPatient } from "../../records/patients/PdsPatient";
import { starred } from "../texts/starred";

type AddressFields = Pick<PdsPatient, "address" | "sensitive" | "sensitiveCode">;

/** Nothing may tell where a patient lives whose record is restricted for safeguarding: "** **** ******". */
export function shownAddress(patient: AddressFields): string | undefined {
  return patient.address && isRestricted(patient) ? starred(patient.address) : patient.address;
}

/** For letters, which leave the page: not even how long the address is. */
export function withoutRestrictedAddress<Patient extends AddressFields>(patient: Patient): Patient {
  return isRestricted(patient) ? { ...patient, address: undefined } : patient;
}

/** Cases and the national register name the mark differently. */
export function isRestricted({
  sensitive,
  sensitiveCode,
}: Pick<AddressFields, "sensitive" | "sensitiveCode">): boolean {
  return sensitive === "R" || sensitiveCode === "R";
}
