import { Button } from "antd";
import { type ReactElement, useMemo, useState } from "react";
import { Dialog } from "../../../common/components/Dialog";
import { DialogTitle } from "../../../common/components/DialogTitle";
import { MenuButton } from "../../../common/components/MenuButton";
import { Tabs } from "../../../common/components/Tabs";
import { TextLink } from "../../../common/components/TextLink";
import type { StoreProps } from "../../../common/immutable-store";
import type { ServiceRecord } from "../../../common/records/ServiceRecord";
import type { RoleWorkingHoursEntry } from "../../../common/records/WorkingTime";
import { byName } from "../../../common/utils/byName";
import { type Persistent, plain } from "../../../common/utils/persistent";
import { useUnsavedWork } from "../../../common/utils/useUnsavedWork";
import { ServiceActions } from "../../actions/ServiceActions";
import type { RosterSettings } from "../../actions/ServiceActions/rosterSettings";
import type { ServicePageState } from "../../store";
import { ItemAction } from "../config/ItemAction";
import { SettingsList } from "../config/SettingsList";
import { mayLeaveRow } from "../config/unaddedItem";
import { RoleWorkingHoursModal } from "./RoleWorkingHoursModal";
import { RosterNotificationTab } from "./RosterNotificationTab";
import classes from "./RosterSettingsModal.module.css";
import { WorkingHoursEditor } from "./WorkingHoursEditor";

const NO_HOURS = { workingDays: [], workingHours: [], nonWorkingDays: [] };

const { CancelConfigureRoster, SaveRosterSettings, UpdateRosterSettingsFields } = ServiceActions.Actions;

/** When the service and its roles work, and who is told of gaps in the roster. */
export function RosterSettingsModal(props: StoreProps<ServicePageState>): ReactElement | null {
  const service = props.store.get("service").get("selected");
  const settings = props.store.get("service").get("rosterSettings");
  return service && settings ? <SettingsDialog {...props} service={service} settings={settings} /> : null;
}

type SettingsDialogProps = StoreProps<ServicePageState> & {
  service: Persistent<ServiceRecord>;
  settings: Persistent<RosterSettings>;
};

function SettingsDialog({ store, dispatch, service, settings }: SettingsDialogProps): ReactElement {
  const fields = useMemo(() => plain<RosterSettings>(settings), [settings]);
  const [opened] = useState(settings);
  const [tab, setTab] = useState<"hours" | "notifications">("hours");
  const isBusy = store.get("ui").get("busy");
  const close = useUnsavedWork(
    () => void dispatch(CancelConfigureRoster()),
    !settings.equals(opened) && { name: `roster settings ${fields.departmentId}` },
  );

  const update = (changes: Partial<RosterSettings>): void => void dispatch(UpdateRosterSettingsFields(changes));
  async function show(chosen: typeof tab): Promise<void> {
    if (await mayLeaveRow()) setTab(chosen);
  }
  async function save(): Promise<void> {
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
              <>
                <WorkingHoursEditor fields={fields} onUpdate={update} />
                <RoleOverrides service={service} overrides={fields.roleWorkingHours} onUpdate={update} />
              </>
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

type RoleOverridesProps = {
  service: Persistent<ServiceRecord>;
  overrides: RoleWorkingHoursEntry[];
  onUpdate: (changes: Pick<RosterSettings, "roleWorkingHours">) => void;
};

/** Roles whose hours differ from the service's. */
function RoleOverrides({ service, overrides, onUpdate }: RoleOverridesProps): ReactElement | null {
  const [edited, setEdited] = useState<RoleWorkingHoursEntry | null>(null);
  const roles = service.get("roles")?.toArray() ?? [];
  if (roles.length === 0 && overrides.length === 0) return null;

  const without = ({ role }: RoleWorkingHoursEntry) => overrides.filter((one) => one.role.id !== role.id);
  async function edit(role: RoleWorkingHoursEntry["role"]): Promise<void> {
    if (await mayLeaveRow()) setEdited(overrides.find((one) => one.role.id === role.id) ?? { role, ...NO_HOURS });
  }
  function finish(override: RoleWorkingHoursEntry): void {
    onUpdate({ roleWorkingHours: [...without(override), override] });
    setEdited(null);
  }

  return (
    <section className={classes.overrides}>
      <MenuButton
        items={roles.map((role) => {
          const [id, name] = [role.get("id"), role.get("name")];
          return { key: String(id), label: name, onClick: () => edit({ id, name }) };
        })}
      >
        <TextLink>Override working hours by role</TextLink>
      </MenuButton>
      {overrides.length > 0 && (
        <>
          <h3>Roles with overridden working hours</h3>
          <SettingsList label="Roles with overridden working hours">
            {[...overrides]
              .sort((one, other) => byName(one.role, other.role))
              .map((override) => (
                <li key={override.role.id} className={classes.item}>
                  <TextLink onClick={() => edit(override.role)}>{override.role.name}</TextLink>
                  <ItemAction
                    title={`Delete the working hours of ${override.role.name}`}
                    icon="fa-trash-o"
                    onClick={() => onUpdate({ roleWorkingHours: without(override) })}
                  />
                </li>
              ))}
          </SettingsList>
        </>
      )}
      {edited && <RoleWorkingHoursModal fields={edited} onUpdate={finish} onCancel={() => setEdited(null)} />}
    </section>
  );
}
