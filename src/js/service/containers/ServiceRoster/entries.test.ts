/*
 * Checks whom shownOn lists for a day and in which order, with one roster of six people seen on
 * two days and under different roles.
 */
import { expect, test } from "vitest";
import type { RosterEntry } from "../../../common/records/services/RosterEntry";
import { persist } from "../../../common/utils/store/persistent";
import { entryOf } from "../../actions/fixture";
import { shownOn } from "./entries";

const CONSULTANT = { id: 51, name: "Consultant" };
const REGISTRAR = { id: 52, name: "Registrar" };

const person = (id: number, surname: string, role: typeof CONSULTANT, fields: Partial<RosterEntry> = {}) => {
  const entry = entryOf(id, surname, fields);
  return { ...entry, specialist: { ...entry.specialist, roles: [role] } };
};
/**
 * An empty list still puts somebody on duty, as shownOn only asks whether the day has a key.
 */
const onDuty = { rosters: { "2024-03-08": [], "2024-03-09": [] } };
/**
 * The last day is included, so Adams is away on the 8th and back on the 9th.
 */
const holidays = [{ startDate: "2024-03-04", endDate: "2024-03-08" }];

const ROSTER = persist<RosterEntry[]>([
  person(1, "Young", CONSULTANT),
  person(2, "dunn", CONSULTANT, onDuty),
  person(3, "Adams", CONSULTANT, { ...onDuty, holidays }),
  person(4, "Clark", REGISTRAR, onDuty),
  person(5, "Baker", REGISTRAR, { followed: true }),
  person(6, "Evans", CONSULTANT, onDuty),
]);

// Baker is followed and therefore stays when only consultants are asked for. "dunn" before "Evans"
// shows that capitals do not matter.
test.each([
  ["2024-03-08", [51], ["dunn", "Evans", "Baker", "Young", "Adams"]],
  ["2024-03-09", [51], ["Adams", "dunn", "Evans", "Baker", "Young"]],
  ["2024-03-09", [], ["Adams", "Clark", "dunn", "Evans", "Baker", "Young"]],
  ["2024-03-09", [52], ["Clark", "Baker"]],
])("on %s the roles %j show %j", (day, roles, expected) => {
  expect(shownOn(day, ROSTER, roles).map((entry) => entry.get("specialist").get("fullname"))).toEqual(expected);
});
