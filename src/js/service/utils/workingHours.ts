import type { WorkingHoursSlot, WorkingTime } from "../../common/records/services/WorkingTime";
import { WEEK_DAY_KEYS } from "../../common/utils/times/weekDays";

/*
 * The hours of a service, or of one of its roles, as they are edited: the usual ones, and weekdays with hours of their
 * own. The record repeats the usual ones for each weekday.
 */

type Slots = WorkingHoursSlot[];

/** "Tues" and "Tue" are the same. */
export const isOn = (day: string) => (slot: { day: string }) => slot.day.slice(0, 3) === day.slice(0, 3);

/** As they are stored for one weekday. */
export function slotsOn({ dayWorkingHours = [], workingHours = [] }: WorkingTime, day: string): Slots {
  const own = dayWorkingHours.filter(isOn(day));
  return own.length > 0 ? own : workingHours.filter(isOn(day));
}

export function usualSlots({ workingHours = [], workingHourFromMins, workingHourToMins }: WorkingTime): Slots {
  const [first] = workingHours;
  if (first) return workingHours.filter(isOn(first.day));
  return workingHourToMins ? [{ day: "Mon", workingHourFromMins: workingHourFromMins ?? 0, workingHourToMins }] : [];
}

/** What holds on a weekday once the service works on it. */
export function hoursOf(hours: WorkingTime, day: string): Slots {
  const stored = slotsOn(hours, day);
  return stored.length > 0 ? stored : copiedTo(day, usualSlots(hours));
}

/** The weekdays that had other hours until now keep them as their own. */
export function withUsualSlots(hours: WorkingTime, slots: Slots): WorkingTime {
  const own = hours.dayWorkingHours ?? [];
  const usual = textOf(usualSlots(hours));
  const others = WEEK_DAY_KEYS.filter((day) => !own.some(isOn(day)) && textOf(hoursOf(hours, day)) !== usual);
  return {
    dayWorkingHours: [...own, ...others.flatMap((day) => slotsOn(hours, day))],
    workingHours: WEEK_DAY_KEYS.flatMap((day) => copiedTo(day, slots)),
    // Without usual hours the service would go by this pair.
    ...(slots.length === 0 && { workingHourFromMins: 0, workingHourToMins: 0 }),
  };
}

/** Without any, the usual hours hold. */
export function withOwnSlots({ dayWorkingHours = [] }: WorkingTime, day: string, slots: Slots): WorkingTime {
  const isOfDay = isOn(day);
  return { dayWorkingHours: [...dayWorkingHours.filter((slot) => !isOfDay(slot)), ...copiedTo(day, slots)] };
}

export function withWorkingDay(hours: WorkingTime, day: string, isWorking: boolean): WorkingTime {
  const { workingDays = [], workingHours = [] } = hours;
  const changed = { workingDays: WEEK_DAY_KEYS.filter((key) => (key === day ? isWorking : workingDays.includes(key))) };
  // The usual hours may be stored for the former working days alone.
  const hasHours = workingHours.length === 0 || slotsOn(hours, day).length > 0;
  return hasHours ? changed : { ...changed, workingHours: [...workingHours, ...hoursOf(hours, day)] };
}

type Times = Pick<WorkingHoursSlot, "workingHourFromMins" | "workingHourToMins">;

/** Whether another period finds room among them; it may begin where one ends. */
export function hasRoomFor({ workingHourFromMins: from, workingHourToMins: to }: Times, slots: Times[]): boolean {
  return from < to && slots.every((slot) => to <= slot.workingHourFromMins || slot.workingHourToMins <= from);
}

export const copiedTo = (day: string, slots: Times[]): Slots =>
  slots.map(({ workingHourFromMins, workingHourToMins }) => ({ day, workingHourFromMins, workingHourToMins }));

export const inOrder = <Slot extends Times>(slots: Slot[]): Slot[] =>
  [...slots].sort((one, other) => one.workingHourFromMins - other.workingHourFromMins);

const textOf = (slots: Slots): string => JSON.stringify(inOrder(copiedTo("", slots)));
