/*
 * Completes an audit filter with defaults, and lists people's ids without some of them. This
 * week's days are read anew at each call.
 */
import type { AuditFilter } from "../../records/cases/AuditRecord";
import type { Id } from "../../records/people/UserRecord";
import type { Holding } from "../store/holding";
import { thisWeek } from "./periods";

/**
 * Set after the filter's own values, so no filter can change it.
 */
const PAGE_SIZE = 10;

/** A trail tells of this week, unless other days are given. */
export const wholeFilter = <Filter extends AuditFilter>(filter: Filter) => ({
  from: thisWeek.start,
  to: thisWeek.end,
  searchKey: "",
  ...filter,
  max: PAGE_SIZE,
});

export const idsWithout = (people: Iterable<Holding<{ id: Id }>>, leftOut: readonly Id[]): Id[] =>
  Array.from(people, (person) => person.get("id")).filter((id) => !leftOut.includes(id));
