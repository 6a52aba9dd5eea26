import type { UserActions } from "../actions/UserActions";
import type { User, UserRecord } from "../records/UserRecord";
import { createReducer } from "../utils/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/persistent";

type SessionFields = Omit<UserRecord, "user">;

export type UserState = {
  [Key in keyof (User & SessionFields)]?: Persistent<(User & SessionFields)[Key]> | null;
};

export const INITIAL_USER_STATE = mapOf<UserState>({ id: null, fullname: null, username: null });

/** The signed-in user. */
export const user = createReducer(INITIAL_USER_STATE)
  .reactTo<typeof UserActions>({
    UserFetched: (state, { user: person, ...session }) =>
      patch(state, { ...persist(person).toObject(), ...persist(session).toObject() }),
  })
  .build();
