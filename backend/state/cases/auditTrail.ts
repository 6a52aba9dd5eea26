import type { AuditRecord } from "../../../src/js/common/records/AuditRecord";
import type { UserEntry } from "../../../src/js/common/records/UserEntry";
import { auditEventLabel } from "../../../src/js/common/utils/auditEventLabel";
import type { Upload } from "../../fields";
import { csvFile } from "../files/csvFile";
import type { Entry } from "../journal";
import { isSame, type OrganisationKey } from "../people/organisations";
import { userEntry } from "../people/userEntry";
import type { State } from "../State";
import type { Service } from "../services/services";
import { isCaseOf, servicesOf } from "./caseAccess";
import { written } from "./exchangeRecord";
import { isWithin } from "./listFilters";

/** What audit trails call by another name. */
const CODES: Partial<Record<Entry["event"], string>> = {
  release_case: "specialist_release_case",
  assign_case: "specialist_redirect_case",
  redirect_case: "specialist_redirect_case",
};

const codeOf = ({ event }: Entry): string => CODES[event] ?? event;

const labelOf = (entry: Entry): string => auditEventLabel(codeOf(entry));

/** Of what has no label there, they are silent. */
const isTold = (entry: Entry): boolean => labelOf(entry) !== codeOf(entry);

export type AuditFilter = Record<"from" | "to" | "searchKey", string>;

/** What people did with a service's cases, the latest first. */
export function auditCases({ journal }: State, service: Service, filter: AuditFilter): Entry[] {
  return journal
    .list()
    .filter(({ consultation }) => consultation && servicesOf(consultation).some(({ id }) => id === service.id))
    .filter((entry) => isTold(entry) && isSelected(entry, filter))
    .sort(latestFirst);
}

/** Of these people alone, by ids as a request brings them. */
export type PeopleFilter = AuditFilter & { userIds: string[] };

/** What its people did for an organisation, with its cases or their accounts; the latest first. */
export function auditPeople(state: State, organisation: OrganisationKey, filter: PeopleFilter): Entry[] {
  // What happened to an account names no organisation: that of a stranger is none of its business.
  const people = new Set(peopleOfTrail(state, organisation).map(({ id }) => String(id)));
  const known = { ...filter, userIds: filter.userIds.filter((id) => people.has(id)) };
  return state.journal
    .list()
    .filter((entry) => concerns(organisation, entry) && isTold(entry) && isListed(entry, known, labelOf(entry)))
    .sort(latestFirst);
}

/** Who may have done something there, also those who have left. */
export function peopleOfTrail({ memberships }: State, organisation: OrganisationKey): UserEntry[] {
  return memberships.everAt(organisation).map(({ person }) => userEntry(person));
}

function concerns(one: OrganisationKey, { consultation, organisation }: Entry): boolean {
  return consultation ? isCaseOf(one, consultation) : !organisation || isSame(organisation, one);
}

export const isListed = (entry: Entry, { userIds, ...filter }: PeopleFilter, ...labels: string[]) =>
  userIds.includes(String(entry.person?.id)) && isSelected(entry, filter, ...labels);

type Dated = Pick<Entry, "id" | "at">;

export const latestFirst = (a: Dated, b: Dated) => b.at - a.at || b.id - a.id;

/** By the number of the record or its case, by who did it, or by what else is said of it. */
function isSelected(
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

/** To keep, or to search further. */
export const listEntries = (name: string, entries: Entry[]): Upload =>
  csvFile(
    name,
    ["Date", "User", "E-mail", "Event", "Case ID", "Specialist"],
    entries.map((entry) => [
      written(entry.at),
      entry.person?.fullname,
      entry.person?.username,
      labelOf(entry),
      entry.consultation?.id,
      entry.holder?.fullname,
    ]),
  );
