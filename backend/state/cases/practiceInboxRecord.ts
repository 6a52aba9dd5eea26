/*
 * Builds what the practice's screens show of its case lists, and the choices by which each can be
 * narrowed. The rows come from practiceInbox, already matched to a practice and a list. For one
 * list, rows are filtered, counted, cut to a page and described one by one, each through a chain
 * in which a deleted case starts from the full description and keeps part of it. The choices come
 * from rows taken before pathways and outcomes were selected, so that picking one doesn't remove
 * the others.
 */
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import type {
  DeletedPracticeCaseEntry,
  OfferedPathway,
  PracticeConsultationFilterAnswer,
  PracticeConsultationsAnswer,
  PracticeInboxEntry,
  PracticeInboxFilter,
  PracticeInboxList,
} from "../../../src/js/common/records/cases/PracticeInbox";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { describeClinician } from "../people/clinicianRecord";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { finishedAt } from "./Exchange";
import { distinct } from "./listFilters";
import { type PracticeRow, rowsIn, searchPractice, submittedAt } from "./practiceInbox";
import { describeForSpecialists } from "./specialistRecord";

type Named = { id: Id; name: string };

type Search = {
  list: PracticeInboxList;
  filter: Partial<PracticeInboxFilter>;
  pageOf: (rows: PracticeRow[]) => PracticeRow[];
  /** With what the list can be narrowed to. */
  isNew: boolean;
};

/** One list's part of an answer that may hold all three. */
export function describeList(
  state: State,
  viewer: Person,
  practice: Organisation,
  { list, filter, pageOf, isNew }: Search,
): PracticeConsultationsAnswer {
  const { rows, offered } = searchPractice(state, practice, list, filter);
  // Counted before the page is cut, so the total covers every row that the filter lets through.
  const count = rows.length;
  const page = pageOf(rows);
  // A function, so that the deleted list, which describes its rows in its own way, doesn't have
  // them described twice.
  const items = () => page.map((row) => describeRow(state, viewer, row));
  const pathways = isNew ? pathwaysOf(offered) : undefined;
  const outcomes = isNew ? namesOf(offered.flatMap(({ outcome }) => outcome ?? [])) : undefined;
  const services = isNew ? servicesOf(offered) : undefined;
  // Each list has field names of its own, so that the parts can be merged into one answer without
  // overwriting each other.
  switch (list) {
    case "inbox":
      return { inboxCount: count, inboxItems: items(), inboxPathways: pathways, inboxOutcomes: outcomes };
    case "awaiting":
      return { awaitingCount: count, awaitingItems: items(), awaitingPathways: pathways };
    case "deleted":
      return {
        deletedCount: count,
        deletedItems: page.map((row) => describeDeleted(state, viewer, row)),
        deletedFilterServices: services?.map(labelled),
        deletedFilterPathways: pathways?.map(({ pathwayId: id, pathwayName: name }) => labelled({ id, name })),
        deletedFilterOutcomes: outcomes?.map(labelled),
      };
  }
}

const labelled = ({ id, name: label }: Named) => ({ id, label });

/**
 * Copies id and name alone, as callers pass in whole services and outcomes that carry much more.
 */
export const namesOf = (named: Named[]): Named[] => distinct(named).map(({ id, name }) => ({ id, name }));

export const servicesOf = (rows: PracticeRow[]): Named[] =>
  namesOf(rows.flatMap(({ consultation: { choice } }) => choice?.service ?? []));

function pathwaysOf(rows: PracticeRow[]): OfferedPathway[] {
  const offered = rows.flatMap(({ consultation: { choice } }): OfferedPathway[] => {
    if (!choice?.pathway) return [];
    const { service, pathway } = choice;
    return [
      { pathwayId: pathway.id, pathwayName: pathway.name, departmentId: service.id, departmentName: service.name },
    ];
  });
  // Keyed by pathway id: a repeated one keeps its first place but takes the names of its last row.
  // Rows with pathways 7, 4 and 7 give 7, then 4.
  return [...new Map(offered.map((each) => [each.pathwayId, each])).values()];
}

/** A whole case: its report is drawn from the row. */
function describeRow(state: State, viewer: Person, { consultation, outcome }: PracticeRow): PracticeInboxEntry {
  // The time of posting is worked out anew, as the row's own time is that of the report in the
  // inbox and that of the deletion among deleted cases.
  return {
    ...describeListed(state, viewer, consultation),
    postedDate: submittedAt(state, consultation),
    doctorDesc: consultation.requester.profile.introduction,
    latestOutcome: outcome ? { name: outcome.name } : null,
  };
}

/** With its kind, as far as practices and administrators tell cases apart by it. */
export function describeListed(state: State, viewer: Person, shown: Case): CaseListEntry {
  const described = describeForSpecialists(state, viewer, shown);
  // A service outside the system outweighs whatever subtype the specialists see.
  return { ...described, subType: shown.choice?.service.isExternal ? "Email" : described.subType };
}

export function describeDeleted(state: State, viewer: Person, row: PracticeRow): DeletedPracticeCaseEntry {
  // Takes named fields out of the full description, so a field added there doesn't reach deleted
  // cases until it is also listed here.
  const described = describeRow(state, viewer, row);
  const { patient, doctor, doctorAssistant, doctorName, doctorDesc, specialist } = described;
  const { type, pathway, triageHub } = described;
  const last = row.consultation.exchange.reports.at(-1);
  return {
    ...{ patient, doctor, doctorAssistant, doctorName, doctorDesc, specialist },
    ...{ type, pathway, triageHub },
    caseId: described.id,
    dateCreatedOfCase: submittedAt(state, row.consultation),
    dateCreated: last && finishedAt(last),
    outcome: described.latestOutcome,
  };
}

/** Whose cases there may be, those who have left included, and of which services there are any. */
export function describeFilters(state: State, practice: Organisation): PracticeConsultationFilterAnswer {
  const [inbox, awaiting] = [rowsIn(state, practice, "inbox"), rowsIn(state, practice, "awaiting")];
  const doctors = state.memberships.everAt(practice).filter(({ roles }) => roles.isDoctor);
  const cliniciansOf = (rows: PracticeRow[]) => {
    // Doctors come first, then whoever sent a listed case, so a requester who is no doctor, or has
    // no membership here, can still be picked. The set compares person objects, not ids, and lists
    // a doctor with five cases once.
    const people = [...doctors.map(({ person }) => person), ...rows.map(({ consultation }) => consultation.requester)];
    return [...new Set(people)].map((person) => {
      const { firstName, surname } = person.profile;
      return { ...describeClinician(state, person), firstName, surname };
    });
  };
  const offered = (rows: PracticeRow[]) =>
    servicesOf(rows).map(({ id, name: departmentName }) => ({ id, departmentName }));
  return {
    inboxClinicians: cliniciansOf(inbox),
    awaitingClinicians: cliniciansOf(awaiting),
    inboxServices: offered(inbox),
    awaitingServices: offered(awaiting),
  };
}
