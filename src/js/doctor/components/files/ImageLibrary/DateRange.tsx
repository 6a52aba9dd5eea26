/*
 * Two masked day fields that report each keystroke to the parent, which keeps the values. They
 * stay text as typed, and a day that cannot be read is marked but still passed on.
 */
import type { ReactElement } from "react";
import { MaskedInput } from "../../../../common/components/controls/MaskedInput";
import { toIsoDate } from "../../../../common/utils/times/dates";
import classes from "./DateRange.module.css";

export type UploadDays = { start: string; end: string };

/**
 * A change names just the day that was edited, so the parent has to merge it and keep the other.
 */
type DateRangeProps = UploadDays & { onChange: (change: Partial<UploadDays>) => void };

/** The first and the last day of a search, as typed. */
export function DateRange({ start, end, onChange }: DateRangeProps): ReactElement {
  return (
    <span className={classes.range}>
      <DayField label="Uploaded from" value={start} onChange={(day) => onChange({ start: day })} />
      {" to "}
      <DayField label="Uploaded until" value={end} onChange={(day) => onChange({ end: day })} />
    </span>
  );
}

type DayFieldProps = { label: string; value: string; onChange: (day: string) => void };

function DayField({ label, value, onChange }: DayFieldProps): ReactElement {
  // An empty field is not an error, so a search may leave either end open. Anything else must
  // convert to an ISO date.
  const isWrong = value !== "" && !toIsoDate(value);
  return (
    <MaskedInput
      mask="99/99/9999"
      className={classes.day}
      aria-label={label}
      aria-invalid={isWrong}
      status={isWrong ? "error" : undefined}
      placeholder="DD/MM/YYYY"
      inputMode="numeric"
      value={value}
      onChange={(event) => onChange(event.target.value)}
    />
  );
}
