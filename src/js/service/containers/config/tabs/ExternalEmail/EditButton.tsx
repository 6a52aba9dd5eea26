/*
 * Puts an edit button beside one e-mail address and opens a dialog whose form replaces that
 * address in the node's own list. The typed text lives in the dialog and reaches the store just on
 * submit, after it has passed validation. The dialog is then closed by the callback of the save,
 * not by the submit itself.
 */
import { type FormEvent, type ReactElement, useId, useState } from "react";
import { UIActions } from "../../../../../common/actions/UIActions";
import { LabelledField } from "../../../../../common/components/controls/LabelledField";
import { TextBox } from "../../../../../common/components/controls/TextBox";
import { FOCUS_FIRST } from "../../../../../common/components/dialogs/Dialog";
import { validNormalEmail } from "../../../../../common/utils/validate";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { ItemAction } from "../../settings/ItemAction";
import type { NodeProps } from "../../settings/NodeProps";
import { ownList, withChanged } from "../../settings/ownLists";
import { SettingDialog } from "../../settings/SettingDialog";
import { INVALID_ADDRESS } from "./ExternalEmailInput";

const { UpdateConfigurationFieldsAndSaveWithCallback } = ServiceActions.Actions;

type EditButtonProps = Pick<NodeProps, "selected" | "dispatch"> & {
  /** Of the node's own list. */
  address: string;
  /**
   * ExternalEmail sets this for inherited addresses, which the node's own list doesn't hold and so
   * couldn't replace.
   */
  disabled: boolean;
};

export function EditButton({ disabled, ...edited }: EditButtonProps): ReactElement {
  const [isOpen, setOpen] = useState(false);
  // Mounted just while open and keyed by the address, so text left behind by a cancelled edit is
  // gone at the next opening, which starts from the current address.
  return (
    <>
      <ItemAction title="Edit email address" icon="fa-edit" disabled={disabled} onClick={() => setOpen(true)} />
      {isOpen && <AddressDialog key={edited.address} {...edited} onClose={() => setOpen(false)} />}
    </>
  );
}

type AddressDialogProps = Omit<EditButtonProps, "disabled"> & { onClose: () => void };

function AddressDialog({ address, selected, dispatch, onClose }: AddressDialogProps): ReactElement {
  const formId = useId();
  const [typed, setTyped] = useState(address);

  function finish(event: FormEvent): void {
    // Without this the browser would submit the form itself and load a page.
    event.preventDefault();
    if (!typed) return;
    // Empty text is ignored silently above, while a malformed address gets an alert. In both cases
    // the dialog stays open with what was typed.
    if (!validNormalEmail(typed)) {
      dispatch(UIActions.Actions.ShowAlert(INVALID_ADDRESS));
      return;
    }
    const externalEmailAddresses = withChanged(ownList(selected, "externalEmailAddresses"), address, () => typed);
    dispatch(
      UpdateConfigurationFieldsAndSaveWithCallback({ changeSet: { externalEmailAddresses }, callback: onClose }),
    );
  }

  return (
    <SettingDialog title="Vornalix" formId={formId} onCancel={onClose}>
      <form id={formId} onSubmit={finish}>
        <LabelledField label="Enter email address">
          {(id) => (
            <TextBox id={id} {...FOCUS_FIRST} value={typed} onChange={({ target }) => setTyped(target.value.trim())} />
          )}
        </LabelledField>
      </form>
    </SettingDialog>
  );
}
