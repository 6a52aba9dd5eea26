/*
 * Puts the account settings together in one dialog, from the user in the store. The sections get
 * that user, and those with settings also get `save`, which turns a partial change into a
 * `SaveProfile` action. The answer goes back through the store, so no section keeps a copy of its
 * own. Closing the dialog dispatches nothing but the hiding.
 */
import { Switch } from "antd";
import type { ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { StoreProps } from "../../../immutable-store";
import type { NotificationSettings } from "../../../records/people/UserRecord";
import type { CommonState } from "../../../reducers/CommonState";
import { TextLink } from "../../controls/TextLink";
import { Dialog } from "../../dialogs/Dialog";
import { DialogTitle } from "../../dialogs/DialogTitle";
import { DataRow, SeparatorRow } from "./DataRow";
import { Notifications } from "./Notifications";
import { PersonalInformation } from "./PersonalInformation";
import classes from "./PersonalSettings.module.css";

const { ForgetAllDevices, HidePersonalSettings, SaveProfile } = UserActions.Actions;

const MACHINE_DETECTION = "Enable Answer Machine Detection";

/** The user's account. Each setting is saved as soon as it changes, and shows what the server has stored. */
export function PersonalSettingsModal({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const user = store.get("user");
  const id = user.get("id");
  // Saving needs the id, so nothing is drawn without one.
  if (!id) return null;
  // A user with none of these roles, such as a mere manager, gets no section about notifications.
  const isNotified = user.get("isSpecialist") || user.get("isSecretary") || user.get("isDoctor");

  const hide = (): void => {
    dispatch(HidePersonalSettings());
  };

  // Only what has changed is sent, for example { disableAMD: true }. The saves of the group inbox
  // address pass `isClosing`; the other callers leave it undefined.
  const save = (changeSet: NotificationSettings, isClosing?: boolean): unknown =>
    dispatch(SaveProfile({ id, changeSet, isClosing }));

  // The switch shows the opposite of the stored flag: without `disableAMD` it is on, and turning
  // it off saves true.
  return (
    <Dialog title={<DialogTitle onClose={hide}>Account Settings</DialogTitle>} onDismiss={hide}>
      <PersonalInformation user={user} dispatch={dispatch} />
      <SeparatorRow />
      {isNotified && (
        <>
          <Notifications user={user} onSave={save} />
          <SeparatorRow />
        </>
      )}
      <h2 className={classes.heading}>Devices</h2>
      <DataRow
        label="Trusted Devices"
        tip="On trusted devices, you are not required to enter a second PIN code delivered to your phone or e-mail during sign in."
      >
        <div className={classes.line}>
          {user.get("rememberedDevices")}
          <TextLink onClick={() => dispatch(ForgetAllDevices())}>Forget all devices</TextLink>
        </div>
      </DataRow>
      <SeparatorRow />
      {user.get("isSpecialist") && (
        <DataRow label={MACHINE_DETECTION}>
          <Switch
            aria-label={MACHINE_DETECTION}
            checked={!user.get("disableAMD")}
            onChange={(isOn) => save({ disableAMD: !isOn })}
          />
        </DataRow>
      )}
    </Dialog>
  );
}
