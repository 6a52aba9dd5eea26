/*
 * Lists the booked slots under a bar with a date filter and a checkbox for completed ones. The
 * chosen day belongs to the parent: the filter reports it through onFilterMessageList and gets it
 * back in searchFilter, while the checkbox is state of the panel. Bookings are narrowed by day
 * first and by completion after that. The current UK day is followed over time, so that today,
 * tomorrow and this week keep their meaning while the list stays open.
 */
import { Checkbox } from "antd";
import dayjs, { type Dayjs } from "dayjs";
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { NoResultFoundComponent } from "../../../../common/components/lists/NoResultFoundComponent";
import type { BookingEntry } from "../../../../common/records/calls/BookingEntry";
import type { BookingFilter } from "../../../../common/reducers/messageList";
import { ISO_DATE } from "../../../../common/utils/times/dates";
import { ukTime } from "../../../../common/utils/times/ukTime";
import { useOverTime } from "../../../../common/utils/times/useOverTime";
import { ListBar } from "../../frame/ListBar";
import { chooseBookings, SEARCH_WEEK } from "./chooseBookings";
import { type BookingCallbacks, DoctorBookingDetails } from "./DoctorBookingDetails";
import classes from "./DoctorBookingPanel.module.css";
import { daysOf } from "./slotTimes";

type DoctorBookingPanelProps = BookingCallbacks & {
  items: BookingEntry[];
  /**
   * Null, or a filter without a date, shows the bookings of all days.
   */
  searchFilter: MapOf<BookingFilter> | null;
  onFilterMessageList: (filter: BookingFilter) => void;
};

/**
 * Made once, outside the panel: a component created during rendering would be a new type each
 * time, and React would mount it afresh.
 */
const NoBookings = NoResultFoundComponent("You have no bookings");

/** The slots that the referrer has booked with specialists. */
export function DoctorBookingPanel({
  items,
  searchFilter,
  onFilterMessageList,
  ...callbacks
}: DoctorBookingPanelProps): ReactElement {
  const [showCompleted, setShowCompleted] = useState(false);
  // Holds the day without its hour, which is all that the filter compares.
  const today = dayjs(useOverTime(() => ukTime().format(ISO_DATE)));
  const chosen = searchFilter?.get("date");
  const bookings = chooseBookings(items, chosen, today);

  return (
    <>
      <ListBar>
        {items.length > 0 && (
          <>
            <DateFilter
              days={daysOf(items)}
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
      {bookings.length === 0 && <NoBookings />}
      {bookings
        .filter(({ consultation }) => showCompleted || consultation.status !== "COMPLETED")
        .map((booking) => (
          <DoctorBookingDetails key={booking.id} bookingDetails={booking} {...callbacks} />
        ))}
    </>
  );
}

type DateFilterProps = {
  days: string[];
  chosen: string;
  today: Dayjs;
  /**
   * Gets null for "- All Bookings -", whose option has an empty value.
   */
  onChoose: (date: string | null) => void;
};

function DateFilter({ days, chosen, today, onChoose }: DateFilterProps): ReactElement {
  const periods = [
    ["", "- All Bookings -"],
    [today.format(ISO_DATE), "- Today -"],
    [today.add(1, "day").format(ISO_DATE), "- Tomorrow -"],
    [SEARCH_WEEK, "- This Week -"],
  ];
  // The chosen day stays on offer when its last booking has gone.
  const isListed = [...days, ...periods.map(([value]) => value)].includes(chosen);
  // With "2024-07-04" chosen and only "2024-07-01" left, both are offered, so the select still has
  // an option for its value. The set also merges several bookings of one day into one option.
  const offered = new Set(isListed ? days : [...days, chosen]);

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
