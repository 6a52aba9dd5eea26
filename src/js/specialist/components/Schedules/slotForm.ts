import type { Dayjs } from "dayjs";
import type { NewSchedule } from "../../../common/records/services/ScheduleEntry";
import { toggled } from "../../../common/utils/store/toggled";
import { ISO_DATE, SHOWN_DATE } from "../../../common/utils/times/dates";
import { timeOfDay } from "../../../common/utils/times/timeOfDay";
import { ukTime } from "../../../common/utils/times/ukTime";
import { WEEK_DAY_KEYS } from "../../../common/utils/times/weekDays";
import { minutesOf } from "../../../common/utils/times/workingTime";

/** In months. */
export const LONGEST_RANGE = 3;

export type Repeat = "None" | "Every day";

/** Times of day are written "H:mm"; a date is null while its field is empty. */
export type SlotForm = {
  timeFrom: string;
  timeTo: string;
  startDate: Dayjs | null;
  endDate: Dayjs | null;
  repeat: Repeat;
  /** In the order in which they were chosen. */
  days: string[];
};

const HOUR = 60;
const DAY = 24 * HOUR;
const FIRST_END = 30;

export function newSlotForm(now = ukTime()): SlotForm {
  const today = now.startOf("day");
  const hour = now.hour() * HOUR;
  return {
    timeFrom: timeOf(hour),
    timeTo: timeOf(hour + 2 * HOUR),
    startDate: today,
    endDate: today,
    repeat: "None",
    days: [],
  };
}

/** The day's end is written as the midnight at which the next one begins. */
function timeOf(minutes: number): string {
  const time = minutes % DAY;
  return `${Math.floor(time / HOUR)}:${String(time % HOUR).padStart(2, "0")}`;
}

export function chooseStart(form: SlotForm, timeFrom: string): SlotForm {
  const start = minutesOf(timeFrom);
  const isPastEnd = start > minutesOf(form.timeTo);
  return { ...form, timeFrom, timeTo: isPastEnd ? timeOf(Math.min(start + HOUR, DAY)) : form.timeTo };
}

export function chooseEnd(form: SlotForm, timeTo: string): SlotForm {
  const end = minutesOf(timeTo);
  const isBeforeStart = end < minutesOf(form.timeFrom);
  return { ...form, timeTo, timeFrom: isBeforeStart ? timeOf(Math.max(end - HOUR, FIRST_END)) : form.timeFrom };
}

export function chooseFirstDay(form: SlotForm, startDate: Dayjs | null): SlotForm {
  const isKept = form.endDate && !startDate?.isAfter(form.endDate, "day");
  return { ...form, startDate, endDate: isKept ? form.endDate : startDate };
}

export function chooseLastDay(form: SlotForm, endDate: Dayjs | null): SlotForm {
  const isBeforeStart = endDate && form.startDate && endDate.isBefore(form.startDate, "day");
  return { ...form, endDate, startDate: isBeforeStart ? endDate : form.startDate };
}

export function chooseRepeat(form: SlotForm, repeat: Repeat): SlotForm {
  return {
    ...form,
    repeat,
    days: repeat === "Every day" ? WEEK_DAY_KEYS : form.days,
    endDate: form.startDate?.add(1, "week") ?? null,
  };
}

export function toggleDay(form: SlotForm, day: string): SlotForm {
  return { ...form, days: toggled(form.days, day) };
}

/** A slot that does not repeat has only its first day, whatever the hidden field holds. */
export function isRangeTooLong({ repeat, startDate, endDate }: SlotForm): boolean {
  if (repeat === "None" || !startDate || !endDate) return false;
  return endDate.isAfter(startDate.add(LONGEST_RANGE, "month"), "day");
}

/** Nothing while a date is missing. */
export function availabilityText({ timeFrom, timeTo, startDate, endDate, repeat, days }: SlotForm): string {
  const clock = (time: string): string => timeOfDay(time, "H:mm").format("h:mm A");
  const [first, last] = [startDate, endDate].map((date) => date?.format(SHOWN_DATE));
  if (!first || !last) return "";
  const when = repeat === "None" ? `on ${first}` : `every ${days.join(", ")} between ${first} and ${last}`;
  return `I will be available from\u00a0${clock(timeFrom)}\u00a0until\u00a0${clock(timeTo)} ${when}.`;
}

export function toNewSchedule({ timeFrom, timeTo, startDate, endDate, repeat, days }: SlotForm): NewSchedule {
  const dateFrom = startDate?.format(ISO_DATE) ?? "";
  const times = { dateFrom, timeFrom, timeTo };
  if (repeat === "None") return { ...times, dateTo: dateFrom };
  return { ...times, dateTo: endDate?.format(ISO_DATE) ?? "", days };
}

type TimeChoice = { value: string; label: string };

/** Each half hour, and the last minute of the day. */
const TIMES: TimeChoice[] = [
  ...Array.from({ length: 48 }, (_, index) => {
    const minutes = index * 30;
    const isMorning = minutes < DAY / 2;
    const shown = isMorning || minutes < DAY / 2 + HOUR ? minutes : minutes - DAY / 2;
    return { value: timeOf(minutes), label: `${timeOf(shown)} ${isMorning ? "AM" : "PM"}` };
  }),
  { value: "23:59", label: "00:00 AM" },
];

export const START_TIMES = TIMES.slice(0, -1);

/** Midnight can't be chosen as an end, only arrived at: it is listed while it is the end. */
export function endTimes(timeTo: string): TimeChoice[] {
  return timeTo === "0:00" ? TIMES : TIMES.slice(1);
}
