import { Map as ImmutableMap } from "immutable";
import type { UserAdminActions } from "../actions/UserAdminActions";
import type { User } from "../records/people/UserRecord";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, persist } from "../utils/store/persistent";

export type UsersState = {
  /** The profile of another person that an administrator has opened, as the server has it. */
  editing: Persistent<User> | null;
  /** The fields edited since then. */
  changeSet: ImmutableMap<string, unknown>;
};

export const INITIAL_USERS_STATE = mapOf<UsersState>({ editing: null, changeSet: ImmutableMap() });

/** Other people's profiles, in an administrator's hands. */
export const users = createReducer(INITIAL_USERS_STATE)
  .reactTo<typeof UserAdminActions>({
    EditUserProfile: (state) => state.set("changeSet", ImmutableMap()),
    FetchedUserProfile: (state, profile) => state.set("editing", persist(profile)),
    UpdateUserProfileFields: (state, fields) => state.update("changeSet", (edits) => edits.merge(fields)),
    CancelEditUserProfile: (state) => state.set("editing", null),
  })
  .build();
