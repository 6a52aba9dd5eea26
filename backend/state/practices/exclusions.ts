/*
 * Keeps and applies a practice's exclusions: a service is open unless an entry closes it, wholly
 * or in part. One half replaces the whole-service entries of chosen clinicians and saves them with
 * a sentence that describes the change. The other half filters the offered services, their
 * pathways and triage hubs through one test, which also judges a finished choice.
 */
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { AvailableServices } from "../../../src/js/common/records/practices/AvailableServices";
import type { ServiceOffer } from "../../../src/js/common/records/services/ServiceOffer";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import { isPartial } from "./closedServices";
import { colleagueIn } from "./practicePeople";
import { type Managing, saveSettings } from "./settings";

export function availableServices({ services }: State, { settings }: Organisation): AvailableServices {
  return {
    departments: services.list().map(({ id, name, hospitalName = "" }) => ({ id, name, hospitalName })),
    exclusions: settings?.exclusions ?? [],
  };
}

/**
 * From now on these clinicians may send cases to all services but these; with `isForAll`, so may those who join later.
 * What is closed to them in part stays so.
 */
export function excludeServices(managing: Managing, userIds: string[], serviceIds: string[], isForAll: boolean): void {
  const { state, practice } = managing;
  const clinicians = new Set(userIds.map((id) => colleagueIn(managing, id)));
  if ([...clinicians].some(({ roles }) => !roles.isDoctor)) throw new Refusal(400, "This is no clinician.");
  const closed = state.services.list().filter(({ id }) => serviceIds.includes(String(id)));
  // The set drops repeated ids: 5, 5 and 7 must find two services. As nothing is saved before
  // this, one unknown id leaves the settings unchanged.
  if (closed.length !== new Set(serviceIds).size) throw new Refusal(400, "There is no such service.");

  const people = [...clinicians].map(({ person }) => person);
  // Only whole-service entries of the chosen people go. Those of other people and those that name
  // nobody stay.
  const kept = (practice.settings?.exclusions ?? []).filter(
    (exclusion) => isPartial(exclusion) || !people.some(({ id }) => id === exclusion.userId),
  );
  // Two clinicians and three services give six entries. No services give none, which lifts the
  // earlier whole-service entries of these clinicians.
  const exclusions = people.flatMap(({ id: userId }) => closed.map(({ id }) => ({ departmentId: id, userId })));
  const names = people.map(({ fullname }) => fullname).join(", ");
  const services = closed.map(({ name }) => name).join(", ");
  const change = services
    ? `${names} may send cases to all services except ${services}`
    : `${names} may use all services`;
  // With `isForAll` the list for newcomers is replaced, even by an empty one; otherwise it stays.
  const closedServices = isForAll ? closed.map(({ id }) => id) : practice.settings?.closedServices;
  saveSettings(managing, { exclusions: [...kept, ...exclusions], closedServices }, change);
}

type Place = { serviceId: Id; pathwayId?: Id; triageHubId?: Id };

/** Whether the practice lets its clinician send cases there. */
function isOpenTo({ settings }: Organisation, person: Person, place: Place): boolean {
  // What an exclusion leaves out does not narrow it; what it names must match. One for pathway 4
  // thus leaves the service itself open and closes that pathway, while one without a pathway
  // closes the service with all its pathways.
  const isMeant = (excluded: Id | null | undefined, id: Id | undefined) => !excluded || excluded === id;
  // Entries with a `roleId` do not count in this test, and without any entries everything is open.
  return !settings?.exclusions?.some(
    ({ departmentId, userId, pathwayId, triageHubId, roleId }) =>
      departmentId === place.serviceId &&
      !roleId &&
      isMeant(userId, person.id) &&
      isMeant(pathwayId, place.pathwayId) &&
      isMeant(triageHubId, place.triageHubId),
  );
}

/** An assistant chooses for one of the clinicians: for which one is known only once the case is created. */
function choosers({ memberships }: State, practice: Organisation, person: Person): Person[] {
  const rolesOf = (each: Person) => memberships.find(each, practice)?.roles;
  const { isDoctor, isDoctorAssistant } = rolesOf(person) ?? {};
  // Whoever is both doctor and assistant chooses for themselves.
  if (isDoctor || !isDoctorAssistant) return [person];
  const clinicians = memberships.members(practice).filter((each) => rolesOf(each)?.isDoctor);
  // An assistant in a practice without doctors is judged by their own exclusions.
  return clinicians.length > 0 ? clinicians : [person];
}

export function offersTo(state: State, practice: Organisation, person: Person, offers: ServiceOffer[]): ServiceOffer[] {
  const people = choosers(state, practice, person);
  // One chooser is enough: a service closed to one of two clinicians is still offered to their
  // assistant.
  const isOpen = (place: Place) => people.some((each) => isOpenTo(practice, each, place));
  // Each level asks with the ids above it, so an exclusion of the service also covers what lies
  // below. A service whose pathways are all closed stays in the offer with an empty list.
  return offers
    .filter(({ id }) => isOpen({ serviceId: id }))
    .map((service) => ({
      ...service,
      pathways: service.pathways
        ?.filter(({ id }) => isOpen({ serviceId: service.id, pathwayId: id }))
        .map((pathway) => ({
          ...pathway,
          triageHubs: pathway.triageHubs?.filter(({ id }) =>
            isOpen({ serviceId: service.id, pathwayId: pathway.id, triageHubId: id }),
          ),
        })),
    }));
}

/**
 * Judges the given person alone, without the widening for assistants, so the caller must pass the
 * clinician whose exclusions are to count.
 */
export const isOpenChoice = (practice: Organisation, person: Person, { service, pathway, triageHub }: Choice) =>
  isOpenTo(practice, person, { serviceId: service.id, pathwayId: pathway?.id, triageHubId: triageHub?.id });
