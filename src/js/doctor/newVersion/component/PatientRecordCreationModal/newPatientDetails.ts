import type { NewPatientDetails } from "../../../../common/records/patients/NewPatientDetails";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import { isoDateOfBirth } from "../../../../common/utils/cases/patientDates";
import { toIsoDate } from "../../../../common/utils/times/dates";

/** What the national register knows of a patient; what it does not know is sent empty. */
export function detailsFromRegister(patient: PdsPatient): NewPatientDetails {
  return {
    firstName: patient.firstName,
    surname: patient.surname,
    gender: patient.gender,
    birthday: isoDateOfBirth(patient.birthday || patient.dateOfBirth),
    postalCode: patient.postalCode,
    nhsNumber: patient.nhsNumber,
    ...addressOf(patient),
    registeredPracticeOdsCode: patient.registeredPracticeOdsCode,
    phoneNumber: patient.phoneNumber,
    email: patient.email,
    addressLinesStr: patient.addressLinesStr,
    dateOfDeath: patient.dateOfDeath,
    interpreterRequired: patient.interpreterRequired,
    interpreterLanguage: patient.interpreterLanguage,
  };
}

/** Sent only when there is something in them. */
const OPTIONAL = [
  "registeredPracticeOdsCode",
  "unverifiedNhsNumber",
  "gpCode",
  "gpName",
  "gpOrganisationAddress",
] as const;

/** What the referrer typed, with the birth date as DD/MM/YYYY. Nobody types an address. */
export function detailsFromForm(form: FormData, birthday: string, nhsNumber?: string | null): NewPatientDetails {
  const textOf = (name: string): string => String(form.get(name) ?? "");
  const given = OPTIONAL.filter(textOf).map((name) => [name, textOf(name)]);
  return {
    firstName: textOf("firstName"),
    surname: textOf("surname"),
    gender: textOf("gender"),
    birthday: toIsoDate(birthday),
    postalCode: textOf("postalCode"),
    nhsNumber: nhsNumber ?? "",
    ...addressOf({}),
    ...Object.fromEntries(given),
  };
}

export function addressOf({ streetNumber, street, city, country, address, lat, lng, placeId }: PdsPatient) {
  return { streetNumber, street, city, country, address, lat, lng, placeId };
}
