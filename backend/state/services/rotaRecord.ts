/*
 * Puts rota slots and working hours into the shapes that pages show. Slots are read through
 * slotsBetween, which sorts them by day and start, and their minutes become clock texts through
 * timeText. The week view builds on both, while the working hours come from the service's settings
 * alone. Nothing here changes the state.
 */
import dayjs, { type Dayjs } from "dayjs";
import type { DashboardData } from "../../../src/js/common/records/cases/DashboardData";
import type { ScheduleEntry, WorkingHours } from "../../../src/js/common/records/services/ScheduleEntry";
import { ISO_DATE, mondayOf, SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import type { Person } from "../people/people";
import type { State } from "../State";
import { isFirstOnCall } from "./firstOnCall";
import { MIDNIGHT, type RotaSlot } from "./rota";
import type { Service } from "./services";

const DAYS_IN_WEEK = 7;
const USUAL_DAY: WorkingHours = { workingHourFromMins: 8 * 60, workingHourToMins: 18 * 60 };

/** The specialist's own times on these days, in their order. */
export function slotsBetween({ rota }: State, person: Person, from: string, to: string): RotaSlot[] {
  // Days are compared as texts, which works because "YYYY-MM-DD" sorts like the calendar. Both
  // `from` and `to` are included.
  return rota
    .of(person, from)
    .filter(({ date }) => date <= to)
    .toSorted((one, other) => one.date.localeCompare(other.date) || one.dailyMinutesFrom - other.dailyMinutesFrom);
}

export function describeSlot(state: State, slot: RotaSlot): ScheduleEntry {
  const { id, specialist, date, dailyMinutesFrom, dailyMinutesTo, serviceId, scheduledId } = slot;
  // A slot for all services has no service to look up, so below it is never shown as first on
  // call.
  const service = serviceId === undefined ? undefined : state.services.withId(serviceId);
  return {
    id,
    startDate: date,
    endDate: date,
    timeFrom: timeText(dailyMinutesFrom),
    timeTo: timeText(dailyMinutesTo),
    dailyMinutesFrom,
    dailyMinutesTo,
    hospitalDepartmentId: serviceId,
    scheduledId,
    firstOnCall: service !== undefined && isFirstOnCall(state, specialist, service, date),
  };
}

/** "09:00". */
export function timeText(minute: number): string {
  // The remainder makes the end of a day read as the start of one: 1440 gives "00:00", while 1439
  // gives "23:59" and 570 gives "09:30".
  const padded = (value: number) => String(value).padStart(2, "0");
  return `${padded(Math.floor((minute % MIDNIGHT) / 60))}:${padded(minute % 60)}`;
}

/** A week day by day, from its Monday as "DD/MM/YYYY"; none of its days when the specialist is never on call in it. */
export function rotaOfWeek(state: State, person: Person, monday: string): NonNullable<DashboardData["rota"]> {
  // Parsing is strict, and a text that doesn't fit falls back to the current week. A valid date is
  // taken as it is, so the seven days start there even if it is no Monday.
  const first = dayjs(monday, SHOWN_DATE, true);
  const start = first.isValid() ? first : mondayOf(dayjs());
  const days = Array.from({ length: DAYS_IN_WEEK }, (_, offset) => start.add(offset, "day"));
  const slots = slotsBetween(state, person, start.format(ISO_DATE), start.add(6, "day").format(ISO_DATE));
  if (slots.length === 0) return { dates: {} };
  return { dates: Object.fromEntries(days.map((day) => [day.format("YYYY/MM/DD"), timesOn(slots, day)])) };
}

/** Several services may share a time. */
function timesOn(slots: RotaSlot[], day: Dayjs): { from: string; to: string }[] {
  const times = slots
    .filter(({ date }) => date === day.format(ISO_DATE))
    .toSorted((one, other) => one.dailyMinutesFrom - other.dailyMinutesFrom)
    .map(({ dailyMinutesFrom, dailyMinutesTo }) => [timeText(dailyMinutesFrom), timeText(dailyMinutesTo)] as const);
  // Keyed by its text, such as "09:00,17:00", a time that two services share appears once. A Map
  // keeps the place of a key's first entry, so the order by start survives.
  return [...new Map(times.map((time) => [time.join(), time])).values()].map(([from, to]) => ({ from, to }));
}

/** When the service works, for the shading of the rota. */
export function describeHours(service: Partial<Service> = {}) {
  const { workingDays, dayWorkingHours, workingHours = [] } = service;
  const ranges = new Map<string, WorkingHours>();
  for (const { workingHourFromMins, workingHourToMins } of workingHours) {
    ranges.set(`${workingHourFromMins} ${workingHourToMins}`, { workingHourFromMins, workingHourToMins });
  }
  // The usual day stands in so that the minimum and maximum below never run over an empty list,
  // which would give infinite numbers. The returned `workingHours` stay empty in that case.
  const hours = ranges.size > 0 ? [...ranges.values()] : [USUAL_DAY];
  return {
    workingDays,
    dayWorkingHours,
    workingHours: [...ranges.values()],
    workingHourFromMins: service.workingHourFromMins ?? Math.min(...hours.map((each) => each.workingHourFromMins)),
    workingHourToMins: service.workingHourToMins ?? Math.max(...hours.map((each) => each.workingHourToMins)),
  };
}
