/*
 * Tells the user about a deleted case in a dialog, with title, text and button label all taken
 * from deletedCaseNotice. It holds no open or closed state: the button and the dialog's own
 * dismissal both call onHide, and the parent has to stop rendering it.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { Html } from "../../../common/components/controls/Html";
import { Dialog, FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import type { Id } from "../../../common/records/people/UserRecord";
import { deletedCaseNotice } from "../../utils/deletedCaseNotice";

/** Where the report of a deleted case can still be found. */
export function DeletedCasePopup({ caseId, onHide }: { caseId: Id; onHide: () => void }): ReactElement {
  const { title, message, okLabel } = deletedCaseNotice(caseId);
  return (
    <Dialog
      title={title}
      onDismiss={onHide}
      footer={
        <Button type="primary" danger {...FOCUS_FIRST} onClick={onHide}>
          {okLabel}
        </Button>
      }
    >
      <Html message={message} />
    </Dialog>
  );
}
