/*
 * Checks how usual hours, hours of single weekdays and working days are changed without one edit
 * disturbing the others. Most cases start from HOURS, where 9 to 17 is usual.
 */
import { expect, test } from "vitest";
import type { WorkingTime } from "../../common/records/services/WorkingTime";
import { copiedTo, hasRoomFor, hoursOf, usualSlots, withUsualSlots, withWorkingDay } from "./workingHours";

const span = (from: number, to: number) => ({ workingHourFromMins: from * 60, workingHourToMins: to * 60 });
const on = (days: string[], ...spans: ReturnType<typeof span>[]) => days.flatMap((day) => copiedTo(day, spans));

const WORKDAYS = ["Mon", "Tues", "Weds", "Thurs", "Fri"];
const WEEK = [...WORKDAYS, "Sat", "Sun"];
const OFFICE = span(9, 17);
const MORNING = span(10, 12);
const EVENING = span(18, 20);

/**
 * Weds differs through dayWorkingHours, Sat through its entry in workingHours, and Sun has no
 * hours stored, so each way of finding a day's hours is covered.
 */
const HOURS: WorkingTime = {
  workingDays: [...WORKDAYS, "Sat"],
  workingHours: [...on(WORKDAYS, OFFICE), ...on(["Sat"], MORNING)],
  dayWorkingHours: on(["Weds"], EVENING),
};

test("new usual hours leave the weekdays that had others", () => {
  const slots = [...usualSlots(HOURS), ...on(["Mon"], EVENING)];
  // Sat had 10 to 12 among workingHours, so that moves to dayWorkingHours before all seven days
  // get the new slots.
  expect(withUsualSlots(HOURS, slots)).toEqual({
    workingHours: on(WEEK, OFFICE, EVENING),
    dayWorkingHours: [...on(["Weds"], EVENING), ...on(["Sat"], MORNING)],
  });
});

test("deleted hours don't come back from the pair that stood for them", () => {
  const hours: WorkingTime = { workingDays: WEEK, workingHours: [], workingHourFromMins: 0, workingHourToMins: 480 };
  expect(usualSlots(hours)).toEqual(on(["Mon"], span(0, 8)));
  // An emptied list alone would bring 0 to 8 back, so withUsualSlots sets the pair to 0 as well.
  expect(usualSlots({ ...hours, ...withUsualSlots(hours, []) })).toEqual([]);
});

test("a new working day has the usual hours, and takes none from the others", () => {
  const sunday = withWorkingDay(HOURS, "Sun", true);
  expect(sunday).toEqual({
    workingDays: [...WORKDAYS, "Sat", "Sun"],
    workingHours: [...(HOURS.workingHours ?? []), ...on(["Sun"], OFFICE)],
  });
  expect(withWorkingDay(HOURS, "Sat", false)).toEqual({ workingDays: WORKDAYS });
});

test.each([
  ["Tues", OFFICE],
  ["Weds", EVENING],
  ["Sat", MORNING],
  ["Sun", OFFICE],
])("%s is edited from the hours that hold then", (day, hours) => {
  expect(hoursOf(HOURS, day)).toEqual(on([day], hours));
});

// Touching ends are allowed, as with 17 to 18, but 8 to 9.5 overlaps by half an hour and 7 to 7 is
// empty.
test.each([
  [span(8, 9), true],
  [span(17, 18), true],
  [span(8, 9.5), false],
  [span(16, 18), false],
  [span(10, 11), false],
  [span(8, 18), false],
  [span(7, 7), false],
])("%o finds room beside 9 to 17: %s", (added, hasRoom) => {
  expect(hasRoomFor(added, [OFFICE])).toBe(hasRoom);
});
