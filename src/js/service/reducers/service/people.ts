import type { Set as ImmutableSet, List, MapOf } from "immutable";
import type { UserEntry } from "../../../common/records/UserEntry";
import type { Id } from "../../../common/records/UserRecord";
import type { Reactions } from "../../../common/utils/createReducer";
import { mapOf, patch } from "../../../common/utils/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { NewServiceUser, UserColumn } from "../../actions/ServiceActions/people";
import type { ServiceState } from ".";

/** The search for somebody to invite, while its dialog is open. */
export type PersonSearch = {
  keyword: string;
  results: List<UserEntry>;
  selected: UserEntry | null;
  loading: boolean;
};

type Direction = "asc" | "desc";

export type PeopleState = {
  /** Of the two tables. */
  sort: MapOf<{ admin: UserColumn; specialist: UserColumn }>;
  order: MapOf<{ admin: Direction; specialist: Direction }>;
  newSpecialist: MapOf<NewServiceUser & { roles: ImmutableSet<Id> }> | null;
  searchingUsers: MapOf<PersonSearch> | null;
  searchingSpecialists: MapOf<PersonSearch> | null;
  followingSpecialistRoster: MapOf<PersonSearch> | null;
};

export const INITIAL_PEOPLE_STATE: PeopleState = {
  sort: mapOf<{ admin: UserColumn; specialist: UserColumn }>({ admin: "surname", specialist: "surname" }),
  order: mapOf<{ admin: Direction; specialist: Direction }>({ admin: "asc", specialist: "asc" }),
  newSpecialist: null,
  searchingUsers: null,
  searchingSpecialists: null,
  followingSpecialistRoster: null,
};

/** The service's people, and what is done with them. */
export const peopleReactions = {
  ToggleSort: (state, { key, column }) =>
    patch(state, {
      order: state.get("order").update(key, (order) => (order === "asc" ? "desc" : "asc")),
      sort: state.get("sort").set(key, column),
    }),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
