/*
 * Puts a yes-or-no question in a dialog and reports the answer through two callbacks. The Cancel
 * button, the title's close control and dismissing the dialog all lead to onCancel.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { Dialog, FOCUS_FIRST } from "../../../common/components/Dialog";
import { DialogTitle } from "../../../common/components/DialogTitle";

type ConfirmChangesProps = { onConfirm: () => void; onCancel: () => void };

/** Before a report that is already sent to somebody becomes another one. */
export function ConfirmChanges({ onConfirm, onCancel }: ConfirmChangesProps): ReactElement {
  // Nothing here remembers whether the dialog is open, so its owner has to stop rendering it after
  // either answer.
  return (
    <Dialog
      title={<DialogTitle onClose={onCancel}>Confirm Changes</DialogTitle>}
      onDismiss={onCancel}
      footer={
        <>
          <Button onClick={onCancel}>Cancel</Button>
          <Button type="primary" danger {...FOCUS_FIRST} onClick={onConfirm}>
            Confirm
          </Button>
        </>
      }
    >
      <p>Please confirm you would like to proceed with making these changes.</p>
    </Dialog>
  );
}
