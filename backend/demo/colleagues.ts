import { caseSettingsOf } from "../state/choice";
import type { State } from "../state/State";
import { book, inDays } from "./bookings";
import { choose, demoPerson, filledIn, hoursAgo, patientOfAbbeyLane } from "./caseParts";
import { NHS_NUMBERS } from "./register";

/** The referrer's colleagues have so little that every change shows. */
export function addColleaguesCases(state: State): void {
  const patient = NHS_NUMBERS.genderChanged;
  const rashes = choose(state, "rashes");
  const { inputForm } = caseSettingsOf(rashes);
  state.cases.add("TEXT", demoPerson(state, "registrar"), patientOfAbbeyLane(state, patient), {
    choice: rashes,
    status: "CALLED",
    fieldValues: filledIn(inputForm, "Rosacea that has come back under metronidazole gel."),
    created: hoursAgo(6),
    updated: hoursAgo(6),
    lastEvent: "Sent to the service",
  });
  state.cases.add("TEXT", demoPerson(state, "locum"), patientOfAbbeyLane(state, patient), {
    choice: rashes,
    fieldValues: filledIn(inputForm, "Cracked heels, worse in winter."),
    created: hoursAgo(4),
    updated: hoursAgo(4),
  });
  book(state, "locum", { type: "VIDEO", to: "rashes", patient, from: inDays(4, 10) });
}
