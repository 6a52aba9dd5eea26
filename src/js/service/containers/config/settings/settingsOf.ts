import { ServiceActions } from "../../../actions/ServiceActions";
import type { NodeFields } from "../../../utils/configurationNode";
import { inheritedValue } from "../utils";
import type { NodeProps } from "./NodeProps";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

type Simple = string | number | boolean | null | undefined;

/**
 * For controls of single settings: `<TextSetting label="Address" {...setting("address", textOrNone)} />` shows the value
 * in force and changes the node's own. `read` makes the setting of what the control reports.
 */
export function settingsOf({ selected, dispatch }: Pick<NodeProps, "selected" | "dispatch">) {
  return function setting<Key extends keyof NodeFields, Given = NodeFields[Key]>(
    key: Key,
    read?: (given: Given) => NodeFields[Key],
  ) {
    return {
      value: inheritedValue(selected, key) as Extract<NodeFields[Key], Simple>,
      onChange: (given: Given): void =>
        void dispatch(UpdateConfigurationFieldsAndSave({ [key]: read ? read(given) : given })),
    };
  };
}
