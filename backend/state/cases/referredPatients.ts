/*
 * Counts and lists the patients that a service's reports have referred to it, by outcome. Both
 * start from the same rows, one for each case with a referring report, so a count agrees with the
 * list behind it under the same filter. Outcomes are matched by name across the two. A row is then
 * described with the status that the patient has reached.
 */
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { OutcomeCaseEntry, OutcomeCount } from "../../../src/js/common/records/cases/PatientFlow";
import type { Person } from "../people/people";
import type { State } from "../State";
import { inList } from "../services/ownLists";
import type { Service } from "../services/services";
import type { Case } from "./Case";
import type { Report } from "./Exchange";
import { isAmong, isWithin } from "./listFilters";
import { patientStatusOf, referringReport } from "./patientFlow";
import { describeForSpecialists } from "./specialistRecord";

export type PatientFilter = {
  /** Days, "DD/MM/YYYY", on which patients were referred. */
  from: string;
  to: string;
  statuses: string[] | undefined;
};

type Row = { consultation: Case; report: Report; outcome: OutcomeDefinition };

/** How many patients were referred with each outcome; those without any keep their places. */
export function countPatients(state: State, service: Service, filter: PatientFilter): OutcomeCount[] {
  const rows = rowsUnder(state, service, filter);
  // Hidden outcomes are left out here, as their rows are below.
  const offered = service.specialistOutcomes?.filter(({ commentable, hidden }) => commentable && !hidden) ?? [];
  const outcomes = [...offered, ...rows.map(({ outcome }) => outcome)];
  // A map keeps the place where a name first came up. With A and B offered and rows for B, B and
  // C, the result is A 0, B 2, C 1.
  return [...new Map(outcomes.map((outcome) => [outcome.name, outcome])).values()].map(({ id, name, icon }) => ({
    id,
    outcome: name,
    icon,
    count: rows.filter(({ outcome }) => outcome.name === name).length,
  }));
}

export function listPatients(state: State, service: Service, filter: PatientFilter, outcomeName: string): Row[] {
  return rowsUnder(state, service, filter).filter(({ outcome }) => outcome.name === outcomeName);
}

/** The latest first. An outcome is shown as the service has it today. */
function rowsUnder({ cases }: State, service: Service, { from, to, statuses }: PatientFilter): Row[] {
  return cases
    .list()
    .flatMap((consultation): Row[] => {
      const report = referringReport(service, consultation);
      // Looked up by id, so after a change of name older reports count under the new one. An
      // outcome that the service no longer has is shown as the report holds it.
      const outcome = report?.outcome && (inList(service.specialistOutcomes, report.outcome.id)[0] ?? report.outcome);
      return report && outcome && !outcome.hidden ? [{ consultation, report, outcome }] : [];
    })
    .filter(({ report }) => isWithin(report.entry.at, from, to))
    .filter(({ report }) => isAmong(statuses, patientStatusOf(report)?.status))
    .sort((a, b) => b.report.entry.at - a.report.entry.at);
}

export function describeReferred(state: State, viewer: Person, { consultation, report }: Row): OutcomeCaseEntry {
  const described = describeForSpecialists(state, viewer, consultation);
  // Until somebody changes the status, the entry is the report's own, so the last update is the
  // time of the referral.
  const { status, entry } = patientStatusOf(report) ?? {};
  return { ...described, summary: { ...described.summary, outcomeStatus: status, lastStatusUpdated: entry?.at } };
}
