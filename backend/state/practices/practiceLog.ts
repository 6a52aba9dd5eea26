import dayjs from "dayjs";
import type { ConfigurationChange } from "../../../src/js/common/records/ConfigurationChange";
import type { UserEntry } from "../../../src/js/common/records/UserEntry";
import { DATE_TIME_FORMAT } from "../../../src/js/common/utils/dates";
import { type AuditFilter, isSelected, isTold, labelOf, latestFirst } from "../cases/auditTrail";
import type { Entry } from "../journal";
import { isSame, type Organisation } from "../people/organisations";
import { userEntry } from "../people/userEntry";
import type { State } from "../State";

/** Of these people, by ids as a request brings them. */
type LogFilter = AuditFilter & { userIds: string[] };

/** What its people did for a practice, with its cases or their accounts; the latest first. */
export function auditPractice(state: State, practice: Organisation, filter: LogFilter): Entry[] {
  // What happened to an account names no organisation: that of a stranger is none of the practice's business.
  const people = new Set(peopleOfLog(state, practice).map(({ id }) => String(id)));
  const known = { ...filter, userIds: filter.userIds.filter((id) => people.has(id)) };
  return state.journal
    .list()
    .filter((entry) => concerns(practice, entry) && isTold(entry) && isListed(entry, known, labelOf(entry)))
    .sort(latestFirst);
}

function concerns(practice: Organisation, { consultation, organisation }: Entry): boolean {
  if (consultation) return consultation.patient.practice.id === practice.id;
  return !organisation || isSame(organisation, practice);
}

const isListed = (entry: Entry, { userIds, ...filter }: LogFilter, ...labels: string[]) =>
  userIds.includes(String(entry.person?.id)) && isSelected(entry, filter, ...labels);

/** What was changed in its settings; the latest first. */
export function listChanges({ journal }: State, practice: Organisation, filter: LogFilter): Entry[] {
  const changes = journal.at(practice, "change_settings");
  return changes.filter((entry) => isListed(entry, filter)).sort(latestFirst);
}

export const describeChange = ({ at, person, change = "" }: Entry): ConfigurationChange => ({
  name: person?.fullname ?? "",
  dateCreated: dayjs(at).format(DATE_TIME_FORMAT),
  changeDescription: change,
});

/** Who may have done something there, also those who have left. */
export function peopleOfLog({ memberships }: State, practice: Organisation): UserEntry[] {
  return memberships.everAt(practice).map(({ person }) => userEntry(person));
}
