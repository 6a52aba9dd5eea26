/*
 * Shows the audit trail of the service and fetches it as soon as the tab is mounted. Later
 * searches go through the same action, with the filter that AuditTrail hands over. Each record is
 * described by its event's label, which opens a panel of details if the record has a payload.
 */
import { type ReactElement, useEffect } from "react";
import { PopoverButton } from "../../../common/components/controls/PopoverButton";
import type { AuditTableProps } from "../../../common/components/lists/AuditTable";
import { AuditDetails } from "../../../common/components/lists/AuditTable/AuditDetails";
import type { AuditRecord } from "../../../common/records/cases/AuditRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { auditEventLabel } from "../../../common/utils/texts/auditEventLabel";
import { periods } from "../../../common/utils/times/periods";
import { ServiceActions } from "../../actions/ServiceActions";
import { AuditTrail } from "../../components/AuditTrail";

const { FetchServiceAuditTrail } = ServiceActions.Actions;

/**
 * The two table props are spread into AuditTrail untouched; dispatch is taken out first.
 */
type ErsAuditTrailTabProps = Pick<AuditTableProps, "audits" | "load"> & { dispatch: Dispatch };

/** What people did with the service's referrals. */
export function ErsAuditTrailTab({ dispatch, ...table }: ErsAuditTrailTabProps): ReactElement {
  // The last 30 days, whatever the search begins with.
  useEffect(() => {
    // Runs on mounting, and again only if dispatch changes. It sends no filter but the offset.
    dispatch(FetchServiceAuditTrail({ offset: 0 }));
  }, [dispatch]);
  return (
    <AuditTrail
      {...table}
      title="Audit trail"
      searchedBy="Search by ID, user"
      takesTyped
      periods={periods}
      onFetch={(filter) => dispatch(FetchServiceAuditTrail(filter))}
      describe={(audit) => <Event audit={audit} />}
      empty="No Audit trail was searched"
    />
  );
}

function Event({ audit }: { audit: Persistent<AuditRecord> }): ReactElement {
  const label = auditEventLabel(audit.get("event"));
  // With an empty payload there is nothing to open, so the label stays plain text instead of a
  // link.
  if (audit.get("payload").isEmpty()) return <>{label}</>;
  // A function and not an element, so PopoverButton decides when the details are built.
  const details = (): ReactElement => (
    <>
      <h3>Event Details</h3>
      <AuditDetails audit={audit} />
    </>
  );
  return (
    <PopoverButton type="link" placement="bottomLeft" panel={details}>
      {label}
    </PopoverButton>
  );
}
