/*
 * Offers what can be done about the selected person: removing, inviting, changing roles, and
 * granting or revoking the rights listed in RIGHTS. The buttons are drawn from the records passed
 * in and changes go out as actions, so a new state shows only once an updated record arrives.
 * Removal asks for a typed name. Revoking asks first where it would end the person's link to the
 * service or where managers could not undo it for themselves, and a declined question ends the
 * handler.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { PopoverButton } from "../../../common/components/controls/PopoverButton";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { html } from "../../../common/utils/texts/markup";
import { ServiceActions } from "../../actions/ServiceActions";
import { departmentOf } from "../../utils/managedService";
import { confirmName } from "./confirmName";
import { inviteUser } from "./inviteUser";
import { RowBasedCheckboxGroup } from "./RowBasedCheckboxGroup";
import { RIGHTS } from "./rights";
import { isAboutToBeUnlinked, type ServiceUser } from "./serviceUser";
import { SPECIALIST_LOSSES } from "./specialistLosses";
import classes from "./UserControls.module.css";

const { UnlinkSpecialistFromService, UpdateServiceUserReportPID, UpdateSpecialistRoles } = ServiceActions.Actions;

type UserControlsProps = {
  user: ServiceUser;
  service: Persistent<ServiceRecord>;
  me: MapOf<UserState>;
  enableRoleSettings?: boolean;
  isSpecialist?: boolean;
  dispatch: Dispatch;
};

/** What can be done about the selected person. */
export function UserControls(props: UserControlsProps): ReactElement {
  const { user, service, me, enableRoleSettings, dispatch } = props;
  // Whoever was invited before gets no button here; the label in AccountLabels sends the
  // invitation again.
  const isNeverInvited = !user.get("onboarded") && !user.get("lastInvitationDate");
  // Managers can't remove themselves, and the button is for specialists only, as the action behind
  // it unlinks a specialist.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a field set is for fields
    <div className={classes.controls} role="group" aria-label={user.get("fullname")}>
      <div className={classes.group}>
        {user.get("id") !== me.get("id") && user.get("isSpecialist") && <RemoveButton {...props} />}
        {isNeverInvited && (
          <Button
            size="small"
            icon={<i className="fa fa-envelope-o" aria-hidden="true" />}
            onClick={() => inviteUser(dispatch, departmentOf(service), user)}
          >
            Invite
          </Button>
        )}
        {enableRoleSettings && Boolean(service.get("roles")?.size) && <RolesButton {...props} />}
      </div>
      <div className={classes.group}>
        {RIGHTS.map((right) => (
          <RightToggle key={right.flag} {...props} right={right} />
        ))}
      </div>
    </div>
  );
}

const INCOMPLETE_CASES =
  "This user cannot be removed from the service because there are still incomplete cases. Reassign the incomplete cases before removing this user.";

function RemoveButton({ user, service, me, isSpecialist, dispatch }: UserControlsProps): ReactElement {
  // Only an explicit false holds the button; a missing canRemove does not. Without isSpecialist it
  // is never held.
  const isHeld = isSpecialist && user.get("canRemove") === false;
  // The name to type is that of the signed-in manager, while the question shows the person to be
  // removed. Any other outcome than a confirmed name ends here with nothing sent.
  async function remove(): Promise<void> {
    const question = html`<b>${user.get("fullname")}</b><br/>${SPECIALIST_LOSSES}<br/><br/>Please enter your full name to confirm you want to remove this user from the service?`;
    if (!(await confirmName(question, me, dispatch))) return;
    await dispatch(UnlinkSpecialistFromService({ ...departmentOf(service), doctorId: user.get("id") }));
  }
  return (
    <Button
      size="small"
      disabled={isHeld}
      title={isHeld ? INCOMPLETE_CASES : undefined}
      icon={<i className="fa fa-unlink" aria-hidden="true" />}
      onClick={remove}
    >
      Remove
    </Button>
  );
}

function RolesButton({ user, service, dispatch }: UserControlsProps): ReactElement {
  const options = service.get("roles")?.map((role) => ({ value: role.get("id"), label: role.get("name") }));
  const value = user.get("roles")?.map((role) => role.get("id"));
  // Unticking the sole role arrives here as an empty list and is dropped. As the ticks come from
  // the record, that role simply stays ticked.
  function change(roles: Id[]): void {
    // Without a role nobody could be called.
    if (roles.length > 0) dispatch(UpdateSpecialistRoles({ doctorId: user.get("id"), roles }));
  }
  return (
    <PopoverButton
      size="small"
      icon={<i className="fa fa-id-badge" aria-hidden="true" />}
      panel={() => (
        <RowBasedCheckboxGroup
          title="Select roles"
          options={[...(options ?? [])]}
          value={[...(value ?? [])]}
          onChange={change}
        />
      )}
    >
      Change roles
    </PopoverButton>
  );
}

/** For managers who press in their own row. */
const GIVING_UP = {
  title: "Give up your own access?",
  message: "You can't give this permission back to yourself: only a colleague who has it, too, can.",
  okLabel: "Give up access",
  okStyle: "danger",
  cancelLabel: "Cancel",
} as const;

type RightToggleProps = UserControlsProps & { right: (typeof RIGHTS)[number] };

function RightToggle({ user, service, me, right, dispatch }: RightToggleProps): ReactElement {
  // A missing flag counts as not held, so the button offers to grant it.
  const isHeld = Boolean(user.get(right.flag));
  // Nobody can switch their own administrator right here, whether it is held or not.
  const isOwnAccess = right.flag === "isServiceAdmin" && user.get("username") === me.get("username");
  // Such a right can be changed only while the service record carries the same flag. This bars
  // revoking as well as granting.
  const isNotOwn = right.isOwnToGive && !service.get(right.flag);
  const title = `Click to ${isHeld ? "revoke" : "grant"} ${right.description(isHeld ? "from" : "to")}`;

  // All questions come before the first request, so declining any of them changes nothing.
  // Managers who revoke the last right of their own may get both questions, one after the other.
  async function change(): Promise<void> {
    const person = { ...departmentOf(service), id: user.get("id") };
    // Granting can't cost anybody their place, so this matters only for a right that is held.
    const isLeaving = isHeld && isAboutToBeUnlinked(user);
    const message = html`<b>${user.get("fullname")}</b><br/>This user will be unlinked from the service after ${right.loss}. Are you sure?`;
    if (isLeaving && !(await confirmed({ dispatch }, { message }))) return;
    const isGivenUp = isHeld && right.isOwnToGive && user.get("id") === me.get("id");
    if (isGivenUp && !(await confirmed({ dispatch }, GIVING_UP))) return;
    // No button takes this one, and it alone would keep them in the service.
    const keepsThem = isLeaving && user.get("canGenerateReportWithPID");
    // Has to succeed before the right itself is revoked. In the other order, a failure here would
    // leave the person in the service by a right that no button can take.
    if (keepsThem && !(await dispatch(UpdateServiceUserReportPID({ ...person, access: false })))) return;
    // The state is turned round: a held right is sent as false, one not held as true.
    await dispatch(right.change(person, !isHeld));
  }
  return (
    <Button
      className={classes.right}
      danger={isHeld}
      aria-pressed={isHeld}
      disabled={isOwnAccess || isNotOwn}
      title={title}
      aria-label={title}
      icon={right.icon}
      onClick={change}
    />
  );
}
