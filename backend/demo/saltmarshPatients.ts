/*
 * Keeps the patients of three practices in separate lists and enters them into a state, each list
 * under its own practice. saltmarshCases picks from the same lists, so that a GP asks about
 * patients of the own practice.
 */
import type { State } from "../state/State";
import { ORGANISATIONS } from "./organisations";
import { addPatientsOf, person } from "./register";

const { lighthouse, quayside, seafarers } = ORGANISATIONS;

/**
 * The cases refer to patients by position, the second one here among them, so new entries belong
 * at the end.
 */
export const QUAYSIDE_PATIENTS = [
  person("9000003806", ["Alma", "Drake"], "1958-03-17", "female", "12 Cockle Row, Saltmarsh SM2 5CR"),
  person("9000003814", ["Bertram", "Nye"], "1944-12-01", "male", "3 Samphire Close, Saltmarsh SM3 6SC"),
  person("9000003822", ["Clara", "Whitby"], "1987-05-26", "female", "44 Ropewalk, Saltmarsh SM1 3RW"),
  person("9000003830", ["Dermot", "Keel"], "1969-08-08", "male", "7 Cockle Row, Saltmarsh SM2 5CR"),
  person("9000003849", ["Edwina", "Strake"], "1951-10-30", "female", "2 Tide Mill, Saltmarsh SM4 2TM"),
];

export const SEAFARERS_PATIENTS = [
  person("9000003857", ["Fergus", "Boom"], "1963-01-12", "male", "9 Lighthouse Lane, Saltmarsh SM2 8LL"),
  person("9000003865", ["Gwen", "Halyard"], "1990-09-03", "female", "51 Ropewalk, Saltmarsh SM1 3RW"),
];

/**
 * The first has to stay a man, as the question about snoring in saltmarshCases speaks of "he".
 */
export const LIGHTHOUSE_PATIENTS = [
  person("9000003873", ["Horace", "Buoy"], "1939-06-21", "male", "16 Lighthouse Lane, Saltmarsh SM2 8LL"),
  person("9000003881", ["Ines", "Sable"], "1976-04-14", "female", "8 Samphire Close, Saltmarsh SM3 6SC"),
  person("9000003903", ["Jonah", "Reef"], "1982-11-19", "male", "23 Lighthouse Lane, Saltmarsh SM2 8LL"),
];

export function addSaltmarshPatients(state: State): void {
  addPatientsOf(state, quayside, QUAYSIDE_PATIENTS);
  addPatientsOf(state, seafarers, SEAFARERS_PATIENTS);
  addPatientsOf(state, lighthouse, LIGHTHOUSE_PATIENTS);
}
