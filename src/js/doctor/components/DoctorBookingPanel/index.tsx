/*
 * Lists one page of the referrer's booked slots, with a date filter and a switch for completed
 * ones. The chosen date lives in the parent's search filter, while the switch is local state.
 * Items are first narrowed by date, then completed consultations are dropped unless asked for, and
 * the pager appears when there is more than one page.
 */
import { Checkbox } from "antd";
import dayjs, { type Dayjs } from "dayjs";
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { NoResultFoundComponent } from "../../../common/components/NoResultFoundComponent";
import { type Page, Pager } from "../../../common/components/PagedTable/Pager";
import { useTurnBack } from "../../../common/components/PagedTable/useTurnBack";
import type { BookingEntry } from "../../../common/records/BookingEntry";
import type { BookingFilter } from "../../../common/reducers/messageList";
import { ISO_DATE } from "../../../common/utils/dates";
import { ListBar } from "../ListBar";
import { chooseBookings, SEARCH_WEEK } from "./chooseBookings";
import { type BookingCallbacks, DoctorBookingDetails } from "./DoctorBookingDetails";
import classes from "./DoctorBookingPanel.module.css";

type DoctorBookingPanelProps = BookingCallbacks &
  Page & {
    items: BookingEntry[];
    searchFilter: MapOf<BookingFilter> | null;
    onFilterMessageList: (filter: BookingFilter) => void;
    onFetchAtOffset: (offset: number) => void;
  };

/**
 * Both are created at module level so that their component types stay the same from one drawing to
 * the next.
 */
const NoBookings = NoResultFoundComponent("You have no bookings");
const NoBookingsOnPage = NoResultFoundComponent("You have no bookings on this page");

/** The slots that the referrer has booked with specialists. */
export function DoctorBookingPanel({
  items,
  offset,
  max,
  count,
  searchFilter,
  onFilterMessageList,
  onFetchAtOffset,
  ...callbacks
}: DoctorBookingPanelProps): ReactElement | null {
  const [showCompleted, setShowCompleted] = useState(false);
  // Read once per drawing and shared, so that the list and the "Today" and "Tomorrow" choices
  // agree on the day even around midnight.
  const today = dayjs();
  const chosen = searchFilter?.get("date");
  const bookings = chooseBookings(items, chosen, today);
  // A count equal to max still fits on one page: with a max of 20, the pager first shows at 21.
  const isPaged = count > max;
  const isTurningBack = useTurnBack({ offset, max, count }, items.length === 0, onFetchAtOffset);
  // An empty page that is being left for another draws nothing, so no message about missing
  // bookings flashes up. The return has to come after the hooks, which React needs to run in the
  // same order each time.
  if (isTurningBack) return null;

  return (
    <>
      <ListBar>
        {items.length > 0 && (
          <>
            <DateFilter
              days={items.map(({ date }) => date)}
              chosen={chosen ?? ""}
              today={today}
              onChoose={(date) => onFilterMessageList({ date })}
            />
            <Checkbox checked={showCompleted} onChange={(event) => setShowCompleted(event.target.checked)}>
              Show completed
            </Checkbox>
          </>
        )}
      </ListBar>
      {bookings.length === 0 && (isPaged ? <NoBookingsOnPage /> : <NoBookings />)}
      {bookings
        .filter(({ consultation }) => showCompleted || consultation.status !== "COMPLETED")
        .map((booking) => (
          <DoctorBookingDetails key={booking.id} bookingDetails={booking} {...callbacks} />
        ))}
      {isPaged && <Pager offset={offset} max={max} count={count} onFetchAtOffset={onFetchAtOffset} />}
    </>
  );
}

type DateFilterProps = {
  days: string[];
  chosen: string;
  today: Dayjs;
  /**
   * Null stands for all bookings.
   */
  onChoose: (date: string | null) => void;
};

function DateFilter({ days, chosen, today, onChoose }: DateFilterProps): ReactElement {
  // The empty value means no filter. It is what the select shows when no date is chosen, and it is
  // turned into null before it is reported.
  const periods = [
    ["", "- All Bookings -"],
    [today.format(ISO_DATE), "- Today -"],
    [today.add(1, "day").format(ISO_DATE), "- Tomorrow -"],
    [SEARCH_WEEK, "- This Week -"],
  ];
  // The chosen day stays on offer when its last booking has gone.
  const isListed = [...days, ...periods.map(([value]) => value)].includes(chosen);
  // The set drops repeats, so three bookings on one day give one choice. With days 2030-05-01 and
  // 2030-05-02 and a chosen 2030-05-03, all three are offered; an empty choice or "This Week" is
  // already among the periods and adds nothing.
  const offered = new Set(isListed ? days : [...days, chosen]);

  // Days keep their stored form as values and are only turned round for reading: "2030-05-01" is
  // shown as "01/05/2030".
  return (
    <select
      className={classes.date}
      aria-label="Date of the bookings"
      value={chosen}
      onChange={(event) => onChoose(event.target.value || null)}
    >
      {periods.map(([value, label]) => (
        <option key={label} value={value}>
          {label}
        </option>
      ))}
      <option disabled>---------------</option>
      {[...offered].map((day) => (
        <option key={day} value={day}>
          {day.split("-").reverse().join("/")}
        </option>
      ))}
    </select>
  );
}
