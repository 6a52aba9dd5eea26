/*
 * Renders the day and time of a booking relative to the present, and marks it once it has begun.
 * The present is observed over time, so the wording changes on an open page.
 */
import dayjs from "dayjs";
import advancedFormat from "dayjs/plugin/advancedFormat";
import type { ReactElement } from "react";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import { classNames } from "../../../common/utils/screen/styled";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ISO_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { useOverTime } from "../../../common/utils/times/useOverTime";
import classes from "./CaseCard.module.css";

// Supplies the "Do" token, as in "5th Mar 2026".
dayjs.extend(advancedFormat);

/** When a booked case is due. */
export function BookingLine({ booking }: { booking: Persistent<BookingEntry> }): ReactElement {
  // Minutes beyond 59 carry over into hours, so 570 set on midnight gives 09:30.
  const start = dayjs(booking.get("date"), ISO_DATE, true).minute(booking.get("bookingFrom"));
  const now = useOverTime(() => ukTime().startOf("minute"));
  const isOn = (day: dayjs.Dayjs): boolean => start.isSame(day, "day");
  const day = isOn(now) ? "Today" : isOn(now.add(1, "day")) ? "Tomorrow" : start.format("Do MMM YYYY");
  // Reached after the hook has run, as hooks may not be skipped.
  if (!start.isValid()) return <div className={classes.booking}>No date</div>;
  return (
    <div className={classNames(classes.booking, !start.isAfter(now) && classes.begun)}>
      {day} - {start.format("hh:mm a")}
    </div>
  );
}
