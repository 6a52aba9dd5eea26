import type { AuditRecord } from "../../../src/js/common/records/AuditRecord";
import { auditEventLabel } from "../../../src/js/common/utils/auditEventLabel";
import type { Entry } from "../journal";
import type { State } from "../State";
import type { Service } from "../services/services";
import { servicesOf } from "./caseAccess";
import { isWithin } from "./listFilters";

/** What audit trails call by another name. */
const CODES: Partial<Record<Entry["event"], string>> = {
  release_case: "specialist_release_case",
  assign_case: "specialist_redirect_case",
  redirect_case: "specialist_redirect_case",
};

const codeOf = ({ event }: Entry): string => CODES[event] ?? event;

export const labelOf = (entry: Entry): string => auditEventLabel(codeOf(entry));

/** Of what has no label there, they are silent. */
export const isTold = (entry: Entry): boolean => labelOf(entry) !== codeOf(entry);

export type AuditFilter = Record<"from" | "to" | "searchKey", string>;

/** What people did with a service's cases, the latest first. */
export function auditCases({ journal }: State, service: Service, filter: AuditFilter): Entry[] {
  return journal
    .list()
    .filter(({ consultation }) => consultation && servicesOf(consultation).some(({ id }) => id === service.id))
    .filter((entry) => isTold(entry) && isSelected(entry, filter))
    .sort(latestFirst);
}

type Dated = Pick<Entry, "id" | "at">;

export const latestFirst = (a: Dated, b: Dated) => b.at - a.at || b.id - a.id;

/** By the number of the record or its case, by who did it, or by what else is said of it. */
export function isSelected(
  { id, at, person, consultation }: Entry,
  { from, to, searchKey }: AuditFilter,
  ...labels: string[]
): boolean {
  const words = searchKey.trim().toLowerCase();
  const names = person ? [person.fullname, person.username, ...labels] : labels;
  const isNamed = names.some((name) => name.toLowerCase().includes(words));
  return isWithin(at, from, to) && (!words || isNamed || [id, consultation?.id].map(String).includes(words));
}

export function describeEntry(entry: Entry): AuditRecord {
  const { id, at, event, person, consultation, holder } = entry;
  return {
    id,
    level: "info",
    dateCreated: at,
    user: person && { fullname: person.fullname, email: person.username },
    event: codeOf(entry),
    ...(event === "delete_case" && { deleteCaseId: consultation?.id }),
    payload: {
      ...(consultation && { caseId: String(consultation.id) }),
      ...(holder && { specialist: holder.fullname }),
    },
  };
}
