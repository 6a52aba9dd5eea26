import type { State } from "../state/State";
import { ORGANISATIONS } from "./organisations";
import { addPatientsOf, person, yearsAgo } from "./register";

const { castleHill, daleEnd } = ORGANISATIONS;

const PATIENTS = {
  [castleHill.id]: [
    person("9000003202", ["Rosalind", "Peake"], "1958-03-17", "female", "8 Castle Mount, Eastvale EV1 4GH"),
    person("9000003210", ["Yusuf", "Demir"], "1971-08-02", "male", "21 Bridge Street, Eastvale EV1 2LT"),
    person("9000003229", ["Hannah", "Lowe"], "1996-01-25", "female", "Flat 6, 3 Market Place, Eastvale EV1 1AA"),
    person("9000003237", ["Arthur", "Penhale"], "1939-11-08", "male", "Rose Cottage, Upper Vale EV8 3DN"),
    person("9000003245", ["Grace", "Mbeki"], "1983-05-30", "female", "47 Tower Road, Eastvale EV1 5RJ"),
    person("9000003253", ["Finn", "Gallagher"], yearsAgo(9), "male", "16 Castle Mount, Eastvale EV1 4GH"),
    person("9000003261", ["Bronwen", "Price"], "1949-09-12", "female", "2 Chapel Lane, Upper Vale EV8 3DP"),
  ],
  [daleEnd.id]: [
    person("9000003288", ["Victor", "Salazar"], "1966-02-14", "male", "30 Dale End, Eastvale EV3 6PW"),
    person("9000003296", ["Mei", "Tanaka"], "1990-10-05", "female", "9 Willow Court, Eastvale EV3 2SB"),
    person("9000003318", ["Dorothy", "Kemp"], "1943-06-21", "female", "Dale House, 1 Mill Road, Eastvale EV3 7QY"),
    person("9000003326", ["Kwame", "Boateng"], "1978-12-11", "male", "64 Station Approach, Eastvale EV3 1HD"),
    person("9000003334", ["Isla", "Rennie"], yearsAgo(4), "female", "5 Meadow Way, Eastvale EV3 9LG"),
    person("9000003342", ["Stefan", "Kowal"], "1987-04-03", "male", "12 Foundry Street, Eastvale EV3 4NE"),
    person("9000003350", ["Pearl", "Osborne"], "1961-07-28", "female", "38 Dale End, Eastvale EV3 6PW"),
  ],
};

/** Of the two practices whose GPs ask the dermatologists most. */
export function addEastvalePatients(state: State): void {
  for (const practice of [castleHill, daleEnd]) addPatientsOf(state, practice, PATIENTS[practice.id] ?? []);
}

/** The GP who looks after the patient. */
export function eastvaleReferrer(nhsNumber: string): string {
  return PATIENTS[castleHill.id]?.some((entry) => entry.nhsNumber === nhsNumber) ? "castlehill" : "daleend";
}
