/*
 * Shows the dialog for a service's working hours and roster notifications while the store holds
 * settings to edit. Both tabs work on the same store entry: an edit is dispatched as a partial
 * change, the store answers with new settings, and these are turned into plain `fields` for the
 * tabs. Edits therefore survive a change of tab, and saving needs no arguments. Anything typed but
 * not yet added is outside the store, so changing tabs and saving first go through `mayLeaveRow`.
 */
import { Button } from "antd";
import { type ReactElement, useMemo, useState } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { Tabs } from "../../../common/components/frame/Tabs";
import type { StoreProps } from "../../../common/immutable-store";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { ServiceActions } from "../../actions/ServiceActions";
import type { RosterSettings } from "../../actions/ServiceActions/rosterSettings";
import type { ServicePageState } from "../../store";
import { mayLeaveRow } from "../config/settings/unaddedItem";
import { RoleOverrides } from "./RoleOverrides";
import { RosterNotificationTab } from "./RosterNotificationTab";
import { WorkingHoursEditor } from "./WorkingHoursEditor";

const { CancelConfigureRoster, SaveRosterSettings, UpdateRosterSettingsFields } = ServiceActions.Actions;

/** When the service and its roles work, and who is told of gaps in the roster. */
export function RosterSettingsModal(props: StoreProps<ServicePageState>): ReactElement | null {
  const service = props.store.get("service").get("selected");
  const settings = props.store.get("service").get("rosterSettings");
  // The dialog is open exactly as long as there is a selected service with roster settings in the
  // store. Nothing here closes it directly, so after a failed save it stays with its edits as long
  // as the settings do.
  return service && settings ? <SettingsDialog {...props} service={service} settings={settings} /> : null;
}

type SettingsDialogProps = StoreProps<ServicePageState> & {
  service: Persistent<ServiceRecord>;
  settings: Persistent<RosterSettings>;
};

function SettingsDialog({ store, dispatch, service, settings }: SettingsDialogProps): ReactElement {
  // Converted again only when the settings change, so the tabs get the same objects on renders
  // caused by something else, such as the busy flag.
  const fields = useMemo(() => plain<RosterSettings>(settings), [settings]);
  const [tab, setTab] = useState<"hours" | "notifications">("hours");
  const isBusy = store.get("ui").get("busy");
  // The title's close button, dismissal and Cancel all use this one function, so each of them asks
  // about unsaved edits. The comparison is by content: a day ticked and then unticked again can
  // leave nothing to ask about.
  const close = useUnsavedWork(
    () => void dispatch(CancelConfigureRoster()),
    !settings.equals(store.get("service").get("storedRosterSettings")) && {
      name: `roster settings ${fields.departmentId}`,
    },
  );

  const update = (changes: Partial<RosterSettings>): void => void dispatch(UpdateRosterSettingsFields(changes));
  // The tab is controlled, so it stays where it is if the user decides to keep an unadded item.
  async function show(chosen: typeof tab): Promise<void> {
    if (await mayLeaveRow()) setTab(chosen);
  }
  async function save(): Promise<void> {
    // The dispatch waits for the answer because the save takes its settings from the store, where
    // a typed but unadded slot or day is not included.
    if (await mayLeaveRow()) dispatch(SaveRosterSettings());
  }

  return (
    <Dialog
      top
      title={<DialogTitle onClose={close}>Roster Notification Settings</DialogTitle>}
      onDismiss={close}
      footer={
        <>
          <Button onClick={close}>Cancel</Button>
          <Button type="primary" disabled={isBusy} onClick={save}>
            {isBusy ? "Please wait..." : "Save"}
          </Button>
        </>
      }
    >
      <Tabs
        type="cards"
        shown={tab}
        onChange={show}
        items={[
          {
            key: "hours",
            label: "Working hours",
            children: (
              <RoleOverrides service={service} hours={fields} overrides={fields.roleWorkingHours} onUpdate={update}>
                <WorkingHoursEditor fields={fields} onUpdate={update} />
              </RoleOverrides>
            ),
          },
          {
            key: "notifications",
            label: "Notification settings",
            children: <RosterNotificationTab fields={fields} service={service} onUpdate={update} />,
          },
        ]}
      />
    </Dialog>
  );
}
