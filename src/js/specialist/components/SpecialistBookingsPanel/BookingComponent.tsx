/*
 * Draws one booking inside a row of the day view: kind icon, referrer, service and, unless it is a
 * plain call, a button that opens it. The button reports to `onOpenBooking`; a click elsewhere is
 * left to bubble to the surrounding row, which shows the referrer's profile.
 */
import { Button } from "antd";
import type { MouseEvent, ReactElement } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import { BOOKING_ICONS, bookingKind } from "../../../doctor/components/calls/DoctorBookingPanel/bookingKind";
import { slotTimes } from "../../../doctor/components/calls/DoctorBookingPanel/slotTimes";
import { ReferrerPhoto } from "./ReferrerPhoto";
import classes from "./SpecialistBookingDateDetails.module.css";

/** With `create` the case's video room is opened, otherwise the case itself. */
export type BookingToOpen = { id: Id; create?: boolean; isVideocall?: boolean; videocallId?: Id | null };

type BookingComponentProps = { booking: BookingEntry; onOpenBooking: (record: BookingToOpen) => void };

/** What a booking shows on its place in the day. */
export function BookingComponent({ booking, onOpenBooking }: BookingComponentProps): ReactElement {
  const { doctor, consultation } = booking;
  // The id handed on is that of the consultation, not of the booking.
  const { id, status, videocallId } = consultation;
  const kind = bookingKind(booking.type);
  // A completed text booking can still be opened; this applies to video alone.
  const isClosed = kind === "VIDEO" && status === "COMPLETED";
  const open = (event: MouseEvent): void => {
    // Without this the row would open the referrer's profile as well.
    event.stopPropagation();
    // The slot is checked at the moment of the click, not when the row was drawn, so `create` is
    // right even if the slot began in the meantime.
    const room = { create: slotTimes(booking).isInProgress, isVideocall: true, videocallId };
    onOpenBooking(kind === "VIDEO" ? { id, ...room } : { id });
  };

  // The name button has no handler of its own: its click, from the mouse or the keyboard, reaches
  // the row.
  return (
    <>
      <MaterialIcon name={BOOKING_ICONS[kind]} />
      <ReferrerPhoto doctor={doctor} size={32} />
      <span className={classes.who}>
        <button type="button" className={classes.name} title={`Profile of ${doctor?.fullname}`}>
          {doctor?.fullname}
        </button>
        <span className={classes.service}>{booking.pathway || booking.departmentName}</span>
      </span>
      {kind !== "CALL" && (
        // A disabled button would let the click through to the row.
        <span className={classes.open}>
          <Button size="small" type="primary" disabled={isClosed} onClick={open}>
            {isClosed ? "Closed" : "Open"}
          </Button>
        </span>
      )}
    </>
  );
}
