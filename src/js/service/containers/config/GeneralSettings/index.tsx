/*
 * Draws the general settings of whichever node of the service's tree is selected. The description
 * is common to all of them; the service itself adds its details before it and its preferences
 * after it, while the other nodes get a choice of roles instead. A changed description goes out
 * through the handler from `settingsOf`, and a ticked role dispatches the node's whole new list of
 * roles.
 */
import type { ReactElement } from "react";
import { Checkbox } from "../../../../common/components/controls/Checkbox";
import { RichTextInput } from "../../../../common/components/RichTextInput";
import type { ServiceRole } from "../../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../actions/ServiceActions";
import { SettingsGrid } from "../SettingsGrid";
import { CheckboxGroup } from "../settings/CheckboxGroup";
import { ownList } from "../settings/ownLists";
import { settingsOf } from "../settings/settingsOf";
import { textOrNone } from "../settings/TextSetting";
import type { TabProps } from "../tabs/tabs";
import { EntityIcon } from "./EntityIcon";
import classes from "./GeneralSettings.module.css";
import { ServiceDetails, ServicePreferences } from "./ServiceDetails";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

/** What a service, a pathway or a triage hub is. */
export function GeneralSettings(props: TabProps): ReactElement {
  return (
    <SettingsGrid>
      {props.isService && <ServiceDetails {...props} />}
      <Presentation {...props} />
      {props.isService ? <ServicePreferences {...props} /> : <Roles {...props} />}
    </SettingsGrid>
  );
}

/** What referrers see of it. */
function Presentation(props: TabProps): ReactElement {
  const { onChange } = settingsOf(props)("description", textOrNone);
  return (
    <div className={classes.presentation}>
      <EntityIcon {...props} />
      <RichTextInput
        label="Description"
        placeholder="Please enter a description"
        value={props.selected.get("description")}
        onChange={({ target }) => onChange(target.value)}
      />
    </div>
  );
}

/** Those of the service's roles that it is there for. */
function Roles(props: TabProps): ReactElement | null {
  const { service, selected, dispatch } = props;
  // The choices come from the service, the ticks from the selected node's list. A service without
  // roles leaves nothing to choose, so the group is not drawn.
  const offered = service.get("roles");
  if (!offered?.size) return null;
  const own = ownList(selected, "roles");

  function choose(role: Persistent<ServiceRole>, isChosen: boolean): void {
    // Roles are matched by id, because the one offered and the one in the node's list may be
    // different objects. With 1 and 2 in the list, ticking 3 appends it and gives 1, 2, 3;
    // unticking 1 then leaves 2, 3.
    const roles = isChosen ? own.push(role) : own.filter((one) => one.get("id") !== role.get("id"));
    dispatch(UpdateConfigurationFieldsAndSave({ roles }));
  }

  return (
    <CheckboxGroup label="Roles">
      {offered.toArray().map((role) => (
        <Checkbox
          key={role.get("id")}
          checked={own.some((one) => one.get("id") === role.get("id"))}
          onChange={({ target }) => choose(role, target.checked)}
        >
          {role.get("name")}
        </Checkbox>
      ))}
    </CheckboxGroup>
  );
}
