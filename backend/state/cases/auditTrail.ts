import type { AuditRecord } from "../../../src/js/common/records/cases/AuditRecord";
import type { UserEntry } from "../../../src/js/common/records/people/UserEntry";
import { auditEventLabel } from "../../../src/js/common/utils/texts/auditEventLabel";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import type { Upload } from "../../fields";
import { csvFile } from "../files/csvFile";
import { type Deletion, type Entry, EVENTS } from "../journal";
import { isSame, type OrganisationKey } from "../people/organisations";
import type { Person } from "../people/people";
import { entryWithTitle } from "../people/userEntry";
import type { State } from "../State";
import type { Service } from "../services/services";
import type { Case } from "./Case";
import { isCaseOf, readsDeleted, servicesOf } from "./caseAccess";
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

/** What became of one case, also after it was deleted. */
export const auditCase = ({ journal }: State, consultation: Case, filter: AuditFilter): Entry[] =>
  select(journal.of(consultation), filter);

/** Which cases the system's administrators have deleted, and why. */
export const auditDeletions = ({ journal }: State, filter: AuditFilter): Entry[] =>
  select(
    journal.list().filter(({ event }) => event === "delete_case"),
    filter,
  );

/** Without `userIds` of everybody. */
type SystemFilter = AuditFilter & { userIds?: string[] };

/** What people did anywhere. */
export function auditSystem({ journal }: State, { userIds, ...filter }: SystemFilter): Entry[] {
  return select(journal.list(), filter).filter((entry) => !userIds || isBy(entry, userIds));
}

/** What went to practices over MESH. */
export function auditMesh({ journal }: State, { userIds, ...filter }: SystemFilter): Entry[] {
  return journal
    .list()
    .filter((entry) => entry.mesh && isSelected(entry, filter, EVENTS[entry.event], entry.mesh.mailbox))
    .filter((entry) => !userIds || isBy(entry, userIds))
    .sort(latestFirst);
}

const select = (entries: readonly Entry[], filter: AuditFilter): Entry[] =>
  entries.filter((entry) => isTold(entry) && isSelected(entry, filter, labelOf(entry))).sort(latestFirst);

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
  return memberships.everAt(organisation).map(({ person }) => entryWithTitle(person));
}

function concerns(one: OrganisationKey, { consultation, organisation, engine }: Entry): boolean {
  if (engine) return false;
  return consultation ? isCaseOf(one, consultation) : !organisation || isSame(organisation, one);
}

export const isListed = (entry: Entry, { userIds, ...filter }: PeopleFilter, ...labels: string[]) =>
  isDeletionOf(filter.searchKey, entry) || (isBy(entry, userIds) && isSelected(entry, filter, ...labels));

/** Of a deleted case people learn its number alone: with that they find the rest, whenever and by whomever it was done. */
const isDeletionOf = (searchKey: string, { event, consultation }: Entry): boolean =>
  event === "delete_case" && String(consultation?.id) === searchKey.trim();

/** Whoever has a case deleted does so through the system's administrators. */
const actorsOf = ({ person, deletion }: Entry): Person[] =>
  [person, deletion?.requester].filter((each) => each !== undefined);

const isBy = (entry: Entry, userIds: string[]): boolean =>
  actorsOf(entry).some(({ id }) => userIds.includes(String(id)));

type Dated = Pick<Entry, "id" | "at">;

export const latestFirst = (a: Dated, b: Dated) => b.at - a.at || b.id - a.id;

/** By the number of the record or its case, by who did it, or by what else is said of it. */
function isSelected(entry: Entry, { from, to, searchKey }: AuditFilter, ...labels: string[]): boolean {
  const { id, at, engine, consultation = engine?.message?.about } = entry;
  const words = searchKey.trim();
  const names = [...actorsOf(entry).flatMap(({ fullname, username }) => [fullname, username]), ...labels];
  const isNamed = fitsSearch(words, ...names);
  if (isDeletionOf(words, entry)) return true;
  return isWithin(at, from, to) && (!words || isNamed || [id, consultation?.id].map(String).includes(words));
}

/** As this reader sees it, who may have to do without the report of a deleted case. */
export const describeEntryFor =
  (state: State, reader: Person) =>
  (entry: Entry): AuditRecord => {
    const { event, consultation } = entry;
    const hasReport = event === "delete_case" && consultation?.exchange.report;
    return {
      ...describeEntry(entry),
      ...(hasReport && readsDeleted(state, reader, consultation) && { deleteCaseId: consultation.id }),
    };
  };

function describeEntry(entry: Entry): AuditRecord {
  const { id, at, person, engine, holder, actsAs, deletion } = entry;
  const { consultation = engine?.message?.about } = entry;
  return {
    id,
    level: "info",
    dateCreated: at,
    user: person && { fullname: person.fullname, email: person.username },
    event: codeOf(entry),
    payload: {
      ...(consultation && { caseId: String(consultation.id) }),
      ...(holder && { specialist: holder.fullname }),
      ...(actsAs && { user: actsAs.username }),
      ...(engine && { Hospital: engine.hospital.name }),
      ...(engine?.message && { Message: engine.message.type }),
      ...(deletion && describeDeletion(deletion)),
    },
  };
}

/** Its readers have no words of their own for these. */
export function describeMeshEntry(entry: Entry): AuditRecord {
  const { id, event, consultation, mesh } = entry;
  const record = describeEntry(entry);
  return {
    ...record,
    event: EVENTS[event],
    payload: { ...record.payload, "MESH mailbox": mesh?.mailbox ?? "", "Workflow ID": mesh?.workflowId ?? "" },
    ...(consultation && { meshMessageId: id }),
  };
}

/** By the names that the administrators' trail has for its columns. */
const describeDeletion = ({ requester, reason, recipients, participants }: Deletion): AuditRecord["payload"] => ({
  reasonForDeletion: reason,
  "Email that requested case deletion": requester.username,
  recipientEmail: recipients.join(";"),
  caseParticipantsEmails: participants.join(";"),
});

export const listDeletions = (name: string, entries: Entry[]): Upload =>
  csvFile(
    name,
    [
      ...["Audit Log ID", "Date", "User", "E-mail", "Case ID", "Reason For Deletion"],
      ...["Requester Email", "Recipient Email", "Case Participants Emails"],
    ],
    entries.map(({ id, at, person, consultation, deletion }) => [
      ...[id, written(at), person?.fullname, person?.username, consultation?.id, deletion?.reason],
      ...[deletion?.requester.username, deletion?.recipients.join("; "), deletion?.participants.join("; ")],
    ]),
  );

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
