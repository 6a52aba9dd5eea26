/*
 * Shows one specialist's day as a grid of quarter hours and lets one span be chosen. The states of
 * the slots are worked out afresh in each render from the day's times and bookings, then read by
 * index for drawing and for the keyboard. Clicking a slot starts a span of 15 minutes, and the
 * duration list can lengthen it. Booking only hands the choice to the owner, who decides when to
 * close the dialog or clear the selection.
 */
import { Button } from "antd";
import dayjs from "dayjs";
import { type ReactElement, type Ref, useId, useImperativeHandle, useState } from "react";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import type { BookableSpecialist, Slot } from "../../../common/records/calls/SpecialistBooking";
import { mapOf } from "../../../common/utils/store/persistent";
import { ukTime } from "../../../common/utils/times/ukTime";
import { useGridKeys } from "../../utils/useGridKeys";
import classes from "./BookingTimeSelectionModal.module.css";
import { Hours, type ShownSlot } from "./Hours";
import { type BookingDay, offeredDurations, SLOT_MINUTES, type Span, slotState } from "./slots";

export type BookingChoice = Slot & { specialist: BookableSpecialist };

/**
 * Lets the owner drop the selection from outside; the callback follows straight after.
 */
export type BookingTimeSelection = { clearSelectTime: (callback: () => void) => void };

type BookingTimeSelectionModalProps = BookingDay & {
  ref?: Ref<BookingTimeSelection>;
  specialist: BookableSpecialist;
  onHide: () => void;
  onSelectedBookingTime: (choice: BookingChoice) => void;
};

/**
 * The hours must run on without a gap, also from one group to the next, because a slot's index is
 * computed from its minute alone.
 */
const HOURS = { Morning: [7, 8, 9, 10, 11], Afternoon: [12, 13, 14, 15, 16, 17, 18] };
const FIRST_SLOT = 7 * 60;
/**
 * Twelve hours of four slots make 48, from 07:00 to the one that begins at 18:45.
 */
const SLOT_COUNT = 4 * Object.values(HOURS).flat().length;

/** One specialist's day in quarters of an hour, to choose from. */
export function BookingTimeSelectionModal(props: BookingTimeSelectionModalProps): ReactElement {
  const { ref, specialist, date, onHide, onSelectedBookingTime } = props;
  const [selection, setSelection] = useState<Span | null>(null);
  const durationId = useId();
  const now = ukTime();
  // For 09:00 this is (540 - 420) / 15 = 8, the ninth slot.
  const indexOf = (from: number): number => (from - FIRST_SLOT) / SLOT_MINUTES;
  // One reading of the clock serves the whole grid, so its slots and the durations agree within a
  // render.
  const slots = Array.from({ length: SLOT_COUNT }, (_, index) =>
    slotState(props, FIRST_SLOT + index * SLOT_MINUTES, now),
  );
  // Four columns match the four quarters of an hour. The keyboard starts at the first available
  // slot; with none, indexOf gives -1 and the first slot takes its place.
  const { gridProps, tabIndexOf } = useGridKeys(4, Math.max(0, slots.indexOf("available")));

  useImperativeHandle(
    ref,
    () => ({
      clearSelectTime(callback) {
        setSelection(null);
        callback();
      },
    }),
    [],
  );

  function slotAt(from: number): ShownSlot {
    const to = from + SLOT_MINUTES;
    // A slot is selected when the span covers it whole: 540 to 570 selects the slots at 540 and
    // 555.
    const isSelected = selection !== null && selection.from <= from && selection.to >= to;
    return {
      state: slots[indexOf(from)] ?? "closed",
      isSelected,
      tabIndex: tabIndexOf(indexOf(from)),
      // Clicking within the span drops all of it, and clicking elsewhere starts again with a
      // single slot, whatever duration was chosen before.
      onToggle: () => setSelection(isSelected ? null : { from, to }),
    };
  }
  // Without a selection the list is disabled but still needs an option that matches its value of
  // 15.
  const durations = selection ? offeredDurations(props, selection.from, now) : [SLOT_MINUTES];

  return (
    <Dialog
      title={dayjs(date).format("dddd DD MMMM YYYY")}
      size="lg"
      onDismiss={onHide}
      footer={
        <>
          <Button onClick={onHide}>Close</Button>
          <Button
            type="primary"
            disabled={!selection}
            onClick={() => selection && onSelectedBookingTime({ specialist, date, ...selection })}
          >
            Book
          </Button>
        </>
      }
    >
      <div className={classes.specialist}>
        <DoctorAvatar user={mapOf({ ...specialist })} large hideOverlay />
        <div>
          <strong>{specialist.fullName}</strong>
          <div>{specialist.introduction}</div>
        </div>
      </div>
      <h3>Choose Time Slots</h3>
      <div className={classes.day} {...gridProps}>
        {Object.entries(HOURS).map(([name, hours]) => (
          <section key={name} aria-label={name}>
            <h4>{name}</h4>
            {hours.map((hour) => (
              <Hours key={hour} hour={hour} slotAt={slotAt} />
            ))}
          </section>
        ))}
      </div>
      <div className={classes.duration}>
        <label htmlFor={durationId}>Choose Duration</label>
        <PlainSelect
          id={durationId}
          disabled={!selection}
          options={durations.map((minutes) => ({ value: String(minutes), label: `${minutes} mins` }))}
          value={String(selection ? selection.to - selection.from : SLOT_MINUTES)}
          onChange={(minutes) => selection && setSelection({ ...selection, to: selection.from + Number(minutes) })}
        />
      </div>
    </Dialog>
  );
}
