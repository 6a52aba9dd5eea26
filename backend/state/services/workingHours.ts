/*
 * Takes the settings a page sends and stores them on the service. Plain ones replace the stored
 * values as they are, while the usual hours, the hours of roles and the notifiers are first
 * rebuilt against the service's own records. Hours pass through `usualHours`, which gives each
 * period a weekday.
 */
import { isDeepStrictEqual } from "node:util";
import type { RosterRoleNotifier } from "../../../src/js/common/records/services/ServiceRecord";
import type { WorkingHoursSlot } from "../../../src/js/common/records/services/WorkingTime";
import { WEEK_DAY_KEYS } from "../../../src/js/common/utils/times/weekDays";
import { day, id, listOf, oneOf, optional, recordOf, settingsIn } from "../../readers";
import { serviceKey } from "../people/organisations";
import { inList } from "./ownLists";
import type { Managing } from "./servicePeople";
import { changeService } from "./serviceTree";
import { minute, slotsIn, usualSlotsIn, weekday } from "./workingSlots";

const HOURS = {
  workingDays: listOf(weekday),
  workingHours: usualSlotsIn,
  dayWorkingHours: slotsIn,
  workingHourFromMins: optional(minute),
  workingHourToMins: optional(minute),
  nonWorkingDays: listOf(recordOf({ date: day() })),
};

/**
 * Only the id counts in a request: the stored names come from the service's roles and memberships.
 */
const named = recordOf({ id });

/** Whatever else comes along belongs to the page that edits it. */
const SETTINGS = {
  ...HOURS,
  roleWorkingHours: listOf(recordOf({ ...HOURS, role: named })),
  rosterNotificationType: oneOf("None", "SelectedUsers", ""),
  rosterRoleNotifiers: listOf(recordOf({ user: named, role: optional(named) })),
};

/** When the service and its roles work, and who is told of gaps in its roster. */
export function saveWorkingHours(managing: Managing, given: unknown): void {
  const { state, service } = managing;
  const { workingHours, roleWorkingHours, rosterRoleNotifiers, ...settings } = settingsIn(SETTINGS, given);
  // Later spreads win over the stored service. A list that was not sent adds nothing and leaves
  // the stored one; an empty list is truthy and replaces it.
  changeService(state, {
    ...service,
    ...settings,
    ...(workingHours && { workingHours: usualHours(service.workingHours, workingHours) }),
    ...(roleWorkingHours && {
      roleWorkingHours: roleWorkingHours.flatMap(({ role, ...hours }) => {
        // Found by the role's id, compared as text, so that hours nobody has edited are recognised
        // for a role too.
        const former = service.roleWorkingHours?.find((each) => String(each.role.id) === String(role.id));
        return inList(service.roles, role.id).map(({ id, name }) => ({
          ...hours,
          role: { id, name },
          workingHours: usualHours(former?.workingHours, hours.workingHours),
        }));
      }),
    }),
    ...(rosterRoleNotifiers && { rosterRoleNotifiers: notifiersAmong(managing, rosterRoleNotifiers) }),
  });
}

type UsualSlot = Omit<WorkingHoursSlot, "day"> & { day: string | null };

/** They hold on every weekday, unless they name different ones. What nobody has edited comes back as it is stored. */
function usualHours(stored: WorkingHoursSlot[] = [], slots: UsualSlot[]): WorkingHoursSlot[] {
  // Has to come first: a stored list that names a single day would otherwise be spread over the
  // week.
  if (isDeepStrictEqual(slots, stored)) return stored;
  // Slots without a day count for nothing here. Monday 540–720 alone makes a set of one and holds
  // on each weekday; with Tuesday 600–720 beside it the size is two, and both keep to their days.
  const isForAll = new Set(slots.flatMap((slot) => slot.day ?? [])).size < 2;
  return WEEK_DAY_KEYS.flatMap((day) =>
    slots.filter((slot) => isForAll || slot.day === null || slot.day === day).map((slot) => ({ ...slot, day })),
  );
}

type Chosen = { user: { id: unknown }; role: { id: unknown } | null };

/**
 * Without a role the list is `[null]`, not empty, so the person still gets one entry.
 */
function notifiersAmong({ state, service }: Managing, chosen: Chosen[]): RosterRoleNotifier[] {
  const people = state.memberships.at(serviceKey(service)).map(({ person }) => person);
  return chosen.flatMap(({ user, role }) => {
    const roles = role ? inList(service.roles, role.id).map(({ id, name }) => ({ id, name })) : [null];
    return inList(people, user.id).flatMap(({ id, fullname }) =>
      roles.map((itsRole) => ({ user: { id, fullName: fullname }, role: itsRole })),
    );
  });
}
