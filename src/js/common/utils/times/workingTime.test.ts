/*
 * Describes when a service is open, through one sample clinic whose weekdays each show a different
 * case, and a role with hours of its own. The tests ask for the hours as text, for single minutes,
 * for the next opening and for the cut-off, always in minutes after midnight. All but the last
 * test run twice, with plain and with persistent records, since both must give the same answers.
 */
import { afterEach, describe, expect, test, vi } from "vitest";
import type { WorkingTime } from "../../records/services/WorkingTime";
import { persist } from "../store/persistent";
import {
  dateAndMinute,
  getCutOffTime,
  getNearestTime,
  getWorkingDayTimes,
  getWorkingTime,
  hasPrescreenForm,
  hasSignposting,
  isNonWorkingDay,
  isWorkingDay,
  isWorkingHour,
  isWorkingTime,
} from "./workingTime";

const slot = (day: string, from: number, to: number) => ({ day, workingHourFromMins: from, workingHourToMins: to });

/**
 * Dates are given with slashes here and with hyphens below, and both have to be understood.
 */
const MONDAY = "05/01/2026";
const TUESDAY = "06-01-2026";
const WEDNESDAY = "07-01-2026";
const THURSDAY = "08-01-2026";
const FRIDAY = "09-01-2026";
const SATURDAY = "10-01-2026";

/**
 * Monday's slots are out of order, Tuesday has other hours in `dayWorkingHours`, Wednesday is a
 * working day without slots, Thursday the 8th is closed, Friday's slots meet at midnight, and
 * Saturday has a slot but is no working day.
 */
const CLINIC: WorkingTime = {
  workingDays: ["Mon", "Tues", "Weds", "Thurs", "Fri"],
  workingHours: [
    slot("Mon", 780, 1020),
    slot("Mon", 540, 720),
    slot("Tues", 540, 720),
    slot("Thurs", 0, 1439),
    slot("Fri", 0, 360),
    slot("Fri", 1200, 1439),
    slot("Sat", 600, 660),
  ],
  dayWorkingHours: [slot("Tues", 480, 1110)],
  // Not used beside `workingHours`.
  workingHourFromMins: 60,
  workingHourToMins: 120,
  nonWorkingDays: [{ date: "2026-01-08" }],
};
const NIGHT_SHIFT = {
  role: { id: 7, name: "Registrar" },
  workingDays: ["Sat"],
  workingHours: [slot("Sat", 1200, 1380)],
};
const ONE_SLOT: WorkingTime = { workingDays: ["Mon", "Weds"], workingHourFromMins: 480, workingHourToMins: 1020 };
const NO_HOURS: WorkingTime = { workingDays: ["Mon"], workingHours: [], workingHourFromMins: null };

afterEach(() => vi.useRealTimers());

describe.each<[held: string, hold: <T>(record: T) => T]>([
  ["plain", (record) => record],
  ["persistent", (record) => persist(record) as typeof record],
])("a %s service", (_held, hold) => {
  const clinic = hold(CLINIC);
  const nightShift = hold(NIGHT_SHIFT);

  // A slot's last minute is outside it: Monday's 540 to 720 is open at 719 and closed at 720. So
  // even the "24 hours" of Thursday, 0 to 1439, are closed at 1439.
  test.each<[day: string, date: string, hours: string, open: number[]]>([
    ["two slots, stored out of order", MONDAY, "Available 09:00 - 12:00, 13:00 - 17:00", [540, 719, 780, 1019]],
    ["slots of the day's own", TUESDAY, "Available 08:00 - 18:30", [480, 540, 719, 720, 780, 1019]],
    ["no slots on a working day", WEDNESDAY, "", []],
    [
      "the whole day but its last minute",
      THURSDAY,
      "Available 24 hours a day",
      [0, 359, 480, 540, 719, 720, 780, 1019, 1200],
    ],
    ["a night in two slots", FRIDAY, "Available 20:00 - 06:00", [0, 359, 1200]],
    ["slots on a day off", SATURDAY, "", []],
  ])("with %s", (_day, date, hours, open) => {
    const minutes = [0, 359, 480, 540, 719, 720, 780, 1019, 1200, 1439];
    expect(getWorkingTime(clinic, null, date)).toBe(hours);
    expect(minutes.filter((minute) => isWorkingHour(clinic, null, date, minute))).toEqual(open);
  });

  test("is at work in the slot around the minute", () => {
    expect(isWorkingTime(clinic, null, MONDAY, 800)).toEqual(persist(slot("Mon", 780, 1020)));
    expect(isWorkingTime(clinic, null, MONDAY, 740)).toBeUndefined();
    expect(getWorkingDayTimes(clinic, null, TUESDAY)).toEqual(persist([slot("Tues", 480, 1110)]));
  });

  test("counts as open within the hour before a slot when asked for soon", () => {
    // Tuesday's slot begins at 480, so "soon" starts at 420, 60 minutes before.
    expect([419, 420].map((minute) => isWorkingHour(clinic, null, TUESDAY, minute, true))).toEqual([false, true]);
    expect(isWorkingHour(clinic, null, TUESDAY, 420)).toBe(false);
  });

  test("is closed on a non-working day, for every role, although its weekday has hours", () => {
    // isWorkingHour goes by the weekday alone and says yes on the 8th; isWorkingTime also heeds
    // `nonWorkingDays`. A week later the same role is at work again.
    const everyDay = hold({ ...NIGHT_SHIFT, workingDays: ["Thurs"], workingHours: [slot("Thurs", 0, 1439)] });
    expect(isWorkingHour(clinic, null, THURSDAY, 600)).toBe(true);
    expect(isWorkingTime(clinic, null, THURSDAY, 600)).toBeUndefined();
    expect(isWorkingTime(clinic, everyDay, THURSDAY, 600)).toBeUndefined();
    expect(isWorkingTime(clinic, everyDay, "15/01/2026", 600)).toBeDefined();
  });

  test("follows a role's own days and hours", () => {
    expect([isWorkingDay(clinic, nightShift, MONDAY), isWorkingDay(clinic, nightShift, SATURDAY)]).toEqual([
      false,
      true,
    ]);
    expect(getWorkingTime(clinic, nightShift, SATURDAY)).toBe("Available 20:00 - 23:00");
  });

  // With no `workingHours`, the pair 480 to 1020 holds for each working day; an empty list and a
  // null start give no hours.
  test("without a list of slots has one slot on every working day, or none", () => {
    expect(getWorkingTime(hold(ONE_SLOT), null, WEDNESDAY)).toBe("Available 08:00 - 17:00");
    expect(getWorkingTime(hold(NO_HOURS), null, MONDAY)).toBe("");
  });

  // A slot that begins at the very minute asked about is not the next one: at 780 on Monday the
  // answer is Tuesday 08:00, not Monday 13:00.
  test.each<[what: string, service: WorkingTime, date: string, minute: number, opening: string]>([
    ["later that day", CLINIC, MONDAY, 720, "Mon 13:00"],
    ["the next day", CLINIC, MONDAY, 780, "Tue 08:00"],
    ["at midnight, past a day without slots and one on which it is closed", CLINIC, TUESDAY, 1110, "Fri 00:00"],
    ["in the evening of a night shift", CLINIC, FRIDAY, 600, "Fri 20:00"],
    ["after days off", CLINIC, SATURDAY, 0, "Mon 09:00"],
    ["on the same weekday a week later", { ...ONE_SLOT, workingDays: ["Mon"] }, MONDAY, 1020, "Mon 08:00"],
  ])("opens next %s", (_what, service, date, minute, opening) => {
    expect(getNearestTime(hold(service), date, minute)).toBe(`Call direct is next available from ${opening}`);
  });

  test("that never opens names no opening", () => {
    expect(getNearestTime(hold(NO_HOURS), MONDAY, 0)).toBe("");
    expect(getNearestTime(hold({ ...ONE_SLOT, workingDays: [] }), MONDAY, 0)).toBe("");
  });

  // Days off don't matter here: Saturday's slot still gives 660. At 600 the night shift, 1200 to
  // 1380, has no slot around the minute, so there is no cut-off.
  test("is cut off at the end of the slot of the day asked for", () => {
    expect(getCutOffTime(clinic, null, MONDAY, 600)).toBe(720);
    expect(getCutOffTime(clinic, null, SATURDAY, 600)).toBe(660);
    expect(getCutOffTime(clinic, nightShift, SATURDAY, 600)).toBeUndefined();
  });

  // A prescreen form on a hub counts as signposting too, but signposting alone means no form.
  test("signposts through any pathway or triage hub", () => {
    const triageHub = { id: 100, name: "Rapid access" };
    const withHub = (flags: object) =>
      hold({ pathways: [{ id: 10, name: "Chest pain", triageHubs: [{ ...triageHub, ...flags }] }] });
    const answers = [{}, { enableSignposting: true }, { hasPrescreenForm: true }].map((flags) => [
      hasSignposting(withHub(flags)),
      hasPrescreenForm(withHub(flags)),
    ]);
    expect(answers).toEqual([
      [false, false],
      [true, false],
      [true, true],
    ]);
  });
});

// Without a date, both functions take the current one. Two minutes apart, over midnight, the 8th
// turns from not yet closed into closed, and the minute goes from 1439 to 1.
test("today is the day on which somebody asks", () => {
  const days = [{ date: "2026-01-08" }];
  vi.setSystemTime(new Date(2026, 0, 7, 23, 59));
  expect([isNonWorkingDay(days), dateAndMinute().minute]).toEqual([false, 1439]);
  vi.setSystemTime(new Date(2026, 0, 8, 0, 1));
  expect([isNonWorkingDay(days), dateAndMinute().minute]).toEqual([true, 1]);
  expect(isNonWorkingDay(undefined)).toBe(false);
});
