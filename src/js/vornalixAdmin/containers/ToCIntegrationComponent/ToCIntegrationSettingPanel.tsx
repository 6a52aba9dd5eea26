/*
 * Shows one practice's settings for reports over MESH and changes them. The store holds two
 * copies: `config`, which typing alters, and `originalConfig`, which is what is stored; their
 * difference decides about locking, saving and the guard for unsaved work. Saving asks first, then
 * verifies the mailbox, and stores the settings only if it was found. Enabled settings are locked
 * until "Edit" is pressed, and those that come from the server later are locked again unless
 * something has been typed meanwhile.
 */
import { Button } from "antd";
import { is } from "immutable";
import { type ReactElement, useState } from "react";
import { ToCIntegrationActions } from "../../../common/actions/ToCIntegrationActions";
import { UIActions } from "../../../common/actions/UIActions";
import { DashboardPanel } from "../../../common/components/newVersion/DashboardPanel";
import type { StoreProps } from "../../../common/immutable-store";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ToCSettings } from "../../../common/records/practices/PracticeToCIntegrationConfig";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import type { AdminPageState } from "../../store";
import { SettingText } from "../SettingText";
import { askToSwitch, ToCSwitch } from "../ToCComponent";
import { TestDialog } from "./TestDialog";
import classes from "./ToCIntegrationComponent.module.css";

const {
  ChangeCurrentPracticeId,
  CleanMailboxValidError,
  Disable,
  Fetched,
  Pause,
  Restart,
  Save,
  SendVerificationToMESH,
  UpdateConfig,
} = ToCIntegrationActions.Actions;

/** As the guard for unsaved work knows them: those of one practice are edited at a time. */
export const UNSAVED_SETTINGS = "tocSettings 0";

/**
 * The settings that can be typed here. None of them may be empty when they are saved.
 */
const SETTINGS = ["meshMailboxId", "workflowId", "notifyEmail"] as const;

/** How one practice gets its reports over MESH. */
export function ToCIntegrationSettingPanel({ store, dispatch }: StoreProps<AdminPageState>): ReactElement | null {
  const state = store.get("ToCIntegrationConfig");
  const [ccgId, practiceId] = [state.get("ccgId"), state.get("practiceId")];
  const [config, stored] = [state.get("config"), state.get("originalConfig")];
  // Renders nothing until the ids and both copies are there, so no control can act on a practice
  // whose settings did not load.
  if (ccgId === null || practiceId === null || !config || !stored) return null;
  return (
    <Settings
      ids={{ ccgId, practiceId }}
      config={config}
      stored={stored}
      version={state.get("version")}
      edition={state.get("timestamp")}
      mailbox={(state.get("showMailboxValidError") && "unknown") || (state.get("mailboxValid") && "found")}
      dispatch={dispatch}
    />
  );
}

type SettingsProps = {
  ids: { ccgId: Id; practiceId: Id };
  config: Persistent<ToCSettings>;
  stored: Persistent<ToCSettings>;
  /**
   * Goes back to the server with each save, and into the store again when changes are discarded.
   */
  version: number | null;
  /** Another one each time the settings come from the server. */
  edition: number | null;
  /** What came of looking for it. */
  mailbox: "unknown" | "found" | false;
  dispatch: Dispatch;
};

function Settings({ ids, config, stored, version, edition, mailbox, dispatch }: SettingsProps): ReactElement {
  // Begins as undefined, which differs from every edition, null included, so enabled settings
  // start out locked.
  const [openedEdition, setOpenedEdition] = useState<number | null>();
  const [isTesting, setTesting] = useState(false);
  const settings = plain<ToCSettings>(config);
  const { id, available, mailboxConfirm = false, pause = false, meshMailboxId, workflowId } = settings;
  // Both are needed: a practice that is available but whose mailbox is not confirmed shows as off
  // and as awaiting confirmation.
  const isEnabled = available && mailboxConfirm;
  // Compares by value, so typing a setting back to what is stored counts as no change.
  const isChanged = !is(config, stored);
  // What was typed while the former ones were saved is typed on.
  const isLocked = isEnabled && !isChanged && openedEdition !== edition;
  // Enabled settings need a change to be saved; others can be saved as they stand, which is how a
  // practice is switched on for the first time. An empty workflow ID prevents both.
  const canSave = SETTINGS.every((key) => settings[key]) && (isChanged || !isEnabled);

  // Puts the stored copy back by dispatching it as if it had just been fetched, without asking the
  // server. The mailbox message goes too, as it may be about an ID that was discarded.
  function discard(): void {
    dispatch(CleanMailboxValidError());
    dispatch(Fetched({ ...ids, config: plain<ToCSettings>(stored), version: version ?? undefined }));
  }
  // While nothing is changed the second argument is false, and there is no work to guard.
  useUnsavedWork(
    discard,
    isChanged && { name: UNSAVED_SETTINGS, loss: "The practice's settings for reports over MESH have not been saved." },
  );

  // Serves the button, where the outcome only shows beside the field, and `save`, which goes by
  // the returned `success`.
  const verify = (): Promise<{ success: boolean }> =>
    dispatch(SendVerificationToMESH({ ccgId: ids.ccgId, meshMailboxId, workflowId }));

  /** What is verified is what is stored, whatever the screen shows by then. */
  async function save(): Promise<void> {
    if (!(await askToSwitch(dispatch, true))) return;
    const { success } = await verify();
    // `settings` is the copy from the render in which "Save" was pressed, so later typing is
    // neither sent nor verified.
    if (success) await dispatch(Save({ ...ids, config: settings, version }));
  }

  // The switch pauses and restarts what is already set up. With available and confirmed true and
  // pause false, turning it off leads to `Pause`; with available false and confirmed and pause
  // true, turning it on leads to `Restart`.
  async function turn(isOn: boolean): Promise<void> {
    // Only a paused practice can be switched on here. Any other has to go through `save`, which
    // verifies the mailbox.
    if (isOn && !pause) return void dispatch(UIActions.Actions.ShowAlert("Need to verify mesh mailbox first."));
    // The answer brings the stored settings.
    if (!(await mayLeave(UNSAVED_SETTINGS))) return;
    // Settings without an id are disabled directly, with no question and no pause.
    if (!isOn && !id) return void dispatch(Disable({ ccgId: ids.ccgId, config: settings }));
    if (!(await askToSwitch(dispatch, isOn))) return;
    if (isOn && !available && mailboxConfirm) await dispatch(Restart(ids));
    if (!isOn && isEnabled && !pause) await dispatch(Pause(ids));
  }

  function change(key: (typeof SETTINGS)[number], value: string): void {
    // Keeps the fields open when typing happens to bring back the stored value: `isChanged` turns
    // false then, and enabled settings would lock in the middle of a word.
    setOpenedEdition(edition);
    dispatch(UpdateConfig({ key, value }));
    // What was found or not found belongs to the former ID.
    if (key === "meshMailboxId") dispatch(CleanMailboxValidError());
  }
  // Builds each field alike; only the mailbox's can show an error, since it is the only setting
  // that is looked up.
  const text = (key: (typeof SETTINGS)[number], label: string, placeholder: string): ReactElement => (
    <SettingText
      label={label}
      placeholder={placeholder}
      disabled={isLocked}
      error={key === "meshMailboxId" && mailbox === "unknown" && "Mailbox not found.Please check the ID and try again"}
      value={settings[key]}
      onChange={(typed) => change(key, typed)}
    />
  );
  // The mailbox can be verified and the connection tested while the fields are locked, as neither
  // changes a setting. "Cancel" fetches the practice again instead of calling `discard`, and is
  // there only for enabled settings that have been opened.
  return (
    <>
      <DashboardPanel title="ToC Integration">
        <ToCSwitch isOn={isEnabled} onTurn={turn} />
        {!isChanged && available && !mailboxConfirm && <span className={classes.awaiting}>Awaiting confirmation</span>}
      </DashboardPanel>
      <DashboardPanel title="Testing">
        <div className={classes.fields}>
          <div>
            {text("meshMailboxId", "MESH mailbox ID", "MESH mailbox ID")}
            {mailbox === "found" && (
              <p role="status" className={classes.found}>
                Mailbox found.
              </p>
            )}
          </div>
          {text("workflowId", "Workflow ID", "workflow ID")}
          <div className={classes.buttons}>
            <Button onClick={verify}>Verify mailbox</Button>
            <Button onClick={() => setTesting(true)}>Test connection</Button>
          </div>
        </div>
      </DashboardPanel>
      <DashboardPanel title="Add email address for status reports">
        {text("notifyEmail", "Email Address", "Email Address")}
      </DashboardPanel>
      <div className={classes.buttons}>
        {isLocked ? (
          <Button type="primary" onClick={() => setOpenedEdition(edition)}>
            Edit
          </Button>
        ) : (
          <Button type="primary" disabled={!canSave} onClick={save}>
            Save
          </Button>
        )}
        {isEnabled && !isLocked && (
          <Button danger onClick={() => dispatch(ChangeCurrentPracticeId(ids))}>
            Cancel
          </Button>
        )}
      </div>
      {isTesting && (
        <TestDialog
          practiceId={ids.practiceId}
          settings={settings}
          onClose={() => setTesting(false)}
          dispatch={dispatch}
        />
      )}
    </>
  );
}
