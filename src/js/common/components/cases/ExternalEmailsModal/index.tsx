/*
 * One dialog for two occasions: with a `call` it shows where the case was sent and what became of
 * the e-mails, without one it asks for consent to the addresses in the remaining props. It keeps
 * no state of its own, so the caller mounts it to open it and takes it away to close it.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { CaseListEntry } from "../../../records/cases/CaseRecord";
import type { Held } from "../../../utils/store/fieldsOf";
import { Dialog, FOCUS_FIRST } from "../../dialogs/Dialog";
import { DialogTitle } from "../../dialogs/DialogTitle";
import classes from "./ExternalEmailsModal.module.css";
import { ConfirmEmailsTable, type ConfirmedAddresses, ExternalCaseEmailsTable } from "./emailTables";

export { EmailsTable } from "./emailTables";

/**
 * The address lists are not looked at when `call` is given.
 */
type ExternalEmailsModalProps = ConfirmedAddresses & {
  /** A case that was sent; without one the dialog asks about the given addresses. */
  call?: Held<CaseListEntry>;
  title?: string;
  /** Of the body, in pixels. */
  width?: number;
  /**
   * Removes the cancel button alone; the title and a dismissal still lead to `onClose`.
   */
  hideCancel?: boolean;
  cancelLabel?: string;
  confirmLabel?: string;
  onClose?: () => void;
  /**
   * The confirm button calls nothing else, so a caller who wants the dialog gone must close it
   * here as well.
   */
  onConfirm?: () => void;
};

/** The e-mail addresses of a case for a service outside the system. */
export function ExternalEmailsModal({
  call,
  title = "Emails",
  width = 900,
  hideCancel,
  cancelLabel = "No",
  confirmLabel = "OK",
  onClose = () => {},
  onConfirm,
  ...addresses
}: ExternalEmailsModalProps): ReactElement {
  return (
    <Dialog
      size="lg"
      title={<DialogTitle onClose={onClose}>{title}</DialogTitle>}
      onDismiss={onClose}
      footer={
        <>
          {!hideCancel && <Button onClick={onClose}>{cancelLabel}</Button>}
          <Button danger type="primary" {...FOCUS_FIRST} onClick={onConfirm}>
            {confirmLabel}
          </Button>
        </>
      }
    >
      <div className={classes.body} style={{ maxWidth: width }}>
        {call ? <ExternalCaseEmailsTable call={call} /> : <ConfirmEmailsTable {...addresses} />}
      </div>
    </Dialog>
  );
}
