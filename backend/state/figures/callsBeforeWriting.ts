/*
 * Finds the cases, now written, whose ringing ended unanswered before anybody talked, and counts
 * each as the call it was. A practice finds them by the patient's practice, a service by where the
 * ringing began. They carry no turns, so they add nothing to completed or open figures.
 */
import { isSame, type OrganisationKey } from "../people/organisations";
import type { State } from "../State";
import { type CountedCase, EVERYTHING, isChosen } from "./countedCases";

/** Calls that nobody has answered, and whose referrers went on in writing: as cases, they count as written. */
export function callsBeforeWriting(state: State, organisation: OrganisationKey, chosen = EVERYTHING): CountedCase[] {
  const isMeant = isChosen(chosen);
  return state.cases.list().flatMap((consultation): CountedCase | [] => {
    const { type, calls, patient, requester, exchange } = consultation;
    const { ring, talks } = calls;
    if (type !== "TEXT" || talks.length > 0 || ring?.ended?.event !== "unanswered_call") return [];
    const isPractice = organisation.kind === "practice";
    const isHere = isPractice ? isSame(patient.practice, organisation) : ring.begun.serviceId === organisation.id;
    // A service names nobody here, so a choice of people leaves the call in; the choice of
    // training still applies.
    const person = isPractice ? requester : undefined;
    if (!isHere || !isMeant({ consultation, person })) return [];
    return {
      consultation,
      choice: exchange.firstChoice,
      person,
      isChosen: true,
      received: ring.begun.at,
      type: ring.isCallback ? "callback" : "call",
      state: "unassigned",
      turns: [],
      isOpen: false,
    };
  });
}
