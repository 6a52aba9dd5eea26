/*
 * Tells whether a service can take another call at this moment, and keeps the moments when it
 * could not. One test, that everybody on call is talking, serves both the live answer for a choice
 * and the journal entry made when a call begins to ring. Those entries are later read back for one
 * service, role and day. Writing and reading meet through the service key, so both have to build
 * it the same way.
 */
import dayjs from "dayjs";
import type { ConsultationAvailability } from "../../../src/js/common/records/cases/ConsultationAvailability";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { CapacityEvent } from "../../../src/js/common/records/services/RosterEntry";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import type { Case } from "../cases/Case";
import { average } from "../figures/counting";
import { serviceKey } from "../people/organisations";
import type { State } from "../State";
import { type Choice, staffOf } from "../services/choice";
import { specialistsOnCall } from "../services/onCall";
import { minuteAt } from "../services/rota";
import type { Service } from "../services/services";
import { isInCall } from "./rungSpecialists";

const MINUTE = 60_000;

/** Whether all who could answer are in calls, and how long one takes as a rule. */
export function callCapacityOf(
  state: State,
  choice: Choice,
): Pick<ConsultationAvailability, "callCapacityReached" | "averageCallTime"> {
  const { cases, journal } = state;
  const calls = cases.list().filter((each) => each.choice?.service.id === choice.service.id && each.type !== "TEXT");
  const lengths = calls.flatMap((call) => {
    const [begun, ended] = [journal.timeOf("start_call", call), journal.timeOf("end_call", call)];
    // A call that lacks either time gives no length. Fractions are kept until after averaging, so
    // calls of 1.5 and 2 minutes average 1.75 and are given as 2.
    return begun && ended ? [(ended - begun) / MINUTE] : [];
  });
  return {
    callCapacityReached: areAllBusy(state, choice),
    averageCallTime: Math.ceil(average(lengths) ?? 0),
  };
}

function areAllBusy(state: State, choice: Choice): boolean {
  const specialists = specialistsOnCall(state, choice);
  // The length has to be tested, because every() holds for an empty list: a service with nobody on
  // call would otherwise count as busy.
  return specialists.length > 0 && specialists.every((person) => isInCall(state, person));
}

/** Of a call that has just begun to ring. */
export function noteIfAllBusy(state: State, consultation: Case): void {
  const { choice, booked } = consultation;
  // A booked call rings its own specialist alone, so it says nothing of the others.
  if (!choice || booked || !areAllBusy(state, choice)) return;
  const organisation = serviceKey(choice.service);
  state.journal.record({ event: "found_all_busy", consultation, organisation, roles: staffOf(choice) });
}

/** The calls of the day that somebody with this role could have answered. */
export function capacityEventsOf({ journal }: State, service: Service, role: Id, date: string): CapacityEvent[] {
  // An entry without roles counts for whichever role is asked about. The id is the place in the
  // filtered list, so it identifies an event within this one answer only.
  return journal
    .at(serviceKey(service), "found_all_busy")
    .filter(({ at, roles = [] }) => dayjs(at).format(ISO_DATE) === date && (roles.length === 0 || roles.includes(role)))
    .map(({ at }, id) => ({ id, eventMinutes: minuteAt(at) }));
}
