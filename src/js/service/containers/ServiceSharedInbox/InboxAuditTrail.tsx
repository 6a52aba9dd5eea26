/*
 * Shows the log of actions on the service's cases and asks for its entries. The first request goes
 * out on mounting; later ones follow the filter that the table reports. The entries and their
 * loading state come back in as props, so nothing is kept here.
 */
import { type ReactElement, useEffect } from "react";
import type { AuditTableProps } from "../../../common/components/lists/AuditTable";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { auditPeriods, thisWeek } from "../../../common/utils/times/periods";
import { ServiceActions } from "../../actions/ServiceActions";
import { AuditTrail } from "../../components/AuditTrail";

const { FetchServiceCasesAuditTrail } = ServiceActions.Actions;

type InboxAuditTrailProps = Pick<AuditTableProps, "audits" | "load" | "user"> & { dispatch: Dispatch };

/** What people did with the service's cases. */
export function InboxAuditTrail({ dispatch, ...table }: InboxAuditTrailProps): ReactElement {
  // Starts at the first entry of this week. It depends on dispatch alone, so a re-render with new
  // entries does not fetch again.
  useEffect(() => {
    dispatch(FetchServiceCasesAuditTrail({ offset: 0, from: thisWeek.start, to: thisWeek.end }));
  }, [dispatch]);
  return (
    <AuditTrail
      {...table}
      title="Search actions"
      searchedBy="Search by username, email"
      periods={auditPeriods}
      onFetch={(filter) => dispatch(FetchServiceCasesAuditTrail(filter))}
    />
  );
}
