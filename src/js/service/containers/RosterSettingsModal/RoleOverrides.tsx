/*
 * Manages the working hours that single roles have instead of the service's. A role is picked from
 * the menu or from the list of existing overrides, and both ways lead through `edit` to the same
 * dialog. What the dialog returns is merged into the list by `finish` and passed to the parent,
 * which owns the overrides; only the one being edited is kept here. The service's own hours serve
 * as the starting point for a new override.
 */
import { type ReactElement, type ReactNode, useState } from "react";
import { MenuButton } from "../../../common/components/controls/MenuButton";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { RoleWorkingHoursEntry, WorkingTime } from "../../../common/records/services/WorkingTime";
import type { Persistent } from "../../../common/utils/store/persistent";
import { byName } from "../../../common/utils/texts/byName";
import type { RosterSettings } from "../../actions/ServiceActions/rosterSettings";
import { ItemAction } from "../config/settings/ItemAction";
import { SettingsList } from "../config/settings/SettingsList";
import { mayLeaveRow } from "../config/settings/unaddedItem";
import { RoleWorkingHoursModal } from "./RoleWorkingHoursModal";
import classes from "./RosterSettingsModal.module.css";

type RoleOverridesProps = {
  service: Persistent<ServiceRecord>;
  /** Of the service, as they are being edited. */
  hours: WorkingTime;
  overrides: RoleWorkingHoursEntry[];
  /**
   * Receives the complete new list of overrides, not just the one that changed.
   */
  onUpdate: (changes: Pick<RosterSettings, "roleWorkingHours">) => void;
  /** Where the service's hours are edited. */
  children: ReactNode;
};

/** Roles whose hours differ from the service's, around these. */
export function RoleOverrides(props: RoleOverridesProps): ReactElement {
  const { service, hours, overrides, onUpdate, children } = props;
  // The dialog is open as long as this is set. A new override exists only here until it is
  // confirmed, so cancelling leaves no trace in the list.
  const [edited, setEdited] = useState<RoleWorkingHoursEntry | null>(null);
  // Without roles the menu is left out, but overrides that already exist are still listed and can
  // be edited or deleted.
  const roles = service.get("roles")?.toArray() ?? [];

  async function edit(role: RoleWorkingHoursEntry["role"]): Promise<void> {
    // A row still being typed elsewhere is asked about first, and the dialog doesn't open if the
    // user stays with it. A role that already has an override continues with that one, so picking
    // it from the menu again doesn't start afresh.
    if (await mayLeaveRow()) setEdited(overrides.find((one) => one.role.id === role.id) ?? newOverride(role, hours));
  }
  function finish(override: RoleWorkingHoursEntry): void {
    const isNew = !overrides.some((one) => one.role.id === override.role.id);
    // Replaces by role id and in place, which keeps at most one entry for a role. With overrides
    // for roles 1 and 2, finishing role 2 swaps the second entry, while finishing role 3 appends a
    // third.
    const changed = overrides.map((one) => (one.role.id === override.role.id ? override : one));
    onUpdate({ roleWorkingHours: isNew ? [...overrides, override] : changed });
    setEdited(null);
  }

  // The list is copied before sorting, because `sort` would otherwise reorder the parent's array.
  // The copy holds the same objects, so deleting can still find its entry by identity.
  return (
    <>
      {roles.length > 0 && (
        <div className={classes.override}>
          <MenuButton
            items={roles.map((role) => {
              const [id, name] = [role.get("id"), role.get("name")];
              return { key: String(id), label: name, onClick: () => edit({ id, name }) };
            })}
          >
            <TextLink>Override working hours by role</TextLink>
          </MenuButton>
        </div>
      )}
      {children}
      {overrides.length > 0 && (
        <section className={classes.overrides}>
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
                    onClick={() => onUpdate({ roleWorkingHours: overrides.filter((one) => one !== override) })}
                  />
                </li>
              ))}
          </SettingsList>
        </section>
      )}
      {edited && <RoleWorkingHoursModal fields={edited} onUpdate={finish} onCancel={() => setEdited(null)} />}
    </>
  );
}

/** With the service's hours: a role that only has a day off works on all the others. */
function newOverride(role: RoleWorkingHoursEntry["role"], hours: WorkingTime): RoleWorkingHoursEntry {
  // The hours are those being edited at this moment, saved or not. They are copied once, so later
  // changes to the service's hours don't reach the override. Any arrays among them are shared with
  // the service, so edits have to replace them rather than change them in place. The service's
  // non-working days are not taken over.
  const { workingDays, workingHours, dayWorkingHours, workingHourFromMins, workingHourToMins } = hours;
  return {
    ...{ role, workingDays, workingHours, dayWorkingHours, workingHourFromMins, workingHourToMins },
    nonWorkingDays: [],
  };
}
