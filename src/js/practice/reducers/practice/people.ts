/*
 * Holds what the practice's screens of people need: the open profile, the sort order and the state
 * of the dialogs that add somebody. A dialog's field is null while it is closed; opening sets a
 * fresh value, searching and choosing change that value, and cancelling sets null again. Searches
 * run in two steps, one that turns `loading` on and one that brings the results and turns it off.
 */
import { List, type MapOf } from "immutable";
import type { PracticeUserEntry } from "../../../common/records/practices/PracticeRecord";
import { inSearch, NEW_SEARCH, type PersonSearch } from "../../../common/reducers/personSearch";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { ChosenLevels, NewPracticeUser } from "../../actions/PracticeActions/newcomers";
import type { PracticeState } from ".";

type DoctorSearch = PersonSearch & ChosenLevels;

export type PeopleState = {
  /** Whose profile is open. */
  selectedUser: Persistent<PracticeUserEntry> | "deleted" | null;
  /**
   * A map by list, so that ToggleSort can find the order to turn by the key it is given.
   */
  order: MapOf<{ users: "asc" | "desc" }>;
  /** For the dialogs that add people who have an account, ... */
  searching: MapOf<DoctorSearch> | null;
  searchingUsers: MapOf<PersonSearch> | null;
  /** ... and for the one that makes an account. */
  newDoctor: MapOf<NewPracticeUser> | null;
};

export const INITIAL_PEOPLE_STATE: PeopleState = {
  selectedUser: null,
  order: mapOf<{ users: "asc" | "desc" }>({ users: "asc" }),
  searching: null,
  searchingUsers: null,
  newDoctor: null,
};

const NO_LEVELS: ChosenLevels = { levels: [], canCreateCase: false };

/**
 * One map can serve for each opening, since patching an Immutable map gives a new one and leaves
 * this as it was.
 */
const OPENED = mapOf<DoctorSearch>({ ...NEW_SEARCH, ...NO_LEVELS });

/**
 * Leaves out `practiceId`, which has no sensible blank: CreatingGPUser has to supply it.
 */
const NEW_USER: Omit<NewPracticeUser, "practiceId"> = {
  firstName: "",
  surname: "",
  email: "",
  introduction: "",
  professionalIdType: "",
  professionalId: "",
  ...NO_LEVELS,
  invitationDate: null,
};

/** The practice's people, and those who are about to join them. */
export const peopleReactions = {
  // The word "deleted" stands in for a profile and is stored as it is; a user's entry or null goes
  // through persist.
  SelectUser: (state, user) =>
    state.set("selectedUser", user === "deleted" ? user : (persist(user) as Persistent<PracticeUserEntry>)),
  ToggleSort: (state, { key }) =>
    state.update("order", (orders) => orders.update(key, (order) => (order === "asc" ? "desc" : "asc"))),

  InvitingDoctor: (state) => state.set("searching", OPENED),
  CancelInvitingDoctor: (state) => state.set("searching", null),
  SelectDoctorToInvite: (state, selected) => state.update("searching", (search) => inSearch(search, { selected })),
  SelectDoctorRole: (state, chosen) => state.update("searching", (search) => inSearch(search, chosen)),
  SearchForDoctors: (state) => state.update("searching", (search) => inSearch(search, { loading: true })),
  SearchedDoctors: (state, { items }) =>
    state.update("searching", (search) => inSearch(search, { results: List(items), loading: false })),
  // Starts again from OPENED instead of changing the search at hand, so levels chosen earlier are
  // dropped, and the dialog opens even if it was closed.
  InitSearchedDoctors: (state, { items }) => state.set("searching", patch(OPENED, { results: List(items) })),

  // The given fields go over the blanks, and `practiceId` comes last so that they can't replace
  // it. While no practice is selected the state stays as it is, and the dialog doesn't open.
  CreatingGPUser(state, fields) {
    const practiceId = state.get("selected")?.get("id");
    return practiceId ? state.set("newDoctor", mapOf({ ...NEW_USER, ...fields, practiceId })) : state;
  },
  // Null stays null, so a change that arrives after cancelling doesn't open the dialog again.
  UpdateCreatingDoctorFields: (state, fields) => state.update("newDoctor", (user) => user && patch(user, fields)),
  CancelCreatingGPUser: (state) => state.set("newDoctor", null),

  InvitingAdmin: (state) => state.set("searchingUsers", mapOf(NEW_SEARCH)),
  CancelInvitingAdmin: (state) => state.set("searchingUsers", null),
  SelectUserToInviteAsAdmin: (state, selected) =>
    state.update("searchingUsers", (search) => inSearch(search, { selected })),
  SearchForUsers: (state) => state.update("searchingUsers", (search) => inSearch(search, { loading: true })),
  SearchedUsers: (state, { items }) =>
    state.update("searchingUsers", (search) => inSearch(search, { results: List(items), loading: false })),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
