/*
 * Two confirmation dialogs built on one shared frame. The frame puts a title, a Cancel button and
 * a confirm button around whatever body it is given, and the exported dialogs supply the texts.
 * They hold no state: the caller shows or hides them and learns the answer through onCancel or
 * onConfirm.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { Dialog, FOCUS_FIRST } from "../dialogs/Dialog";

type Choice = { onCancel: () => void; onConfirm: () => void };

type ConfirmModalProps = Choice & { title: string; confirmLabel: string; children: ReactNode };

/**
 * Dismissing the dialog and pressing Cancel both run onCancel, so a caller can't tell them apart.
 * FOCUS_FIRST goes to Cancel and not to the button that confirms.
 */
function ConfirmModal({ title, confirmLabel, onCancel, onConfirm, children }: ConfirmModalProps): ReactElement {
  return (
    <Dialog
      title={title}
      onDismiss={onCancel}
      footer={
        <>
          <Button danger {...FOCUS_FIRST} onClick={onCancel}>
            Cancel
          </Button>
          <Button type="primary" onClick={onConfirm}>
            {confirmLabel}
          </Button>
        </>
      }
    >
      {children}
    </Dialog>
  );
}

/** There is no way back from the flag. */
export function SensitiveConfirmModal({
  what = "file",
  ...choice
}: Choice & { what?: "file" | "video" }): ReactElement {
  // The value of what appears in the title alone, such as "Flag video as sensitive?"; the body is
  // the same for both.
  return (
    <ConfirmModal {...choice} title={`Flag ${what} as sensitive?`} confirmLabel="Confirm">
      This thumbnail will be marked as sensitive and blurred to everyone using Vornalix. Once applied, this flag cannot
      be removed. Are you sure you want to continue?
    </ConfirmModal>
  );
}

export function IdentifiableDataDownloadConfirmModal(choice: Choice): ReactElement {
  return (
    <ConfirmModal {...choice} title="Vornalix" confirmLabel="Yes">
      <div className="text-center">
        <p>
          <b>This document contains patient identifiable data.</b>
        </p>
        Select yes to confirm you will handle the document in accordance with your organisation's information governance
        policies and procedures.
      </div>
    </ConfirmModal>
  );
}
