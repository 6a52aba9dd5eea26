import type { State } from "../state/State";
import { ORGANISATIONS } from "./organisations";
import { addPatientsOf, person, yearsAgo } from "./register";

const { fernhill } = ORGANISATIONS;

/** Of the GP who asks the haematologists. */
export const FERNHILL_PATIENTS = [
  person("9000003407", ["Agatha", "Bloom"], "1946-02-19", "female", "1 Fern Hill, Northmoor NM8 1FS"),
  person("9000003415", ["Desmond", "Clarke"], "1959-07-07", "male", "14 Larch Close, Northmoor NM8 2LC"),
  person("9000003423", ["Farida", "Nazari"], "1988-11-23", "female", "Flat 2, 9 Kiln Street, Northmoor NM8 4KS"),
  person("9000003431", ["Gwilym", "Parry"], "1941-05-31", "male", "6 Bracken Way, Northmoor NM8 1BW"),
  person("9000003458", ["Hilda", "Sorley"], "1953-09-04", "female", "27 Heron Road, Northmoor NM8 3HR"),
  person("9000003466", ["Ignatius", "Obi"], "1976-01-15", "male", "80 Kiln Street, Northmoor NM8 4KS"),
  person("9000003474", ["Jasmine", "Thwaite"], "1999-06-12", "female", "3 Larch Close, Northmoor NM8 2LC"),
  person("9000003482", ["Konrad", "Weiss"], "1964-12-02", "male", "41 Heron Road, Northmoor NM8 3HR"),
  person("9000003490", ["Lorna", "Mackie"], "1970-03-26", "female", "The Lodge, Fern Hill, Northmoor NM8 1FT"),
  person("9000003504", ["Malachy", "Quinn"], yearsAgo(17), "male", "12 Bracken Way, Northmoor NM8 1BW"),
  person("9000003512", ["Nerys", "Vaughan"], "1937-10-10", "female", "5 Almond Court, Northmoor NM8 2AC"),
  person("9000003520", ["Osman", "Yildiz"], "1982-08-18", "male", "66 Kiln Street, Northmoor NM8 4KS"),
];

export function addFernhillPatients(state: State): void {
  addPatientsOf(state, fernhill, FERNHILL_PATIENTS);
}
