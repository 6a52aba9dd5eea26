/*
 * Shows a checkbox for each contact method of the selected node and warns when a method that is
 * off here is still on further down the tree. Ticks are read and stored through settingsOf, while
 * openBelow works out the warning anew at each render.
 */
import { List } from "immutable";
import type { ReactElement } from "react";
import { Checkbox } from "../../../../common/components/controls/Checkbox";
import type { ConfiguredNode } from "../../../utils/configurationNode";
import { TYPE_LABELS } from "../../ServiceAnalytics/caseTypes";
import { ConfigurationField } from "../ConfigurationField";
import { CheckboxGroup } from "../settings/CheckboxGroup";
import { settingsOf } from "../settings/settingsOf";
import type { TabProps } from "../tabs/tabs";
import { COMMUNICATION_OPTIONS, inheritedValue, overriden } from "../utils";

const LABELS = {
  supportsCall: TYPE_LABELS.call,
  supportsPinCall: TYPE_LABELS.pinCall,
  supportsVideo: TYPE_LABELS.video,
  supportsCallBack: TYPE_LABELS.callback,
  supportsMail: TYPE_LABELS.text,
  supportsBooking: `${TYPE_LABELS.call} Booking`,
  supportsVideoBooking: `${TYPE_LABELS.video} Booking`,
  supportsChat: `${TYPE_LABELS.text} Booking`,
};

const [CALL, ...OTHERS] = COMMUNICATION_OPTIONS;
/**
 * Pin call goes right after the first option and is offered for a service alone; pathways and hubs
 * get the shared list as it is.
 */
const SERVICE_OPTIONS = [CALL, "supportsPinCall", ...OTHERS] as const;

/**
 * A service has pathways and a pathway has hubs. A node with neither yields an empty list, which
 * ends the recursion in openBelow.
 */
const nodesBelow = (node: ConfiguredNode) =>
  (node.get("pathways") ?? node.get("triageHubs") ?? List()) as List<ConfiguredNode>;

/** A pathway with ways of its own stays open when its service closes. */
function openBelow(node: ConfiguredNode): string {
  // The node itself is judged by its inherited values, those below by their own. With mail off at
  // the service, a pathway whose supportsMail is null merely follows and is left out, while one
  // set to false is still named if one of its hubs has true.
  const closed = COMMUNICATION_OPTIONS.filter((key) => !inheritedValue(node, key));
  const isOpen = (one: ConfiguredNode): boolean => closed.some((key) => one.get(key)) || nodesBelow(one).some(isOpen);
  const names = nodesBelow(node)
    .filter(isOpen)
    .map((one) => one.get("name"));
  return names.isEmpty() ? "" : `Some methods are off here but still on for: ${names.join(", ")}`;
}

/** The ways in which a referrer may reach the node. */
export function ContactMethods(props: TabProps): ReactElement {
  const { isService, selected } = props;
  const setting = settingsOf(props);
  return (
    <CheckboxGroup label="Supported methods" notice={openBelow(selected)}>
      {(isService ? SERVICE_OPTIONS : COMMUNICATION_OPTIONS).map((key) => {
        const { value, onChange } = setting(key);
        return (
          <ConfigurationField key={key} inline compact overriden={overriden(selected, key)}>
            <Checkbox checked={Boolean(value)} onChange={({ target }) => onChange(target.checked)}>
              {LABELS[key]}
            </Checkbox>
          </ConfigurationField>
        );
      })}
    </CheckboxGroup>
  );
}
