/*
 * Shows the state of somebody's account as small labels: on-boarded or invited, locked, and
 * whether reminders are sent. A label can be pressed only where a step is left to take and the
 * viewer may write. For onboarding, AccountLabels decides this by passing a click handler or
 * leaving it out, and Label picks the element to match. The label for a locked account makes that
 * choice itself and asks before it unlocks.
 */
import type { ReactElement, ReactNode } from "react";
import { QuestionButton } from "../../../common/components/controls/QuestionButton";
import { classNames } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ServiceActions } from "../../actions/ServiceActions";
import type { Department } from "../../utils/managedService";
import classes from "./AccountLabels.module.css";
import { inviteUser } from "./inviteUser";
import type { ServiceUser } from "./serviceUser";

const { SetSendOnBoardingReminder, UnlockUserAccount } = ServiceActions.Actions;

type AccountLabelsProps = Department & { user: ServiceUser; canWrite: boolean; dispatch: Dispatch };

/** How far somebody's account is. Whoever may change people goes on from here. */
export function AccountLabels(props: AccountLabelsProps): ReactElement {
  const { user, canWrite, hospitalId, departmentId, dispatch } = props;
  // The date serves as a flag and as text. Being on-boarded comes first: somebody invited and
  // since on-boarded reads "On-boarded", and "Not invited" is left for those with neither.
  const [isOnboarded, invited] = [user.get("onboarded"), user.get("lastInvitationDate")];
  const isReminded = user.get("sendOnBoardingReminder");
  // Once somebody is on-boarded, the first label is plain text and the one for reminders is not
  // drawn at all.
  const mayGoOn = canWrite && !isOnboarded;
  // Also there for those already invited, so an invitation can be sent again.
  const invite = (): unknown => inviteUser(dispatch, { hospitalId, departmentId }, user);
  // Sends the opposite of what the record says; a missing flag counts as off and becomes true. No
  // state is kept here, so the tick changes only with the record.
  const turnReminder = (): unknown =>
    dispatch(SetSendOnBoardingReminder({ id: user.get("id"), sendOnBoardingReminder: !isReminded }));
  return (
    <div className={classes.labels}>
      <Label
        isDone={isOnboarded}
        title={isOnboarded ? "user is on-board" : invited ? `Last invitation was sent on ${invited}` : "Not invited"}
        onClick={mayGoOn ? invite : undefined}
      >
        {isOnboarded ? "On-boarded" : invited ? "Invited" : "Not invited"}
      </Label>
      {user.get("locked") && <LockedLabel {...props} />}
      {!isOnboarded && (
        <Label
          isDone={isReminded}
          title="Remind the person to complete onboarding every 7 days"
          onClick={mayGoOn ? turnReminder : undefined}
        >
          Send onboarding reminder
        </Label>
      )}
    </div>
  );
}

type LabelProps = { isDone?: boolean; title: string; onClick?: () => void; children: ReactNode };

function Label({ isDone, title, onClick, children }: LabelProps): ReactElement {
  const className = classNames(classes.label, isDone && classes.done);
  const content = (
    <>
      <i className={`fa ${isDone ? "fa-check-square-o" : "fa-square-o"}`} aria-hidden="true" /> {children}
    </>
  );
  // A label that does nothing is plain text, so the keyboard doesn't stop at it.
  if (!onClick) {
    return (
      <span className={className} title={title}>
        {content}
      </span>
    );
  }
  return (
    <button type="button" className={className} title={title} onClick={onClick}>
      {content}
    </button>
  );
}

function LockedLabel({ user, canWrite, hospitalId, departmentId, dispatch }: AccountLabelsProps): ReactElement {
  const className = classNames(classes.label, classes.locked);
  const content = (
    <>
      <i className="fa fa-lock" aria-hidden="true" /> account locked
    </>
  );
  // This depends on the right to write alone, not on onboarding: an on-boarded person's account
  // can be unlocked too.
  if (!canWrite) return <span className={className}>{content}</span>;
  const unlock = (): unknown => dispatch(UnlockUserAccount({ hospitalId, departmentId, userId: user.get("id") }));
  return (
    <QuestionButton
      type="text"
      danger
      className={className}
      placement="top"
      question="Are you sure you want to unlock this user account?"
      onConfirm={unlock}
    >
      {content}
    </QuestionButton>
  );
}
