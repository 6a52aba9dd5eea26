/*
 * Creates answered haematology cases for three outcomes and moves their patients along by
 * differing steps. demoPerson throws unless the people, "inbox" among them, were added before.
 */
import type { PatientFlowStatus } from "../../src/js/common/records/cases/PatientFlow";
import { caseSteps } from "../state/cases/caseSteps";
import type { State } from "../state/State";
import { at, hoursAgo, picture } from "./caseParts";
import { HAEMATOLOGY } from "./haematology";
import { ask } from "./haematologyCases";
import { demoPerson } from "./people";

/** How far the patients have come whom each outcome refers. */
const WAYS: PatientFlowStatus[][] = [
  [],
  ["Arrived"],
  ["Arrived", "Discharged"],
  ["Arrived", "Admitted"],
  [],
  ["Arrived", "Transferred"],
];

/** More than a page of them at the day unit. */
const REFERRED = { "Day unit": 14, "Rapid access clinic": 7, "Admission to the ward": 4 };

/** In the last six days. */
export function addReferredPatients(state: State): void {
  const person = demoPerson(state, "inbox");
  for (const [outcome, count] of Object.entries(REFERRED)) {
    for (let place = 0; place < count; place += 1) {
      // Spreads each outcome over the same span, whatever its count: 14 cases are 10 hours apart,
      // from 2 to 132 hours ago, and 4 cases are 35 apart. Each was asked 5 hours before its
      // answer.
      const hours = 2 + Math.round((140 / count) * place);
      const story = ask(state, place, hours + 5)
        .at(hoursAgo(hours))
        .answer("Please send the patient to us; we expect them.", outcome)
        .read();
      if (place % 3 === 0) story.comment("Comes by ambulance, and needs a wheelchair.", []);
      if (place % 4 === 1) story.comment("", [picture("Medication.svg", "#f4f4f4", "#bbbbbb")]);
      // Dividing by step + 2 keeps the steps after the answer and in order: answered 12 hours ago,
      // the patient arrives 6 hours ago and is discharged 4 hours ago.
      for (const [step, status] of at(WAYS, place).entries()) {
        story
          .at(hoursAgo(hours / (step + 2)))
          .happens((consultation) =>
            caseSteps.changePatientStatus({ state, person, consultation }, HAEMATOLOGY, status),
          );
      }
    }
  }
}
