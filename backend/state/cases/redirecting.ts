import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { ReassignmentRule, ServiceTarget } from "../../../src/js/common/records/services/ServiceTarget";
import type { Person } from "../people/people";
import type { State } from "../State";
import { isOnHoliday } from "../services/availability";
import type { Choice } from "../services/choice";
import { rulesFor } from "../services/reassignmentRules";
import type { Service } from "../services/services";
import { takesOver } from "../services/specialists";
import { answersFor, specialistsOf } from "./caseAccess";
import type { Situation } from "./caseSteps";
import type { Redirection } from "./Exchange";

/** Where a specialist wants a case to go, in ids as a request brings them; an empty one is no choice. */
export type Destination = { serviceId: string; pathwayId: string; triageHubId: string; specialistId: string };

/** Where this specialist may pass the service's cases on to. */
export function redirectRules(state: State, person: Person, serviceId: Id): ReassignmentRule[] {
  return rulesFor(state, person, serviceId).flatMap((rule) => {
    const service = state.services.withId(rule.serviceId);
    return service ? [{ target: rule.target, targetDepartment: describeTarget(state, service) }] : [];
  });
}

/** Under which services this specialist may add to the case's report. */
export function addendumTargets(state: State, person: Person): ServiceTarget[] {
  return state.services
    .list()
    .filter((service) => answersFor(state, person, { service }))
    .map((service) => describeTarget(state, service));
}

export function describeTarget(state: State, service: Service): ServiceTarget {
  const { id, name, hospitalName, pathways = [], intermediateServices = [] } = service;
  return {
    id,
    name,
    hospitalName,
    pathways: pathways.map((pathway) => ({
      id: pathway.id,
      name: pathway.name,
      triageHubs: pathway.triageHubs?.map((hub) => ({ id: hub.id, name: hub.name, urgent: hub.urgent === true })),
    })),
    specialists: presentAt(state, { service }).map((each) => ({ id: each.id, name: each.fullname })),
    intermediateServices,
  };
}

/** Nobody else would see what goes to somebody on holiday. */
const presentAt = (state: State, choice: Choice): Person[] =>
  specialistsOf(state, choice).filter((person) => !isOnHoliday(state, person, choice.service.id));

export function destinationOf({ services }: State, { serviceId, pathwayId, triageHubId }: Destination): Choice {
  return services.choose(serviceId, pathwayId, triageHubId);
}

/** By the specialist's own decision; none when the rules don't allow it. */
export function redirectByRule(
  { state, person, consultation: { choice } }: Situation,
  wanted: Destination,
): Redirection | undefined {
  const rules = choice ? redirectRules(state, person, choice.service.id) : [];
  const rule = rules.find(({ targetDepartment }) => String(targetDepartment.id) === wanted.serviceId);
  if (!rule) return undefined;
  const destination = destinationOf(state, wanted);
  const specialist = presentAt(state, destination).find(({ id }) => String(id) === wanted.specialistId);
  const isNamed = wanted.specialistId !== "";
  const isAllowed = { Inbox: !isNamed, Specialist: specialist, All: !isNamed || specialist }[rule.target];
  return isAllowed ? { choice: destination, specialist } : undefined;
}

/** To the service that the outcome names, and to no other. */
export function redirectByOutcome(
  state: State,
  { redirectService }: OutcomeDefinition,
  wanted: Destination,
): Redirection | undefined {
  const isMeant = redirectService && String(redirectService.department.id) === wanted.serviceId;
  const choice = isMeant && destinationOf(state, wanted);
  return choice && takesOver(state, choice.service) ? { choice } : undefined;
}
