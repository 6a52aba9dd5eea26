/*
 * Joins a search and a table into one audit trail: TrailSearch receives the props of the search
 * and passes down a function that fetches at an offset, with which AuditTable changes pages.
 */
import type { ReactElement } from "react";
import { AuditTable, type AuditTableProps } from "../../common/components/lists/AuditTable";
import { TrailSearch, type TrailSearchProps } from "./TrailSearch";

type AuditTrailProps = Omit<AuditTableProps, "onFetchAtOffset"> & TrailSearchProps;

/** An audit trail with its search. */
export function AuditTrail(props: AuditTrailProps): ReactElement {
  // Whatever isn't named here goes on to the table, including `audits`.
  const { title, searchedBy, periods, firstDays, usualPeriod, takesTyped, users, ticksAll, more, onFetch, ...table } =
    props;
  const search = { title, searchedBy, periods, firstDays, usualPeriod, takesTyped, users, ticksAll, more, onFetch };
  return (
    <TrailSearch {...search} count={props.audits.get("count")}>
      {(onFetchAtOffset) => <AuditTable {...table} onFetchAtOffset={onFetchAtOffset} />}
    </TrailSearch>
  );
}
