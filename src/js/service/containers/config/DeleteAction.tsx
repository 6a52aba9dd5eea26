/*
 * Shows a bin button that takes one item out of a list setting. A press asks for confirmation,
 * then reads the node afresh, drops the item from its own list and dispatches the shortened list
 * under the property's name.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { ServiceActions } from "../../actions/ServiceActions";
import { ItemAction } from "./settings/ItemAction";
import type { NodeProps } from "./settings/NodeProps";
import { type ListKey, ownList, without } from "./settings/ownLists";
import { useNodeNow } from "./settings/useNodeNow";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

type DeleteActionProps = Pick<NodeProps, "dispatch" | "selected"> & {
  property: ListKey;
  /** Of the node's own list. */
  item: unknown;
  title: string;
  disabled?: boolean;
};

/** Takes one item out of a list, after a question. */
export function DeleteAction(props: DeleteActionProps): ReactElement {
  const { dispatch, selected, property, item, title, disabled } = props;
  const nodeNow = useNodeNow(selected);
  async function remove(): Promise<void> {
    const message = "Are you sure you want to remove this item?";
    if (!(await confirmed({ dispatch }, { message }))) return;
    // Read only after the answer, since the node may have changed or gone while the question was
    // open. A list taken at the time of the press could undo such a change; without a node nothing
    // is dispatched.
    const node = nodeNow();
    if (!node) return;
    const list = ownList(node, property) as unknown as List<unknown>;
    dispatch(UpdateConfigurationFieldsAndSave({ [property]: without(list, item) }));
  }
  return <ItemAction title={title} icon="fa-trash-o" disabled={disabled} onClick={remove} />;
}
