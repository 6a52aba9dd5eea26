/*
 * Turns a wish with dates and clock texts into times that each lie within one day, as the rota
 * keeps them. Bad input is thrown as a Refusal before any time is made.
 */
import dayjs, { type Dayjs } from "dayjs";
import type { NewSchedule } from "../../../src/js/common/records/services/ScheduleEntry";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import { Refusal } from "../Refusal";
import { MIDNIGHT, type RotaSlot, timeOn } from "./rota";

/** Of a series. */
const MONTHS = 3;

type Times = Pick<RotaSlot, "date" | "dailyMinutesFrom" | "dailyMinutesTo">;

export const isToCome = ({ date, dailyMinutesTo }: Times) => timeOn(date, dailyMinutesTo) > Date.now();

/** One for each day; a time that runs into the next day goes on there. */
export function timesOf({ dateFrom, dateTo, timeFrom, timeTo, days = [] }: NewSchedule): Times[] {
  const [first, last] = [dateFrom, dateTo].map((date) => dayjs(date, ISO_DATE, true)) as [Dayjs, Dayjs];
  // An end of "00:00" gives 0 and so counts as midnight at the end of the day; "00:00" to "00:00"
  // is thus a whole day.
  const [from, to] = [minuteOf(timeFrom), minuteOf(timeTo) || MIDNIGHT];
  const isPossible = first.isValid() && last.isValid() && !last.isBefore(first) && from < MIDNIGHT && from !== to;
  if (!isPossible) throw new Refusal(400, "This is no time to be on call.");
  if (last.isAfter(first.add(MONTHS, "month"))) throw new Refusal(400, `A series lasts ${MONTHS} months at most.`);

  // Days are chosen by where a duty begins. With "Monday" alone, a night duty still runs into
  // Tuesday.
  const isMeant = (day: Dayjs) => days.length === 0 || days.some((name) => name.startsWith(day.format("ddd")));
  return Array.from({ length: last.diff(first, "day") + 1 }, (_, offset) => first.add(offset, "day"))
    .filter(isMeant)
    .flatMap((day) => {
      if (from < to) return [timesOn(day, from, to)];
      return [timesOn(day, from, MIDNIGHT), timesOn(day.add(1, "day"), 0, to)];
    });
}

const timesOn = (day: Dayjs, dailyMinutesFrom: number, dailyMinutesTo: number): Times => ({
  date: day.format(ISO_DATE),
  dailyMinutesFrom,
  dailyMinutesTo,
});

/** Of "9:30". */
function minuteOf(time: string): number {
  const [, hours, minutes] = /^(\d{1,2}):([0-5]\d)$/.exec(time) ?? [];
  const minute = Number(hours) * 60 + Number(minutes);
  // A text that doesn't match gives NaN, for which any comparison is false. The negated form
  // therefore refuses it too, where `minute > MIDNIGHT` would let it through. "24:00" passes.
  if (!(minute <= MIDNIGHT)) throw new Refusal(400, "This is no time of day.");
  return minute;
}
