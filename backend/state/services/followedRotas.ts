/*
 * Keeps, for each service, the set of outside specialists whose rotas it follows. Both changes
 * start from the filtered list and store a new set, so whoever no longer belongs in it is dropped
 * for good with the next change.
 */
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { Managing } from "./servicePeople";
import { servicesOf } from "./specialists";

/** Specialists of other services, whose rotas this one sees beside its own. */
export function followedBy({ state, service }: Managing): Person[] {
  const followed = [...(state.followedRotas.get(Number(service.id)) ?? [])];
  // Somebody who has joined this service since is left out.
  return followed.filter((person) => !servicesOf(state, person).some(({ id }) => id === service.id));
}

export function followRotas(managing: Managing, ids: string[]): void {
  const { state, service } = managing;
  // One unsuitable id refuses the whole request before anything is stored.
  const added = ids.map((id) => {
    const person = state.people.withId(Number(id));
    const services = person ? servicesOf(state, person) : [];
    if (!person || services.length === 0) throw new Refusal(400, "Only a specialist's rota can be followed.");
    if (services.some((each) => each.id === service.id)) throw new Refusal(400, "This is one of your own specialists.");
    return person;
  });
  state.followedRotas.set(Number(service.id), new Set([...followedBy(managing), ...added]));
}

export function unfollowRota(managing: Managing, id: string): void {
  // An id that isn't followed removes nobody.
  const left = followedBy(managing).filter((person) => String(person.id) !== id);
  managing.state.followedRotas.set(Number(managing.service.id), new Set(left));
}
