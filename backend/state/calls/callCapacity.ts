import type { ConsultationAvailability } from "../../../src/js/common/records/ConsultationAvailability";
import type { State } from "../State";
import { specialistsOnCall } from "../services/onCall";
import type { Service } from "../services/services";

const MINUTE = 60_000;

/** Whether all of the service's specialists are in calls, and how long one takes as a rule. */
export function callCapacityOf(
  state: State,
  service: Service,
): Pick<ConsultationAvailability, "callCapacityReached" | "averageCallTime"> {
  const { cases, journal } = state;
  const specialists = specialistsOnCall(state, { service });
  const calls = cases.list().filter(({ choice, type }) => choice?.service.id === service.id && type !== "TEXT");
  const talking = new Set(calls.filter(({ stage }) => stage === "live").map(({ specialist }) => specialist?.id));

  const lengths = calls.flatMap((call) => {
    const [begun, ended] = [journal.timeOf("start_call", call), journal.timeOf("end_call", call)];
    return begun && ended ? [(ended - begun) / MINUTE] : [];
  });
  return {
    callCapacityReached: specialists.length > 0 && specialists.every(({ id }) => talking.has(id)),
    averageCallTime: Math.ceil(lengths.reduce((sum, length) => sum + length, 0) / Math.max(1, lengths.length)),
  };
}
