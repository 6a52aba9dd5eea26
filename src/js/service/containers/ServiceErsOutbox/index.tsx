/*
 * Runs the e-RS screen: five tabs, the dialogs that rows open, and the progress of a release.
 * Lists, params and the current run live in the store, while the open tab and the two row dialogs
 * are local state. Clicking a tab decides what is fetched again, and the result comes back through
 * the store to the tables. One set of row actions is shared by all the lists, and some of them
 * dispatch while others only open a dialog here.
 */
import { type ReactElement, useMemo, useState } from "react";
import { ServiceHeadingRow } from "../../../common/components/frame/ServiceHeadingRow";
import { useActivity } from "../../../common/components/InactivityMonitoringGrid/useActivity";
import { CaseTabs } from "../../../common/components/lists/FilteredCases/CaseTabs";
import type { StoreProps } from "../../../common/immutable-store";
import type { ErsListName } from "../../../common/records/cases/ErsLists";
import type { Id } from "../../../common/records/people/UserRecord";
import { loadOf } from "../../../common/reducers/loads";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { ServiceActions } from "../../actions/ServiceActions";
import { actionsOf } from "../../actions/ServiceActions/ersListActions";
import { ERS_LIST_PARAMS, type FilteredErsList } from "../../reducers/service/ersLists";
import type { ServicePageState } from "../../store";
import type { RowActions } from "./columns";
import { ErsAuditTrailTab } from "./ErsAuditTrailTab";
import { ErsCaseList } from "./ErsCaseList";
import { ErsOutboxTable } from "./ErsOutboxTable";
import { ErsReleaseProgressModal } from "./ErsReleaseProgressModal";
import { ErsResolveCaseModal } from "./ErsResolveCaseModal";
import { ErsSubmissionErrorsModal } from "./ErsSubmissionErrorsModal";
import { type Entry, isSupportStaff } from "./masking";
import classes from "./ServiceErsOutbox.module.css";

const { AbandonErsCase, CancelReleaseErsCases, FetchErsConsultation, OpenReport, ReleaseErsCases } =
  ServiceActions.Actions;

/**
 * The trail is a tab but not a list, so it has to be ruled out before a tab's name is used to find
 * list actions.
 */
type Tab = ErsListName | "trail";

/** Where a service's manager hands cases over to the e-Referral Service, and sees what became of them. */
export function ServiceErsOutbox({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const [activeTab, setActiveTab] = useState<Tab>("unsubmitted");
  // Holds the row itself, so the dialog shows the errors as they were at the click, even if the
  // list is fetched again.
  const [showSubmissionErrors, setShowSubmissionErrors] = useState<Entry | null>(null);
  // Null means that the dialog is closed. The id is enough, as the dialog needs nothing else from
  // the row.
  const [resolvedId, setResolvedId] = useState<Id | null>(null);
  const [user, service] = [store.get("user"), store.get("service")];
  // The run is null when nothing is being released; its index counts the cases that are done.
  const [selected, run] = [service.get("selected"), service.get("releaseErsCases")];
  // A run that waits for the smart card may have been left by its user.
  useActivity(run !== null && !user.get("smartCardAuthentication"));
  // Guards the page while cases are left: at index 3 of 10 there is something to lose, at 10 of 10
  // there isn't. The first function cancels the rest of the run.
  useUnsavedWork(
    () => void dispatch(CancelReleaseErsCases()),
    run !== null &&
      run.get("index") < run.get("total") && {
        name: `e-RS release ${selected?.get("id")}`,
        loss: "Not all cases have been released to eRS yet.",
      },
  );
  // Kept stable because ErsCaseList and ErsOutboxTable are memoised; a new object at each
  // rendering would make both draw again every time.
  const actions = useMemo<RowActions>(
    () => ({
      onRead: (row) => dispatch(OpenReport(row)),
      // Uses the same action as the release of all cases, with a list of one id, so the progress
      // dialog serves both.
      onRelease: (row) => dispatch(ReleaseErsCases({ cases: [row.get("id")] })),
      onAbandon: (row) => {
        // The name of a masked patient is left out of the action, so that whatever uses it doesn't
        // receive the name.
        const patientName = row.get("masked") ? undefined : row.get("patient")?.get("patientRecord")?.get("fullName");
        dispatch(AbandonErsCase({ id: row.get("id"), patientName }));
      },
      onShowErrors: setShowSubmissionErrors,
      // Sends nothing yet; it only opens the dialog that asks for the note.
      onResolve: (row) => setResolvedId(row.get("id")),
    }),
    [dispatch],
  );
  // Has to come after all the hooks, which must run in the same order at every rendering.
  if (!selected) return null;

  const lists = service.get("ersConsultations");
  // Masking depends on who is signed in and not on the tab, so it is worked out once for all the
  // lists.
  const shared = { actions, dispatch, isMaskedPatient: isSupportStaff(user.get("username")) };

  // Runs on clicks only, including a click on the tab that is already open; showing the screen for
  // the first time fetches nothing here.
  function open(tab: Tab): void {
    // Compares with the tab of the current rendering, which setActiveTab doesn't change until the
    // next one.
    const isOpen = tab === activeTab;
    setActiveTab(tab);
    if (tab === "unsubmitted") {
      // A second click on the open Outbox reloads the page in view, say offset 20; coming from
      // another tab starts again at 0.
      const offset = isOpen ? lists.get("unsubmitted").get("offset") : 0;
      dispatch(FetchErsConsultation({ offset, submitted: false }));
    } else if (tab === "submitted" || (tab !== "trail" && !isOpen)) {
      // Sent cases are reset at every click, but failed and resolved ones only on coming from
      // another tab, so clicking those again keeps their filters. The trail is left alone because
      // its tab fetches for itself.
      dispatch(actionsOf(tab).reset());
    }
  }
  const numberOf = (list: ErsListName): string => {
    const count = lists.get(list).get("count");
    // An unknown count leaves the label bare, whereas a known zero is shown as (0).
    return count === undefined ? "" : ` (${count})`;
  };
  // Each list has its own data, params and load state, all found by its name; for failed, the load
  // is kept under ers.failed.
  const caseList = (list: FilteredErsList): ReactElement => (
    <ErsCaseList
      {...shared}
      list={list}
      data={lists.get(list)}
      params={service.get(ERS_LIST_PARAMS[list])}
      load={loadOf(store, `ers.${list}`)}
    />
  );

  // The progress dialog is always mounted and hides itself when show is false, so its numbers need
  // the fallback of 0 while there is no run. The other two are mounted only when opened, so the
  // note in the resolve dialog starts empty each time.
  return (
    <div className={classes.screen}>
      <ServiceHeadingRow service={selected} user={user} dispatch={dispatch} />
      <CaseTabs
        activeKey={activeTab}
        onTabClick={(tab) => open(tab as Tab)}
        items={[
          {
            key: "unsubmitted",
            label: `Outbox${numberOf("unsubmitted")}`,
            children: (
              <ErsOutboxTable {...shared} data={lists.get("unsubmitted")} load={loadOf(store, "ers.unsubmitted")} />
            ),
          },
          {
            key: "failed",
            label: <span className={classes.failed}>Failed to send{numberOf("failed")}</span>,
            children: caseList("failed"),
          },
          { key: "submitted", label: "Sent to eRS", children: caseList("submitted") },
          { key: "resolve", label: "Resolved cases", children: caseList("resolve") },
          {
            key: "trail",
            label: "Audit trail",
            children: (
              <ErsAuditTrailTab audits={service.get("audits")} load={loadOf(store, "audits")} dispatch={dispatch} />
            ),
          },
        ]}
      />
      {resolvedId !== null && (
        <ErsResolveCaseModal id={resolvedId} onClose={() => setResolvedId(null)} dispatch={dispatch} />
      )}
      {showSubmissionErrors && (
        <ErsSubmissionErrorsModal item={showSubmissionErrors} onClose={() => setShowSubmissionErrors(null)} />
      )}
      <ErsReleaseProgressModal
        show={run !== null}
        finishQuantity={run?.get("index") ?? 0}
        total={run?.get("total") ?? 0}
        errors={run?.get("errors") ?? 0}
      />
    </div>
  );
}
