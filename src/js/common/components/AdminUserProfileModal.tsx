import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { UserAdminActions } from "../actions/UserAdminActions";
import type { StoreProps } from "../immutable-store";
import type { Id, User } from "../records/people/UserRecord";
import type { CommonState } from "../reducers/CommonState";
import type { UsersState } from "../reducers/users";
import type { HandlerContext } from "../utils/store/buildActions";
import { useUnsavedWork } from "../utils/typing/useUnsavedWork";
import { type ProfileFields, UserProfileModal } from "./people/UserProfileModal";

const { CancelEditUserProfile, SaveUserProfile, UpdateUserProfileFields } = UserAdminActions.Actions;

type State = CommonState & { users: MapOf<UsersState> };
type SavingContext = Pick<HandlerContext, "currentState" | "dispatch">;

type AdminUserProfileModalProps = StoreProps<State> & {
  /** The organisation that stands as the workplace; without one it is what the profile says. */
  currentPracticeId?: Id | null;
  currentManagingServiceId?: Id | null;
  /** The whole profile is saved, not just its photo. */
  onSaved?: (context: SavingContext, profile: User) => void;
};

/** Somebody else's profile, in the hands of who administers the practice or the service. */
export function AdminUserProfileModal(props: AdminUserProfileModalProps): ReactElement | null {
  const { store, dispatch, currentPracticeId, currentManagingServiceId, onSaved } = props;
  const profile = store.get("users").get("editing");
  const changeSet = store.get("users").get("changeSet");
  const id = profile?.get("id");
  const loss = "The changes to this profile have not been saved.";
  const hide = useUnsavedWork(
    () => void dispatch(CancelEditUserProfile()),
    id !== undefined && changeSet.size > 0 && { name: `profile ${id}`, loss },
  );
  if (!profile || id === undefined) return null;

  // A photo is no edit that waits: sent again with the rest, it would undo what was done to it since.
  const update = (fields: ProfileFields, saveNow = false): unknown => {
    if (saveNow) return dispatch(SaveUserProfile({ id, changeSet: fields }));
    return dispatch(UpdateUserProfileFields(fields));
  };

  const save = (): void => {
    const finish = (context: SavingContext, saved: User): void => {
      onSaved?.(context, saved);
      const users = context.currentState<State>().get("users");
      // What was typed while the save was on its way is still to be saved, and another profile may be open by now.
      if (users.get("editing")?.get("id") === id && users.get("changeSet").equals(changeSet)) {
        void context.dispatch(CancelEditUserProfile());
      }
    };
    dispatch(SaveUserProfile({ id, changeSet: changeSet.toObject(), callback: finish }));
  };

  return (
    <UserProfileModal
      // Its fields read the record at their start only.
      key={id}
      user={profile.merge(changeSet)}
      busy={store.get("ui").get("busy")}
      currentPracticeId={currentPracticeId}
      currentManagingServiceId={currentManagingServiceId}
      onUpdateProfileFields={update}
      onHide={hide}
      onSave={save}
    />
  );
}
