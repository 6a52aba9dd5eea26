/*
 * Frames one step of a choice under a fixed title, with Cancel and Confirm below. The title's
 * close control, a dismissal and Cancel all run onCancel, while Confirm stays disabled until
 * isReady. The caller holds what is chosen and passes the controls as children.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { Dialog } from "../../../common/components/Dialog";
import { DialogTitle } from "../../../common/components/DialogTitle";

type PickerDialogProps = {
  /** Something is chosen. */
  isReady: boolean;
  onConfirm: () => void;
  onCancel: () => void;
  children: ReactNode;
};

/** One of the steps that choose over whom a report goes. */
export function PickerDialog({ isReady, onConfirm, onCancel, children }: PickerDialogProps): ReactElement {
  return (
    <Dialog
      title={<DialogTitle onClose={onCancel}>Create a New Report</DialogTitle>}
      onDismiss={onCancel}
      footer={
        <>
          <Button onClick={onCancel}>Cancel</Button>
          <Button type="primary" danger disabled={!isReady} onClick={onConfirm}>
            Confirm
          </Button>
        </>
      }
    >
      {children}
    </Dialog>
  );
}
