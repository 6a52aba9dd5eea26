/*
 * Edits what one person may do in the practice and which e-mails they get. The values live in the
 * form passed in by the parent: `fields` is what the controls show, `typed` is read for what has
 * been changed, `type` records a change and `settle` takes over what was saved. The levels are
 * derived from the fields and translated back into field changes when chosen. Saving sends the
 * typed permissions, and settles the form once the dispatch has succeeded.
 */
import { type FormEvent, type ReactElement, useId } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import { FormButtons } from "../../../common/components/controls/FormButtons";
import type { Id } from "../../../common/records/people/UserRecord";
import { HELP_ADDRESS } from "../../../common/utils/server/settings";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { mapOf } from "../../../common/utils/store/persistent";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { PracticeActions } from "../../actions/PracticeActions";
import { ControlGroup } from "../../components/ControlGroup";
import { PermissionLevelSelect } from "../../components/PermissionLevelSelect";
import { getPermissionLevelArray, levelChanges, type PermissionLevel } from "../../utils/permissionLevels";
import type { PracticeUser } from "../../utils/userStatus";
import type { PermissionForm } from "./forms";
import classes from "./UserProfileDetails.module.css";

type PermissionTabProps = {
  user: PracticeUser;
  practiceId: Id;
  canWrite: boolean;
  form: PermissionForm;
  dispatch: Dispatch;
};

export function PermissionTab({ user, practiceId, canWrite, form, dispatch }: PermissionTabProps): ReactElement {
  const { fields, typed, type, settle } = form;
  const labelId = useId();
  // The levels are worked out anew from the fields on each render, so there is no second copy that
  // could differ from them.
  const levels = getPermissionLevelArray(mapOf(fields));
  const { isManager, canManageDraftCases, isAssistant, newUserAddedReminder, userLockedAddedReminder } = fields;

  // `isManager` is undefined when the choice leaves administration alone, and the reminders are
  // then left out of the change. Adding Admin sets both to true and removing it sets both to
  // false, but adding another level to an administrator who has switched a reminder off leaves it
  // off.
  function chooseLevels(chosen: PermissionLevel[]): void {
    const changes = levelChanges(levels, chosen);
    const hears = changes.isManager;
    // Administrators hear of their people unless they say otherwise, nobody else does.
    type({ ...changes, ...(hears !== undefined && { newUserAddedReminder: hears, userLockedAddedReminder: hears }) });
  }

  async function save(event: FormEvent): Promise<void> {
    if (!handleFormValidation(event)) return;
    // True as soon as one of the names has been typed. It looks for the key and not the value, so
    // a box that was unticked counts as well.
    const isTyped = (...names: (keyof typeof fields)[]): boolean => names.some((name) => name in typed);
    // A permission that was not typed goes as undefined, so it is not claimed as a change. With
    // `isDoctor` typed as true and nothing else, `linkDoctor` is true and `manageDraftCases` is
    // false. `canCreateCase` needs both of its fields: taking away `canManageDraftCases` sends
    // false even if `isAssistant` is still true. The two reminders go as a pair, so typing one
    // sends the other as it is shown.
    const isSaved = await dispatch(
      PracticeActions.Actions.UpdateUserPermissions({
        id: user.get("id"),
        practiceId,
        access: typed.isManager,
        // Whoever becomes a clinician is no secretary, whatever another manager made of them meanwhile.
        manageDraftCases: typed.isDoctor ? false : typed.canManageDraftCases,
        linkDoctor: typed.canManageDraftCases ? false : typed.isDoctor,
        ...(isTyped("canManageDraftCases", "isAssistant") && { canCreateCase: canManageDraftCases && isAssistant }),
        ...(isTyped("newUserAddedReminder", "userLockedAddedReminder") && {
          newUserAddedReminder,
          userLockedAddedReminder,
        }),
      }),
    );
    // `fields` belongs to the render in which the save began, so the form is told what was sent
    // and not what was typed while waiting. After a failure nothing is settled and the changes
    // remain typed.
    if (isSaved) settle(fields);
  }

  // Each dependent box is disabled while the permission it rests on is missing. The first box also
  // shows unticked then, whatever `isAssistant` holds, and that matches what a save would send.
  return (
    <form noValidate onSubmit={save}>
      <ControlGroup disabled={!canWrite} className={classes.permissions}>
        <div>
          <h3 id={labelId}>Permission Level</h3>
          <PermissionLevelSelect labelId={labelId} levels={levels} onChange={chooseLevels} />
          <small>
            For more details on our permission levels, visit our{" "}
            <a href={HELP_ADDRESS} target="_blank" rel="noreferrer">
              help pages
            </a>{" "}
            . You can also see each user’s available actions in the Permissions tab.
          </small>
        </div>
        <FieldGroup label="Additional options">
          <Checkbox
            disabled={!canManageDraftCases}
            checked={canManageDraftCases && isAssistant}
            onChange={(event) => type({ isAssistant: event.target.checked })}
          >
            Allow this user to send cases on behalf of a clinician
          </Checkbox>
        </FieldGroup>
        <FieldGroup label="Email this user when" className={classes.options}>
          <Checkbox
            disabled={!isManager}
            checked={newUserAddedReminder}
            onChange={(event) => type({ newUserAddedReminder: event.target.checked })}
          >
            A new user is added to this practice
          </Checkbox>
          <Checkbox
            disabled={!isManager}
            checked={userLockedAddedReminder}
            onChange={(event) => type({ userLockedAddedReminder: event.target.checked })}
          >
            A user in this practice become locked
          </Checkbox>
        </FieldGroup>
        <FormButtons onDiscard={form.discard} />
      </ControlGroup>
    </form>
  );
}
