/*
 * Offers what can be done about one person's account: invite, unlock, remove, and switch the
 * regular reminder on or off. The first three go through a common helper that asks first and
 * dispatches after a yes, while the reminder is dispatched at once. Which controls appear depends
 * on the person's record, read again on each render, so no state is kept here. Without write
 * permission the whole group is disabled, though still shown.
 */
import { Button, Tooltip } from "antd";
import type { ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import type { ConfirmationOptions } from "../../../common/records/dialogs";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { DeferredAction, Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PracticeActions } from "../../actions/PracticeActions";
import { ControlGroup } from "../../components/ControlGroup";
import type { PracticeUser } from "../../utils/userStatus";
import classes from "./UserProfileDetails.module.css";

const { RemoveUserFromPractice, ResendUserInvitation, SetSendOnBoardingReminder, UnlockUserAccount } =
  PracticeActions.Actions;

type AccountActionsProps = {
  user: PracticeUser;
  practice: Persistent<PracticeRecord>;
  canWrite: boolean;
  dispatch: Dispatch;
};

/** What can be done about somebody's account. */
export function AccountActions({ user, practice, canWrite, dispatch }: AccountActionsProps): ReactElement {
  const [id, practiceId, fullname] = [user.get("id"), practice.get("id"), user.get("fullname")];
  // Someone who is onboarded gets neither the invitation button nor the reminder. For anyone else
  // the invitation date decides the wording: without one it is "Send invitation" with the tip "Not
  // invited", with one it is a reminder with the date in the tip.
  const [isOnboarded, invited] = [user.get("onboarded"), user.get("lastInvitationDate")];
  // The action is built before the question is put, but building it does nothing yet; it takes
  // effect when dispatched. After a refusal it is dropped. Its ids are therefore those of the
  // person shown when the button was pressed, even if another profile has been opened since.
  const ask = async (question: ConfirmationOptions, action: DeferredAction<unknown>): Promise<void> => {
    if (await confirmed({ dispatch }, question)) await dispatch(action);
  };
  const invite = (): unknown =>
    ask(
      { message: `Are you sure you want to send an e-mail invitation to ${fullname}?` },
      ResendUserInvitation({ id, practiceId }),
    );
  // UnlockUserAccount calls the person `userId`, whereas the other actions here take `id`. The
  // button for it appears for locked accounts alone.
  const unlock = (): unknown =>
    ask(
      { message: "Are you sure you want to unlock this user account?" },
      UnlockUserAccount({ practiceId, userId: id }),
    );
  // The message is written as separate sentences and joined by spaces into one paragraph. It names
  // both the person and the practice, because the removal concerns this practice and not the
  // account as a whole.
  const remove = (): unknown =>
    ask(
      {
        title: "Remove user from practice?",
        message: [
          `${fullname} will not be removed from the Vornalix system,`,
          `but will be removed from this practice (${practice.get("name")}).`,
          "Any cases they have created will remain on the system.",
          "Are you sure you want to remove them from this practice?",
        ].join(" "),
        okLabel: "Remove from practice",
        cancelLabel: "Cancel",
      },
      RemoveUserFromPractice({ id, practiceId }),
    );

  // The reminder's box shows the stored value rather than the press, so it changes when the
  // person's record does. `Boolean` turns a value that is not set into an unticked box and keeps
  // the input controlled.
  return (
    <ControlGroup disabled={!canWrite} className={classes.actions}>
      {!isOnboarded && (
        <Tooltip title={invited ? `Last invitation was sent on  ${invited}` : "Not invited"}>
          <Button icon={<i className="fa fa-paper-plane" aria-hidden="true" />} onClick={invite}>
            {invited ? "Send an onboarding reminder" : "Send invitation"}
          </Button>
        </Tooltip>
      )}
      {user.get("locked") && (
        <Button icon={<i className="fa fa-unlock" aria-hidden="true" />} onClick={unlock}>
          Unlock account
        </Button>
      )}
      <Button icon={<i className="fa fa-user-times" aria-hidden="true" />} onClick={remove}>
        Remove user
      </Button>
      {!isOnboarded && (
        <Checkbox
          className={classes.note}
          title="Remind the person to complete onboarding every 7 days"
          // It follows the server.
          checked={Boolean(user.get("sendOnBoardingReminder"))}
          onChange={(event) =>
            dispatch(SetSendOnBoardingReminder({ id, sendOnBoardingReminder: event.target.checked }))
          }
        >
          Automatically send a reminder every 7 days
        </Checkbox>
      )}
      {user.get("locked") && (
        <p className={classes.note}>Locked accounts will be automatically unlocked after 15 minutes</p>
      )}
    </ControlGroup>
  );
}
