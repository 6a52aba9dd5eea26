import dayjs from "dayjs";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { RosterEntry } from "../../../src/js/common/records/services/RosterEntry";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { byCallOrder, fromNowOn, today } from "./callOrder";
import type { Service } from "./services";
import { holdsRole, servicesOf, specialistsAt } from "./specialists";

/** Whom the service calls before the others: one for each of its roles. Without roles it is the first in its order. */
type First = { role?: Id; person: Person };

export function firstsOnCall(state: State, service: Service, day = today()): First[] {
  const { id: serviceId, roles = [] } = service;
  if (roles.length > 0) {
    return roles.flatMap(({ id: role }) => {
      const person = state.firstOnCall.on(role, day);
      return person && holdsRole(state, person, service, role) ? [{ role, person }] : [];
    });
  }
  const isOrdered = callsOneFirst(service) && state.callOrders.on(Number(serviceId), day) !== undefined;
  const [person] = specialistsAt(state, service).toSorted(byCallOrder(state, service, day));
  return isOrdered && person ? [{ person }] : [];
}

export const isFirstOnCall = (state: State, person: Person, service: Service, day = today()): boolean =>
  firstsOnCall(state, service, day).some((first) => first.person === person);

/** Days as "YYYY-MM-DD", both included. */
export function firstOnCallsOf(
  state: State,
  service: Service,
  person: Person,
  from: string,
  to: string,
): RosterEntry["firstOnCalls"] {
  const days = Array.from({ length: dayjs(to).diff(from, "day") + 1 }, (_, offset) =>
    dayjs(from).add(offset, "day").format(ISO_DATE),
  );
  return days.flatMap((date) =>
    firstsOnCall(state, service, date).flatMap(({ role, person: first }) =>
      role !== undefined && first === person ? [{ date, role }] : [],
    ),
  );
}

/** Takes over on that day, and stays so until somebody else does; nobody gives the duty up. */
export function makeFirstOnCall(
  state: State,
  service: Service,
  role: Id,
  person: Person | undefined,
  day: string | null,
): void {
  if (person && !holdsRole(state, person, service, role)) {
    throw new Refusal(400, "Only a specialist with this role can be first on call.");
  }
  tellFirsts(state, service, () => state.firstOnCall.set(role, fromNowOn(day), person));
}

/** An order may name the service's own specialists alone: others, whose rotas it follows, keep their places. */
export function saveCallOrder(state: State, service: Service, order: Person[], day: string | null): void {
  if (order.length === 0) throw new Refusal(400, "The order names nobody.");
  const [serviceId, from] = [Number(service.id), fromNowOn(day)];
  const named = new Set(order);
  const next = named.values();
  const places = (state.callOrders.on(serviceId, from) ?? []).map((person) =>
    named.has(person) ? (next.next().value ?? person) : person,
  );
  tellFirsts(state, service, () => state.callOrders.set(serviceId, from, [...places, ...next]));
}

/** Nobody gives this duty up, but a colleague can take it. */
export function goFirstOnCall(state: State, person: Person): void {
  const services = servicesOf(state, person).filter(callsOneFirst);
  if (services.length === 0) throw new Refusal(403, "Your services call all their specialists at once.");
  for (const service of services) {
    const { roles = [] } = service;
    for (const { id } of roles) {
      if (holdsRole(state, person, service, id)) makeFirstOnCall(state, service, id, person, null);
    }
    if (roles.length === 0) leadCallOrder(state, service, person, null);
  }
}

/** Without roles, this makes a specialist first on call. */
export function leadCallOrder(state: State, service: Service, person: Person, day: string | null): void {
  const order = state.callOrders.on(Number(service.id), fromNowOn(day)) ?? [];
  saveCallOrder(state, service, [...new Set([person, ...order])], day);
}

export const canClaimFirstOnCall = (state: State, person: Person) => servicesOf(state, person).some(callsOneFirst);

export function callsOneFirst({ callStrategy, pathways = [] }: Service): boolean {
  const hubs = pathways.flatMap(({ triageHubs }) => triageHubs ?? []);
  return [callStrategy, ...[...pathways, ...hubs].map((each) => each.callStrategy)].some((strategy) =>
    strategy?.startsWith("FirstOnCall"),
  );
}

/** Whoever has become first on call, or no longer is, learns of it. */
function tellFirsts(state: State, service: Service, change: () => void): void {
  const before = firstsOnCall(state, service).map(({ person }) => person);
  change();
  const now = firstsOnCall(state, service).map(({ person }) => person);
  for (const person of new Set([...before, ...now])) {
    if (before.includes(person) !== now.includes(person)) state.changed(person);
  }
}
