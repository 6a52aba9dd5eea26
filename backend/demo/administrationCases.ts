/*
 * Fills the demonstration with 22 cases of one practice and deletes each of them again, both dated
 * back. The place in the loop decides what varies: patient, question, kind, reason and times.
 */
import { deleteCase } from "../state/cases/caseDeletion";
import type { State } from "../state/State";
import { ADMINISTERED_ORGANISATIONS } from "./administrationOrganisations";
import { CaseStory } from "./CaseStory";
import { at, DAY, HOUR, hoursAgo } from "./caseParts";
import { questionAt } from "./granaryCases";
import { demoPerson } from "./people";
import { addPatientsOf, person } from "./register";

/** Of a practice that sees little of its cases: they were all deleted. */
const PATIENTS = [
  person("9000003911", ["Linnea", "Marchetti"], "1958-02-14", "female", "3 Orchard Row, Upper Vale EV8 5LB"),
  person("9000003938", ["Tobias", "Wren"], "1971-09-03", "male", "18 Cider Lane, Upper Vale EV8 5LD"),
  person("9000003946", ["Oluchi", "Nwosu"], "1990-12-27", "female", "7 Press House, Upper Vale EV8 5LF"),
  person("9000003954", ["Edmund", "Sallow"], "1946-06-19", "male", "22 Orchard Row, Upper Vale EV8 5LB"),
];

const REASONS = [
  "The case is about another patient.",
  "Sent twice.",
  "The patient does not want this to be kept.",
  "Written to try the system out.",
];

const DELETED = 22;

/** With those of other practices they fill three pages of the administrators' list. */
export function addAdministeredCases(state: State): void {
  // Must come first: a story throws for a patient whom none of its referrer's practices knows.
  addPatientsOf(state, ADMINISTERED_ORGANISATIONS.orchardRow, PATIENTS);
  const administrator = demoPerson(state, "deletions");
  const requester = demoPerson(state, "orchardgp");
  for (let place = 0; place < DELETED; place += 1) {
    // Deletions lie thirty hours apart, and each case begins one to five days earlier: place 7 is
    // deleted 240 hours ago and begun three days before that. A report follows five hours after
    // the beginning, so it is there before the deletion.
    const deleted = hoursAgo(30 * (place + 1));
    const { consultation } = tell(state, place, deleted - (1 + (place % 5)) * DAY);
    state.journal.datedBack(deleted, () =>
      deleteCase(state, administrator, consultation, { requester, reason: at(REASONS, place) }),
    );
  }
}

/** Written or by telephone; some still wait for their report. */
function tell(state: State, place: number, begun: number): CaseStory {
  const { to, question, advice } = questionAt(place);
  const patient = at(PATIENTS, place).nhsNumber;
  // Places 3, 8, 13 and 18 are calls, claimed while they run and ended after ten minutes.
  const isCall = place % 5 === 3;
  const story = new CaseStory(state, begun, "orchardgp", { to, patient, type: isCall ? "CALL" : "TEXT" });
  if (isCall)
    story
      .call()
      .claim()
      .at(begun + HOUR / 6)
      .hangUp();
  else story.write(question).send();
  // Places 2, 6, 10, 14 and 18 stay without a report; 18 is also a call.
  return place % 4 === 2 ? story : story.at(begun + 5 * HOUR).answer(advice);
}
