/*
 * Connects the message list in the store to the panel that draws it, under a breadcrumb named
 * after the period. The outer component picks the few parts of the store that are needed, and the
 * memoised inner one turns the period into the panel's flags and its callbacks into actions.
 * Actions on lists go through dispatchToLists, those on a single case straight to dispatch.
 */
import { List, type MapOf } from "immutable";
import { memo, type ReactElement } from "react";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { StoreProps } from "../../../common/immutable-store";
import { type Load, loadOf } from "../../../common/reducers/loads";
import type { MessageListState } from "../../../common/reducers/messageList";
import type { UserState } from "../../../common/reducers/user";
import { followLink } from "../../../common/utils/pages/history";
import { path } from "../../../common/utils/server/path";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { dispatchToLists } from "../../../common/utils/store/dispatchToLists";
import { NavigationBreadcrumb } from "../../../doctor/components/frame/NavigationBreadcrumb";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { SpecialistState } from "../../store";
import { SpecialistMessagesPanel } from "../SpecialistMessagesPanel";

/**
 * Read once, when the module loads: creators that are replaced in Actions later are not seen here.
 */
const { AddaddendumCase, CancelSubmittedSummary, ClaimMessage, MakingVideocallBooking, StartCompleteReport } =
  LiveCallActions.Actions;

/** Asked for whatever an address names. */
const PERIOD_NAMES = new Map([
  ["outstanding", "My worklist"],
  ["completed", "Completed Cases"],
  ["bookings", "Bookings"],
  ["unclaimed", "New Referrals"],
]);

/** The cases or bookings of one period. */
export function SpecialistMessagesView({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  // The parts are passed one by one, not the store, so that memo can skip a render when something
  // else in the store has changed. Handing over the whole store would defeat it.
  return (
    <MessagesView
      list={store.get("messageList")}
      load={loadOf(store, "messages")}
      unclaimedLoad={loadOf(store, "sharedInbox")}
      user={store.get("user")}
      dispatch={dispatch}
    />
  );
}

type MessagesViewProps = {
  list: MapOf<MessageListState>;
  load: Load;
  unclaimedLoad: Load;
  user: MapOf<UserState>;
  dispatch: Dispatch;
};

const MessagesView = memo(function MessagesView({
  list,
  load,
  unclaimedLoad,
  user,
  dispatch,
}: MessagesViewProps): ReactElement {
  // A missing period becomes an empty string, which matches none of the flags: the panel then
  // shows the answered cases, and the breadcrumb has no name for it.
  const period = list.get("period") ?? "";
  // Asks for the period again from its first page, wherever the user has paged to.
  const openPeriod = (): void => {
    dispatchToLists(dispatch, (lists) => lists.FetchMessages({ period, offset: 0 }));
  };
  const readReport = (call: CaseRow): void => {
    dispatchToLists(dispatch, (lists) => lists.ReadReport(call));
  };
  const cancelSubmission = (call: CaseRow): void => {
    const id = call.get("id");
    // Called back with the outcome: once the submission is cancelled the case itself is opened,
    // otherwise its report is shown as if it had just been clicked.
    const proceed = (isCancelled: boolean): void => {
      if (isCancelled) followLink(path`/cases/${id}`);
      else readReport(call);
    };
    // Only a queued report without an ersStatus can be taken back here. One that is queued with
    // ersStatus "Queued" goes to the other branch and is read.
    if (call.get("summaryQueued") && !call.get("ersStatus")) {
      dispatch(CancelSubmittedSummary({ id, callback: proceed }));
    } else {
      readReport(call);
    }
  };

  // The store may lack unclaimed cases or their count; the empty list and the 0 stand in, so the
  // panel can compare and render without checks. For a booking, create and isVideocall must both
  // be set to begin a video call booking. Any other one is opened like a case, through
  // StartCompleteReport.
  return (
    <>
      <NavigationBreadcrumb
        spaced
        naviItems={{
          path: "Home",
          onClick: () => followLink("/"),
          child: { path: PERIOD_NAMES.get(period) ?? "", onClick: openPeriod },
        }}
      />
      <SpecialistMessagesPanel
        unclaimed={period === "unclaimed"}
        outstanding={period === "outstanding"}
        bookings={period === "bookings"}
        load={load}
        unclaimedLoad={unclaimedLoad}
        messages={list.get("messages")}
        offset={list.get("offset")}
        max={list.get("max")}
        count={list.get("count")}
        unclaimedCase={list.get("unclaimedCases") ?? List()}
        unclaimedOffset={list.get("unclaimedOffset")}
        unclaimedCount={list.get("unclaimedCount") ?? 0}
        caseFilter={list.get("caseFilter")}
        searchFilter={list.get("filter")}
        user={user}
        dispatch={dispatch}
        onClaimMessage={(id) => dispatch(ClaimMessage(id))}
        onFilterMessageList={(filter) => dispatchToLists(dispatch, (lists) => lists.FilterMessageList(filter))}
        onOpenBooking={(booking) =>
          dispatch(
            booking.create && booking.isVideocall ? MakingVideocallBooking(booking) : StartCompleteReport(booking),
          )
        }
        onStartCompleteReport={(call) => dispatch(StartCompleteReport(call))}
        onFetchAtOffset={(offset) => dispatchToLists(dispatch, (lists) => lists.FetchMessagesAtOffset(offset))}
        onReadReport={readReport}
        onCancelSubmission={cancelSubmission}
        onAddAddendum={(call) => dispatch(AddaddendumCase({ call }))}
      />
    </>
  );
});
