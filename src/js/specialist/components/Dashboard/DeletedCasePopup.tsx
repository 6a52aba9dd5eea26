import { Button } from "antd";
import type { ReactElement } from "react";
import { Dialog } from "../../../common/components/Dialog";
import { Html } from "../../../common/components/Html";
import type { Id } from "../../../common/records/UserRecord";
import { deletedCaseNotice } from "../../utils/deletedCaseNotice";

/** Where the report of a deleted case can still be found. */
export function DeletedCasePopup({ caseId, onHide }: { caseId: Id; onHide: () => void }): ReactElement {
  const { title, message, okLabel } = deletedCaseNotice(caseId);
  return (
    <Dialog
      title={title}
      onDismiss={onHide}
      footer={
        <Button type="primary" danger onClick={onHide}>
          {okLabel}
        </Button>
      }
    >
      <Html message={message} />
    </Dialog>
  );
}
