/*
 * Shows one booking as a card with its time, referrer, service and patient. Two ways lead on from
 * it: a click on the card dispatches the request to open the case at once, while a click on the
 * photo first shows the referrer's profile and opens the case when that is closed. Whether the
 * card looks past or due, and whether it says "Now", comes from `useSlotTimes`.
 */
import dayjs from "dayjs";
import advancedFormat from "dayjs/plugin/advancedFormat";
import { type MouseEvent, type ReactElement, useState } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { PersonProfile } from "../../../common/components/PersonProfile";
import { BookingPatientInfo } from "../../../common/components/patients/BookingPatientInfo";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import { classNames, styled } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { persist } from "../../../common/utils/store/persistent";
import { formatTimeString } from "../../../common/utils/times/formatTimeString";
import { BOOKING_ICONS, bookingKind } from "../../../doctor/components/calls/DoctorBookingPanel/bookingKind";
import card from "../../../doctor/components/calls/DoctorBookingPanel/DoctorBookingDetails.module.css";
import { dayParts } from "../../../doctor/components/calls/DoctorBookingPanel/slotTimes";
import { useSlotTimes } from "../../../doctor/components/calls/DoctorBookingPanel/useSlotTimes";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { ReferrerPhoto } from "./ReferrerPhoto";
import classes from "./SpecialistBookingDetails.module.css";

// The "Do" format used below, as in "5th", needs this plugin. Extending changes dayjs everywhere,
// and has to happen before the first card is formatted.
dayjs.extend(advancedFormat);

/**
 * The keys have to cover every result of `bookingKind`, as the label is looked up without a
 * fallback.
 */
const KIND_LABELS = { VIDEO: "Video Call", CALL: "Call", TEXT: "Mail" };

/**
 * The layout is shared with the doctor's card and the second class adapts it. `past` and `due` are
 * switches for the classes of those names.
 */
const Card = styled("div", classNames(card.booking, classes.booking), { past: card.past, due: card.due });

type SpecialistBookingDetailsProps = { bookingDetails: BookingEntry; dispatch: Dispatch };

/** One card of the agenda; a click on it shows the booked case. */
export function SpecialistBookingDetails({
  bookingDetails: booking,
  dispatch,
}: SpecialistBookingDetailsProps): ReactElement {
  const [showProfile, setShowProfile] = useState(false);
  const { doctor, patientRecord } = booking;
  const { start, isPast, isInProgress, isDue } = useSlotTimes(booking);
  const kind = bookingKind(booking.type);
  const openCase = (): void => {
    // The booking's consultation is what identifies the case; it is wrapped by `persist` before it
    // goes into the action.
    dispatch(LiveCallActions.Actions.OpenRequest(persist(booking.consultation)));
  };

  // The photo lies inside the card, so its click would otherwise bubble on and open the case
  // together with the profile.
  const showPerson = (event: MouseEvent): void => {
    event.stopPropagation();
    setShowProfile(true);
  };
  /** The case that a click on the card opens comes after the referrer: two dialogs at once would cover each other. */
  const hidePerson = (): void => {
    // Closing the profile therefore always leads to the case; there is no way back to the bare
    // agenda from here.
    setShowProfile(false);
    openCase();
  };

  // The name button has no handler: its click bubbles to the card and opens the case, which gives
  // the keyboard a way to do so. The profile stands outside `Card` on purpose of event flow: React
  // passes events up the component tree even out of a dialog, so inside the card any click in the
  // profile would also open the case. Unlike in the day view the dialog stays rendered for a known
  // doctor and is toggled by `show`. The badge naming the kind of booking appears just with a real
  // photo.
  return (
    <article aria-label={`Booking: ${dayParts(start, "D MMMM YYYY, hh:mm a").join()}`}>
      {/* The keyboard reaches the same through the referrer's name. */}
      <Card past={isPast} due={isDue} onClick={openCase}>
        <div className={card.time}>
          {dayParts(start, "Do", "MMM").map((part) => (
            <span key={part}>{part}</span>
          ))}
          <strong>{isInProgress ? "Now" : formatTimeString(booking.bookingFrom)}</strong>
        </div>
        <button
          type="button"
          className={classNames(card.photo, classes.picture)}
          aria-label={`Profile of ${doctor?.fullname}`}
          onClick={showPerson}
        >
          <ReferrerPhoto doctor={doctor} size={56} />
          {doctor?.hasAvatar && (
            <span className={classes.kind}>
              <MaterialIcon name={BOOKING_ICONS[kind]} /> {KIND_LABELS[kind]} Booking
            </span>
          )}
        </button>
        <div className={card.specialist}>
          <button type="button" className={classes.name}>
            {doctor?.fullname}
          </button>
          <div className={card.detail}>{doctor?.introduction}</div>
        </div>
        <div className={classNames(card.actions, classes.service)}>{booking.pathway || booking.departmentName}</div>
        <div className={card.patient}>
          <BookingPatientInfo
            firstName={patientRecord?.firstName}
            surname={patientRecord?.surname}
            dateOfBirth={patientRecord?.dateOfBirth}
            address={patientRecord?.address}
            nhsNumber={booking.nhsNumber}
            type={patientRecord?.type}
            compact
            noBorder
            noMargin
          />
        </div>
      </Card>
      {doctor && <PersonProfile person={persist({ ...doctor })} show={showProfile} onHide={hidePerson} />}
    </article>
  );
}
