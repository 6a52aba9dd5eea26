import { List } from "immutable";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RosterSheet, SheetSchedule } from "../../../common/records/services/RosterSheet";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { toIsoDate } from "../../../common/utils/times/dates";
import { clockTime, getWorkingDayTimes } from "../../../common/utils/times/workingTime";
import { type Columns, findSpecialist, parseRosterTimeSpan, validateRosterRow } from "./sheetRules";

type SheetToImport = Pick<RosterSheet, "availabilityRules"> & {
  header: string[];
  rows: string[][];
  columns: Columns;
  /** Those that the roster shows. */
  roles: Id[];
  /** By what the sheet has for the date. */
  firstOnCalls: Record<string, Id>;
};

/** The times on duty that a sheet names, without the rows that are not in order. */
export function schedulesOf(service: ServiceRecord, sheet: SheetToImport): SheetSchedule[] {
  const { header, rows, columns, roles, firstOnCalls, availabilityRules } = sheet;
  const override = service.roleWorkingHours?.find(({ role }) => roles.includes(role.id));

  function timesOf(heading: string, date: string): { timeFrom: string; timeTo: string }[] {
    const { timeFrom, timeTo } = parseRosterTimeSpan(heading);
    if (timeFrom && timeTo) return [{ timeFrom, timeTo }];
    return getWorkingDayTimes(service, override, date)
      .toArray()
      .map((slot) => ({
        timeFrom: clockTime(slot.get("workingHourFromMins")),
        timeTo: clockTime(slot.get("workingHourToMins")),
      }));
  }

  const schedules = rows
    .filter((row) => !validateRosterRow(service, row, columns, availabilityRules))
    .flatMap((row) => {
      const shownDate = row[columns.date] ?? "";
      const date = toIsoDate(shownDate);
      return columns.roster.flatMap((column) => {
        const specialist = findSpecialist(service.specialists, row[column]);
        if (!specialist) return [];
        return timesOf(header[column] ?? "", shownDate).map((times) => ({
          specialistId: specialist.id,
          roleId: roles[0] ?? null,
          departmentId: service.id,
          dateFrom: date,
          dateTo: date,
          ...times,
          force: true as const,
          firstOnCall: firstOnCalls[shownDate] === specialist.id,
        }));
      });
    });
  return withoutOverlaps(schedules);
}

/** Whoever stands in two shifts at once is on duty from the beginning of the first to the end of the last. */
function withoutOverlaps(schedules: SheetSchedule[]): SheetSchedule[] {
  const days = List(schedules).groupBy(({ specialistId, dateFrom }) => `${specialistId} ${dateFrom}`);
  return [...days.values()].flatMap((duties) => duties.reduce(joinDuty, []));
}

function joinDuty(separate: SheetSchedule[], duty: SheetSchedule): SheetSchedule[] {
  const isMet = (other: SheetSchedule) => duty.timeFrom < endOf(other) && other.timeFrom < endOf(duty);
  const joined = [...separate.filter(isMet), duty].sort((one, other) => (endOf(one) < endOf(other) ? -1 : 1));
  const [timeFrom = duty.timeFrom] = joined.map((each) => each.timeFrom).sort();
  const last = joined.at(-1) ?? duty;
  const { timeTo } = last;
  // Together they last a day or more: as one duty they would end before they begin.
  if (endOf({ ...last, timeFrom }) !== endOf(last)) return [...separate, duty];
  return [...separate.filter((other) => !isMet(other)), { ...duty, timeFrom, timeTo }];
}

/** To be compared as a text; a shift that ends before it begins ends on the next day. */
const endOf = ({ timeFrom, timeTo }: SheetSchedule): string => `${timeTo > timeFrom ? "" : "next day "}${timeTo}`;
