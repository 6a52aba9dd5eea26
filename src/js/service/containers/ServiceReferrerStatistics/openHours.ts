/*
 * Finds the hours at which a service is at work, as numbers from 0 to 23, from its slots or else
 * from its single pair of times. Times are minutes since midnight.
 */
import type { WorkingHours } from "../../../common/records/services/ScheduleEntry";
import type { WorkingHoursSlot } from "../../../common/records/services/WorkingTime";
import { plain } from "../../../common/utils/store/persistent";
import type { FiguresService } from "./FiguresService";

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

/** The hours of the day that begin while the service works; its first listed day stands for all. */
export function openHours(service: FiguresService): number[] {
  const slots = slotsOf(service);
  return HOURS.filter((hour) =>
    slots.some(({ workingHourFromMins, workingHourToMins }) => {
      // Only the hour's first minute counts: with 9:30 to 17:00, or 570 to 1020, hour 9 (540) is
      // out, 10 to 16 are in, and 17 (1020) is out.
      const minute = hour * 60;
      return minute >= workingHourFromMins && minute < workingHourToMins;
    }),
  );
}

function slotsOf(service: FiguresService): WorkingHours[] {
  const slots = plain<WorkingHoursSlot[]>(service.get("workingHours")) ?? [];
  if (slots.length > 0) return slots.filter(({ day }) => day === slots[0]?.day);
  // A start of 0 is midnight and valid, so a missing one becomes -1.
  const [from, to] = [service.get("workingHourFromMins") ?? -1, service.get("workingHourToMins") ?? 0];
  return from >= 0 && to > 0 ? [{ workingHourFromMins: from, workingHourToMins: to }] : [];
}
