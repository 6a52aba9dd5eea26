import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { Dialog, FOCUS_FIRST } from "../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";

type ConfirmDialogProps = {
  title: string;
  /** Nothing has to be chosen first. */
  isReady: boolean;
  onConfirm: () => void;
  onCancel: () => void;
  children: ReactNode;
};

/** A step in setting up a scheduled report that is confirmed, or given up. */
export function ConfirmDialog({ title, isReady, onConfirm, onCancel, children }: ConfirmDialogProps): ReactElement {
  return (
    <Dialog
      title={<DialogTitle onClose={onCancel}>{title}</DialogTitle>}
      onDismiss={onCancel}
      footer={
        <>
          <Button onClick={onCancel}>Cancel</Button>
          <Button type="primary" danger disabled={!isReady} {...(isReady && FOCUS_FIRST)} onClick={onConfirm}>
            Confirm
          </Button>
        </>
      }
    >
      {children}
    </Dialog>
  );
}
