import type { ReactElement } from "react";
import { UserActions } from "../actions/UserActions";
import type { StoreProps } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { type ProfileFields, UserProfileModal } from "./UserProfileModal";

const { HideProfile, SaveProfile, UpdateProfileFields, UpdateUserAvatarRotate } = UserActions.Actions;

/** The signed-in user's own profile. */
export function CurrentUserProfileModal({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const user = store.get("user");
  const id = user.get("id");
  if (!user.get("showProfile") || !id) return null;
  const changeSet = user.get("changeSet");

  // A photo is no edit that waits: sent again with the rest, it would undo what was done to it since.
  const update = (fields: ProfileFields, saveNow = false): void => {
    if (saveNow) dispatch(SaveProfile({ id, changeSet: fields }));
    else dispatch(UpdateProfileFields(fields));
  };

  const hide = (): void => {
    dispatch(HideProfile());
  };

  const save = (): void => {
    dispatch(SaveProfile({ id, changeSet: changeSet.toObject(), onSuccess: hide }));
  };

  return (
    <UserProfileModal
      // The record may be fetched anew while the edits wait.
      user={user.merge(changeSet)}
      busy={store.get("ui").get("busy")}
      currentPracticeId={user.get("currentPracticeId")}
      currentManagingServiceId={user.get("currentManagingServiceId")}
      onUpdateProfileFields={update}
      onRotatePhoto={() => dispatch(UpdateUserAvatarRotate())}
      onHide={hide}
      onSave={save}
    />
  );
}
