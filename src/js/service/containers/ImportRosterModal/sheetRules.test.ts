/*
 * Pins down how a roster sheet is judged and turned into duties. The tests go from the whole sheet
 * to its headings, then to single rows, and end with the schedules, where refused rows must be
 * missing and overlapping shifts joined. They share one service whose people, holidays and
 * non-working day are chosen to clash in particular ways. Its dates are counted from the day of
 * the run, because past days are refused.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { ISO_DATE, SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { CARDIOLOGY } from "../../actions/fixture";
import {
  checkRosterSheet,
  parseRosterTimeSpan,
  rosterHeaderLabel,
  validateRosterHeader,
  validateRosterRow,
} from "./sheetRules";
import { schedulesOf } from "./sheetSchedules";

/**
 * The username is the first name in small letters; the holidays below are found by it.
 */
const person = (id: number, firstName: string, surname: string) => ({
  id,
  surname,
  fullname: `${firstName} ${surname}`,
  username: firstName.toLowerCase(),
});

const today = ukTime().startOf("day");
const shown = (days: number) => today.add(days, "day").format(SHOWN_DATE);
const iso = (days: number) => today.add(days, "day").format(ISO_DATE);

const REGISTRAR = { id: 2, name: "Registrar" };
const WEEK = ["Mon", "Tues", "Weds", "Thurs", "Fri", "Sat", "Sun"];
/**
 * Ann and Ben share a surname, so "Bell" is ambiguous but a full name is not. The two Eves share
 * even that. Dora is archived and must not count, which leaves Cat as the only "Dean".
 */
const SERVICE: ServiceRecord = {
  ...CARDIOLOGY,
  specialists: [
    ...[person(7, "Ann", "Bell"), person(8, "Ben", "Bell"), person(9, "Cat", "Dean")],
    ...[person(10, "Eve", "O'Ford"), person(11, "Eve", "O'Ford")],
    { ...person(12, "Dora", "Dean"), archived: true },
  ],
  nonWorkingDays: [{ date: iso(3) }],
  roleWorkingHours: [{ role: REGISTRAR, workingDays: WEEK, workingHourFromMins: 1020, workingHourToMins: 1439 }],
};
/**
 * Cat is away from tomorrow to the day after, both included. The dates are written with slashes
 * here, unlike the service's own ISO dates.
 */
const HOLIDAYS = { cat: [{ start: iso(1).replaceAll("-", "/"), end: iso(2).replaceAll("-", "/") }] };

// Runs after a failed test too, so a faked date can't leak into the next one.
afterEach(() => {
  vi.useRealTimers();
});

// A second column is refused only if its heading reads as "Date", whatever its case and spaces,
// and it holds a date other than the first column's in that row. "2090-07-01" is the same day as
// "01/07/2090" and passes.
test.each([
  ["of the next month", "Date", "01/08/2090", true],
  ["that somebody has typed", " DATE", "1 August", true],
  ["that are the same", "Date", "01/07/2090 ", false],
  ["that are the same in another form", "Date", "2090-07-01", false],
  ["without a date", "Date", "Sat", false],
  ["of something else", "Changed on", "01/08/2090", false],
])("a second column with dates %s", (_what, heading, date, isRefused) => {
  const sheet = [
    ["Date", "Consultant", "", heading, "Consultant"],
    ["01/07/2090", "Bell", "", date, "Dean"],
    ["02/07/2090", "Dean", "", "", ""],
  ];
  const fault = "There are several columns with dates. Please put the months below each other.";
  expect(checkRosterSheet(sheet)).toBe(isRefused ? fault : undefined);
});

test.each([
  ["08:00-13:00", undefined, "08:00 am - 13:00 pm"],
  [" 0800 - 13 : 00 ", undefined, "08:00 am - 13:00 pm"],
  ["09:00-09:00", undefined, "09:00 am - 09:00 am"],
  ["17:00 – 22:00", undefined, "17:00 pm - 22:00 pm"],
  ["17.00\u00a0— 22.00", undefined, "17:00 pm - 22:00 pm"],
  ["16:00-24:00", undefined, "16:00 pm - 23:59 pm"],
  ["", "Header () must be formatted as a time span (HH:mm - HH:mm).", " - "],
  ["On call", "Time span (On call) must be in the format of 'HH:mm-HH:mm'.", "On call"],
  ["8:00-12:00-14:00", "Time span (8:00-12:00-14:00) must be in the format of 'HH:mm-HH:mm'.", "8:00-12:00-14:00"],
  ["25:00-26:00", "Start time (25:00) is invalid.", "25:00-26:00"],
  ["08:00-noon", "End time (noon) is invalid.", "08:00-noon"],
  ["17:00-08:00", "Start time (17:00) must be strictly before end time (08:00).", "17:00-08:00"],
])("of several columns, %j is checked", (heading, fault, label) => {
  // The heading is checked beside a second one, because several columns need hours that can be
  // read, while a single one may do without. Undefined means accepted.
  expect(validateRosterHeader(["10:00-11:00", heading])).toBe(fault);
  expect(rosterHeaderLabel(heading)).toBe(label);
});

// Only headings that seem to hold hours but can't be read are refused. "Wards 10-12" is a name,
// "Evening 17-22" looks like hours. "17:00-08:00" is fine here, though it was refused among
// several columns above.
test("a single column may be called anything but times that can't be read", () => {
  const names = [
    ...["", "On call", "Ward 5 AMU", "Wards 10-12", "5th floor", "24/7", "Rota 2026-2027", "Bleep 2200"],
    ...["On call (6-12 July)", "On call 24-7", "On call 4-10/1", "Paediatrics (0-16)"],
  ];
  const readable = ["17:00-08:00", "20:00-8:00", "12:00-0:00", "8:00-12:00-14:00"];
  const unreadable = [
    ...["17:00 to 22:00", "5pm-10pm", "9 a.m. – 1 p.m.", "1700-2200hrs", "On call 17.00 to 22.00", "08:00-noon"],
    ...["8-12", "9 to 5", "Evening 17-22", "Evening (17-22)", "On call 17-22", "On call (17-22) ward", "17-22 Junior"],
    ...["9:00-5:00", "12:00-5:00", "1200-500", "08/12/2026", "2026-12-08"],
  ];
  // Keeps the headings with a fault, so the result must be the third list, whole and in its order.
  const refused = [...names, ...readable, ...unreadable].filter((heading) => validateRosterHeader([heading]));
  expect(refused).toEqual(unreadable);
});

test("a shift may end on the next day", () => {
  expect(parseRosterTimeSpan("17:00-08:00")).toEqual({ timeFrom: "17:00", timeTo: "08:00" });
});

test("a shift may begin at a time that is missing today, when summer time begins", () => {
  // On that morning British clocks jump from 01:00 to 02:00, so 01:00 taken on today's date would
  // turn into another time. Only Date is faked; timers go on as usual.
  vi.useFakeTimers({ now: new Date("2027-03-28T09:00:00Z"), toFake: ["Date"] });
  expect(validateRosterHeader(["01:00-08:00", "17:00-23:00"])).toBeUndefined();
  expect(rosterHeaderLabel("01:00-08:00")).toBe("01:00 am - 08:00 am");
  expect(parseRosterTimeSpan("17:00-01:00")).toEqual({ timeFrom: "17:00", timeTo: "01:00" });
});

// The cases also fix which fault is named first: a past date comes before an unknown name, and an
// unknown name before a non-working day. A blank name on a working day is no fault.
test.each([
  [shown(0), " dEAN ", undefined],
  [shown(0), " ben bELL ", undefined],
  [shown(0), "Ben\u00a0Bell", undefined],
  [shown(0), "Dora Dean", "No specialist with the surname or full name 'Dora Dean' is found."],
  [shown(0), "Bell", "Several specialists have the surname 'Bell'. Please enter the full name in the spreadsheet."],
  [
    shown(0),
    "Eve O’Ford",
    "Several specialists have the full name 'Eve O’Ford'. Please add this duty on the roster itself.",
  ],
  [shown(0), "", undefined],
  [shown(3), "", "The date is a non-working day"],
  ["", "Bell", "The date is blank"],
  ["31/02/2090", "Bell", "The date is invalid"],
  [shown(-1), "Nobody", "The date is in the past"],
  [shown(3), " Nobody ", "No specialist with the surname or full name 'Nobody' is found."],
  [shown(1), "Cat Dean", "Cat Dean is on holiday on that day."],
  [shown(2), "dean", "Cat Dean is on holiday on that day."],
  [shown(4), "dean", undefined],
])("%j with %j: %s", (date, name, fault) => {
  // The name stands before the date here, so the columns must be found by position and not by
  // order.
  expect(validateRosterRow(SERVICE, [name, date], { date: 1, roster: [0] }, HOLIDAYS)).toBe(fault);
});

// Of three rows only the first counts: "Nobody" is unknown and "Bell" ambiguous, and either fault
// drops the row along with Dean's duty in it. "On call" names no hours, so Ben gets the
// registrar's, 17:00 to 23:59.
test("two people share a shift; without times in the heading the role's hours count", () => {
  const sheet = {
    header: ["Date", "08:00-13:00", "08:00-13:00", "On call"],
    rows: [
      [shown(4), "Ann Bell", "Dean", "Ben Bell"],
      [shown(5), "Nobody", "Dean", ""],
      [shown(6), "Bell", "Dean", ""],
    ],
    firstOnCalls: { [shown(4)]: 9 },
    availabilityRules: {},
    roles: [REGISTRAR.id],
  };
  const duties = schedulesOf(SERVICE, { ...sheet, columns: { date: 0, roster: [1, 2, 3] } });
  expect(duties).toEqual(
    [
      { specialistId: 7, timeFrom: "08:00", timeTo: "13:00", firstOnCall: false },
      { specialistId: 9, timeFrom: "08:00", timeTo: "13:00", firstOnCall: true },
      { specialistId: 8, timeFrom: "17:00", timeTo: "23:59", firstOnCall: false },
    ].map((duty) => ({
      ...duty,
      dateFrom: iso(4),
      dateTo: iso(4),
      roleId: 2,
      departmentId: CARDIOLOGY.id,
      force: true,
    })),
  );
});

// On the first day 08:00-13:00, 12:00-17:00 and 16:00-20:00 join into 08:00-20:00, while
// 20:00-22:00 only touches it and stays apart. On the second, the shift in the gap is Ann's and
// doesn't join Cat's two. On the third, 20:00-22:00 runs on into a night shift until 08:30.
test("somebody in shifts that overlap is on duty once, from the first one's start to the last one's end", () => {
  const sheet = {
    header: ["Date", "08:00-13:00", "16:00-20:00", "20:00-22:00", "12:00-17:00", "21:00-08:30"],
    rows: [
      [shown(4), "Dean", "Dean", "Dean", "Dean", ""],
      [shown(5), "Dean", "Dean", "", "Ann Bell", ""],
      [shown(6), "", "", "Dean", "", "Dean"],
    ],
    firstOnCalls: {},
    availabilityRules: {},
    roles: [],
  };
  const duties = schedulesOf(SERVICE, { ...sheet, columns: { date: 0, roster: [1, 2, 3, 4, 5] } });
  // The order of the duties is compared too, not just their hours.
  expect(duties.map((duty) => [duty.specialistId, duty.dateFrom, duty.timeFrom, duty.timeTo])).toEqual([
    [9, iso(4), "20:00", "22:00"],
    [9, iso(4), "08:00", "20:00"],
    [9, iso(5), "08:00", "13:00"],
    [9, iso(5), "16:00", "20:00"],
    [7, iso(5), "12:00", "17:00"],
    [9, iso(6), "20:00", "08:30"],
  ]);
});
