/*
 * Puts the reports and the log of their changes side by side as two tabs. What the first tab shows
 * is decided by the store: the page and the current report choose between list and form, and
 * loaded emails or runs open a notice over them. Clicks dispatch actions, whose results come back
 * through the store. Only the open tab, the count of visits and whether a scope is being picked
 * are kept locally.
 */
import { type ReactElement, useEffect, useState } from "react";
import { Tabs } from "../../../common/components/frame/Tabs";
import type { StoreProps } from "../../../common/immutable-store";
import type { ScheduledReportConfig } from "../../../common/records/administration/ScheduledReportConfig";
import { loadOf } from "../../../common/reducers/loads";
import { plain } from "../../../common/utils/store/persistent";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { AdminPageState } from "../../store";
import { ReportAudit } from "../ReportAudit";
import { ReportConfig } from "../ReportConfig";
import { ReportsPanel } from "../ReportsPanel";
import { NoticeDialog } from "./NoticeDialog";
import { askToDelete, askToSend } from "./questions";
import { ReportRecordsPanel } from "./ReportRecordsPanel";
import { ReportVerifyEmails } from "./ReportVerifyEmails";
import { ScopePicker } from "./ScopePicker";
import { useAllCcgs } from "./useAllCcgs";

const {
  CloseReportConfigEmailModal,
  CloseReportConfigRecordModal,
  FetchReportConfigEmails,
  FetchReportConfigRecord,
  FetchReportConfigs,
  ToReportConfigPage,
} = VornalixAdminActions.Actions;

/**
 * Spread into the request for a report's history, so the notice asks for the first ten runs at
 * most.
 */
const LATEST_RUNS = { offset: 0, max: 10 };

/** Reports that the server makes and sends by itself, with the log of their changes. */
export function ReportsComponent({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const [tabKey, setTabKey] = useState<"reports" | "audit">("reports");
  // Goes to the audit tab as a prop, which tells a new opening from a mere new rendering.
  const [visit, setVisit] = useState(0);
  // The count goes up even when the same key is opened again, where setting the key alone would
  // change nothing.
  const open = (key: typeof tabKey): void => {
    setTabKey(key);
    setVisit((former) => former + 1);
  };
  return (
    <Tabs
      type="strip"
      shown={tabKey}
      onChange={open}
      items={[
        { key: "reports", label: "Reports", keeps: true, children: <Reports store={store} dispatch={dispatch} /> },
        {
          key: "audit",
          label: "Audit Trail",
          keeps: true,
          reopens: true,
          children: <ReportAudit store={store} visit={visit} dispatch={dispatch} />,
        },
      ]}
    />
  );
}

/** The list, or the form over one report, with what opens over them. */
function Reports({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  // Held above both the list and the form, so the picker stays mounted while its own choice
  // switches the page from one to the other.
  const [isPicking, setIsPicking] = useState(false);
  const allCcgs = useAllCcgs();
  const reports = store.get("vornalixAdmin").get("reports");
  // The form needs both the page "config" and a report; if either is missing, the list is shown.
  const report = reports.get("page") === "config" ? reports.get("currentReport") : null;
  const emails = reports.get("reportConfigEmails");
  const records = reports.get("records");
  // Loads the list once on mounting, not each time the form gives way to it, because this
  // component stays in place through that switch.
  useEffect(() => {
    dispatch(FetchReportConfigs());
  }, [dispatch]);

  // Serves the list, where it starts a new report, and the form, where it changes the scope. The
  // picker tells the two apart by the page in the store.
  const pickScope = (): void => setIsPicking(true);
  // The notices depend on whether emails or records are set, not on how many there are: an empty
  // collection is truthy, so it still opens the notice with its hint. Closing one dispatches an
  // action instead of setting local state.
  return (
    <>
      {report ? (
        <ReportConfig report={report} dispatch={dispatch} onSelectOrganisation={pickScope} />
      ) : (
        <ReportsPanel
          reportsState={reports}
          load={loadOf(store, "reportConfigs")}
          allCcgs={allCcgs}
          onCreateNewReport={pickScope}
          onEdit={(edited) => dispatch(ToReportConfigPage({ currentReport: plain<ScheduledReportConfig>(edited) }))}
          onDelete={(id) => askToDelete(dispatch, id)}
          onSendReport={(sent) => askToSend(dispatch, sent)}
          onShowEmails={(reportConfigId) => dispatch(FetchReportConfigEmails({ reportConfigId }))}
          onShowRecord={(reportConfigId) => dispatch(FetchReportConfigRecord({ reportConfigId, ...LATEST_RUNS }))}
          dispatch={dispatch}
        />
      )}
      {isPicking && <ScopePicker store={store} dispatch={dispatch} onClose={() => setIsPicking(false)} />}
      {emails && (
        <NoticeDialog title="Emails" onClose={() => dispatch(CloseReportConfigEmailModal())}>
          <ReportVerifyEmails emails={emails} />
        </NoticeDialog>
      )}
      {records && (
        <NoticeDialog title="Recent history" size="lg" onClose={() => dispatch(CloseReportConfigRecordModal())}>
          <ReportRecordsPanel records={records} />
        </NoticeDialog>
      )}
    </>
  );
}
