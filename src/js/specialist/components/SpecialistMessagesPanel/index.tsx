/*
 * Shows the list that belongs to one period, chosen by three flags tested in turn: unclaimed cases
 * first, then bookings, then the outstanding worklist, and otherwise the answered cases under a
 * filter. It keeps no state of its own: what is shown comes in through the props, and clicks go
 * out through callbacks or as dispatched actions. The shared inbox is one element with two places,
 * filling the panel for unclaimed and standing above the worklist while cases wait in it.
 */
import type { List, MapOf } from "immutable";
import type { ComponentProps, ReactElement, ReactNode } from "react";
import { Loaded } from "../../../common/components/lists/Loaded";
import { laterPanel } from "../../../common/components/lists/laterPanel";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import { trackEvent } from "../../../common/mixpanel";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import type { CaseFilter as CaseFilterFields, MessageListState } from "../../../common/reducers/messageList";
import type { UserState } from "../../../common/reducers/user";
import { classNames } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { dispatchToLists } from "../../../common/utils/store/dispatchToLists";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { CallList } from "../CallList";
import { UnclaimedMessageList } from "../UnclaimedMessageList";
import { CaseFilter } from "./CaseFilter";
import classes from "./SpecialistMessagesPanel.module.css";

/**
 * A dynamic import, so loading this panel does not by itself load the bookings module.
 */
const SpecialistBookingsPanel = laterPanel(
  async () => (await import("../SpecialistBookingsPanel")).SpecialistBookingsPanel,
);

type CallListProps = ComponentProps<typeof CallList>;
type BookingsPanelProps = ComponentProps<typeof SpecialistBookingsPanel>;

/**
 * Callers pass on the props of both lists, except those the panel works out itself from the
 * messages, the flags and the filter.
 */
type SpecialistMessagesPanelProps = Omit<CallListProps, "items" | "mode" | "isOutstanding" | "includesSpecialist"> &
  Omit<BookingsPanelProps, "items"> & {
    /** Which list is shown; without any of them, the answered cases. */
    unclaimed: boolean;
    outstanding: boolean;
    bookings: boolean;
    /**
     * Bookings or cases, depending on the period. The casts below rely on the flags matching what
     * was fetched.
     */
    messages: MessageListState["messages"];
    unclaimedCase: List<CaseRow>;
    unclaimedOffset: number;
    unclaimedCount: number;
    unclaimedLoad: Load;
    caseFilter: MapOf<CaseFilterFields>;
    user: MapOf<UserState>;
    onClaimMessage: (id: Id) => void;
    dispatch: Dispatch;
  };

/** The specialist's cases of one period. */
export function SpecialistMessagesPanel(props: SpecialistMessagesPanelProps): ReactElement {
  const { unclaimed, outstanding, bookings, messages, unclaimedCase, unclaimedOffset, unclaimedCount } = props;
  // Whatever is not named here stays in list and is spread into CallList further down, so a prop
  // taken out here no longer reaches it.
  const { caseFilter, searchFilter, onFilterMessageList, onOpenBooking, onClaimMessage, ...list } = props;
  const { user, dispatch } = list;

  // Takes the place of the plain onStartCompleteReport in the worklist, because it is set after
  // the spread. The answered cases keep the untracked one.
  const startFromWorklist = (call: { id: Id }): void => {
    list.onStartCompleteReport(call);
    trackEvent("Start case in my worklist", { caseId: call.id });
  };
  const fetchWith = (filter: CaseFilterFields): void => {
    dispatchToLists(dispatch, (lists) => lists.FetchMessages(filter));
  };

  const sharedInbox = (
    <UnclaimedMessageList
      messages={unclaimedCase}
      offset={unclaimedOffset}
      total={unclaimedCount}
      load={props.unclaimedLoad}
      user={user}
      onClaimCase={onClaimMessage}
      dispatch={dispatch}
    />
  );
  if (unclaimed) return sharedInbox;
  if (bookings) {
    // Given to Loaded both as the content and as what stands for an empty list, so the panel with
    // its search filter still shows when no booking matches.
    const slots = (
      <SpecialistBookingsPanel
        items={plain<BookingEntry[]>(messages as List<Persistent<BookingEntry>>)}
        searchFilter={searchFilter}
        onFilterMessageList={onFilterMessageList}
        onOpenBooking={onOpenBooking}
        dispatch={dispatch}
      />
    );
    // Without a load state the bookings count as loaded. A retry starts again at offset 0,
    // whatever page was asked for.
    return (
      <Loaded
        load={list.load ?? "loaded"}
        what="bookings"
        onRetry={() => list.onFetchAtOffset(0)}
        isEmpty={messages.isEmpty()}
        empty={slots}
      >
        {slots}
      </Loaded>
    );
  }
  const cases = { ...list, items: messages as List<CaseRow>, mode: "messages" };
  // The worklist's heading gets its number once the load is "loaded", so a 0 there means an empty
  // list and not an unfinished fetch.
  if (outstanding) {
    return (
      <>
        {unclaimedCount > 0 && (
          <Section title="Shared inbox" count={unclaimedCount} isWaiting>
            {sharedInbox}
          </Section>
        )}
        <Section title="My worklist" count={list.load === "loaded" ? list.count : undefined}>
          <CallList {...cases} isOutstanding onStartCompleteReport={startFromWorklist} />
        </Section>
      </>
    );
  }
  return (
    <>
      <CaseFilter filter={caseFilter} onChange={fetchWith} />
      <CallList {...cases} includesSpecialist={caseFilter.get("global")} />
    </>
  );
}

type SectionProps = { title: string; count?: number; isWaiting?: boolean; children: ReactNode };

function Section({ title, count, isWaiting, children }: SectionProps): ReactElement {
  return (
    <section className={classes.section}>
      <h2 className={classes.title}>
        {title} <span className={classNames(classes.count, isWaiting && classes.waiting)}>{count}</span>
      </h2>
      {children}
    </section>
  );
}
