import type { PdsAnswer, PdsPatient } from "../../../src/js/common/records/patients/PdsPatient";
import { isTypedAgain } from "../../../src/js/common/utils/cases/isTypedAgain";
import { cleanNumber, mobilePhoneValid } from "../../../src/js/common/utils/texts/phoneNumbers";
import type { Organisation } from "../people/organisations";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { isBornOn, type RegisteredPerson } from "./nationalRegister";
import { HOME, type Patient, type PatientDetails } from "./patients";

/** Looks a number up nationally; what the practice had on record otherwise is told as a change. */
export function lookUpPatient(state: State, practice: Organisation | undefined, asked: string, dob: string): PdsAnswer {
  const nhsNumber = bareNumber(asked);
  const entry = state.register.find(nhsNumber);
  const record = practice && state.patients.withNumber(practice, nhsNumber);
  // Whoever was entered by hand is on the practice's own record alone.
  if (!entry && record && isBornOn(record.details, dob)) return { patient: record.describe() };
  if (!entry || !isBornOn(entry, dob)) return {};
  // Some callers read the one name, some the other.
  if (entry.invalidated) return { invalidated: true, Invalidated: true };

  const person = currentEntry(state, entry);
  const known = record?.details;
  const changes: NonNullable<PdsAnswer["changedPatientInfo"]> = [];
  if (known && person.dateOfDeath && !known.dateOfDeath) changes.push("dateOfDeath");
  if (known && person.gender !== known.gender) changes.push("gender");
  if (person !== entry) changes.push("nhsNumber");
  return {
    patient: { ...describePerson(person), practice: contactOf(state, person) },
    changedPatientInfo: changes,
    changedPatientDetail: changes.includes("gender")
      ? { originalGender: known?.gender, newGender: person.gender }
      : undefined,
  };
}

/** Where a restricted patient is registered would tell where they live. */
function contactOf({ organisations }: State, { practiceId, sensitive }: RegisteredPerson): PdsPatient["practice"] {
  const practice = practiceId && sensitive !== "R" && organisations.find({ kind: "practice", id: practiceId });
  if (!practice) return undefined;
  const { name, address, directDialNumber } = practice;
  return { name, address, directDialNumber };
}

/** What changes with a marriage, a move or a correction. A home that is withheld by now goes from the record as well. */
const FOLLOWED = ["firstName", "surname", "dateOfBirth", "sensitive", ...HOME] as const;

/**
 * The practice's record of the patient. A new one takes what the register knows rather than what was typed; one that is
 * there follows it in name, day of birth, address and contacts. Other changes are for the clinician to accept.
 */
export function recordPatient(state: State, practice: Organisation, asked: string, typed: PatientDetails): Patient {
  const entry = state.register.find(bareNumber(asked));
  // A referral may name a wrong number: whoever was typed in for it isn't the one whom the register has under it.
  if (entry && !isBornOn(entry, typed.dateOfBirth)) {
    return recordPatient(state, practice, "", { unverifiedNhsNumber: asked, ...typed });
  }
  const person = entry && !entry.invalidated ? currentEntry(state, entry) : undefined;
  const nhsNumber = person?.nhsNumber ?? bareNumber(asked);
  if (person) renumberRecords(state, person);
  const known = nhsNumber ? state.patients.withNumber(practice, nhsNumber) : undefined;
  if (known && person) {
    known.details = { ...known.details, ...Object.fromEntries(FOLLOWED.map((name) => [name, person[name]])) };
    followContacts(known, person);
  }
  if (known) return known;
  if (person) return state.patients.add(practice, nhsNumber, detailsOf(person));
  if (!typed.firstName || !typed.surname) throw new Refusal(400, "A patient record needs a name.");
  const madeBefore = !nhsNumber && state.patients.of(practice).find(({ details }) => isTypedAgain(details, typed));
  if (madeBefore) return madeBefore;
  return state.patients.add(practice, nhsNumber, { unverifiedNhsNumber: nhsNumber, ...typed, type: "Uncoded" });
}

/**
 * How to reach the patient, unless the practice has entered that itself, or it is restricted. Links don't open on a
 * landline, which takes no mobile phone's place, and a number that the register no longer has may still be right.
 */
function followContacts(known: Patient, person: RegisteredPerson): void {
  if (person.sensitive === "R") return;
  const { pdsPhone, email } = detailsOf(person);
  const { phoneNumber, pdsPhone: formerPhone } = known.details;
  const isBetter = mobilePhoneValid(pdsPhone) || !mobilePhoneValid(phoneNumber);
  if (pdsPhone && isBetter && isFollowed(cleanNumber(phoneNumber), [formerPhone, pdsPhone].map(cleanNumber))) {
    known.details = { ...known.details, phoneNumber: pdsPhone, pdsPhone };
  }
  if (email && isFollowed(known.details.email, [known.registeredEmail, email])) {
    known.details = { ...known.details, email };
    known.registeredEmail = email;
  }
}

/** What the practice has entered may be the register's own by now. */
const isFollowed = (onRecord = "", registered: (string | undefined)[]): boolean =>
  registered.some((each = "") => each === onRecord);

/**
 * Records under a number that was replaced go on under the new one. A change of sex brings a new number, too, and is
 * accepted with it. All practices' records do, as files and earlier cases are told to be the patient's by the number.
 */
function renumberRecords({ patients, register }: State, { nhsNumber, dateOfBirth, gender }: RegisteredPerson): void {
  for (const patient of patients.list()) {
    const isReplaced = register.find(patient.nhsNumber)?.replacedBy === nhsNumber;
    if (!isReplaced || patient.details.dateOfBirth !== dateOfBirth) continue;
    if (patients.withNumber(patient.practice, nhsNumber)) continue;
    patient.renumber(nhsNumber);
    patient.details = { ...patient.details, gender };
  }
}

export function describePerson(person: RegisteredPerson): PdsPatient {
  return { ...detailsOf(person), nhsNumber: person.nhsNumber, birthday: person.dateOfBirth };
}

export const bareNumber = (nhsNumber: string) => nhsNumber.replace(/[\s-]/g, "");

export function currentEntry({ register }: State, entry: RegisteredPerson): RegisteredPerson {
  return (entry.replacedBy && register.find(entry.replacedBy)) || entry;
}

function detailsOf(registered: RegisteredPerson): PatientDetails {
  const {
    nhsNumber: _number,
    replacedBy: _replaced,
    merged: _merged,
    barred: _barred,
    practiceId: _id,
    ...person
  } = registered;
  const numbers = person.allPhoneNumbers?.split(",") ?? [];
  const phoneNumber = numbers.find(mobilePhoneValid) ?? numbers[0];
  return { ...person, type: "Verified", phoneNumber, interactionPhone: phoneNumber, pdsPhone: phoneNumber };
}
