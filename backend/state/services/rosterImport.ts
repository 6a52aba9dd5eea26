/*
 * Turns the rows of a roster into duties on the rota of one service. Rows are first resolved to
 * specialists and roles, then spread into dated slots, then held against what the rota has
 * already. The checks that can turn the import down come before putOnRota, the first step that
 * changes the rota, so a refusal leaves it as it was. Places in the call order are set last, from
 * the rows marked as first on call.
 */
import { day, filledText, id, isOn, listOf, optional, recordOf } from "../../readers";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { leadCallOrder, makeFirstOnCall } from "./firstOnCall";
import { inList } from "./ownLists";
import type { NewSlot, RotaSlot } from "./rota";
import { clashesWith, clashText, type Planned, putOnRota } from "./rotaPlanning";
import { isToCome, timesOf } from "./rotaTimes";
import { colleagueIn, type Managing, serviceManagedBy } from "./servicePeople";
import { holdsRole } from "./specialists";

const importIn = recordOf({
  departmentId: id,
  ifOverwrite: isOn,
  schedules: listOf(
    recordOf({
      specialistId: id,
      roleId: optional(id),
      dateFrom: day(),
      dateTo: day(),
      timeFrom: filledText,
      timeTo: filledText,
      firstOnCall: isOn,
    }),
  ),
});

const REFUSED =
  'Nothing has been imported. If you tick "Overwrite existing roster of specialists", all these times are replaced.';

/** All of a sheet's duties, or none. With `ifOverwrite` they replace whatever their people have here on these days. */
export function importRoster(state: State, manager: Person, given: unknown): Planned {
  const { departmentId, ifOverwrite, schedules } = importIn(given);
  const service = serviceManagedBy(state, manager, String(departmentId), "canWrite");
  const serviceId = Number(service.id);
  const rows = schedules.map(({ specialistId, roleId, ...row }) => ({
    ...row,
    specialist: specialistIn({ state, manager, service }, String(specialistId)),
    role: inList(service.roles, roleId)[0],
  }));
  // A row over midnight gives two slots a day: 22:00 to 06:00 becomes 22:00 to 24:00, and 00:00 to
  // 06:00 of the next day. Slots that have ended are dropped, and one still running is kept.
  const slots = rows
    .flatMap(({ specialist, ...row }) => timesOf(row).map((times) => ({ ...times, specialist, serviceId })))
    .filter(isToCome)
    .filter(isNamedFirst);
  if (slots.length === 0) return refuse("These times are over.");
  const firsts = rows.filter(({ firstOnCall }) => firstOnCall);
  for (const { specialist, role } of firsts) {
    const isMisfit = role && !holdsRole(state, specialist, service, role.id);
    if (isMisfit) return refuse(`${specialist.fullname} cannot be first on call as ${role.name}.`);
  }
  const clashes = clashesWith(state, manager, slots);
  // Duties of this service on a row's first day, whether or not the new times touch them. Times
  // without a service are left out here and come in only as clashes.
  const sameDays = rows.flatMap(({ specialist, dateFrom }) =>
    state.rota
      .of(specialist, dateFrom, serviceId)
      .filter((slot) => slot.date === dateFrom && slot.serviceId === serviceId && isToCome(slot)),
  );
  const replaced = [...new Set([...clashes, ...sameDays])].sort(byTime);
  // Without a clash, no consent is needed: beside a duty from 08:00 to 12:00, a new one from 13:00
  // to 17:00 is simply added. With `ifOverwrite`, the morning duty would go as well.
  if (clashes.length > 0 && !ifOverwrite) {
    const people = [...new Set(replaced.map(({ specialist }) => specialist))];
    const timesOfEach = people.map((person) => {
      const own = replaced.filter(({ specialist }) => specialist === person);
      // One call for each person, with their own count as the limit, gets round the limit of three
      // in clashText, so the message names all that would be replaced.
      return clashText(manager, own, own.length);
    });
    return refuse([REFUSED, ...timesOfEach].join("\n\n"));
  }
  putOnRota(state, slots, ifOverwrite ? replaced : []);
  for (const { specialist, role, dateFrom } of firsts) {
    if (role) makeFirstOnCall(state, service, role.id, specialist, dateFrom);
    else leadCallOrder(state, service, specialist, dateFrom);
  }
  return { success: true };
}

const byTime = (one: RotaSlot, other: RotaSlot): number =>
  one.date.localeCompare(other.date) || one.dailyMinutesFrom - other.dailyMinutesFrom;

const refuse = (message: string): Planned => ({ success: false, message });

function specialistIn(managing: Managing, userId: string): Person {
  const { person, roles } = colleagueIn(managing, userId);
  if (!roles.isSpecialist) throw new Refusal(400, "This person is no specialist of the service.");
  return person;
}

/** Whoever stands twice in a shift is on duty once. */
function isNamedFirst(slot: NewSlot, place: number, slots: NewSlot[]): boolean {
  const isSame = (other: NewSlot) =>
    other.specialist === slot.specialist &&
    other.date === slot.date &&
    other.dailyMinutesFrom === slot.dailyMinutesFrom &&
    other.dailyMinutesTo === slot.dailyMinutesTo;
  // `place` is an index into `slots`, so this must be handed directly to the filter of that same
  // array.
  return slots.findIndex(isSame) === place;
}
