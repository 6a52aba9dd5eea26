/*
 * Answers the questions of the pages about reports: which jobs fit a filter, which groups with
 * their services and practices can be chosen, what has been changed and by whom. All of it is read
 * afresh from the state at each call, and nothing is altered. The history rests on the journal
 * entries that are written when a job is saved or removed.
 */
import type { ReportCcg } from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import type { UserEntry } from "../../../../src/js/common/records/people/UserEntry";
import { fitsSearch } from "../../../../src/js/common/utils/texts/searchText";
import { toIsoDate } from "../../../../src/js/common/utils/times/dates";
import { byName } from "../../byName";
import { isWithin } from "../../cases/listFilters";
import type { Entry } from "../../journal";
import { entryWithTitle } from "../../people/userEntry";
import type { State } from "../../State";
import { servicesOf } from "../hospitals";
import { membersOf } from "../organisationTree";
import { hasSystemRight } from "../systemRights";
import type { ReportJob } from "./ReportJobs";

/** As a request brings it; what is empty restricts nothing. */
type JobFilter = Record<"reportType" | "dateType" | "ccgIds", string[]> &
  Record<"includePatient" | "lastFrom" | "lastTo" | "nextFrom" | "nextTo", string>;

export function findJobs({ reportJobs }: State, filter: JobFilter): ReportJob[] {
  const { reportType, dateType, ccgIds, includePatient, lastFrom, lastTo, nextFrom, nextTo } = filter;
  // Nothing chosen lets everything pass; otherwise one match is enough. Values are compared as
  // text, since a request brings "3" where a job holds 3: a job for groups 3 and 5 is found by
  // "3".
  const isAnyOf = (chosen: string[], ...values: unknown[]) =>
    chosen.length === 0 || values.some((value) => chosen.includes(String(value)));
  return reportJobs.list().filter(({ settings, lastSent, nextSend }) => {
    // All conditions must hold together. An empty includePatient is skipped, while "false" finds
    // just the reports without patients.
    return (
      isAnyOf(reportType, settings.reportDataType) &&
      isAnyOf(dateType, settings.dateType) &&
      isAnyOf(ccgIds, ...settings.selectedCcgIds) &&
      (!includePatient || String(settings.includePatient) === includePatient) &&
      isBetween(lastSent, lastFrom, lastTo) &&
      isBetween(nextSend, nextFrom, nextTo)
    );
  });
}

/** What never happens is on no day. */
const isBetween = (time: number | undefined, from: string, to: string): boolean =>
  time === undefined ? !toIsoDate(from) && !toIsoDate(to) : isWithin(time, from, to);

/** By a part of the name, with all that a report can go over. */
export function findGroups(state: State, searchKey: string): ReportCcg[] {
  const groups = state.organisations.ccgs().filter(({ name }) => fitsSearch(searchKey, name));
  return groups.toSorted(byName).map((ccg) => {
    // Services are listed directly under the group, so each carries the id and name of its
    // hospital; otherwise services of the same name could not be told apart.
    const { practices, hospitals } = membersOf(state, ccg);
    return {
      id: ccg.id,
      name: ccg.name,
      hospitalDepartments: hospitals.flatMap((hospital) =>
        servicesOf(state, hospital).map(({ id, name }) => ({
          id,
          name,
          hospitalId: hospital.id,
          hospitalName: hospital.name,
        })),
      ),
      practices: practices.map(({ id, name }) => ({ id, name })),
    };
  });
}

/**
 * The event must be spelt as noteChange in jobs.ts writes it, or the history comes out empty.
 */
export const changesOfReports = ({ journal }: State): Entry[] =>
  journal.list().filter(({ event }) => event === "change_report");

/** Who may change them, or has done so. */
export function managersOfReports(state: State): UserEntry[] {
  const managers = state.people.list().filter((person) => hasSystemRight(person, "canManageReportConfig"));
  // Somebody who has lost the right still appears through their former changes. Entries without a
  // person are passed over.
  const others = changesOfReports(state).flatMap(({ person }) => person ?? []);
  // The Set goes by object identity: a manager who has also made changes is listed once, at their
  // place among the managers.
  return [...new Set([...managers, ...others])].map(entryWithTitle);
}
