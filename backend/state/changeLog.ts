import dayjs from "dayjs";
import type { ConfigurationChange } from "../../src/js/common/records/administration/ConfigurationChange";
import type { UserEntry } from "../../src/js/common/records/people/UserEntry";
import { DATE_TIME_FORMAT } from "../../src/js/common/utils/times/dates";
import { isListed, latestFirst, type PeopleFilter } from "./cases/auditTrail";
import type { Entry } from "./journal";
import type { OrganisationKey } from "./people/organisations";
import { entryWithTitle } from "./people/userEntry";
import type { State } from "./State";

/** What was changed in the settings of an organisation, or of one pathway or triage hub. */
export const changesAt = ({ journal }: State, organisation: OrganisationKey, nodeId?: Entry["nodeId"]): Entry[] =>
  journal.at(organisation, "change_settings").filter((entry) => entry.nodeId === nodeId);

/** The latest first. */
export const selectChanges = (changes: Entry[], filter: PeopleFilter): Entry[] =>
  changes.filter((entry) => isListed(entry, filter)).sort(latestFirst);

/** Its own people, and administrators of the system who have changed something there. */
export function peopleOfChanges({ journal, memberships }: State, organisation: OrganisationKey): UserEntry[] {
  const own = memberships.everAt(organisation).map(({ person }) => person);
  const others = journal.at(organisation, "change_settings").flatMap(({ person }) => person ?? []);
  return [...new Set([...own, ...others])].map(entryWithTitle);
}

export const describeChange = ({ at, person, change = "" }: Entry): ConfigurationChange => ({
  name: person?.fullname ?? "",
  dateCreated: dayjs(at).format(DATE_TIME_FORMAT),
  changeDescription: change,
});
