/*
 * Holds the patients of two practices and registers each list with its own practice. The cases
 * take patients from the first list by position and know them by NHS number, so a new entry
 * belongs at the end: put further up, it would shift the cases to other people.
 */
import type { State } from "../state/State";
import { ORGANISATIONS } from "./organisations";
import { addPatientsOf, person } from "./register";

const { granaryRoad, heronWay } = ORGANISATIONS;

/** Of the practice with an inbox and secretaries. */
export const GRANARY_PATIENTS = [
  person("9000003601", ["Adela", "Finch"], "1949-04-11", "female", "3 Granary Road, Northmoor NM5 2TR"),
  person("9000003628", ["Barnaby", "Okoro"], "1972-08-30", "male", "28 Malt Street, Northmoor NM5 1MS"),
  person("9000003636", ["Cecily", "Hargreave"], "1984-01-17", "female", "9 Barley Court, Northmoor NM5 4BC"),
  person("9000003644", ["Dmitri", "Volkov"], "1961-06-05", "male", "Flat 5, 40 Malt Street, Northmoor NM5 1MS"),
  person("9000003652", ["Esme", "Tilbury"], "1995-12-21", "female", "16 Kiln Lane, Northmoor NM5 3KL"),
  person("9000003660", ["Farouk", "Aziz"], "1957-03-09", "male", "71 Granary Road, Northmoor NM5 2TS"),
  person("9000003679", ["Greta", "Lindholm"], "1943-10-28", "female", "2 Oast House Yard, Northmoor NM5 5HY"),
  person("9000003687", ["Hamish", "Rennie"], "1979-07-14", "male", "33 Barley Court, Northmoor NM5 4BC"),
  person("9000003695", ["Imogen", "Sayle"], "1966-05-02", "female", "12 Kiln Lane, Northmoor NM5 3KL"),
  person("9000003709", ["Jerome", "Baptiste"], "1988-09-19", "male", "54 Malt Street, Northmoor NM5 1MT"),
];

/**
 * The last digit of an NHS number is a check digit. For the first one here, 9×10 + 3×4 + 7×3 + 1×2
 * = 125 leaves 4 when divided by 11, and 11 − 4 = 7.
 */
export const HERON_PATIENTS = [
  person("9000003717", ["Keziah", "Moss"], "1975-11-08", "female", "7 Heron Way, Northmoor NM6 9LD"),
  person("9000003725", ["Lorcan", "Daly"], "1952-02-23", "male", "19 Reed Close, Northmoor NM6 8RC"),
];

export function addGranaryPatients(state: State): void {
  addPatientsOf(state, granaryRoad, GRANARY_PATIENTS);
  addPatientsOf(state, heronWay, HERON_PATIENTS);
}
