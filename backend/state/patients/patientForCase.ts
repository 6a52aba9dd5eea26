import type { PatientDetailAnswer } from "../../../src/js/common/records/patients/PatientDetailAnswer";
import type { PatientRecord } from "../../../src/js/common/records/patients/PatientRecord";
import type { PdsPatient } from "../../../src/js/common/records/patients/PdsPatient";
import { trialOf } from "../../../src/js/common/utils/cases/realPatientsBarred";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { RegisteredPerson } from "./nationalRegister";
import { bareNumber, currentEntry, describePerson, recordPatient } from "./patientLookUp";
import { HOME, type Patient } from "./patients";

type Asker = { person: Person; practice: Organisation };

/** The patient for whom somebody wants to begin a case, or why there can't be one. */
export function findForCase(state: State, { person, practice }: Asker, asked: string): PatientDetailAnswer {
  const nhsNumber = bareNumber(asked);
  const known = state.patients.withNumber(practice, nhsNumber);
  const entry = state.register.find(nhsNumber);
  if (!entry) return known ? { success: true, patient: describeForCase(state, practice, nhsNumber) } : NOBODY;

  const refusal = refusalOf(entry, { person, practice });
  if (refusal) return { ...NOBODY, ...refusal };
  const current = currentEntry(state, entry);
  const patient = describeForCase(state, practice, current.nhsNumber);
  if (current.dateOfDeath) {
    const isNews = known && !known.details.dateOfDeath;
    const changes = isNews && {
      changedPatientInfo: ["dateOfDeath" as const],
      changedPatientDetail: { deceased: true },
    };
    return { ...NOBODY, patient, deceased: true, ...changes };
  }
  return { success: true, patient, ...changesOf(current, entry, known) };
}

const NOBODY: PatientDetailAnswer = { success: false };

/** What keeps the person from a real patient, at this practice. */
export const trialBarring = (entry: RegisteredPerson | undefined, { trainingMode }: Person, practice?: Organisation) =>
  entry && !entry.test ? trialOf(trainingMode, practice) : undefined;

function refusalOf(entry: RegisteredPerson, { person, practice }: Asker): Partial<PatientDetailAnswer> | undefined {
  if (entry.barred) return { [entry.barred]: true };
  const trial = trialBarring(entry, person, practice);
  if (trial) return { [trial]: true };
  if (entry.invalidated) return { invalidated: true };
  if (entry.merged) return { superseded: entry.replacedBy };
  // Of a restricted record the address is withheld, not missing.
  return entry.postalCode || entry.sensitive === "R" ? undefined : { incomplete: true };
}

function changesOf(current: RegisteredPerson, asked: RegisteredPerson, known?: Patient): Partial<PatientDetailAnswer> {
  if (current !== asked) return { changedPatientInfo: ["nhsNumber"] };
  if (!known || known.details.gender === current.gender) return {};
  const changedPatientDetail = { originalGender: known.details.gender, newGender: current.gender };
  return { changedPatientInfo: ["gender"], changedPatientDetail };
}

/** By the national record, or else by the practice's own. Where a restricted patient lives or can be reached stays out. */
export function describeForCase(state: State, practice: Organisation, nhsNumber: string): PdsPatient | undefined {
  const known = state.patients.withNumber(practice, nhsNumber);
  const entry = state.register.find(nhsNumber);
  const details = entry ? describePerson(entry) : known && { ...known.details, nhsNumber };
  if (!details) return undefined;

  const { nhsNumber: number, firstName, surname, dateOfBirth, gender, type, sensitive } = details;
  const patient = { id: known?.id, nhsNumber: number, firstName, surname, dateOfBirth, gender, type };
  if (sensitive === "R" || isRestricted(state, { nhsNumber })) return { ...patient, sensitiveCode: "R" };
  const { address, interactionPhone, pdsPhone, email } = details;
  const phoneNumber = known?.details.phoneNumber ?? details.phoneNumber;
  return {
    ...patient,
    address,
    phoneNumber,
    interactionPhone,
    pdsPhone,
    email,
    ...describeRegistration(registeredPracticeOf(state, { nhsNumber })),
  };
}

/** Whom a case is begun for the practice has on record from then on. */
export function takeForCase(state: State, practice: Organisation, nhsNumber: string): PdsPatient | undefined {
  const entry = state.register.find(nhsNumber);
  if (entry && !entry.invalidated) recordPatient(state, practice, nhsNumber, {});
  const known = state.patients.withNumber(practice, nhsNumber);
  if (known) known.lastTaken = Date.now();
  return describeForCase(state, practice, nhsNumber);
}

/** Where the national record says that a patient belongs. */
export function registeredPracticeOf(
  { organisations, register }: State,
  { nhsNumber }: Pick<RegisteredPerson, "nhsNumber">,
): Organisation | undefined {
  const { practiceId } = register.find(nhsNumber) ?? {};
  return practiceId ? organisations.find({ kind: "practice", id: practiceId }) : undefined;
}

type Numbered = Pick<RegisteredPerson, "nhsNumber">;

/** As the national record says today: the practice's own may be older, and may have the number as it was. */
function entryToday(state: State, { nhsNumber }: Numbered): RegisteredPerson | undefined {
  const entry = state.register.find(nhsNumber);
  return entry && currentEntry(state, entry);
}

export const isRestricted = (state: State, patient: Numbered): boolean => entryToday(state, patient)?.sensitive === "R";

export const hasDied = (state: State, patient: Patient): boolean =>
  Boolean((entryToday(state, patient) ?? patient.details).dateOfDeath);

/** The clinician may not have heard of it. */
export function mustBeAlive(state: State, patient: Patient): void {
  if (hasDied(state, patient)) throw new Refusal(400, "The patient has been recorded as deceased.");
}

/** For whoever reads about the patient: of a restricted one it would tell where they live. */
export const shownPracticeOf = (state: State, patient: Patient): Organisation | undefined =>
  isRestricted(state, patient) ? undefined : registeredPracticeOf(state, patient);

/** The practice's own record, with where the patient is registered. It may know a restricted one's home from before. */
export const describeWithPractice = (state: State, patient: Patient): PatientRecord => ({
  ...patient.describe(),
  ...(isRestricted(state, patient) && { ...NO_HOME, sensitive: "R" }),
  ...describeRegistration(shownPracticeOf(state, patient)),
});

const NO_HOME: Partial<PatientRecord> = Object.fromEntries([...HOME, "location"].map((name) => [name, undefined]));

function describeRegistration(registered: Organisation | undefined): Partial<PdsPatient> {
  if (!registered) return {};
  const { name, address, odsCode, reportEmailAddress } = registered;
  return {
    registeredPractice: name,
    registeredPracticeOdsCode: odsCode,
    registeredPracticeAddress: address,
    registeredPracticeMailbox: reportEmailAddress ?? undefined,
  };
}

/** What has changed about the patient counts as known to the practice from now on. */
export function acceptChanges({ patients, register }: State, practice: Organisation, recordId: string): void {
  const known = patients.of(practice).find((patient) => String(patient.id) === recordId);
  const entry = known && register.find(known.nhsNumber);
  if (!entry) return;
  known.details = { ...known.details, gender: entry.gender, dateOfDeath: entry.dateOfDeath };
}
