/*
 * Lists the cases the specialist has just finished and lets a click on a card either take the
 * report back or open it. The list and its load state come in as props, and each case goes to a
 * memoised card. The choice between the two ways is made by canUndo at the moment of the click. A
 * cancellation answers through a callback, which goes on to the case or falls back to the report.
 * The checkbox in the footer saves a setting of the profile and has no effect on the list itself.
 */
import type { MapOf } from "immutable";
import { type MouseEvent, memo } from "react";
import { UserActions } from "../../../common/actions/UserActions";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { trackEvent } from "../../../common/mixpanel";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { UserState } from "../../../common/reducers/user";
import { followLink } from "../../../common/utils/pages/history";
import { path } from "../../../common/utils/server/path";
import { serverNow } from "../../../common/utils/server/serverNow";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { dispatchToLists } from "../../../common/utils/store/dispatchToLists";
import type { Persistent } from "../../../common/utils/store/persistent";
import { LiveCallActions, UNDO_TIME_PERIOD_SECS } from "../../actions/LiveCallActions";
import type { DashboardState } from "../../reducers/dashboard";
import { CaseCard } from "../CaseCard";
import classes from "./Dashboard.module.css";
import { type FigureProps, Figures } from "./Figures";

const COPIES = "Automatically send copy of report to";

type RecentlyCompletedCasesProps = FigureProps & {
  data: DashboardState["recentCompletedCases"];
  user: MapOf<UserState>;
};

/** The specialist's latest reports; one that is still on its way out can be taken back. */
export const RecentlyCompletedCases = memo(function RecentlyCompletedCases({
  data,
  load,
  user,
  dispatch,
}: RecentlyCompletedCasesProps) {
  // An empty list hides the panel, and so does a finished load that brought no list. While the
  // list is missing and the load is not finished, the panel stays, so that Figures has a place to
  // show that state.
  if (data ? data.isEmpty() : load === "loaded") return null;
  const sendsCopies = user.get("receiveReportByEmail") ?? false;
  // The box has no state of its own: it flips when the user record changes, not at the press.
  // Without a user id nothing is saved.
  const switchCopies = (): void => {
    const id = user.get("id");
    const changeSet = { receiveReportByEmail: !sendsCopies };
    if (id) dispatch(UserActions.Actions.SaveProfile({ id, changeSet }));
  };
  return (
    <DashboardPanel
      title="Recently completed cases"
      collapsible
      moreAction={() => followLink("/consultations/completed")}
      footer={
        <label className={classes.copies} title={`${COPIES} ${user.get("email")}.`}>
          <input type="checkbox" checked={sendsCopies} onChange={switchCopies} />
          {COPIES} {user.get("email")}
        </label>
      }
    >
      <Figures load={load} dispatch={dispatch} what="cases" areAsked={Boolean(data)}>
        {data?.map((item) => (
          <CompletedCase key={item.get("id")} item={item} user={user} dispatch={dispatch} />
        ))}
      </Figures>
    </DashboardPanel>
  );
});

type CompletedCaseProps = { item: Persistent<CaseListEntry>; user: MapOf<UserState>; dispatch: Dispatch };

const CompletedCase = memo(function CompletedCase({ item, user, dispatch }: CompletedCaseProps) {
  const id = item.get("id");
  const read = (): void => {
    dispatchToLists(dispatch, (lists) => lists.ReadReport(item));
  };
  // Receives the outcome of CancelSubmittedSummary. A report that was taken back leads to its
  // case; one that could not be is opened to read instead.
  const proceed = (isCancelled: boolean): void => {
    if (isCancelled) followLink(path`/cases/${id}`);
    else read();
  };
  const undoOrRead = (event: MouseEvent): void => {
    event.stopPropagation();
    // Asked at the click rather than at render, because a card can stay on screen after its undo
    // period has run out.
    if (canUndo(item)) {
      dispatch(LiveCallActions.Actions.CancelSubmittedSummary({ id, callback: proceed }));
      trackEvent("Cancel submitted case", { caseId: id });
    } else {
      read();
      trackEvent("Open report", { caseId: id });
    }
  };
  return <CaseCard item={item} user={user} showPatient showId onClick={undoOrRead} />;
});

/**
 * A missing date counts as 0, which is never recent. The factor 1000 turns the period into
 * milliseconds: if it were 30 seconds, a report queued 29,000 ms ago could be undone and one
 * queued 30,000 ms ago could not.
 */
function canUndo(item: Persistent<CaseListEntry>): boolean {
  const queued = item.get("summaryQueuedDate") ?? 0;
  const isRecent = queued > serverNow() - UNDO_TIME_PERIOD_SECS * 1000;
  return !item.get("ersStatus") && item.get("summaryQueued") === true && isRecent;
}
