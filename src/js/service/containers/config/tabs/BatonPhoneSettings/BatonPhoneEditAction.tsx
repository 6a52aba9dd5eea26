/*
 * Puts a button on a phone's row that prompts for one field and saves the answer into the node's
 * `batonPhones`. The prompt takes time, so the node is read again once it has been answered, and
 * the answer is checked before it is saved. A wrong answer ends in an alert and leaves the list
 * alone.
 */
import type { ReactElement } from "react";
import { prompted } from "../../../../../common/actions/prompted";
import { UIActions } from "../../../../../common/actions/UIActions";
import type { BatonPhone } from "../../../../../common/records/services/ServiceRecord";
import { type Persistent, patch } from "../../../../../common/utils/store/persistent";
import { telephoneValid } from "../../../../../common/utils/texts/phoneNumbers";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { ItemAction } from "../../settings/ItemAction";
import type { NodeProps } from "../../settings/NodeProps";
import { ownList, withChanged } from "../../settings/ownLists";
import { countOrNone } from "../../settings/TextSetting";
import { useNodeNow } from "../../settings/useNodeNow";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

export const INVALID_NUMBER = "Please make sure you enter a valid phone number";

type BatonPhoneEditActionProps = Pick<NodeProps, "dispatch" | "selected"> & {
  /** Of the service's own list. */
  phone: Persistent<BatonPhone>;
  field: "name" | "phoneNumber" | "priority";
  question: string;
  title: string;
  icon: string;
};

/** Asks for one field of a baton phone. */
export function BatonPhoneEditAction(props: BatonPhoneEditActionProps): ReactElement {
  const { dispatch, selected, phone, field, question, title, icon } = props;
  const nodeNow = useNodeNow(selected);
  const isNumber = field === "priority";

  async function edit(): Promise<void> {
    // A priority of 0 is offered as "0"; a missing one gives an empty prompt.
    const input = String(phone.get(field) ?? "");
    const answer = await prompted({ dispatch }, { message: question, input, number: isNumber, text: !isNumber });
    const text = String(answer ?? "").trim();
    const node = nodeNow();
    // An empty answer changes nothing, so a field can't be blanked here. The same goes for an
    // answer that comes after the node has gone.
    if (!text || !node) return;
    const fault = faultIn(field, text);
    if (fault) {
      dispatch(UIActions.Actions.ShowAlert(fault));
      return;
    }
    // Priority "7" is stored as the number 7, the other fields as trimmed text.
    const change = { [field]: isNumber ? Number(text) : text };
    // The list is the node's present one, but the phone is from before the prompt: if it has
    // changed or left meanwhile, no equal item is found and the list stays as it is.
    const batonPhones = withChanged(ownList(node, "batonPhones"), phone, (former) => patch(former, change));
    dispatch(UpdateConfigurationFieldsAndSave({ batonPhones }));
  }

  return <ItemAction title={title} icon={icon} onClick={edit} />;
}

/**
 * Gives the text of the alert, or false if the answer will do: "7.5" and "-1" are no whole
 * numbers, "0" is one, and a name may be any text.
 */
function faultIn(field: BatonPhoneEditActionProps["field"], text: string): string | false {
  if (field === "phoneNumber") return !telephoneValid(text) && INVALID_NUMBER;
  return field === "priority" && countOrNone(text) === null && "Please make sure you enter a whole number";
}
