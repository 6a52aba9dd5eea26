/*
 * Shows one audit record in a drawer: its values and exchange, preceded on request by the facts
 * that the table gives. Those rows are passed as children to the details, which put them before
 * the sorted values.
 */
import { Drawer } from "antd";
import type { ReactElement } from "react";
import type { AuditRecord } from "../../../records/cases/AuditRecord";
import { useFocusReturn } from "../../../utils/screen/useFocusReturn";
import type { Persistent } from "../../../utils/store/persistent";
import { auditEventLabel } from "../../../utils/texts/auditEventLabel";
import { AuditDetail, AuditDetails } from "./AuditDetails";
import { levelOf, momentOf, whoDid } from "./texts";

type AuditDrawerProps = {
  audit: Persistent<AuditRecord>;
  titles?: Record<string, string>;
  /** It begins with what the table says of the record. */
  isWhole?: boolean;
  /**
   * The drawer is open for as long as it is mounted, so the caller has to remove it here.
   */
  onClose: () => void;
};

export function AuditDrawer({ audit, titles, isWhole, onClose }: AuditDrawerProps): ReactElement {
  useFocusReturn();
  // The payload is listed in full further down, so in a whole drawer a case ID appears twice: here
  // under a fixed title, and there under its own name or the one in `titles`.
  const caseId = audit.get("payload").get("caseId");
  return (
    <Drawer open size="80%" title={`Audit record (ID: ${audit.get("id")})`} onClose={onClose}>
      <AuditDetails audit={audit} titles={titles}>
        {isWhole && (
          <>
            <AuditDetail title="ID">{audit.get("id")}</AuditDetail>
            <AuditDetail title="Level">{levelOf(audit)}</AuditDetail>
            <AuditDetail title="Date">{momentOf(audit)}</AuditDetail>
            <AuditDetail title="User">{whoDid(audit)}</AuditDetail>
            {caseId && <AuditDetail title="Case ID">{caseId}</AuditDetail>}
            <AuditDetail title="Description">{auditEventLabel(audit.get("event"))}</AuditDetail>
            <tr>
              <td colSpan={2} />
            </tr>
          </>
        )}
      </AuditDetails>
    </Drawer>
  );
}
