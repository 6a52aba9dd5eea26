/*
 * Shows one period of the referrer's list, with the flags in the props deciding which. Bookings
 * leave early, for a panel of their own inside `Loaded`; the other periods get a bar of filters
 * above `CallList`. The panel keeps no state: the filters shown come from `caseFilter`, and a new
 * choice is dispatched as a fetch, whose result returns through the props. Props that aren't named
 * in the signature travel on in `list`.
 */
import type { List, MapOf } from "immutable";
import type { ComponentProps, ReactElement } from "react";
import { Loaded } from "../../../common/components/lists/Loaded";
import { laterPanel } from "../../../common/components/lists/laterPanel";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { CaseFilter as CaseFilterFields, MessageListState } from "../../../common/reducers/messageList";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { MessageListActions } from "../../actions/MessageListActions";
import { CallList } from "../CallList";
import { ListBar } from "../frame/ListBar";
import { CaseFilter } from "./CaseFilter";
import { type CaseTypeChoice, CaseTypeSelect } from "./CaseTypeSelect";

/**
 * The bookings panel comes through a dynamic import and not with this module's own imports.
 */
const DoctorBookingPanel = laterPanel(async () => (await import("../calls/DoctorBookingPanel")).DoctorBookingPanel);

type CallListProps = ComponentProps<typeof CallList>;
type BookingPanelProps = ComponentProps<typeof DoctorBookingPanel>;

/**
 * Joins the props of both panels, less those that are set here: `items` is made from `messages`,
 * and `onRateCase` goes by the name `onRate`.
 */
type DoctorMessagesPanelProps = Omit<CallListProps, "items" | "onRateCase"> &
  Omit<BookingPanelProps, "items"> & {
    /**
     * Cases or bookings, depending on the period. The casts below hold only if `bookings` agrees
     * with what the list contains.
     */
    messages: MessageListState["messages"];
    caseFilter: MapOf<CaseFilterFields>;
    /** The period that is shown; any other lists answered cases. */
    outstanding: boolean;
    completed: boolean;
    drafts: boolean;
    bookings: boolean;
    onRate?: CallListProps["onRateCase"];
  };

/** The referrer's cases of one period, or the booked slots. */
export function DoctorMessagesPanel({
  messages,
  caseFilter,
  outstanding,
  completed,
  drafts,
  bookings,
  searchFilter,
  onFilterMessageList,
  makeBookingCall,
  onCancelBooking,
  onShowUploadShareFiles,
  onSwitchElectronicalSign,
  onRate,
  ...list
}: DoctorMessagesPanelProps): ReactElement {
  if (bookings) {
    // Used twice below, as the content and as what stands for an empty list, so the booking panel
    // appears even when there are no bookings.
    const slots = (
      <DoctorBookingPanel
        items={plain<BookingEntry[]>(messages as List<Persistent<BookingEntry>>)}
        isFavouriteSpecialist={list.isFavouriteSpecialist}
        updateFavouriteSpecialist={list.updateFavouriteSpecialist}
        onShowFavourites={list.onShowFavourites}
        searchFilter={searchFilter}
        onFilterMessageList={onFilterMessageList}
        makeBookingCall={makeBookingCall}
        onCancelBooking={onCancelBooking}
        onShowUploadShareFiles={onShowUploadShareFiles}
        onSwitchElectronicalSign={onSwitchElectronicalSign}
      />
    );
    return (
      <Loaded
        load={list.load ?? "loaded"}
        what="bookings"
        onRetry={() => list.onFetchAtOffset?.(0)}
        isEmpty={messages.isEmpty()}
        empty={slots}
      >
        {slots}
      </Loaded>
    );
  }

  // Passes just the field that was changed: choosing VIDEO sends `{ type: "VIDEO" }` and doesn't
  // repeat the training filter.
  const fetchWith = (filter: CaseFilterFields): void => {
    list.dispatch(MessageListActions.Actions.FetchMessages(filter));
  };

  // The type can be chosen for outstanding and completed cases only, the training filter for
  // whatever gets past the bookings above. An unset `training` shows as excluded.
  return (
    <>
      <ListBar>
        {(outstanding || completed) && (
          <CaseTypeSelect
            selected={caseFilter.get("type") as CaseTypeChoice | undefined}
            onSelect={(type) => fetchWith({ type })}
          />
        )}
        <CaseFilter training={Boolean(caseFilter.get("training"))} onChange={(training) => fetchWith({ training })} />
      </ListBar>
      <CallList
        {...list}
        mode="messages"
        isOutstanding={outstanding}
        isDrafts={drafts}
        items={messages as List<CaseRow>}
        onRateCase={onRate}
      />
    </>
  );
}
