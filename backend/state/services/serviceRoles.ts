/*
 * Adds and removes the roles of a service and sets which of them a specialist holds. A role lives
 * in two places: its definition in the service record, and its id in the membership of each
 * specialist who has it. Both must change together, because lacksRole keeps specialists from being
 * rung when the service has roles and they hold none. So addRole and removeRole first save the
 * service and then go through the memberships with changeRoles, while giveRoles changes one
 * membership only.
 */
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { serviceKey } from "../people/organisations";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { colleagueIn, type Managing, rolesIn } from "./servicePeople";
import type { Service } from "./services";

type NewRole = { name: string; callAssignmentOrder: number; callDescription: string | null };

/** With its first role a service gives it to all its specialists: without one they could no longer be rung. */
export function addRole({ state, service }: Managing, { name, ...calls }: NewRole): void {
  const { roles = [] } = service;
  const isTaken = roles.some((role) => role.name.toLowerCase() === name.toLowerCase());
  // Upper and lower case make no difference: with "Registrar" there, "registrar" is refused.
  if (!name || isTaken) throw new Refusal(400, "A role needs a name of its own.");
  const role = { id: state.services.newId(), name, ...calls };
  state.services.save({ ...service, roles: [...roles, role] });
  // This looks at the list from before the save. The first role, say 10001, becomes the whole list
  // of every specialist; a second one reaches nobody until giveRoles hands it out.
  if (roles.length === 0) changeRoles(state, service, () => [role.id]);
}

/** It leaves everybody and everything that has it: who is called by it alone could no longer be reached. */
export function removeRole({ state, service }: Managing, roleId: string): void {
  const { roles = [], roleWorkingHours, rosterRoleNotifiers } = service;
  // The id comes as text while stored ones may be numbers, so the filters below compare with the
  // id of the role found.
  const removed = roles.find(({ id }) => String(id) === roleId);
  if (!removed) throw new Refusal(404, "The service has no such role.");
  if (roles.length === 1) throw new Refusal(400, "The last role stays.");
  state.services.save({
    ...service,
    roles: roles.filter(({ id }) => id !== removed.id),
    roleWorkingHours: roleWorkingHours?.filter(({ role }) => role.id !== removed.id),
    rosterRoleNotifiers: rosterRoleNotifiers?.filter(({ role }) => role?.id !== removed.id),
  });
  // Whoever held only this role keeps an empty list, and specialistsAt leaves them out until they
  // are given another.
  changeRoles(state, service, (ids) => ids.filter((id) => id !== removed.id));
}

export function giveRoles(managing: Managing, userId: string, roleIds: string[]): void {
  const { state, service } = managing;
  const { person, roles } = colleagueIn(managing, userId);
  if (!roles.isSpecialist) throw new Refusal(400, "This person is no specialist of the service.");
  // The new list takes the place of the old one, unlike in addColleague, which merges them.
  // rolesIn runs before anything is changed, so an unknown role, or none where the service has
  // some, leaves the membership as it was.
  state.memberships.change(person, serviceKey(service), { roles: { roleIds: rolesIn(service, roleIds) } });
  state.changed(person);
}

/** Of all specialists. */
function changeRoles(state: State, service: Service, change: (ids: Id[]) => Id[]): void {
  for (const { person, roles } of state.memberships.at(serviceKey(service))) {
    // Administrators and others who are no specialists hold no roles of this kind and stay
    // untouched.
    if (!roles.isSpecialist) continue;
    state.memberships.change(person, serviceKey(service), { roles: { roleIds: change(roles.roleIds ?? []) } });
    state.changed(person);
  }
}
