/*
 * Lists deleted cases for a search and offers the values by which it can be narrowed. Both start
 * from the same rows, built anew on each call, and cases that yield no row are left out. The
 * filter choices come from all deleted rows, so narrowing the search does not shorten them.
 */
import type { DeletedCaseAnswer, DeletedCaseEntry } from "../../../src/js/common/records/cases/DeletedCase";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { AuditFilter } from "./auditTrail";
import type { Case } from "./Case";
import { isAmong, isAmongOrWithout, isFound, isWithin } from "./listFilters";
import { type PracticeRow, rowOf } from "./practiceInbox";
import { describeDeleted, namesOf, servicesOf } from "./practiceInboxRecord";

/** Null restricts nothing. */
export type DeletedCaseFilter = AuditFilter & Record<"types" | "services" | "pathways" | "outcomes", string[] | null>;

/** What the system's administrators have deleted, whose it ever was; the latest first. */
const deletedRows = (state: State): PracticeRow[] =>
  state.cases.deleted
    .flatMap((consultation) => rowOf(state, "deleted", consultation) ?? [])
    .sort((a, b) => b.since - a.since);

/**
 * A row must pass all six tests. The dates are compared with the same time by which the rows are
 * sorted, and the order of the rows is kept.
 */
export function searchDeleted(state: State, filter: DeletedCaseFilter): PracticeRow[] {
  const { from, to, searchKey, types, services, pathways, outcomes } = filter;
  return deletedRows(state).filter(({ consultation, since, outcome }) => {
    const { choice } = consultation;
    return (
      isWithin(since, from, to) &&
      isFound(consultation, searchKey) &&
      isAmong(types, typeOf(consultation)) &&
      isAmongOrWithout(services, choice?.service.id) &&
      isAmongOrWithout(pathways, choice?.pathway?.id) &&
      isAmongOrWithout(outcomes, outcome?.id)
    );
  });
}

/**
 * A questionnaire outranks the case's own type, so such a case is found under this word alone.
 */
const typeOf = ({ questionnaire, type }: Case): string => (questionnaire ? "PatientQuestionnaire" : type);

/** Whatever the list is narrowed to at the moment. */
export function describeDeletedChoices(state: State): Omit<DeletedCaseAnswer, "count" | "items"> {
  const rows = deletedRows(state);
  // Cases without a choice or pathway add nothing here.
  const pathways = rows.flatMap(({ consultation: { choice } }) => choice?.pathway ?? []);
  return {
    filterServices: servicesOf(rows).map(toChoice),
    filterPathways: namesOf(pathways).map(toChoice),
    filterOutcomes: namesOf(rows.flatMap(({ outcome }) => outcome ?? [])).map(toChoice),
  };
}

const toChoice = ({ id: value, name: label }: { id: Id; name: string }) => ({ label, value });

/**
 * The id is set after the spread, so the case's number wins over any id in the shared description.
 * A PDF is offered only where the case has a report.
 */
export const describeDeletedCase = (state: State, viewer: Person, row: PracticeRow): DeletedCaseEntry => ({
  ...describeDeleted(state, viewer, row),
  id: row.consultation.id,
  hasPdf: row.consultation.exchange.report !== undefined,
});
