/*
 * Collects single dates in a list that the parent owns: adding and deleting both pass a new array
 * to `onChange`. The date being entered is local state and is reported as an unadded item until it
 * is added or reset. The stored dates are folded away at first, and are grouped by month when
 * shown.
 */
import dayjs, { type Dayjs } from "dayjs";
import advancedFormat from "dayjs/plugin/advancedFormat";
import { type ReactElement, useState } from "react";
import { DateField } from "../../../common/components/controls/DateField";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { NonWorkingDayEntry } from "../../../common/records/services/WorkingTime";
import { ISO_DATE, SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { AddButton } from "../config/settings/AddButton";
import { ItemAction } from "../config/settings/ItemAction";
import { useUnaddedItem } from "../config/settings/unaddedItem";
import classes from "./RosterSettingsModal.module.css";

// The "Do" format used below, which gives days such as 1st or 22nd, comes from this plugin.
dayjs.extend(advancedFormat);

type NonWorkingDaysProps = { days: NonWorkingDayEntry[]; onChange: (days: NonWorkingDayEntry[]) => void };

/** Dates on which nobody can call, whatever the weekday. */
export function NonWorkingDays({ days, onChange }: NonWorkingDaysProps): ReactElement {
  const [chosen, setChosen] = useState<Dayjs | null>(null);
  const [isUnfolded, setIsUnfolded] = useState(false);
  // Text in the field that has not become a date. It is kept apart from `chosen` so that
  // half-typed input also counts as something not yet added.
  const [unfinished, setUnfinished] = useState("");
  const isTyped = chosen !== null || unfinished !== "";
  useUnaddedItem(reset, isTyped && "The new non-working day has not been added.");

  // Both parts have to go, since either one alone keeps the item marked as unadded.
  function reset(): void {
    setChosen(null);
    setUnfinished("");
  }

  function add(): void {
    const date = chosen?.format(ISO_DATE);
    // A date already in the list is not added twice, yet the field is emptied all the same. This
    // also keeps deletion exact, as it removes entries by their date.
    if (date && !days.some((day) => day.date === date)) onChange([...days, { date }]);
    setChosen(null);
  }

  // Only days before today are disabled in the field, so today itself can still be added. The
  // negative tab index lets code put the focus on this block without making it a stop for the Tab
  // key.
  return (
    <div tabIndex={-1} data-items>
      <div className={classes.newItem}>
        <LabelledField label="Non-working days">
          {(id) => (
            <DateField
              id={id}
              format={SHOWN_DATE}
              value={chosen}
              disabledDate={(day) => day.isBefore(ukTime(), "day")}
              onChange={setChosen}
              onUnfinished={setUnfinished}
              onEnter={add}
            />
          )}
        </LabelledField>
        <AddButton aria-label="Add non-working day" disabled={!chosen} onClick={add} />
      </div>
      {days.length > 0 && (
        <TextLink
          size="small"
          className={classes.unfold}
          aria-expanded={isUnfolded}
          onClick={() => setIsUnfolded(!isUnfolded)}
        >
          {`${isUnfolded ? "Hide" : "Show"} non-working days (${days.length})`}
        </TextLink>
      )}
      {isUnfolded && (
        <dl className={classes.months}>
          {byMonth(days).map(([month, dates]) => (
            <div key={month}>
              <dt>{month}:</dt>
              {dates.map((date) => (
                <dd key={date.format(ISO_DATE)}>
                  {date.format("Do")}
                  <ItemAction
                    title={`Delete ${date.format("Do MMM YYYY")}`}
                    icon="fa-trash-o"
                    onClick={() => onChange(days.filter((day) => day.date !== date.format(ISO_DATE)))}
                  />
                </dd>
              ))}
            </div>
          ))}
        </dl>
      )}
    </div>
  );
}

/** The newest month first, and its dates in order. */
function byMonth(days: NonWorkingDayEntry[]): [month: string, dates: Dayjs[]][] {
  const months = new Map<string, Dayjs[]>();
  // ISO dates sort correctly as plain text. `map` has already made a new array, so sorting it
  // leaves the parent's list in its order.
  for (const iso of days.map(({ date }) => date).sort()) {
    const date = dayjs(iso, ISO_DATE, true);
    // The year is part of the key, so that March of two years makes two groups.
    const month = date.format("MMM YYYY");
    months.set(month, [...(months.get(month) ?? []), date]);
  }
  // A map keeps the order of insertion, here the oldest month first, and only the months are
  // reversed. From 2025-03-09, 2025-01-20 and 2025-03-02 comes Mar 2025 with the 2nd and 9th, then
  // Jan 2025 with the 20th.
  return [...months].reverse();
}
