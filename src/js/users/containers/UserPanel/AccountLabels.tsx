/*
 * Shows the states of an account as labels and turns a press into the action that changes the
 * state. Invitation, enabling and unlocking go through `ask`, which dispatches after a
 * confirmation; the smart card and reminder settings are dispatched at once. Nothing is kept
 * locally, so a label changes when a new `user` is passed in, not at the press itself.
 */
import type { ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import type { Id } from "../../../common/records/people/UserRecord";
import type { DeferredAction, Dispatch } from "../../../common/utils/store/buildActions";
import { UserManagementActions } from "../../actions/UserManagementActions";
import { StateLabel } from "../../components/StateLabel";
import type { EditedUser } from "../../reducers/userManagement";
import classes from "./UserPanel.module.css";

const {
  ResendUserInvitation,
  SetSendOnBoardingReminder,
  ToggleAccount,
  ToggleSmartCardAuthentication,
  UnlockUserAccount,
} = UserManagementActions.Actions;

type AccountLabelsProps = { id: Id; user: EditedUser; dispatch: Dispatch };

const stateOf = (isOn: boolean): string => (isOn ? "enabled" : "disabled");

/** How the account is; a press changes it. */
export function AccountLabels({ id, user, dispatch }: AccountLabelsProps): ReactElement {
  // Flags that are absent from the record count as off.
  const [isOnboarded, isEnabled] = [Boolean(user.get("onboarded")), Boolean(user.get("enabled"))];
  const [hasSmartCard, isReminded] = [
    Boolean(user.get("canSmartCardAuthentication")),
    Boolean(user.get("sendOnBoardingReminder")),
  ];
  // Serves as a flag for the text and as the date in the tooltip; it matters just as long as the
  // user is not onboarded.
  const invited = user.get("lastInvitationDate");
  const notOnboarded = invited ? "Invited" : "Not invited";
  // The action is made before the question is put, so it carries the values that the message was
  // written with. Declining dispatches nothing.
  const ask = async (message: string, action: DeferredAction<unknown>): Promise<void> => {
    if (await confirmed({ dispatch }, { message })) await dispatch(action);
  };
  const invite = (): unknown =>
    ask(`Are you sure you want to send an e-mail invitation to ${user.get("fullname")}?`, ResendUserInvitation({ id }));
  // Sends the state that is wanted, not a request to flip it: for an enabled account the message
  // says "disable" and the action carries `enabled: false`. Message and action both derive from
  // `isEnabled` and have to stay in step.
  const toggle = (): unknown =>
    ask(
      `Are you sure you want to ${isEnabled ? "disable" : "enable"} this account?`,
      ToggleAccount({ id, enabled: !isEnabled }),
    );
  // This action takes the id as `userId`, unlike the others here.
  const unlock = (): unknown =>
    ask("Are you sure you want to unlock this user account?", UnlockUserAccount({ userId: id }));

  return (
    <div className={classes.labels}>
      <ClickableLabel
        isOn={isOnboarded}
        text={isOnboarded ? "Onboarded" : notOnboarded}
        tooltip={isOnboarded ? "Onboarded" : invited ? `Last invitation was sent on ${invited}` : "Not invited"}
        onClick={isOnboarded ? undefined : invite}
      />
      <ClickableLabel
        isOn={isEnabled}
        text={isEnabled ? "Enabled" : "Disabled"}
        tooltip={`Account is ${stateOf(isEnabled)}`}
        onClick={toggle}
      />
      <ClickableLabel
        isOn={hasSmartCard}
        text={hasSmartCard ? "Smartcard Enabled" : "Smartcard Disabled"}
        tooltip={`Smartcard authentication is ${stateOf(hasSmartCard)}`}
        onClick={() => dispatch(ToggleSmartCardAuthentication({ id, canSmartCardAuthentication: !hasSmartCard }))}
      />
      <ClickableLabel
        isOn={isReminded}
        text="Send onboarding reminder"
        tooltip={`Send onboarding reminder is ${stateOf(isReminded)}`}
        onClick={() => dispatch(SetSendOnBoardingReminder({ id, sendOnBoardingReminder: !isReminded }))}
      />
      {user.get("locked") && (
        <ClickableLabel isOn={false} text="Locked" tooltip="Unlock this user account" onClick={unlock} />
      )}
    </div>
  );
}

type ClickableLabelProps = { isOn: boolean; text: string; tooltip: string; onClick?: () => void };

/**
 * Without `onClick` the label becomes plain text instead of a button, as for a user who is already
 * onboarded. Off is shown in grey, not in red, and the tick box is hidden from screen readers
 * because the text stands for itself.
 */
function ClickableLabel({ isOn, text, tooltip, onClick }: ClickableLabelProps): ReactElement {
  return (
    <CustomTooltip title={tooltip}>
      <StateLabel tone={isOn ? "good" : undefined} onClick={onClick}>
        <i className={`fa ${isOn ? "fa-check-square-o" : "fa-square-o"}`} aria-hidden="true" /> {text}
      </StateLabel>
    </CustomTooltip>
  );
}
