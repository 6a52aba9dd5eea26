/*
 * Renders one booking as an article whose buttons follow the clock. While the slot runs it offers
 * the button that joins the call, before that the files and the cancellation, and once it is past
 * nothing. The times come from useSlotTimes, the kind of call from the consultation's type, and
 * both are worked out anew on each render. Actions are handed to the callbacks of the parent; the
 * one state kept here is whether the specialist's profile is open.
 */
import { Avatar, Badge, Button, Tag } from "antd";
import dayjs from "dayjs";
import advancedFormat from "dayjs/plugin/advancedFormat";
import { type ReactElement, type ReactNode, useState } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { type FavouriteCallbacks, PersonProfile } from "../../../../common/components/PersonProfile";
import { BookingPatientInfo } from "../../../../common/components/patients/BookingPatientInfo";
import type { BookingEntry } from "../../../../common/records/calls/BookingEntry";
import type { CasePerson } from "../../../../common/records/cases/CaseRecord";
import type { Id } from "../../../../common/records/people/UserRecord";
import { classNames } from "../../../../common/utils/screen/styled";
import { path } from "../../../../common/utils/server/path";
import { DIAL_IN_NUMBER, SERVER_ADDRESS } from "../../../../common/utils/server/settings";
import { persist } from "../../../../common/utils/store/persistent";
import { emphasisText } from "../../../../common/utils/texts/emphasisText";
import { formatTimeString } from "../../../../common/utils/times/formatTimeString";
import type { SentCase } from "../../../actions/LiveCallActions/sentCaseFiles";
import { BOOKING_ICONS, BOOKING_NAMES, type BookingKind, bookingKind } from "./bookingKind";
import classes from "./DoctorBookingDetails.module.css";
import { dayParts, slotTimes } from "./slotTimes";
import { useSlotTimes } from "./useSlotTimes";

// The token "Do" (1st, 2nd) in the formats below comes from this plugin; dayjs alone doesn't know
// it.
dayjs.extend(advancedFormat);

/** Without a callback its button is left out. */
export type BookingCallbacks = FavouriteCallbacks & {
  /**
   * Called with the consultation's id, not the booking's.
   */
  makeBookingCall?: (call: { id: Id; videocall: boolean; videocallId?: Id }) => void;
  /**
   * Unlike the join button, the files button is hidden by style for a Live Chat even when this is
   * given.
   */
  onShowUploadShareFiles?: (sent: SentCase) => void;
  /** Runs the callback once the referrer has signed. */
  onSwitchElectronicalSign: (request: { component: ReactNode; callback: () => void }) => void;
  /**
   * Called with the booking's own id, and only from the callback of the signature request.
   */
  onCancelBooking: (booking: { id: Id }) => void;
};

/**
 * The favourite callbacks are taken out by name in the component, so the rest that goes to the
 * buttons holds the booking actions.
 */
type DoctorBookingDetailsProps = BookingCallbacks & { bookingDetails: BookingEntry };

/**
 * Ends a video call for good, but not a phone call: see JoinButton.
 */
const COMPLETED = "COMPLETED";

/** One booked slot, with what can be done about it now. */
export function DoctorBookingDetails({
  bookingDetails: booking,
  isFavouriteSpecialist,
  updateFavouriteSpecialist,
  onShowFavourites,
  ...callbacks
}: DoctorBookingDetailsProps): ReactElement {
  const { specialist, consultation, patientRecord, triageHub } = booking;
  // A booking without a date has an invalid start, so every one of these flags is false. It is
  // then treated as still to come and can be cancelled.
  const { start, isPast, isInProgress, startsSoon, isDue } = useSlotTimes(booking);
  const favourites = { isFavouriteSpecialist, updateFavouriteSpecialist, onShowFavourites };
  const kind = kindOf(booking);
  // An empty pathway also falls back to the department's name, as "||" skips empty strings.
  const service = booking.pathway || booking.departmentName;

  return (
    <article
      className={classNames(classes.booking, isPast && classes.past, isDue && classes.due)}
      aria-label={`Booking: ${dayParts(start, "D MMMM YYYY, hh:mm a").join()}`}
    >
      <div className={classes.time}>
        <MaterialIcon name={BOOKING_ICONS[kind]} />
        <span className="visually-hidden">{BOOKING_NAMES[kind]}</span>
        {startsSoon && <span>Starting soon</span>}
        <strong>{isInProgress ? "Now" : formatTimeString(booking.bookingFrom)}</strong>
        {dayParts(start, "Do", "MMMM", "YYYY").map((part) => (
          <span key={part}>{part}</span>
        ))}
      </div>
      {specialist && <SpecialistPhoto specialist={specialist} {...favourites} />}
      <div className={classes.specialist}>
        <div className={classes.name}>
          {specialist?.fullname}
          <Tag>{triageHub ? `${service} - ${triageHub}` : service}</Tag>
        </div>
        <div className={classes.detail}>{specialist?.introduction}</div>
        <div className={classes.detail}>{specialist?.company}</div>
        {kind === "CALL" && isInProgress && consultation.pin && (
          <div className={`${classes.dialIn} selectable-text`}>
            {DIAL_IN_NUMBER && (
              <>
                Vornalix telephone number: <span>{DIAL_IN_NUMBER}</span>{" "}
              </>
            )}
            <span className={classes.pin}>PIN CODE: {formatPin(consultation.pin)}</span>
          </div>
        )}
      </div>
      <div className={classes.actions}>
        {isInProgress && <JoinButton booking={booking} {...callbacks} />}
        {!isPast && !isInProgress && <Preparations booking={booking} {...callbacks} />}
      </div>
      <div className={classes.patient}>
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
    </article>
  );
}

/**
 * The type is compared in upper case, so "video" and "VIDEO" give the same kind.
 */
const kindOf = ({ consultation }: BookingEntry): BookingKind => bookingKind(consultation.type);

/**
 * Sets a hyphen after the third character: "483785" becomes "483-785". The pin must be a string,
 * as slice is called on it.
 */
const formatPin = (pin: string): string => `${pin.slice(0, 3)}-${pin.slice(3)}`;

type SpecialistPhotoProps = FavouriteCallbacks & { specialist: CasePerson };

/**
 * Each booking has its own photo and its own open state, so one profile opening leaves the others
 * shut.
 */
function SpecialistPhoto({ specialist, ...favourites }: SpecialistPhotoProps): ReactElement {
  const [showProfile, setShowProfile] = useState(false);
  // The version is part of the photo's path. The default of 0 stands in for an undefined version,
  // but not for null.
  const { id, version = 0, fullname, hasAvatar } = specialist;
  return (
    <>
      <button
        type="button"
        className={classes.photo}
        aria-label={`Profile of ${fullname}`}
        onClick={() => setShowProfile(true)}
      >
        <Avatar
          size={56}
          src={hasAvatar === false ? undefined : SERVER_ADDRESS + path`/user/photo/${id}/${version}`}
          icon={<i className="fa fa-user" aria-hidden="true" />}
        />
      </button>
      <PersonProfile
        person={persist({ ...specialist })}
        show={showProfile}
        onHide={() => setShowProfile(false)}
        {...favourites}
      />
    </>
  );
}

/**
 * The favourite callbacks belong to the photo and are kept out of the action buttons.
 */
type ActionsProps = Omit<BookingCallbacks, keyof FavouriteCallbacks> & { booking: BookingEntry };

/**
 * Rendered by the parent only while the slot is in progress, so it doesn't check the time itself.
 */
function JoinButton({ booking, makeBookingCall }: ActionsProps): ReactElement | null {
  const { id, status, videocallId } = booking.consultation;
  const kind = kindOf(booking);
  // A Live Chat has no call to place, and without a callback the button would do nothing.
  if (kind === "TEXT" || !makeBookingCall) return null;
  const isVideo = kind === "VIDEO";
  // A phone call marked as completed can be dialled again until its slot ends, while a completed
  // video call shows a disabled "Completed".
  const isOver = isVideo && status === COMPLETED;
  return (
    <Button type="primary" disabled={isOver} onClick={() => makeBookingCall({ id, videocall: isVideo, videocallId })}>
      {isOver ? "Completed" : isVideo ? "Start Video Call" : "Make Call"}
    </Button>
  );
}

/** What the referrer can do until the slot begins. */
function Preparations({
  booking,
  onShowUploadShareFiles,
  onSwitchElectronicalSign,
  onCancelBooking,
}: ActionsProps): ReactElement {
  // This id is the consultation's. Sharing files needs it, whereas cancelling uses booking.id, so
  // the two mustn't be swapped.
  const { id, hasUpload, folder, patient } = booking.consultation;
  // Hidden files don't count on the badge: three files with one hidden show 2. Without a folder
  // the count is undefined and no number appears.
  const files = folder?.files?.filter(({ hidden }) => !hidden);
  const showFiles = (): void =>
    onShowUploadShareFiles?.({
      patientFolderId: folder?.id,
      id,
      nhsNumber: patient?.nhsNumber,
      patientRecord: booking.patientRecord,
    });
  // Only asks for the signature. Nothing is cancelled until whoever shows the request runs its
  // callback.
  const cancel = (): void =>
    onSwitchElectronicalSign({
      component: <CancellationHeading booking={booking} />,
      // For a booking with id 7 and a consultation with id 32, this sends 7.
      callback: () => onCancelBooking({ id: booking.id }),
    });

  return (
    <>
      {onShowUploadShareFiles && (
        <Badge
          count={files?.length}
          color="var(--blue)"
          className={classNames(kindOf(booking) === "TEXT" && classes.invisible)}
        >
          <Button className={hasUpload ? classes.attached : classes.upload} onClick={showFiles}>
            {hasUpload ? "Attach Files" : "Upload Files"}
          </Button>
        </Badge>
      )}
      <Button className={classes.cancel} onClick={cancel}>
        Cancel
      </Button>
    </>
  );
}

/**
 * The text above the signature field. It is built when Cancel is pressed and is passed along as an
 * element, so it has to get all it shows from the booking.
 */
function CancellationHeading({ booking }: { booking: BookingEntry }): ReactElement {
  const { specialist, bookingFrom, bookingTo } = booking;
  // Calls slotTimes directly instead of the hook, because only the start is used and that doesn't
  // change with the clock. An invalid start leaves the day out of the sentence.
  const { start } = slotTimes(booking);
  return (
    <>
      Enter your name below to confirm you wish to cancel the booking with {emphasisText(specialist?.fullname)},{" "}
      {emphasisText(specialist?.introduction)}, between {emphasisText(formatTimeString(bookingFrom))} to{" "}
      {emphasisText(formatTimeString(bookingTo))}
      {start.isValid() && <> on {emphasisText(start.format("dddd Do MMMM YYYY"))}</>}.
    </>
  );
}
