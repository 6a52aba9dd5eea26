/*
 * Edits one hospital's settings, which live in the store beside a copy of the stored ones. Each
 * control dispatches an Update for one key and the new config comes back through props; its
 * difference from the copy decides whether Save is enabled and whether leaving would lose work.
 * Saving checks the config first and dispatches it only if no fault is found. What is typed in the
 * two dialogs is local state here, not in the dialogs.
 */
import { Button, Radio, Switch } from "antd";
import { is, type MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { TiEIntegrationActions } from "../../../common/actions/TiEIntegrationActions";
import { UIActions } from "../../../common/actions/UIActions";
import { CheckboxInput } from "../../../common/components/CheckboxInput";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import { DashboardPanel } from "../../../common/components/newVersion/DashboardPanel";
import type { TieSettings } from "../../../common/records/administration/HospitalTieMessageConfig";
import type { Id } from "../../../common/records/people/UserRecord";
import type { TiEIntegrationState } from "../../../common/reducers/TiEIntegrationConfig";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { SettingText } from "../SettingText";
import { ConfirmationStatus } from "./ConfirmationStatus";
import { NO_CASE, SendCaseDialog } from "./SendCaseDialog";
import { NEW_TEST, TestConnectionDialog } from "./TestConnectionDialog";
import classes from "./TiEIntegrationComponent.module.css";
import { canAskToConfirm, settingsFault, settingsOf } from "./tieSettings";

const { ChangeCurrentHospitalId, Save, Update } = TiEIntegrationActions.Actions;

const ATTACHMENT_TYPES = [
  { value: "THUMBNAIL", label: "Include thumbnail" },
  { value: "HYPERLINK", label: "Include hyperlink" },
];

type HospitalSettingsProps = { state: MapOf<TiEIntegrationState>; hospitalId: Id; dispatch: Dispatch };

/** How one hospital's integration engine hears of its cases. */
export function HospitalSettings(props: HospitalSettingsProps): ReactElement | null {
  // The first is being edited, the second is what it is compared with. Nothing is rendered until
  // both are there, so LoadedSettings can count on them and its local state starts with a loaded
  // hospital.
  const [config, stored] = [props.state.get("config"), props.state.get("originalConfig")];
  return config && stored && <LoadedSettings {...props} config={config} stored={stored} />;
}

type Settings = Persistent<TieSettings>;
type LoadedSettingsProps = HospitalSettingsProps & { config: Settings; stored: Settings };

function LoadedSettings({ state, hospitalId, config, stored, dispatch }: LoadedSettingsProps): ReactElement {
  // One value serves both dialogs, so they cannot be open together.
  const [open, setOpen] = useState<"case" | "test" | null>(null);
  // A closed dialog is unmounted, so its text has to be held here: case 77 typed with T06 is there
  // again at the next opening. It lasts as long as this component stays mounted.
  const [caseToSend, setCaseToSend] = useState(NO_CASE);
  const [test, setTest] = useState(NEW_TEST);
  const hospital = state.get("selectedHospitalName") ?? "";
  // Immutable's is() compares by content and not by identity, so a change that is typed and then
  // undone disables Save again.
  const isChanged = !is(config, stored);
  // Without changes the second argument is false and there is nothing to lose. Otherwise it names
  // the work by hospital id, so that two hospitals' settings are not taken for the same work, and
  // carries the sentence about the loss.
  useUnsavedWork(
    () => dispatch(ChangeCurrentHospitalId()),
    isChanged && { name: settingsOf(hospitalId), loss: `The settings of ${hospital} have not been saved.` },
  );

  // One key and one value go out for each change. The edits stay in the store and reach the server
  // only through save.
  const change = (key: keyof TieSettings, value: string | boolean): unknown => dispatch(Update({ key, value }));
  // The flag asks for a confirmation email as well and is part of the check: an empty confirmation
  // address is a fault with true, but can be saved with false.
  function save(sendEmail: boolean): void {
    const fault = settingsFault(config, sendEmail);
    // With a fault nothing is saved, and the edits stay in the form to be corrected.
    if (fault) dispatch(UIActions.Actions.ShowAlert(fault));
    else {
      // The request needs an ordinary object, so plain() converts the Immutable config before
      // sendEmail is added. That flag belongs to this one request and is not among the edited
      // settings.
      dispatch(
        Save({
          selectedHospitalId: hospitalId,
          config: { ...plain<TieSettings>(config), sendEmail },
          successMsg: state.get("saveSuccessInfo"),
        }),
      );
    }
  }

  // Without a hint the label doubles as the placeholder: the port shows "Port No.", while the
  // confirmation address shows "Confirm Address". The key is limited to the text settings, so that
  // a typed string never lands in a switch.
  const text = (key: "confirmEmail" | "ip" | "port" | "notifyEmail", label: string, hint = label): ReactElement => (
    <SettingText label={label} placeholder={hint} value={config.get(key)} onChange={(typed) => change(key, typed)} />
  );
  // Only true checks the switch, so a missing value shows as off. The two switches are
  // independent, and both can be on.
  const choice = (key: "available" | "paused", label: string): ReactElement => (
    // biome-ignore lint/a11y/noLabelWithoutControl: the toolkit's switch is a button
    <label className={classes.switch}>
      <Switch checked={config.get(key) === true} onChange={(isOn) => change(key, isOn)} />
      {label}
    </label>
  );
  return (
    <>
      <DashboardPanel title={`TiE Integration Status ${hospital && `(${hospital})`}`}>
        <div className={classes.fields}>
          <div className={classes.switches}>
            {choice("available", "On")}
            {choice("paused", "Pause")}
          </div>
          <ConfirmationStatus config={config} />
          {text("confirmEmail", "Confirmation email", "Confirm Address")}
          {text("ip", "IP Address / FQDN")}
          {text("port", "Port No.")}
          <div className={classes.buttons}>
            <Button onClick={() => setOpen("test")}>Test connection</Button>
            <Button onClick={() => setOpen("case")}>Send Case</Button>
          </div>
        </div>
      </DashboardPanel>
      <DashboardPanel title="Pdf Report Data">
        <div className={classes.fields}>
          <FieldGroup label="You can only select one:">
            <Radio.Group
              vertical
              options={ATTACHMENT_TYPES}
              value={config.get("attachmentType")}
              onChange={({ target }) => change("attachmentType", target.value)}
            />
          </FieldGroup>
          <CheckboxInput
            value={config.get("requireLoginToSeeAttachment")}
            onChange={({ target }) => change("requireLoginToSeeAttachment", target.checked)}
          >
            <b>User must be logged in to see attachments in full screen</b>
          </CheckboxInput>
        </div>
      </DashboardPanel>
      <DashboardPanel title="Add Email Address To Notify Failure of Message">
        {text("notifyEmail", "Email Address")}
      </DashboardPanel>
      <div className={classes.buttons}>
        <Button type="primary" disabled={!isChanged} onClick={() => save(false)}>
          Save
        </Button>
        <Button type="primary" disabled={!canAskToConfirm(config, stored)} onClick={() => save(true)}>
          Save & Send Confirmation Email
        </Button>
      </div>
      {open === "case" && (
        <SendCaseDialog
          hospitalId={hospitalId}
          hospital={hospital}
          message={caseToSend}
          onChange={setCaseToSend}
          onClose={() => setOpen(null)}
          dispatch={dispatch}
        />
      )}
      {open === "test" && (
        <TestConnectionDialog
          hospital={hospital}
          odsCode={state.get("selectedHospitalOdsCode") ?? ""}
          address={{ ip: config.get("ip"), port: config.get("port") }}
          test={test}
          onChange={setTest}
          onClose={() => setOpen(null)}
          dispatch={dispatch}
        />
      )}
    </>
  );
}
