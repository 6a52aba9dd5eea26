/*
 * Ties the shared change log to the admin page's store: it picks out the report changes and the
 * state of their loading, and hands on the action that fetches a page. It keeps no state itself; a
 * new visit number passed down makes the log ask again.
 */
import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { periods } from "../../common/utils/times/periods";
import { ChangeLog } from "../../service/components/ChangeLog";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AdminPageState } from "../store";

type ReportAuditProps = StoreProps<AdminPageState> & {
  /** Another number each time its tab is chosen. */
  visit: number;
};

/** Who changed what in the scheduled reports. */
export function ReportAudit({ store, dispatch, visit }: ReportAuditProps): ReactElement {
  return (
    <ChangeLog
      log={store.get("vornalixAdmin").get("reportChanges")}
      load={loadOf(store, "changeLog")}
      dispatch={dispatch}
      fetchPage={VornalixAdminActions.Actions.FetchReportChangeLog}
      periods={periods}
      visit={visit}
    />
  );
}
