/*
 * Frames any content in a dialog that can only be closed: the title's close control, the footer
 * button and a dismissal all call the same onClose. It holds no state, so the caller shows it by
 * rendering it and must remove it in onClose.
 */
import { Button } from "antd";
import type { ComponentProps, ReactElement, ReactNode } from "react";
import { Dialog, FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";

type NoticeDialogProps = Pick<ComponentProps<typeof Dialog>, "size"> & {
  title: string;
  onClose: () => void;
  children: ReactNode;
};

/** Tells something about a report, and asks nothing. */
export function NoticeDialog({ title, size, onClose, children }: NoticeDialogProps): ReactElement {
  return (
    <Dialog
      title={<DialogTitle onClose={onClose}>{title}</DialogTitle>}
      size={size}
      isNotice
      onDismiss={onClose}
      footer={
        <Button {...FOCUS_FIRST} onClick={onClose}>
          Close
        </Button>
      }
    >
      {children}
    </Dialog>
  );
}
