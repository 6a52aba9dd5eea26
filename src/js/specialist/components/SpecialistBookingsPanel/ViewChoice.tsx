/*
 * Offers a list of dates and three buttons for the mode, both of which report a complete new
 * BookingView through onChange. No state is kept here: the view comes from the parent and returns
 * changed. The list's entries depend on the mode, with months for the month's view and days for
 * the others.
 */
import { Button, Space } from "antd";
import dayjs from "dayjs";
import type { ReactElement, RefObject } from "react";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import { ISO_DATE } from "../../../common/utils/times/dates";
import { daysOf } from "../../../doctor/components/calls/DoctorBookingPanel/slotTimes";
import { type BookingMode, type BookingView, monthOf, PAST, switchMode } from "./bookingViews";
import classes from "./SpecialistBookingsPanel.module.css";

const MODES: [BookingMode, label: string][] = [
  ["agenda", "Agenda"],
  ["day", "Day"],
  ["month", "Month"],
];

type ViewChoiceProps = {
  /**
   * Owned by the panel, which moves the focus to this list when a day is picked in the month.
   */
  dateField: RefObject<HTMLSelectElement | null>;
  items: BookingEntry[];
  view: BookingView;
  today: string;
  onChange: (view: BookingView) => void;
};

/** Which bookings are shown, and how. */
export function ViewChoice({ dateField, items, view, today, onChange }: ViewChoiceProps): ReactElement {
  const { mode, date } = view;
  return (
    <div className={classes.bar}>
      <select
        ref={dateField}
        className={classes.date}
        aria-label="Date of the bookings"
        value={date}
        onChange={(event) => onChange({ mode, date: event.target.value })}
      >
        {dateOptions(items, view, today).map(([value, label], index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two lines look alike, and today may be listed twice
          <option key={index} value={value} disabled={label === LINE}>
            {label}
          </option>
        ))}
      </select>
      <Space.Compact className={classes.modes} role="group" aria-label="View">
        {MODES.map(([each, label]) => (
          <Button
            key={each}
            type={each === mode ? "primary" : "default"}
            aria-pressed={each === mode}
            onClick={() => onChange(switchMode(view, each, items))}
          >
            {label}
          </Button>
        ))}
      </Space.Compact>
    </div>
  );
}

type DateOption = [value: string, label: string];

/**
 * Serves as the text of a dividing line and as the mark by which its option is disabled.
 */
const LINE = "---------------";

/**
 * Builds the list for the current mode. Whatever date is chosen has to be among the values, or the
 * select could not show it.
 */
function dateOptions(items: BookingEntry[], { mode, date }: BookingView, today: string): DateOption[] {
  const days = daysOf(items);
  if (mode === "month") {
    // The set drops repeated months and adds the chosen one even if nothing is booked in it: days
    // in July with "2024-08" chosen list July and August.
    const months = new Set([...days.map(monthOf), date]);
    return [...months].map((month) => [month, dayjs(`${month}-01`, ISO_DATE, true).format("MMMM YYYY")]);
  }
  // The chosen day stays on offer when its last booking has gone.
  const isDay = date !== "" && date !== PAST && date !== today;
  const offered = new Set(isDay ? [...days, date] : days);
  // Turns "2024-07-01" into "01-07-2024" for the label, while the value keeps the ISO form that
  // bookings are compared by.
  const listed = [...offered].map((day): DateOption => [day, day.split("-").reverse().join("-")]);
  const choices: DateOption[] = [[today, "- Today -"], ["line", LINE], ...listed];
  // A day's view needs a real date, so all bookings and past bookings are offered to the agenda
  // alone.
  return mode === "day" ? choices : [["", "- All bookings -"], ...choices, ["line", LINE], [PAST, "- Past Bookings -"]];
}
