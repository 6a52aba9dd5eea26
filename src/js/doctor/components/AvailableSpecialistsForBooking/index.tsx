/*
 * Lists specialists with their days and takes a doctor from a day to a booked time. Opening a day
 * first fetches its booked times, and the answer fills the state that shows the time dialog. A
 * choice made there goes to a confirmation question, and confirming it saves the booking. Two
 * kinds of claim guard the waiting: one for the day last asked for, one for the case in the
 * wizard. If saving is refused, the dialog stays, loses its selection and gets fresh booked times.
 */
import dayjs from "dayjs";
import advancedFormat from "dayjs/plugin/advancedFormat";
import { type ReactElement, useRef, useState } from "react";
import { isToldByThePage, NOT_COMPLETED, reportFailure } from "../../../common/actions/attempt";
import { Finding } from "../../../common/actions/Finding";
import { UIActions } from "../../../common/actions/UIActions";
import type { Warning } from "../../../common/actions/UserActions/questions";
import { type FavouriteCallbacks, type Person, PersonProfile } from "../../../common/components/PersonProfile";
import type { BookableSpecialist, BookedSlot, BookedTime, Slot } from "../../../common/records/calls/SpecialistBooking";
import type { Id } from "../../../common/records/people/UserRecord";
import { isLost } from "../../../common/utils/server/http";
import { useAnswerPlace } from "../../../common/utils/server/useAnswerPlace";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { persist } from "../../../common/utils/store/persistent";
import { emphasisText } from "../../../common/utils/texts/emphasisText";
import { ISO_DATE } from "../../../common/utils/times/dates";
import { formatTimeString } from "../../../common/utils/times/formatTimeString";
import { claimWizard } from "../../actions/caseInWizard";
import type { SavedBooking } from "../../actions/LiveCallActions/booking";
import { type BookingChoice, type BookingTimeSelection, BookingTimeSelectionModal } from "../BookingTimeSelectionModal";
import type { BookingDay } from "../BookingTimeSelectionModal/slots";
import classes from "./AvailableSpecialistsForBooking.module.css";
import { SpecialistDays } from "./SpecialistDays";

// The "Do" in the question's date, as in "4th", is not in dayjs itself and needs this plugin.
dayjs.extend(advancedFormat);

/**
 * Stands in for errors that aren't a Finding; a Finding brings its own message.
 */
const NO_BOOKED_TIMES = "Get booking times information failure, please try again";
const NOT_BOOKED =
  "Time Booking failure. Specialist has been booked by others or you have another booking at this time.";

export type SlotBookingCallbacks = {
  getSpecialistBookedTimeInParticularDate: (day: { specialistId: Id; date: string }) => Promise<BookedTime[]>;
  saveSpecialistBookedTime: (slot: Slot & { specialistId: Id; type: "CALL" | "VIDEO" }) => Promise<SavedBooking>;
  onSelectedBookingTime: (booked: BookedSlot) => void;
  onSwitchWarningDialog: (warning: Warning) => void;
};

type AvailableSpecialistsForBookingProps = SlotBookingCallbacks &
  FavouriteCallbacks & {
    /**
     * Decides both the type that is saved and the wording of the question.
     */
    isVideoBooking: boolean;
    specialists: BookableSpecialist[];
    dispatch: Dispatch;
  };

/**
 * All that the time dialog needs, kept as one value so that the specialist, the date and the
 * booked times can't belong to different days.
 */
type OpenDay = BookingDay & { specialist: BookableSpecialist };

/** Specialists with their days; a day opens to choose a time from. */
export function AvailableSpecialistsForBooking(props: AvailableSpecialistsForBookingProps): ReactElement {
  const { isVideoBooking, specialists, dispatch, updateFavouriteSpecialist, isFavouriteSpecialist } = props;
  const [profile, setProfile] = useState<BookableSpecialist | null>(null);
  const [openDay, setOpenDay] = useState<OpenDay | null>(null);
  // Claimed by each opening and each closing that goes through, so an answer can tell whether it
  // is still wanted.
  const claimDay = useAnswerPlace();
  // The dialog stays mounted when openDay is replaced, so its selection survives a refetch and has
  // to be cleared through this handle.
  const timeSelection = useRef<BookingTimeSelection>(null);
  // A ref, not state: close reads the current value even from a function made in an earlier
  // render, and nothing on screen depends on it.
  const isSaving = useRef(false);

  /** What follows may have something to tell, too: it waits until this has been read. */
  function tell(text: string, error: unknown, callback?: () => void): void {
    reportFailure(error);
    const message = error instanceof Finding ? error.message : text;
    // With no alert to wait for, the callback runs at once; otherwise it travels with the alert.
    if (isToldByThePage(error)) callback?.();
    else dispatch(UIActions.Actions.ShowAlert({ message, callback }));
  }
  async function open(day: Omit<OpenDay, "bookedTimes">): Promise<void> {
    const { specialist, date } = day;
    // Claimed before the request starts. If days A and B are opened in turn and A answers last,
    // A's answer is dropped.
    const isLatest = claimDay();
    try {
      const bookedTimes = await props.getSpecialistBookedTimeInParticularDate({ specialistId: specialist.id, date });
      if (isLatest()) setOpenDay({ ...day, bookedTimes });
    } catch (error) {
      // A failure for a day no longer wanted isn't told or reported here either.
      if (isLatest()) tell(NO_BOOKED_TIMES, error);
    }
  }
  /** A refusal comes back to the open grid. */
  function close(): void {
    // While a booking is being saved the dialog must stay mounted, since a failure clears its
    // selection and reloads the day.
    if (isSaving.current) return;
    // The result is not needed: claiming alone makes a fetch under way outdated, so its answer
    // can't open the day again.
    claimDay();
    setOpenDay(null);
  }
  function ask(choice: BookingChoice): void {
    // Joined when the question is put, not when it is answered: a confirmation that comes after
    // the case has changed books nothing.
    const isSameCase = claimWizard.join();
    props.onSwitchWarningDialog({
      component: <BookingQuestion {...choice} isVideoBooking={isVideoBooking} />,
      callback: () => isSameCase() && book(choice),
    });
  }
  async function book(choice: BookingChoice): Promise<void> {
    const { specialist, date, from, to } = choice;
    // Joined anew, because the case can also change while the save is under way.
    const isSameCase = claimWizard.join();
    isSaving.current = true;
    try {
      const type = isVideoBooking ? "VIDEO" : "CALL";
      const saved = await props.saveSpecialistBookedTime({ specialistId: specialist.id, date, from, to, type });
      // What the server saved is spread last and wins over the fields of the choice.
      if (isSameCase()) props.onSelectedBookingTime({ ...choice, ...saved });
    } catch (error) {
      // The doctor is on another case, so nothing is told. The finally block still runs and lets
      // the dialog close again.
      if (!isSameCase()) return;
      // NOT_BOOKED says the time is taken, which can't be claimed when the request was lost, so
      // that gets a text of its own.
      const text = isLost(error) ? NOT_COMPLETED : NOT_BOOKED;
      // Runs once the message has been read. The selection goes first, then the same day is
      // fetched again with its times kept and its booked times replaced.
      tell(text, error, () => timeSelection.current?.clearSelectTime(() => openDay && open(openDay)));
    } finally {
      isSaving.current = false;
    }
  }

  return (
    <>
      <ul className={classes.specialists}>
        {specialists.map((specialist) => (
          <SpecialistDays
            key={specialist.id}
            specialist={specialist}
            onOpenProfile={() => setProfile(specialist)}
            onOpenDay={(day, times) => open({ specialist, date: day.format(ISO_DATE), times })}
          />
        ))}
      </ul>
      {profile && (
        <PersonProfile
          show
          person={persist<Person>({ ...profile, fullname: profile.fullName })}
          onHide={() => setProfile(null)}
          updateFavouriteSpecialist={updateFavouriteSpecialist}
          isFavouriteSpecialist={isFavouriteSpecialist}
        />
      )}
      {openDay && (
        <BookingTimeSelectionModal {...openDay} ref={timeSelection} onHide={close} onSelectedBookingTime={ask} />
      )}
    </>
  );
}

type BookingQuestionProps = BookingChoice & { isVideoBooking: boolean };

/**
 * The words of the confirmation. For a plain call the "Video " expression is false, which React
 * leaves out, and an introduction that is missing takes its comma along.
 */
function BookingQuestion({ isVideoBooking, specialist, date, from, to }: BookingQuestionProps): ReactElement {
  const { fullName, introduction } = specialist;
  return (
    <p>
      Are you sure you wish to make a {isVideoBooking && "Video "}Call Booking with {emphasisText(fullName)},{" "}
      {introduction && <>{emphasisText(introduction)}, </>}
      between {emphasisText(formatTimeString(from))} to {emphasisText(formatTimeString(to))} on{" "}
      {emphasisText(dayjs(date, ISO_DATE, true).format("dddd Do MMMM YYYY"))}?
    </p>
  );
}
