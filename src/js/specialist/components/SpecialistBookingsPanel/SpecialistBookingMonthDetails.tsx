/*
 * Draws a month as a table of weeks and marks the days that have bookings. `monthWeeks` supplies
 * the days, and each is compared as "YYYY-MM-DD" text with the given dates, so no time of day can
 * disturb the match. With `onSelectDate` a booked day becomes a button that reports its date;
 * other days are plain numbers.
 */
import dayjs, { type Dayjs } from "dayjs";
import type { ReactElement } from "react";
import { classNames } from "../../../common/utils/screen/styled";
import { ISO_DATE } from "../../../common/utils/times/dates";
import { monthOf } from "./bookingViews";
import { monthWeeks } from "./monthWeeks";
import classes from "./SpecialistBookingMonthDetails.module.css";

/**
 * The headings start with Monday and have to stay in the order in which `monthWeeks` lists the
 * days of a week.
 */
const WEEKDAYS = ["Mon", "Tue", "Wed", "Thur", "Fir", "Sat", "Sun"];

type SpecialistBookingMonthDetailsProps = {
  /** The days of the month that have bookings, "YYYY-MM-DD". */
  availableDates: string[];
  /** "YYYY-MM". */
  searchDate: string;
  /** Without it the days are only to be looked at. */
  onSelectDate?: (day: string) => void;
};

/** A month with its booked days marked. */
export function SpecialistBookingMonthDetails({
  availableDates,
  searchDate,
  onSelectDate,
}: SpecialistBookingMonthDetailsProps): ReactElement {
  // The first and last week can hold days of the neighbouring months. Those stay unmarked even if
  // they are in `availableDates`: for "2024-03", 29 February fails the month check.
  const isBooked = (day: Dayjs): boolean =>
    monthOf(day.format(ISO_DATE)) === searchDate && availableDates.includes(day.format(ISO_DATE));
  // "-01" completes the month to a full date, so "2024-03" is captioned "March 2024".
  return (
    <table className={classes.month}>
      <caption>{dayjs(`${searchDate}-01`, ISO_DATE, true).format("MMMM YYYY")}</caption>
      <thead>
        <tr>
          {WEEKDAYS.map((weekday) => (
            <th key={weekday} scope="col">
              {weekday}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {monthWeeks(searchDate).map((week) => (
          <tr key={week[0]?.format(ISO_DATE)}>
            {week.map((day) => (
              <td
                key={day.format(ISO_DATE)}
                className={classNames(monthOf(day.format(ISO_DATE)) !== searchDate && classes.outside)}
              >
                {isBooked(day) ? <BookedDay day={day} onSelect={onSelectDate} /> : day.format("D")}
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

type BookedDayProps = { day: Dayjs; onSelect?: (day: string) => void };

function BookedDay({ day, onSelect }: BookedDayProps): ReactElement {
  // The cell itself shows just the number; the label adds the month and the fact that the day is
  // booked, as in "5 March, booked".
  const label = `${day.format("D MMMM")}, booked`;
  // Without a handler a button would promise an action that does nothing, so the day is a span
  // with the label as its tooltip.
  if (!onSelect)
    return (
      <span className={classes.bookedDay} title={label}>
        {day.format("D")}
      </span>
    );
  // The day goes back in the same format as `availableDates`, so the caller can compare it
  // directly.
  return (
    <button
      type="button"
      className={classes.bookedDay}
      aria-label={label}
      onClick={() => onSelect(day.format(ISO_DATE))}
    >
      {day.format("D")}
    </button>
  );
}
