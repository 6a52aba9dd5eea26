/*
 * Works out which transport options a person may choose and records a choice in the journal. The
 * offer starts from the practices where the person sees patients, goes through their groups and
 * ends with the enabled options. Arranging builds that same offer afresh, so an option that has
 * been disabled since it was shown is refused. Each check throws before anything is recorded.
 */
import type { TransportOptionGroup } from "../../../src/js/common/records/patients/TransportOption";
import { readableCase, seesPatients } from "../cases/caseAccess";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { bareNumber } from "./patientLookUp";

/** What the commissioning groups offer the practices whose patients the person looks after. */
export function offeredTransport(state: State, person: Person): TransportOptionGroup[] {
  const practices = state.memberships.of(person, "practice").map(({ organisation }) => organisation);
  const ccgIds = practices
    .filter((practice) => seesPatients(state, person, practice))
    .flatMap((practice) => practice.ccgIds ?? []);
  // Two practices may name the same group, so the ids go through a set first. A group left with no
  // enabled option is dropped.
  return state.organisations
    .ccgsOf([...new Set(ccgIds)])
    .map(({ name, transportOptions = [] }) => ({
      ccgName: name,
      options: transportOptions.filter(({ enabled }) => enabled),
    }))
    .filter(({ options }) => options.length > 0);
}

type Chosen = { nhsNumber: string; transportOptionId: string; caseId: string };

/** Notes what was chosen for whom; the referrer makes the call. */
export function arrangeTransport(state: State, person: Person, practice: Organisation, chosen: Chosen): void {
  const nhsNumber = bareNumber(chosen.nhsNumber);
  const offered = offeredTransport(state, person).flatMap(({ options }) => options);
  // The choice arrives as text, so an id of 7 has to become "7" to match.
  const option = offered.find(({ id }) => String(id) === chosen.transportOptionId);
  if (!option) throw new Refusal(404, "There is no such transport option.");
  // Somebody without a register entry can still be found on this practice's own records.
  const patient = state.register.find(nhsNumber) ?? state.patients.withNumber(practice, nhsNumber);
  if (!patient) throw new Refusal(404, "There is no such patient.");
  const consultation = chosen.caseId ? readableCase(state, person, chosen.caseId) : undefined;
  // Former numbers count too, so a case whose patient was renumbered still matches the old one.
  if (consultation && !consultation.patient.hasNumber(nhsNumber)) {
    throw new Refusal(400, "This case is about another patient.");
  }
  const transport = { nhsNumber, option };
  state.journal.record({ event: "arrange_transport", person, organisation: practice, consultation, transport });
}
