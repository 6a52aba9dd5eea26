/*
 * Keeps each specialist's hours and holidays per service, in the roles of their membership there,
 * and tells from them who is away. A person counts as away through a holiday of their own or
 * through days off of their roles, which come from the service's record. The manager's view and
 * the saving both start from the same list of managed memberships, so nothing can be saved for a
 * service that was not open to that manager. Days are compared as strings, which holds only as
 * long as all are written year first.
 */
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { AvailabilityRule } from "../../../src/js/common/records/services/AvailabilityRule";
import type { Holiday } from "../../../src/js/common/records/services/RosterEntry";
import { day, id, listOf, recordOf, refuse } from "../../readers";
import type { Membership } from "../people/memberships";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { today } from "./callOrder";
import type { Service } from "./services";
import { slotsIn } from "./workingSlots";

/** From the service. */
export function holidaysOf({ memberships }: State, person: Person, serviceId: Id): Holiday[] {
  return memberships.find(person, serviceKey({ id: serviceId }))?.roles.holidays ?? [];
}

/** Also when each of their roles has the day off. The figures still ask for those who have left. */
export function isOnHoliday(state: State, person: Person, serviceId: Id, date = today()): boolean {
  const { holidays = [], roleIds = [] } =
    state.memberships.findEver(person, serviceKey({ id: serviceId }))?.roles ?? {};
  const service = state.services.withId(serviceId);
  // Both ends of a holiday belong to it: one from 2030-05-01 to 2030-05-03 still covers the 3rd.
  // The length is checked because `every` is true of an empty list, and a person without roles
  // would be away every day.
  return (
    holidays.some(({ startDate, endDate }) => startDate <= date && date <= endDate) ||
    (roleIds.length > 0 && roleIds.every((roleId) => hasDayOff(service, roleId, date)))
  );
}

/**
 * The defaults let an unknown service, or one without hours for its roles, count as having no day
 * off.
 */
export function hasDayOff({ roleWorkingHours = [] }: Partial<Service> = {}, roleId: Id, date: string): boolean {
  return roleWorkingHours.some(
    ({ role, nonWorkingDays }) => role.id === roleId && nonWorkingDays?.some((day) => day.date === date),
  );
}

/**
 * A holiday that ends today is still to come, so it is shown and can be changed until the day is
 * over.
 */
const isToCome = ({ endDate }: Holiday) => endDate >= today();

/** With the specialist's own hours, which are only kept: nobody is called by them. */
export function describeRule(state: State, manager: Person, specialist: Person): AvailabilityRule {
  return {
    ruleServices: managedIn(state, manager, specialist).flatMap(({ organisation: { id }, roles }) => {
      const service = state.services.withId(id);
      if (!service) return [];
      const { name, dayWorkingHours, workingHours, roleWorkingHours } = service;
      return {
        ...{ id, name, dayWorkingHours, workingHours, roleWorkingHours },
        rule: { dayWorkingHours: roles.hours ?? [] },
        holidays: (roles.holidays ?? []).filter(isToCome),
      };
    }),
  };
}

const holidaysIn = listOf((given) => {
  // A single day, with the same start and end, passes; an end before the start does not.
  const holiday = recordOf({ startDate: day(), endDate: day() })(given);
  return holiday.startDate <= holiday.endDate ? holiday : refuse();
});

const changesIn = recordOf({
  ruleServices: listOf(recordOf({ id, rule: recordOf({ dayWorkingHours: slotsIn }), holidays: holidaysIn })),
});

/** Holidays that are over are not shown for changing, and stay. */
export function saveRule(state: State, manager: Person, specialist: Person, given: unknown): void {
  const managed = managedIn(state, manager, specialist);
  if (managed.length === 0) throw new Refusal(403, "You may not do this for this specialist.");
  // Everything is read and checked before the first membership is written, so one service that
  // isn't managed refuses the whole request and leaves nothing half saved. Ids are compared as
  // text, since 7 and "7" mean the same service.
  const changes = changesIn(given).ruleServices.map(({ id, rule, holidays }) => {
    const membership = managed.find(({ organisation }) => String(organisation.id) === String(id));
    if (!membership) throw new Refusal(403, "You may not do this for this service.");
    return { membership, hours: rule.dayWorkingHours, holidays };
  });
  for (const { membership, hours, holidays } of changes) {
    // The given list replaces all that is not over yet. On 10 May, with 1–3 May and 9–12 May
    // stored, an empty list drops the second and keeps the first.
    const past = membership.roles.holidays?.filter((each) => !isToCome(each)) ?? [];
    const roles = { hours, holidays: [...past, ...holidays] };
    state.memberships.change(specialist, membership.organisation, { roles });
  }
  state.changed(specialist);
}

/** The specialist's services that somebody else manages. */
const managedIn = ({ memberships }: State, manager: Person, specialist: Person): Membership[] =>
  memberships
    .of(specialist, "service")
    .filter(
      ({ organisation, roles }) => roles.isSpecialist && memberships.find(manager, organisation)?.rights.canWrite,
    );
