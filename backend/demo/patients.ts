/*
 * Gives three demo practices their patients, then makes two of the records out of date on purpose.
 * addPatients records every number first and only afterwards fetches two of them by number to
 * change them, so the look-ups have something to find. The numbers match entries that register.ts
 * puts on the national register.
 */
import { recordPatient } from "../state/patients/patientLookUp";
import type { OrganisationKey } from "../state/people/organisations";
import type { State } from "../state/State";
import { ORGANISATIONS } from "./organisations";
import { NHS_NUMBERS } from "./register";

const { abbeyLane, brookStreet, castleHill } = ORGANISATIONS;

const AT_ABBEY_LANE = [
  NHS_NUMBERS.usual,
  "9434765870",
  "9000000009",
  "9000000017",
  "9000000025",
  "9000000033",
  "9000000041",
  "9000000068",
  "9000000076",
  "9000000084",
  "9434765927",
  NHS_NUMBERS.deceased,
  NHS_NUMBERS.sensitive,
  NHS_NUMBERS.withoutPhone,
  NHS_NUMBERS.test,
  NHS_NUMBERS.nowDeceased,
  NHS_NUMBERS.genderChanged,
];

export function addPatients(state: State): void {
  const { organisations, patients } = state;
  addTo(abbeyLane, ...AT_ABBEY_LANE);
  addTo(brookStreet, "9000000203");
  addTo(castleHill, "9000000211");

  // What the practice does not know yet.
  const nowDeceased = patients.withNumber(abbeyLane, NHS_NUMBERS.nowDeceased);
  // The register lists this person as male, so writing "female" below makes the practice's record
  // differ from it. Likewise the date of death is cleared here while the register has one three
  // days back.
  const genderChanged = patients.withNumber(abbeyLane, NHS_NUMBERS.genderChanged);
  if (nowDeceased) nowDeceased.details.dateOfDeath = null;
  if (genderChanged) genderChanged.details.gender = "female";

  function addTo(key: OrganisationKey, ...nhsNumbers: string[]): void {
    const practice = organisations.find(key);
    // A practice that is not found is skipped without an error.
    for (const nhsNumber of nhsNumbers) if (practice) recordPatient(state, practice, nhsNumber, {});
  }
}
