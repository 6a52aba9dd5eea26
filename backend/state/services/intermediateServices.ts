/*
 * Edits where a service hands its cases on: the list of services it may pass them to, and the one
 * each specialist outcome sends patients to. Both changes build a new service record and hand it
 * to changeService last, so a refused request has changed nothing. redirectTo is the lookup from a
 * service id to the redirect an outcome stores.
 */
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { Refusal } from "../Refusal";
import { inList } from "./ownLists";
import type { Managing } from "./servicePeople";
import type { Services } from "./services";
import { changeService } from "./serviceTree";

/** To these the service passes on what it sees first. One stays as long as outcomes send patients there. */
export function changeIntermediateServices({ state, service }: Managing, ids: string[]): void {
  const intermediateServices = ids.map((id) => {
    const chosen = state.services.withId(Number(id));
    if (!chosen || chosen.id === service.id) throw new Refusal(400, "Cases can't be passed on there.");
    return { id: chosen.id, name: chosen.name, hospitalName: chosen.hospitalName };
  });
  // Former entries that the new list lacks: with 4 and 7 before and 7 and 9 now, only 4 has ended.
  const ended = service.intermediateServices?.filter(({ id }) => inList(intermediateServices, id).length === 0);
  const users = service.specialistOutcomes?.filter(
    ({ redirectService }) => inList(ended, redirectService?.department.id).length > 0,
  );
  if (users?.length) {
    const names = users.map(({ name }) => `"${name}"`).join(", ");
    const advice = 'Please remove each of them, or switch "Intermediate" off and rename it, and try again.';
    throw new Refusal(400, `Outcomes still pass cases on this way: ${names}. ${advice}`);
  }
  changeService(state, { ...service, intermediateServices });
}

/** To one of the intermediate services; without any it ends. */
export function redirectOutcome({ state, service }: Managing, outcomeId: string, serviceId: string): void {
  const [outcome] = inList(service.specialistOutcomes, outcomeId);
  if (!outcome) throw new Refusal(404, "The service has no such outcome.");
  // The result is undefined for no id as well as for an unknown one. The next check refuses only
  // the second, so that leaving the id out clears the redirect.
  const redirectService = redirectTo(state.services, service, serviceId);
  if (serviceId && !redirectService) throw new Refusal(400, "Cases can't be passed on there.");
  const specialistOutcomes = service.specialistOutcomes?.map((each) =>
    each === outcome ? { ...outcome, redirectService } : each,
  );
  changeService(state, { ...service, specialistOutcomes });
}

export function redirectTo(
  services: Services,
  { intermediateServices }: ServiceRecord,
  serviceId: Id | undefined,
): OutcomeDefinition["redirectService"] {
  const [department] = inList(intermediateServices, serviceId);
  // The redirect gets an id of its own, so whoever looks for the target must compare
  // department.id, as the check for ended services does.
  return department && { id: services.newId(), department };
}
