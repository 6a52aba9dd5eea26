import dayjs, { type Dayjs } from "dayjs";
import type { PathwayOffer, ServiceOffer, TriageHubOffer } from "../../records/services/ServiceOffer";
import type {
  NonWorkingDayEntry,
  RoleWorkingHoursEntry,
  WorkingHoursSlot,
  WorkingTime,
} from "../../records/services/WorkingTime";
import { fieldsOf, type Held } from "../store/fieldsOf";
import { type Persistent, persist } from "../store/persistent";
import { ISO_DATE, SHOWN_DATE } from "./dates";
import { ukTime } from "./ukTime";

/*
 * When a service works. A date is written DD/MM/YYYY or DD-MM-YYYY, a minute is counted from midnight. An override
 * holds the hours of one role and stands in for the service's.
 */

export const END_OF_DAY = 1439;
const DAYS_IN_WEEK = 7;

type Hours = Held<WorkingTime>;
type Override = Held<RoleWorkingHoursEntry> | null | undefined;

/** A moment in the terms of these rules. */
export function dateAndMinute(moment?: Date): { date: string; minute: number } {
  const time = ukTime(moment);
  return { date: time.format(SHOWN_DATE), minute: time.hour() * 60 + time.minute() };
}

export function isWorkingDay(service: Hours, override: Override, date: string): boolean {
  return isWorkingTimeDay(service, override, date).length > 0;
}

/** The stored keys of working days that name the date's weekday. */
export function isWorkingTimeDay(service: Hours, override: Override, date: string): string[] {
  return workingDayKeys(override ?? service, weekdayOf(date));
}

export function isSpecialWorkingDay(dayKey: string, date: string): boolean {
  return names(dayKey, weekdayOf(date));
}

export function isNonWorkingDay(
  days: Held<NonWorkingDayEntry[]> | null | undefined,
  date = dateAndMinute().date,
): boolean {
  const isoDate = calendarDay(date).format(ISO_DATE);
  return [...(days ?? [])].some((day) => fieldsOf<NonWorkingDayEntry>(day).date === isoDate);
}

/** Goes by the weekday alone. With `soon`, a slot that opens within the hour counts too. */
export function isWorkingHour(service: Hours, override: Override, date: string, minute: number, soon = false): boolean {
  return workingSlots(override ?? service, weekdayOf(date)).some((slot) => holds(slot, minute, soon));
}

/** The slot in which the service is at work. Its non-working days hold for every role. */
export function isWorkingTime(
  service: Hours,
  override: Override,
  date: string,
  minute: number,
  soon = false,
): Persistent<WorkingHoursSlot> | undefined {
  if (isNonWorkingDay(fieldsOf<WorkingTime>(service).nonWorkingDays, date)) return undefined;
  return persist(workingSlots(override ?? service, weekdayOf(date)).find((slot) => holds(slot, minute, soon)));
}

export function getWorkingDayTimes(service: Hours, override: Override, date: string): Persistent<WorkingHoursSlot[]> {
  return persist(workingSlots(override ?? service, weekdayOf(date)));
}

/** The hours of a date as referrers read them. */
export function getWorkingTime(service: Hours, override: Override, date: string): string {
  const slots = joinOvernight(workingSlots(override ?? service, weekdayOf(date)));
  slots.sort((one, other) => one.workingHourFromMins - other.workingHourFromMins);
  return slots.length > 0 ? `Available ${slots.map(hoursText).join(", ")}` : "";
}

/** Names the next opening within a week. */
export function getNearestTime(service: Hours, date: string, minute: number): string {
  const { nonWorkingDays } = fieldsOf<WorkingTime>(service);
  for (let daysAhead = 0; daysAhead <= DAYS_IN_WEEK; daysAhead++) {
    const day = calendarDay(date).add(daysAhead, "day").format(SHOWN_DATE);
    if (isNonWorkingDay(nonWorkingDays, day)) continue;
    const weekday = weekdayOf(day);
    const openings = workingSlots(service, weekday)
      .map((slot) => slot.workingHourFromMins)
      .filter((start) => daysAhead > 0 || start > minute);
    if (openings.length > 0) {
      return `Call direct is next available from ${weekday} ${timeText(Math.min(...openings))}`;
    }
  }
  return "";
}

/** When the slot around the minute ends, be it a working day or not. */
export function getCutOffTime(service: Hours, override: Override, date: string, minute: number): number | undefined {
  const slots = slotsOf(override ?? service, weekdayOf(date));
  return slots.find((slot) => holds(slot, minute))?.workingHourToMins;
}

type Signposts = Pick<ServiceOffer, "enableSignposting" | "hasPrescreenForm" | "pathways">;

export function hasSignposting(service: Held<Signposts>): boolean {
  return withDescendants(service).some((node) => node.enableSignposting || node.hasPrescreenForm);
}

export function hasPrescreenForm(service: Held<Signposts>): boolean {
  return withDescendants(service).some((node) => node.hasPrescreenForm);
}

function withDescendants(service: Held<Signposts>) {
  const root = fieldsOf<Signposts>(service);
  const pathways = Array.from(root.pathways ?? [], (pathway) => fieldsOf<PathwayOffer>(pathway));
  const triageHubs = pathways.flatMap((pathway) => [...(pathway.triageHubs ?? [])]);
  return [root, ...pathways, ...triageHubs.map((triageHub) => fieldsOf<TriageHubOffer>(triageHub))];
}

export function calendarDay(date: string): Dayjs {
  return dayjs(date.replaceAll("-", "/"), SHOWN_DATE, true);
}

function weekdayOf(date: string): string {
  return calendarDay(date).format("ddd");
}

/** "Tues" and "Thurs" are stored, "Tue" and "Thu" asked for. */
function names(dayKey: string, weekday: string): boolean {
  return dayKey.slice(0, 3) === weekday;
}

function workingDayKeys(hours: Hours, weekday: string): string[] {
  return [...(fieldsOf<WorkingTime>(hours).workingDays ?? [])].filter((dayKey) => names(dayKey, weekday));
}

function workingSlots(hours: Hours, weekday: string): WorkingHoursSlot[] {
  return workingDayKeys(hours, weekday).length > 0 ? slotsOf(hours, weekday) : [];
}

function slotsOf(hours: Hours, weekday: string): WorkingHoursSlot[] {
  const { dayWorkingHours, workingHours, workingHourFromMins, workingHourToMins } = fieldsOf<WorkingTime>(hours);
  const ofWeekday = (slot: WorkingHoursSlot) => names(slot.day, weekday);

  const daySlots = plainSlots(dayWorkingHours).filter(ofWeekday);
  if (daySlots.length > 0) return daySlots;
  const usualSlots = plainSlots(workingHours);
  if (usualSlots.length > 0) return usualSlots.filter(ofWeekday);
  return workingHourToMins ? [{ day: weekday, workingHourFromMins: workingHourFromMins ?? 0, workingHourToMins }] : [];
}

export function plainSlots(slots: Held<WorkingHoursSlot[]> | undefined): WorkingHoursSlot[] {
  return Array.from(slots ?? [], (slot) => fieldsOf<WorkingHoursSlot>(slot));
}

function holds(slot: WorkingHoursSlot, minute: number, soon = false): boolean {
  const isWithin = (moment: number) => slot.workingHourFromMins <= moment && moment < slot.workingHourToMins;
  return isWithin(minute) || (soon && isWithin(minute + 60));
}

/** The late and the early slot of a weekday are one span across midnight: 20:00 - 06:00. */
function joinOvernight(slots: WorkingHoursSlot[]): WorkingHoursSlot[] {
  const early = slots.find((slot) => slot.workingHourFromMins === 0);
  const late = slots.find((slot) => slot.workingHourToMins === END_OF_DAY);
  if (slots.length < 2 || !early || !late) return slots;
  const others = slots.filter((slot) => slot.workingHourFromMins !== 0 && slot.workingHourToMins !== END_OF_DAY);
  return [...others, { ...late, workingHourToMins: early.workingHourToMins }];
}

export function hoursText({ workingHourFromMins, workingHourToMins }: Omit<WorkingHoursSlot, "day">): string {
  if (workingHourFromMins === 0 && workingHourToMins === END_OF_DAY) return "24 hours a day";
  return `${timeText(workingHourFromMins)} - ${timeText(workingHourToMins)}`;
}

/** "HH:mm"; the end of the day is midnight. */
export function timeText(minute: number): string {
  return clockTime(minute === END_OF_DAY ? 0 : minute);
}

/** "HH:mm"; the last minute of a day is no midnight, at which the day would begin. */
export function clockTime(minute: number): string {
  return [Math.floor(minute / 60), minute % 60].map((part) => String(part).padStart(2, "0")).join(":");
}

/** Of "H:mm". */
export function minutesOf(time: string): number {
  const [hours = 0, minutes = 0] = time.split(":").map(Number);
  return hours * 60 + minutes;
}
