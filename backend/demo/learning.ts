/*
 * Gives the referrer a favourite specialist and notes for learning on cases that were answered
 * earlier. Each entry of the table is matched to a case by patient, then reflected on and, if it
 * has a category, reviewed.
 */
import { caseSteps } from "../state/cases/caseSteps";
import { UNASSIGNED } from "../state/cases/cpdRecords";
import type { State } from "../state/State";
import { demoPerson } from "./people";
import { NHS_NUMBERS } from "./register";

/** By patient: the category and the reflection that the referrer has noted on the case. */
const REFLECTIONS = [
  [NHS_NUMBERS.usual, "PUNSDENS", "I did not know how long a strong ointment may be used. Read up on steroid ladders."],
  ["9000000009", "CASESTUDY", "Heart failure in disguise: ask for the NT-proBNP earlier."],
  ["9434765870", "PUNSDENS", "Angina with a normal ECG still needs the rapid access clinic."],
  ["9000000025", UNASSIGNED, "A growth chart belongs to every question about feeding."],
] as const;

export function addLearning(state: State): void {
  const person = demoPerson(state, "referrer");
  person.favourites.add(demoPerson(state, "specialist").id);

  for (const [nhsNumber, category, note] of REFLECTIONS) {
    // Takes the first case in the list that fits, so a patient with several reported cases gets
    // the note on one of them only.
    const consultation = state.cases
      .list()
      .find((each) => each.requester === person && each.exchange.report && each.patient.nhsNumber === nhsNumber);
    // An entry without a reported case is dropped silently.
    if (!consultation) continue;
    const situation = { state, person, consultation };
    caseSteps.reflect(situation, note);
    // An unassigned note stops at the reflection, so the state also holds a case that was
    // reflected on but never reviewed.
    if (category !== UNASSIGNED) caseSteps.review(situation, { category, fieldValues: [], answers: [] });
  }
}
