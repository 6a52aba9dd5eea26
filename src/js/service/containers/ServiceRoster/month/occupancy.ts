import type { RosterBar } from "../../../../common/records/services/RosterEntry";
import type { WorkingHoursSlot, WorkingTime } from "../../../../common/records/services/WorkingTime";
import { fieldsOf, type Held } from "../../../../common/utils/store/fieldsOf";
import { isSpecialWorkingDay, plainSlots } from "../../../../common/utils/times/workingTime";
import type { Entry } from "../entries";

/** Minutes after midnight. */
type Span = { from: number; to: number };

/** The times of everybody together, by days as "YYYY-MM-DD". */
export function barsByDay(entries: Iterable<Entry>): Map<string, RosterBar[]> {
  const days = new Map<string, RosterBar[]>();
  for (const entry of entries) {
    for (const [day, bars] of entry.get("rosters")) {
      days.set(day, [...(days.get(day) ?? []), ...bars.toArray().map((bar) => bar.toJSON())]);
    }
  }
  return days;
}

/**
 * From the first working hour to the last. On a weekday without hours of its own it is as long as on others, so that
 * their times can be compared.
 */
export function workingSpan(hours: Held<WorkingTime>, date: string): Span {
  const { dayWorkingHours, workingHours, workingHourFromMins, workingHourToMins } = fieldsOf<WorkingTime>(hours);
  const ofDay = plainSlots(dayWorkingHours).filter((slot) => isSpecialWorkingDay(slot.day, date));
  const usual = plainSlots(workingHours).filter((slot, _index, [first]) => slot.day === first?.day);
  const [first, ...others] = (ofDay.length > 0 ? ofDay : usual).sort(byStart);
  if (!first) return { from: workingHourFromMins ?? 0, to: workingHourToMins ?? 0 };
  return { from: first.workingHourFromMins, to: (others.at(-1) ?? first).workingHourToMins };
}

const byStart = (one: WorkingHoursSlot, other: WorkingHoursSlot): number =>
  one.workingHourFromMins - other.workingHourFromMins;

/** Where somebody is on duty, in parts of the span. */
export function marksIn({ from, to }: Span, bars: RosterBar[]): Span[] {
  const place = (minute: number): number => Math.min(1, Math.max(0, (minute - from) / (to - from)));
  return bars
    .filter((bar) => !bar.pause && !bar.isLongPause)
    .map((bar) => ({ from: place(bar.fromMins), to: place(bar.toMins) }))
    .filter((mark) => mark.from < mark.to);
}
