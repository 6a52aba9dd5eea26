/*
 * Finds people in the national register by number and turns their entries into answers for the
 * client and patient records for a practice. Looking up and recording both strip the number to its
 * bare form, find its entry and move on to the one that replaced it, if there is one. Looking up
 * only compares, while recording may add a patient to the practice.
 */
import type { PdsAnswer, PdsPatient } from "../../src/js/common/records/PdsPatient";
import { isBornOn, type RegisteredPerson } from "./nationalRegister";
import type { Organisation } from "./organisations";
import type { Patient, PatientDetails } from "./patients";
import { Refusal } from "./Refusal";
import type { State } from "./State";

/** Looks a number up nationally; what the practice had on record otherwise is told as a change. */
export function lookUpPatient(state: State, practice: Organisation | undefined, asked: string, dob: string): PdsAnswer {
  const nhsNumber = bareNumber(asked);
  const entry = state.register.find(nhsNumber);
  // An unknown number and a wrong date of birth get the same empty answer. The date is checked
  // against the entry asked for, before a replacement is followed.
  if (!entry || !isBornOn(entry, dob)) return {};
  // Some callers read the one name, some the other.
  if (entry.invalidated) return { invalidated: true, Invalidated: true };

  const person = currentEntry(state, entry);
  const known = practice && state.patients.withNumber(practice, nhsNumber)?.details;
  const changes: NonNullable<PdsAnswer["changedPatientInfo"]> = [];
  // Told only when the practice has no date of death yet; a differing one is not reported.
  if (known && person.dateOfDeath && !known.dateOfDeath) changes.push("dateOfDeath");
  if (known && person.gender !== known.gender) changes.push("gender");
  // currentEntry hands back the same object when nothing has replaced it, so comparing identity is
  // enough.
  if (person !== entry) changes.push("nhsNumber");
  return {
    patient: describePerson(person),
    changedPatientInfo: changes,
    changedPatientDetail: changes.includes("gender")
      ? { originalGender: known?.gender, newGender: person.gender }
      : undefined,
  };
}

/** The practice's record of the patient; a new one takes what the register knows rather than what was typed. */
export function recordPatient(state: State, practice: Organisation, asked: string, typed: PatientDetails): Patient {
  const entry = state.register.find(bareNumber(asked));
  const person = entry && !entry.invalidated ? currentEntry(state, entry) : undefined;
  const nhsNumber = person?.nhsNumber ?? bareNumber(asked);
  const known = nhsNumber ? state.patients.withNumber(practice, nhsNumber) : undefined;
  if (known) return known;
  if (person) return state.patients.add(practice, nhsNumber, detailsOf(person));
  if (!typed.firstName || !typed.surname) throw new Refusal(400, "A patient record needs a name.");
  return state.patients.add(practice, nhsNumber, { ...typed, type: "Uncoded" });
}

export function describePerson(person: RegisteredPerson): PdsPatient {
  return { ...detailsOf(person), nhsNumber: person.nhsNumber, birthday: person.dateOfBirth };
}

export const bareNumber = (nhsNumber: string) => nhsNumber.replace(/[\s-]/g, "");

/**
 * Follows one replacement only; when the new number is not in the register, the old entry stands.
 */
function currentEntry({ register }: State, entry: RegisteredPerson): RegisteredPerson {
  return (entry.replacedBy && register.find(entry.replacedBy)) || entry;
}

function detailsOf({ nhsNumber: _nhsNumber, replacedBy: _replacedBy, ...person }: RegisteredPerson): PatientDetails {
  // "0123,0456" gives "0123" for all three phone fields; without a list they stay undefined.
  const [phoneNumber] = person.allPhoneNumbers?.split(",") ?? [];
  return { ...person, type: "Verified", phoneNumber, interactionPhone: phoneNumber, pdsPhone: phoneNumber };
}
