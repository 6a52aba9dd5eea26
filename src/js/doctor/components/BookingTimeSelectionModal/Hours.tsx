/*
 * Draws an hour as four slot buttons and knows nothing of bookings itself. The owner supplies a
 * function that gives the state, selection and toggle for a starting minute, and each button turns
 * these into its look, tooltip and accessible text.
 */
import type { ReactElement } from "react";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { classNames } from "../../../common/utils/screen/styled";
import classes from "./BookingTimeSelectionModal.module.css";
import { SLOT_MINUTES, type SlotState } from "./slots";

export type ShownSlot = {
  state: SlotState;
  isSelected: boolean;
  /**
   * The slot with 0 is the one Tab reaches; it also carries the mark for the dialog's first focus.
   */
  tabIndex: 0 | -1;
  onToggle: () => void;
};

const QUARTERS = [0, 1, 2, 3];

const EXPLANATIONS: Record<SlotState, string> = {
  available: "Available",
  mine: "My bookings",
  booked: "Booked",
  closed: "",
};

/** One hour of the day: four slots. */
export function Hours({ hour, slotAt }: { hour: number; slotAt: (from: number) => ShownSlot }): ReactElement {
  return (
    <div className={classes.hour}>
      {QUARTERS.map((quarter) => {
        // Hour 9 and quarter 3 give 9 * 60 + 45 = 585, which is shown as 09:45.
        const from = hour * 60 + quarter * SLOT_MINUTES;
        return <Minutes key={from} from={from} {...slotAt(from)} />;
      })}
    </div>
  );
}

function Minutes({ from, state, isSelected, tabIndex, onToggle }: ShownSlot & { from: number }): ReactElement {
  const explanation = isSelected ? "Cancel selected booking" : EXPLANATIONS[state];
  // A slot that can't be booked is marked with aria-disabled, not disabled, so it can still take
  // focus and show its tooltip; it just has no click handler.
  const isAvailable = state === "available";
  return (
    <CustomTooltip title={explanation}>
      <button
        type="button"
        className={classNames(classes.slot, classes[state], isSelected && classes.selected)}
        aria-disabled={!isAvailable}
        aria-pressed={isSelected}
        tabIndex={tabIndex}
        {...(tabIndex === 0 && FOCUS_FIRST)}
        onClick={isAvailable ? onToggle : undefined}
      >
        <span className={classes.dot} />
        {twoDigits(Math.floor(from / 60))}:{twoDigits(from % 60)}
        {!isSelected && <span className="visually-hidden"> {explanation}</span>}
      </button>
    </CustomTooltip>
  );
}

const twoDigits = (number: number): string => String(number).padStart(2, "0");
