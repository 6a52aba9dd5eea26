/*
 * Reads weekdays, minutes and periods of work from requests, and refuses what does not fit.
 */
import { WEEK_DAY_KEYS } from "../../../src/js/common/utils/times/weekDays";
import { count, listOf, optional, type Reader, recordOf, refuse } from "../../readers";
import { MIDNIGHT } from "./rota";

/* Periods of work, as requests bring them. */

export const weekday: Reader<string> = (given) => WEEK_DAY_KEYS.find((key) => key === given) ?? refuse();

/**
 * `MIDNIGHT` itself is allowed, so a period can last until the day ends.
 */
export const minute: Reader<number> = (given) => {
  const minutes = count(given);
  return minutes === null || minutes > MIDNIGHT ? refuse() : minutes;
};

/**
 * The start must lie before the end: 540 to 540 is refused, and so is 1320 to 360.
 */
const slotOf =
  <Day>(readDay: Reader<Day>) =>
  (given: unknown) => {
    const slot = recordOf({ day: readDay, workingHourFromMins: minute, workingHourToMins: minute })(given);
    return slot.workingHourFromMins < slot.workingHourToMins ? slot : refuse();
  };

export const slotsIn = listOf(slotOf(weekday));
/** Those without a day are for all of them. */
export const usualSlotsIn = listOf(slotOf(optional(weekday)));
