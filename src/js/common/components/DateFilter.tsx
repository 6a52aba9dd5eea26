/*
 * Offers ready-made periods as buttons and two masked fields for a period of one's own. The caller
 * holds the period: each click or keystroke goes out through onUpdateDateFilter with both ends,
 * and comes back as `start` and `end`. Only the text being typed is kept here, in PeriodEnd, until
 * the field loses focus.
 */
import { Button } from "antd";
import dayjs from "dayjs";
import { type ChangeEvent, type ReactElement, useState } from "react";
import { SHOWN_DATE } from "../utils/dates";
import { periods } from "../utils/periods";
import classes from "./DateFilter.module.css";
import { MaskedInput } from "./MaskedInput";

/** "DD/MM/YYYY", perhaps still half typed, with "_" for what is missing. */
type Period = { from: string | null; to: string | null };

/**
 * Null at either end means that it isn't set; leaving a prop out comes to the same.
 */
type DateFilterProps = {
  start?: string | null;
  end?: string | null;
  onUpdateDateFilter: (period: Period) => void;
};

/** Narrows a list to a time, of which every change is reported at once. */
export function DateFilter({ start = null, end = null, onUpdateDateFilter }: DateFilterProps): ReactElement {
  return (
    <div className={classes.filter}>
      <div className={classes.periods}>
        {periods.map((period) => {
          // Both ends have to match exactly, so a button loses its mark as soon as one date is
          // edited to something else.
          const isChosen = period.start === start && period.end === end;
          return (
            <Button
              key={period.label}
              size="small"
              danger={isChosen}
              type={isChosen ? "primary" : "default"}
              aria-pressed={isChosen}
              onClick={() => onUpdateDateFilter({ from: period.start, to: period.end })}
            >
              {period.label}
            </Button>
          );
        })}
      </div>
      <div className={classes.dates}>
        <PeriodEnd label="From" value={start} onChange={(from) => onUpdateDateFilter({ from, to: end })} />
        {" to "}
        <PeriodEnd label="To" value={end} onChange={(to) => onUpdateDateFilter({ from: start, to })} />
      </div>
    </div>
  );
}

type PeriodEndProps = { label: string; value: string | null; onChange: (text: string) => void };

function PeriodEnd({ label, value, onChange }: PeriodEndProps): ReactElement {
  // What comes back from the caller a moment later would move the caret.
  const [typed, setTyped] = useState<string>();
  // An emptied field holds "", which `??` keeps; with `||` the caller's value would reappear under
  // the user's hands. Leaving the field clears `typed`, and the caller's value shows again.
  const text = typed ?? value ?? "";
  // Parsed strictly, so "12/0_/____" is marked as an error. The mark holds nothing back: the same
  // text is still reported.
  const isDate = dayjs(text, SHOWN_DATE, true).isValid();
  const type = ({ target }: ChangeEvent<HTMLInputElement>): void => {
    setTyped(target.value);
    onChange(target.value);
  };
  return (
    <MaskedInput
      mask="99/99/9999"
      type="tel"
      required
      placeholder={SHOWN_DATE}
      aria-label={label}
      aria-invalid={!isDate}
      status={isDate ? undefined : "error"}
      value={text}
      onChange={type}
      onBlur={() => setTyped(undefined)}
    />
  );
}
