/*
 * Keeps the roles that a practice defines for itself and gives them to its people. The practice's
 * settings hold the list with ids and names, while a membership is given the ids alone.
 */
import { Refusal } from "../Refusal";
import { colleagueIn } from "./practicePeople";
import { type Managing, noteChange, saveSettings } from "./settings";

export function addRole(managing: Managing, name: string): void {
  const { roles = [] } = managing.practice.settings ?? {};
  // Case makes no difference: "Nurse" is taken once there is a "nurse".
  const isTaken = roles.some((role) => role.name.toLowerCase() === name.toLowerCase());
  if (!name || isTaken) throw new Refusal(400, "A role needs a name of its own.");
  const role = { id: managing.state.services.newId(), name };
  // The whole list goes in, because saveSettings replaces a setting outright; the new role alone
  // would drop the others.
  saveSettings(managing, { roles: [...roles, role] }, `There is a new role: ${name}`);
}

/** It leaves everybody who has it. */
export function removeRole(managing: Managing, roleId: string): void {
  const { roles = [] } = managing.practice.settings ?? {};
  const removed = roles.find(({ id }) => String(id) === roleId);
  if (!removed) throw new Refusal(404, "The practice has no such role.");
  const others = roles.filter((role) => role !== removed);
  saveSettings(managing, { roles: others }, `There is no role ${removed.name} any more`);
}

export function giveRoles(managing: Managing, userId: string, roleIds: string[]): void {
  const { state, practice } = managing;
  const { person } = colleagueIn(managing, userId);
  const chosen = (practice.settings?.roles ?? []).filter(({ id }) => roleIds.includes(String(id)));
  // The set keeps a repeated id from counting twice: "3" and "3" match one role and pass, while
  // "3" and an unknown "9" find 1 of 2 and are refused.
  if (chosen.length !== new Set(roleIds).size) throw new Refusal(400, "The practice has no such role.");
  state.memberships.change(person, practice, { roles: { roleIds: chosen.map(({ id }) => id) } });
  noteChange(managing, `${person.fullname} has the roles: ${chosen.map(({ name }) => name).join(", ") || "none"}`);
}
