/*
 * Presets the audit trail for administrators. The caller's props are spread last, so one that
 * repeats opensAll or payloadTitles replaces the preset, while the type keeps title and periods
 * out.
 */
import type { ComponentProps, ReactElement } from "react";
import { auditPeriods } from "../../common/utils/times/periods";
import { AuditTrail } from "../../service/components/AuditTrail";

const PAYLOAD_TITLES = { caseId: "Case ID", reasonForDeletion: "Reason for deletion" };

/** An audit trail as the system's administrators read it. */
export function SystemAuditTrail(props: Omit<ComponentProps<typeof AuditTrail>, "title" | "periods">): ReactElement {
  return (
    <AuditTrail title="Search actions" periods={auditPeriods} opensAll payloadTitles={PAYLOAD_TITLES} {...props} />
  );
}
