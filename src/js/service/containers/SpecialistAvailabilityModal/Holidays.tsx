/*
 * Edits the list of a specialist's holidays: a header with two date fields adds one, and each line
 * below can be deleted. The list itself belongs to the parent, which receives a complete new one
 * through onChange. Only the range being entered is local state, and it is announced through
 * useUnaddedItem for as long as it has not been added.
 */
import dayjs, { type Dayjs } from "dayjs";
import { type ReactElement, useState } from "react";
import { DateField } from "../../../common/components/controls/DateField";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import type { Holiday } from "../../../common/records/services/RosterEntry";
import { ISO_DATE, SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { AddButton } from "../config/settings/AddButton";
import { ItemAction } from "../config/settings/ItemAction";
import { SettingsList } from "../config/settings/SettingsList";
import { useUnaddedItem } from "../config/settings/unaddedItem";
import classes from "./SpecialistAvailabilityModal.module.css";

type HolidaysProps = {
  holidays: Holiday[];
  /** As they are without the edits. */
  stored: Holiday[];
  onChange: (holidays: Holiday[]) => void;
};

/**
 * Either end may be picked first, so each can be null without the other.
 */
type Range = { first: Dayjs | null; last: Dayjs | null };

const NONE: Range = { first: null, last: null };

/** When a specialist is away. */
export function Holidays({ holidays, stored, onChange }: HolidaysProps): ReactElement {
  const [{ first, last }, setRange] = useState(NONE);
  const [unfinished, setUnfinished] = useState("");
  // One chosen date is enough, whichever it is, and so is a text that a field has reported as
  // unfinished.
  const isTyped = (first ?? last) !== null || unfinished !== "";
  // The second argument is the warning while something is typed and false otherwise. The function
  // reset can be passed before its place in the code because function declarations are hoisted.
  useUnaddedItem(reset, isTyped && "The new holiday has not been added.");

  function reset(): void {
    setRange(NONE);
    setUnfinished("");
  }

  function add(): void {
    // The button is disabled without both dates, but the Enter key in a field calls this directly,
    // so the check is needed here as well.
    if (!first || !last) return;
    // A new array is made instead of pushing to the old one, which is the parent's. The dates are
    // stored as text, the form that isIn compares.
    onChange([...holidays, { startDate: first.format(ISO_DATE), endDate: last.format(ISO_DATE) }]);
    setRange(NONE);
  }

  // This is asked of two lists. A day in the edited list is taken, and a past day is open only if
  // the stored list has it. If a holiday that began yesterday is deleted, yesterday is free in the
  // first and still present in the second, so it can be picked again.
  const isIn = (list: Holiday[], day: Dayjs): boolean => {
    const date = day.format(ISO_DATE);
    // ISO dates sort as text in calendar order, so no parsing is needed. Both ends belong to the
    // holiday: one from the 3rd to the 5th contains the 5th but not the 6th.
    return list.some(({ startDate, endDate }) => startDate <= date && date <= endDate);
  };
  /** Whoever changes when a holiday ends that has begun deletes it, and adds it anew: its days may be over. */
  const isRefused = (day: Dayjs): boolean =>
    isIn(holidays, day) || (day.isBefore(ukTime(), "day") && !isIn(stored, day));

  // The two fields limit each other but may be equal, which makes a holiday of one day. For the
  // lines, a copy is sorted because sort would reorder the parent's array, and the Set then merges
  // equal texts in that order. Deleting a line removes every entry with its text.
  return (
    <SettingsList
      label="Holidays"
      emptyText="No upcoming holidays"
      header={
        <div className={classes.range}>
          <LabelledField label="First day">
            {(id) => (
              <DateField
                id={id}
                format={SHOWN_DATE}
                value={first}
                disabledDate={(day) => isRefused(day) || Boolean(last?.isBefore(day, "day"))}
                onChange={(day) => setRange({ first: day, last })}
                onUnfinished={setUnfinished}
                onEnter={add}
              />
            )}
          </LabelledField>
          <LabelledField label="Last day">
            {(id) => (
              <DateField
                id={id}
                format={SHOWN_DATE}
                value={last}
                disabledDate={(day) => isRefused(day) || Boolean(first?.isAfter(day, "day"))}
                onChange={(day) => setRange({ first, last: day })}
                onUnfinished={setUnfinished}
                onEnter={add}
              />
            )}
          </LabelledField>
          <AddButton aria-label="Add holiday" disabled={!first || !last} onClick={add} />
        </div>
      }
    >
      {[...new Set([...holidays].sort(byFirstDay).map(daysOf))].map((days) => (
        <li key={days} className={classes.holiday}>
          {days}
          <ItemAction
            title={`Delete ${days}`}
            icon="fa-trash-o"
            onClick={() => onChange(holidays.filter((one) => daysOf(one) !== days))}
          />
        </li>
      ))}
    </SettingsList>
  );
}

/**
 * Comparing the text is enough for ISO dates. Holidays that begin on the same day keep the order
 * they were entered in.
 */
const byFirstDay = (one: Holiday, other: Holiday): number => one.startDate.localeCompare(other.startDate);

/** What was entered twice is one holiday to whoever deletes it. */
const daysOf = ({ startDate, endDate }: Holiday): string =>
  [startDate, endDate].map((day) => dayjs(day, ISO_DATE, true).format("DD MMM YYYY")).join(" - ");
