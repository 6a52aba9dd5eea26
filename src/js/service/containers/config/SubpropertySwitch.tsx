/*
 * Shows one yes-or-no field of a list item as a switch. A change builds a new list with that item
 * altered and dispatches it whole, under the name of the list.
 */
import type { Map as ImmutableMap, List } from "immutable";
import type { ReactElement } from "react";
import { ServiceActions } from "../../actions/ServiceActions";
import { ItemSwitch, type ItemSwitchProps } from "./settings/ItemSwitch";
import type { NodeProps } from "./settings/NodeProps";
import { type ListKey, ownList, withChanged } from "./settings/ownLists";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

type SubpropertySwitchProps = ItemSwitchProps &
  Pick<NodeProps, "dispatch" | "selected"> & {
    property: ListKey;
    /** Of the node's own list. */
    item: { get(field: never): unknown };
    subProperty: string;
    /** On while the field is false. */
    inverted?: boolean;
  };

type Item = ImmutableMap<string, unknown>;

/** Turns a field of one item of a list on and off. */
export function SubpropertySwitch(props: SubpropertySwitchProps): ReactElement {
  const { dispatch, selected, property, item, subProperty, inverted = false, ...look } = props;
  // Comparing with `inverted` flips the reading: a false or missing field is off normally and on
  // when inverted.
  const isOn = Boolean((item as Item).get(subProperty)) !== inverted;
  function toggle(on: boolean): void {
    const list = ownList(selected, property) as unknown as List<Item>;
    // The same comparison backwards: switching on stores true normally, and false when inverted.
    const changed = withChanged(list, item as Item, (one) => one.set(subProperty, on !== inverted));
    dispatch(UpdateConfigurationFieldsAndSave({ [property]: changed }));
  }
  return <ItemSwitch {...look} checked={isOn} onChange={toggle} />;
}
