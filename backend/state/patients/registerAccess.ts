import { administersCases } from "../administration/systemRights";
import { isReader, seesPatients } from "../cases/caseAccess";
import type { Person } from "../people/people";
import type { State } from "../State";
import { bareNumber } from "./patientLookUp";

/** People are looked for in the national register by those who see patients, or begin cases for them. */
export function searchesRegister(state: State, person: Person): boolean {
  const { memberships } = state;
  const places = [...memberships.of(person, "practice"), ...memberships.of(person, "service")];
  return places.some(({ organisation }) => seesPatients(state, person, organisation));
}

/** Whoever reads a case may want to ring its patient, whose number there may be an old one. */
export function looksUpNumber(state: State, person: Person, asked: string): boolean {
  if (searchesRegister(state, person)) return true;
  const ofPatient = state.cases.list().filter(({ patient }) => patient.hasNumber(bareNumber(asked)));
  return ofPatient.some((found) => isReader(state, person, found) || administersCases(person));
}
