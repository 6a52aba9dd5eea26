/*
 * Writes changed fields into one outcome of the selected node and saves the list. The hook returns
 * a function that takes the node as it is at the time of the call, finds the outcome by id,
 * patches it and dispatches the whole new list.
 */
import { UIActions } from "../../../../../common/actions/UIActions";
import type { OutcomeDefinition } from "../../../../../common/records/cases/OutcomeDefinition";
import { type Persistent, patch, persist } from "../../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../../actions/ServiceActions";
import type { NodeProps } from "../../settings/NodeProps";
import { ownList } from "../../settings/ownLists";
import { useNodeNow } from "../../settings/useNodeNow";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

export type Outcome = Persistent<OutcomeDefinition>;

/** Changes one of the node's own outcomes, however long its writer has taken, and tells whether it was still there. */
export function useOutcomeChange({ selected, dispatch }: Pick<NodeProps, "selected" | "dispatch">) {
  const nodeNow = useNodeNow(selected);
  return function change(outcome: Outcome, fields: Partial<OutcomeDefinition>): boolean {
    const node = nodeNow();
    if (!node) return false;
    const outcomes = ownList(node, "specialistOutcomes");
    const index = outcomes.findIndex((one) => one.get("id") === outcome.get("id"));
    if (index < 0) {
      dispatch(UIActions.Actions.ShowAlert(`Somebody else has removed the outcome "${outcome.get("name")}".`));
      return false;
    }
    // The patch is applied to the entry now in the list. The outcome passed in is merely the
    // fallback for a missing index, which the check above has ruled out.
    const specialistOutcomes = outcomes.update(index, outcome, (one) => patch(one, persist(fields).toObject()));
    dispatch(UpdateConfigurationFieldsAndSave({ specialistOutcomes }));
    return true;
  };
}
