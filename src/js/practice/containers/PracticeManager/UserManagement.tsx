/*
 * Puts the list of a practice's users beside the profile of the one selected. A click stores the
 * selection and reveals the profile; the store then supplies the selection for both sides. The
 * profile prefers the user's current entry among the practice's people to the copy stored on
 * selection, so later changes show up.
 */
import type { List } from "immutable";
import { type ReactElement, useCallback } from "react";
import { laterPanel } from "../../../common/components/lists/laterPanel";
import type { StoreProps } from "../../../common/immutable-store";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { useReveal } from "../../../common/utils/screen/useReveal";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PracticeActions } from "../../actions/PracticeActions";
import type { PracticePageState } from "../../store";
import type { PracticeUser } from "../../utils/userStatus";
import { PracticeUsersPanel } from "../PracticeUsersPanel";
import classes from "./UserManagement.module.css";

const { SelectUser } = PracticeActions.Actions;

/**
 * Created once at module level: a component made during render would be a new type each time, and
 * React would remount it.
 */
const UserProfileDetails = laterPanel(async () => (await import("../UserProfileDetails")).UserProfileDetails, {
  second: true,
});

type UserManagementProps = StoreProps<PracticePageState> & {
  practice: Persistent<PracticeRecord>;
  people: List<PracticeUser>;
};

/** Everybody who works for the practice, and one of them in full. */
export function UserManagement({ store, dispatch, practice, people }: UserManagementProps): ReactElement {
  const selected = store.get("practice").get("selectedUser");
  // Three cases: the marker "deleted" is passed on as it is, a user gives their id, and no
  // selection gives null. With the marker the list gets a selection, but no profile is drawn.
  const selectedId = selected === "deleted" ? selected : (selected?.get("id") ?? null);
  // As the practice has them by now.
  const open = people.find((user) => isSameId(user.get("id"), selectedId)) ?? selected;
  const [profile, revealProfile] = useReveal();
  const select = useCallback(
    (user: PracticeUser): void => {
      // The selection is dispatched before the profile is revealed.
      dispatch(SelectUser(user));
      revealProfile();
    },
    [dispatch, revealProfile],
  );
  return (
    <div className={classes.columns}>
      <PracticeUsersPanel
        users={people}
        practiceId={practice.get("id")}
        canWrite={Boolean(practice.get("canWrite"))}
        order={store.get("practice").get("order").get("users")}
        selectedId={selectedId}
        onSelect={select}
        dispatch={dispatch}
      />
      <div ref={profile}>
        {open && open !== "deleted" && <UserProfileDetails user={open} practice={practice} dispatch={dispatch} />}
      </div>
    </div>
  );
}
