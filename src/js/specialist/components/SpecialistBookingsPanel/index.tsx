/*
 * Shows a specialist's bookings as an agenda, a day or a month. The view lives in the store's
 * filter: ViewChoice and the month's days report a new one through onFilterMessageList, and it
 * returns as searchFilter. Bookings then picks what to show for that view, and picks again as time
 * passes, so that finished slots leave an agenda opened on their day. Without any items, a notice
 * replaces the controls too.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useRef } from "react";
import { EmptyHint } from "../../../common/components/lists/NoResultFoundComponent";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { BookingFilter } from "../../../common/reducers/messageList";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ISO_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { useOverTime } from "../../../common/utils/times/useOverTime";
import { daysOf } from "../../../doctor/components/calls/DoctorBookingPanel/slotTimes";
import type { BookingToOpen } from "./BookingComponent";
import { type BookingView, chooseBookings, PAST } from "./bookingViews";
import { SpecialistBookingDateDetails } from "./SpecialistBookingDateDetails";
import { SpecialistBookingDetails } from "./SpecialistBookingDetails";
import { SpecialistBookingMonthDetails } from "./SpecialistBookingMonthDetails";
import { ViewChoice } from "./ViewChoice";

type SpecialistBookingsPanelProps = {
  items: BookingEntry[];
  searchFilter: MapOf<BookingFilter> | null;
  onFilterMessageList: (filter: BookingFilter) => void;
  onOpenBooking: (record: BookingToOpen) => void;
  dispatch: Dispatch;
};

/** The slots that referrers have booked with the specialist. */
export function SpecialistBookingsPanel(props: SpecialistBookingsPanelProps): ReactElement {
  const { items, searchFilter, onFilterMessageList } = props;
  // Without a filter, or with parts of it unset, the panel begins as an agenda of all bookings.
  const view: BookingView = { mode: searchFilter?.get("mode") ?? "agenda", date: searchFilter?.get("date") ?? "" };
  const today = useOverTime(() => ukTime().format(ISO_DATE));
  const dateField = useRef<HTMLSelectElement>(null);
  // Has to stay below the hooks, which React needs in the same order on every render, whether
  // there are items or not.
  if (items.length === 0) return <Notice text="You have no bookings" />;

  // Leads from a day in the month to that day's view. The date list is rendered in every mode, so
  // it is there to take the focus.
  function openDay(date: string): void {
    onFilterMessageList({ mode: "day", date });
    // The focus would be lost with the month.
    dateField.current?.focus();
  }
  return (
    <>
      <ViewChoice dateField={dateField} items={items} view={view} today={today} onChange={onFilterMessageList} />
      <Bookings {...props} view={view} onSelectDate={openDay} />
    </>
  );
}

type BookingsProps = SpecialistBookingsPanelProps & { view: BookingView; onSelectDate: (date: string) => void };

function Bookings({ items, view, onSelectDate, onOpenBooking, dispatch }: BookingsProps): ReactElement {
  // Only the ids are chosen over time. The bookings themselves come from the current items, so a
  // changed record shows its new state, and the order of the items is kept.
  const shown = useOverTime(() => chooseBookings(items, view).map(({ id }) => id));
  const bookings = items.filter(({ id }) => shown.includes(id));
  // The month marks the days of all items. Its date, such as "2024-07", equals no booking's day,
  // so the choice above says nothing here.
  if (view.mode === "month") {
    return (
      <SpecialistBookingMonthDetails
        availableDates={daysOf(items)}
        searchDate={view.date}
        onSelectDate={onSelectDate}
      />
    );
  }
  if (bookings.length === 0) return <Notice text={emptyText(view)} />;
  if (view.mode === "day") {
    return <SpecialistBookingDateDetails bookingDetails={bookings} onOpenBooking={onOpenBooking} />;
  }
  return (
    <>
      {bookings.map((booking) => (
        <SpecialistBookingDetails key={booking.id} bookingDetails={booking} dispatch={dispatch} />
      ))}
    </>
  );
}

const Notice = ({ text }: { text: string }): ReactElement => <EmptyHint text={text} className="noData" />;

/**
 * There are items by now, so an empty agenda means either that none is past or that all those of
 * the chosen day are over.
 */
function emptyText({ mode, date }: BookingView): string {
  if (mode === "day") return "You have no bookings on this day";
  return date === PAST ? "You have no past bookings" : "You have finished your bookings";
}
