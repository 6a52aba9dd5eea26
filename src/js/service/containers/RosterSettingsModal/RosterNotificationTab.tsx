/*
 * Lets a manager choose whether people are told of roster gaps and, role by role, who they are.
 * The open tab is the only state kept here: a change goes out through `onUpdate` with just the
 * field it concerns and comes back in `fields`. One flat list of notifiers serves all roles, so
 * titles, toggles and the toggle handler pick out a role's entries with `isFor`. What is handed on
 * must therefore be the whole list, with the entries of other roles still in it.
 */
import { type ReactElement, useState } from "react";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { Tabs } from "../../../common/components/frame/Tabs";
import type {
  RosterRoleNotifier,
  ServiceRecord,
  ServiceUserEntry,
} from "../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { RosterSettings } from "../../actions/ServiceActions/rosterSettings";
import { holdsRole } from "../../utils/holdsRole";
import { peopleOf } from "../../utils/peopleOf";
import { NotifierToggle } from "./NotifierToggle";
import classes from "./RosterSettingsModal.module.css";

type Notification = Pick<RosterSettings, "rosterNotificationType" | "rosterRoleNotifiers">;
type Role = RosterRoleNotifier["role"];
type Person = Persistent<ServiceUserEntry>;

const NOTIFICATIONS = [
  { value: "None", label: "None" },
  { value: "SelectedUsers", label: "Selected Users" },
] as const;

type RosterNotificationTabProps = {
  fields: Notification;
  service: Persistent<ServiceRecord>;
  onUpdate: (changes: Partial<Notification>) => void;
};

/** Who is told when nobody is on duty. */
export function RosterNotificationTab({ fields, service, onUpdate }: RosterNotificationTabProps): ReactElement {
  const { rosterNotificationType, rosterRoleNotifiers } = fields;
  // A service with no type stored counts as "None". Choosing "None" hides the people but leaves
  // the notifiers in the settings, as the change carries the type alone.
  const type = rosterNotificationType || "None";
  // Reduced to id and name because these objects are stored as the `role` of new notifiers.
  const roles: Role[] =
    service
      .get("roles")
      ?.toArray()
      .map((role) => ({ id: role.get("id"), name: role.get("name") })) ?? [];
  // Read from the first role on the first render only. Without roles it is the same empty key that
  // the single tab for a null role gets below, so that tab is the one shown.
  const [shown, setShown] = useState(String(roles[0]?.id ?? ""));
  return (
    <>
      <LabelledField label="Roster Gap Notification" required>
        {(id) => (
          <PlainSelect
            id={id}
            required
            options={[...NOTIFICATIONS]}
            value={type}
            onChange={(chosen) => onUpdate({ rosterNotificationType: chosen })}
          />
        )}
      </LabelledField>
      {type !== "None" && (
        <FieldGroup label="Users to notify" className={classes.notifiers}>
          <Tabs
            type="strip"
            shown={shown}
            onChange={setShown}
            items={(roles.length > 0 ? roles : [null]).map((role) => ({
              key: String(role?.id ?? ""),
              label: titleOf(role, rosterRoleNotifiers),
              children: (
                <Notifiers
                  service={service}
                  role={role}
                  notifiers={rosterRoleNotifiers}
                  onChange={(notifiers) => onUpdate({ rosterRoleNotifiers: notifiers })}
                />
              ),
            }))}
          />
        </FieldGroup>
      )}
    </>
  );
}

/**
 * Without a role both ids are undefined, so the default tab matches just the notifiers that carry
 * no role.
 */
const isFor = (role: Role) => (notifier: RosterRoleNotifier) => notifier.role?.id === role?.id;

function titleOf(role: Role, notifiers: RosterRoleNotifier[]): string {
  if (!role) return "Default";
  const count = notifiers.filter(isFor(role)).length;
  return count > 0 ? `${role.name} (${count})` : role.name;
}

type NotifiersProps = {
  service: Persistent<ServiceRecord>;
  role: Role;
  notifiers: RosterRoleNotifier[];
  onChange: (notifiers: RosterRoleNotifier[]) => void;
};

function Notifiers({ service, role, notifiers, onChange }: NotifiersProps): ReactElement {
  const people = peopleOf(service).sortBy((person) => person.get("fullname"));
  const hasRole = (person: Person): boolean => Boolean(person.get("isSpecialist") && holdsRole(person, role?.id));
  // Administrators are offered under every role, whatever roles they hold. One who is also a
  // specialist is listed once, since the second group leaves out whoever is in the first.
  const groups = {
    Administrators: people.filter((person) => person.get("canRead")),
    Specialists: people.filter((person) => !person.get("canRead") && hasRole(person)),
  };

  function toggle(person: Person): void {
    const [id, fullName] = [person.get("id"), person.get("fullname")];
    // Person and role must both match, so somebody notified for two roles stays notified for the
    // other one.
    const others = notifiers.filter((one) => !(isFor(role)(one) && one.user.id === id));
    // A shorter list means the person was in it and has been taken out. If Ann is there for Nurse
    // and Ben is toggled for Registrar, nothing is dropped, 1 is not less than 1, and Ben is
    // appended.
    onChange(others.length < notifiers.length ? others : [...notifiers, { user: { id, fullName }, role }]);
  }

  return (
    <>
      {Object.entries(groups).map(
        ([label, members]) =>
          !members.isEmpty() && (
            <FieldGroup key={label} label={label} className={classes.people}>
              {members.toArray().map((person) => (
                <NotifierToggle
                  key={person.get("id")}
                  name={person.get("fullname")}
                  isNotified={notifiers.filter(isFor(role)).some((one) => one.user.id === person.get("id"))}
                  onToggle={() => toggle(person)}
                />
              ))}
            </FieldGroup>
          ),
      )}
    </>
  );
}
