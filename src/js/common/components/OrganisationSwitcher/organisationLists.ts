/*
 * Holds, for each kind of organisation, where the user's record keeps it, how it is sorted and
 * which entries count as clinical, and reads the lists out by these rules. The dialog takes its
 * titles and counts from the same table. A new kind needs both its name in the tuple and an entry
 * in the table, or the type check fails.
 */
import type { List, MapOf } from "immutable";
import type { OrganisationEntry } from "../../records/people/UserRecord";
import type { UserState } from "../../reducers/user";
import type { Persistent } from "../../utils/store/persistent";
import { byName } from "../../utils/texts/byName";

/**
 * The dialog shows its tabs in this order.
 */
export const LISTED_TYPES = ["ccg", "service", "practice"] as const;
export type ListedType = (typeof LISTED_TYPES)[number];

type Order = (one: OrganisationEntry, other: OrganisationEntry) => number;

/** How each kind is called and found in the user's record. */
export const LISTED = {
  ccg: {
    title: "ICBs",
    count: "managingCcgsCount",
    list: "switchableCcgs",
    order: byName,
    // A listing limited to clinical roles therefore has no ICBs at all.
    isClinical: () => false,
  },
  service: {
    title: "Providers",
    count: "managingServicesCount",
    list: "switchableServices",
    // Sorted by hospital, then by name within it; entries without a hospital come first.
    order: (one, other) =>
      (one.hospitalName ?? "").localeCompare(other.hospitalName ?? "") || one.name.localeCompare(other.name),
    isClinical: ({ isSpecialist }) => isSpecialist === true,
  },
  practice: {
    title: "Requesters",
    count: "managingPracticesCount",
    list: "switchablePractices",
    // Entries for testing go last: 0 - 1 is negative, so a real one precedes them, and equals fall
    // through to the name.
    order: (one, other) => Number(one.testing ?? false) - Number(other.testing ?? false) || byName(one, other),
    isClinical: ({ isDoctor }) => isDoctor === true,
  },
} as const satisfies Record<
  ListedType,
  {
    title: string;
    count: keyof UserState;
    list: keyof UserState;
    order: Order;
    isClinical: (organisation: OrganisationEntry) => boolean;
  }
>;

/** The organisations of one kind as they are offered, the favourites first. */
export function organisationsOf(user: MapOf<UserState>, type: ListedType, clinicalOnly: boolean): OrganisationEntry[] {
  // A list that hasn't been fetched counts as empty. For a favourite against another entry the
  // sort computes 0 - 1, which puts the favourite first; a tie leaves it to the order of the kind.
  const { list, order, isClinical } = LISTED[type];
  const fetched: List<Persistent<OrganisationEntry>> | undefined = user.get(list);
  const organisations = (fetched?.toJS() ?? []) as OrganisationEntry[];
  return organisations
    .filter((organisation) => !clinicalOnly || isClinical(organisation))
    .sort((one, other) => Number(other.favourite ?? false) - Number(one.favourite ?? false) || order(one, other));
}
