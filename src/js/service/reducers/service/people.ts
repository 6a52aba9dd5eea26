/*
 * Holds the sorting of the two people tables, the draft of a new service user and three separate
 * searches for existing users. A search or draft is null while closed and a map while open, so
 * opening sets the field, editing updates it in place and cancelling sets it back to null. The
 * draft takes its defaults from the selected service, which therefore has to be there before one
 * can be begun. These fields sit in the same map as the rest of the service state, which is why
 * the reactions can read "selected".
 */
import { Set as ImmutableSet, List, type MapOf } from "immutable";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { inSearch, NEW_SEARCH, type PersonSearch } from "../../../common/reducers/personSearch";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { NewServiceUser, UserColumn } from "../../actions/ServiceActions/people";
import { departmentOf } from "../../utils/managedService";
import type { ServiceState } from ".";

type Direction = "asc" | "desc";

type NewSpecialist = NewServiceUser & { roles: ImmutableSet<Id> };

export type PeopleState = {
  /** Of the two tables. */
  sort: MapOf<{ admin: UserColumn; specialist: UserColumn }>;
  order: MapOf<{ admin: Direction; specialist: Direction }>;
  newSpecialist: MapOf<NewSpecialist> | null;
  searchingUsers: MapOf<PersonSearch> | null;
  searchingSpecialists: MapOf<PersonSearch> | null;
  followingSpecialistRoster: MapOf<PersonSearch> | null;
  adminTab: string;
};

export const INITIAL_PEOPLE_STATE: PeopleState = {
  sort: mapOf<{ admin: UserColumn; specialist: UserColumn }>({ admin: "surname", specialist: "surname" }),
  order: mapOf<{ admin: Direction; specialist: Direction }>({ admin: "asc", specialist: "asc" }),
  newSpecialist: null,
  searchingUsers: null,
  searchingSpecialists: null,
  followingSpecialistRoster: null,
  adminTab: "users",
};

/**
 * One map serves the three searches as their starting point. Sharing it works because immutable
 * maps are not changed in place: an update yields a new map and leaves this one as it was.
 */
const OPENED = mapOf(NEW_SEARCH);

/** Whoever is created is a specialist, of the first role where the service has any, unless something else is said. */
function newSpecialist(service: Persistent<ServiceRecord>): NewSpecialist {
  // The take(1) picks the first role without failing on an empty list, and a service without roles
  // gives undefined, which ImmutableSet turns into an empty set. With roles 7 and 9, the draft
  // starts with just 7.
  return {
    ...departmentOf(service),
    firstName: "",
    surname: "",
    email: "",
    introduction: "",
    specialist: "true",
    administrative: "false",
    reporting: false,
    pid: false,
    invitation: true,
    roles: ImmutableSet(
      service
        .get("roles")
        ?.take(1)
        .map((role) => role.get("id")),
    ),
  };
}

/** The service's people, and what is done with them. */
export const peopleReactions = {
  // The key names the table, so sorting the admins leaves the order and column of the specialists
  // as they are.
  ToggleSort: (state, { key, column }) =>
    patch(state, {
      order: state.get("order").update(key, (order) => (order === "asc" ? "desc" : "asc")),
      sort: state.get("sort").set(key, column),
    }),
  SelectAdminTab: (state, tab) => state.set("adminTab", tab),

  // The fields are spread last, so what the caller passes overrides the defaults. With no service
  // selected there is nothing to take defaults from, and the state is returned unchanged.
  CreatingServiceUser(state, fields) {
    const service = state.get("selected");
    return service ? state.set("newSpecialist", mapOf({ ...newSpecialist(service), ...fields })) : state;
  },
  // Roles are taken out of the other fields because the draft keeps them as a set. When they are
  // absent, nothing is spread and the chosen ones stay; an empty list is truthy and does clear
  // them. Without an open draft the null is kept.
  UpdateCreatingServiceUserFields: (state, { roles, ...fields }) =>
    state.update(
      "newSpecialist",
      (user) => user && patch(user, { ...fields, ...(roles && { roles: ImmutableSet(roles) }) }),
    ),
  CancelCreatingServiceUser: (state) => state.set("newSpecialist", null),

  InvitingAdmin: (state) => state.set("searchingUsers", OPENED),
  CancelInvitingAdmin: (state) => state.set("searchingUsers", null),
  // Called without a user, the default turns undefined into null, which takes back the selection.
  SelectUserToInviteAsAdmin: (state, selected = null) =>
    state.update("searchingUsers", (search) => inSearch(search, { selected })),
  SearchForUsers: (state) => state.update("searchingUsers", (search) => inSearch(search, { loading: true })),
  // The results replace the former ones and end the loading that SearchForUsers began, in one
  // update. A reply may come after the search was closed, so inSearch is handed whatever the field
  // holds, null included.
  SearchedUsers: (state, { items }) =>
    state.update("searchingUsers", (search) => inSearch(search, { results: List(items), loading: false })),

  InvitingSpecialist: (state) => state.set("searchingSpecialists", OPENED),
  CancelInvitingSpecialist: (state) => state.set("searchingSpecialists", null),
  SelectUserToInviteAsSpecialist: (state, selected = null) =>
    state.update("searchingSpecialists", (search) => inSearch(search, { selected })),
  SearchForSpecialists: (state) =>
    state.update("searchingSpecialists", (search) => inSearch(search, { loading: true })),
  // Works as SearchedUsers does, on its own field, so the two searches can be open without mixing
  // their results.
  SearchedSpecialists: (state, { items }) =>
    state.update("searchingSpecialists", (search) => inSearch(search, { results: List(items), loading: false })),

  FollowingSpecialistRoster: (state) => state.set("followingSpecialistRoster", OPENED),
  CancelFollowingSpecialistRoster: (state) => state.set("followingSpecialistRoster", null),
  SelectUserToFollowRoster: (state, selected = null) =>
    state.update("followingSpecialistRoster", (search) => inSearch(search, { selected })),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
