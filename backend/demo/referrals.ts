import type { State } from "../state/State";
import { NHS_NUMBERS } from "./register";

/** By the key with which the e-Referral Service opens the referrer's page; any other key is refused. */
export function addReferrals({ referrals, register }: State): void {
  const person = register.find(NHS_NUMBERS.unknownToPractices);
  if (!person) return;
  const { nhsNumber, firstName, surname, dateOfBirth, gender, postalCode } = person;
  const patient = {
    name: { given: firstName, family: surname },
    dateOfBirth,
    gender: gender ?? undefined,
    address: { postcode: postalCode },
  };
  // Texts, a list and a record, as forms take them over.
  const formData = JSON.stringify({
    reasonForReferral: "Recurrent migraine, two days a week.",
    clinicalInformation: {
      allergies: ["Penicillin", "Latex"],
      medication: { Sumatriptan: "50 mg when needed", Propranolol: "40 mg twice a day" },
    },
  });
  referrals.set("with-number", { patient: { ...patient, NHSNumber: nhsNumber }, formData, referralId: 1 });
  referrals.set("without-number", { patient, formData, referralId: 2 });
}
