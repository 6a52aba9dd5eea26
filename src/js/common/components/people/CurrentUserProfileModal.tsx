import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { UserActions } from "../../actions/UserActions";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import type { UserState } from "../../reducers/user";
import type { DeferredAction } from "../../utils/store/buildActions";
import { useUnsavedWork } from "../../utils/typing/useUnsavedWork";
import { type ProfileFields, UserProfileModal } from "./UserProfileModal";

const { HideProfile, SaveProfile, UpdateProfileFields, UpdateUserAvatarRotate } = UserActions.Actions;

/** What was typed while the save was on its way is still to be saved. */
const hideUnlessEditedSince =
  (sent: UserState["changeSet"]): DeferredAction<void> =>
  (dispatch, getState) => {
    const user = (getState() as MapOf<CommonState>).get("user");
    if (user.get("changeSet").equals(sent)) dispatch(HideProfile());
  };

/** The signed-in user's own profile. */
export function CurrentUserProfileModal({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const user = store.get("user");
  const id = user.get("id");
  const changeSet = user.get("changeSet");
  const isOpen = Boolean(user.get("showProfile") && id);
  const loss = "The changes to your profile have not been saved.";
  const hide = useUnsavedWork(
    () => void dispatch(HideProfile()),
    isOpen && changeSet.size > 0 && { name: `profile ${id}`, loss },
  );
  if (!isOpen || !id) return null;

  // A photo is no edit that waits: sent again with the rest, it would undo what was done to it since.
  const update = (fields: ProfileFields, saveNow = false): unknown => {
    if (saveNow) return dispatch(SaveProfile({ id, changeSet: fields }));
    return dispatch(UpdateProfileFields(fields));
  };

  const save = (): void => {
    const onSuccess = (): void => dispatch(hideUnlessEditedSince(changeSet));
    dispatch(SaveProfile({ id, changeSet: changeSet.toObject(), onSuccess }));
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
