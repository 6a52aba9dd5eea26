/*
 * Checks which stretch of a day is offered for a new duty, given the service's hours, the duties
 * already there and the earliest start. The cases are written as clock times, turned into minutes
 * for firstFreeTime and back into text for comparing.
 */
import { expect, test } from "vitest";
import type { SlotTimes } from "../../../../common/components/controls/timeBars/geometry";
import { clockTime, minutesOf } from "../../../../common/utils/times/workingTime";
import { firstFreeTime } from "./firstFreeTime";

const slotsIn = (text: string): SlotTimes[] =>
  text.split(" ").flatMap((slot) => {
    // An empty text still splits into one empty slot, which has no second half and is dropped.
    const [from, to] = slot.split("-");
    return from && to ? [{ startTime: minutesOf(from), endTime: minutesOf(to) }] : [];
  });

// Between duties, 7:00-10:00 moves the start from 8:00 to 10:00, and 14:00-15:00 brings the end
// down to 14:00. The hour from 9:00 only stands in when no hours are left to come, not when duties
// fill them.
test.each<[when: string, hours: string, duties: string, earliest: string, expected: string | undefined]>([
  ["on another day", "13:00-17:00 8:00-12:00", "", "0:00", "08:00-12:00"],
  ["during the hours", "8:00-17:00", "", "10:55", "10:55-17:00"],
  ["before the hours", "8:00-17:00", "", "6:00", "08:00-17:00"],
  ["between two of them", "8:00-12:00 13:00-17:00", "", "12:30", "13:00-17:00"],
  ["after the hours", "8:00-17:00", "8:00-17:00", "20:00", "20:00-21:00"],
  ["on a day without hours", "", "", "0:00", "09:00-10:00"],
  ["until midnight", "0:00-24:00", "", "0:00", "00:00-23:59"],
  ["shortly before midnight", "8:00-17:00", "", "24:00", undefined],
  ["after a duty", "8:00-17:00", "8:00-12:00", "0:00", "12:00-17:00"],
  ["between duties", "8:00-17:00", "14:00-15:00 16:00-17:00 7:00-10:00", "0:00", "10:00-14:00"],
  ["after a whole morning", "8:00-12:00 13:00-17:00", "8:00-12:30", "0:00", "13:00-17:00"],
  ["with all hours taken", "8:00-12:00 13:00-17:00", "7:00-18:00", "9:00", undefined],
])("%s", (_when, hours, duties, earliest, expected) => {
  const found = firstFreeTime({ hours: slotsIn(hours), duties: slotsIn(duties), earliest: minutesOf(earliest) });
  // Undefined passes through as it is, so a case can expect that nothing is free.
  expect(found && `${clockTime(found.startTime)}-${clockTime(found.endTime)}`).toBe(expected);
});
