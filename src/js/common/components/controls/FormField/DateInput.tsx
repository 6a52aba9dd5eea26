/*
 * Lets a date be typed or picked as day, month and year, while the form receives it as an ISO
 * date. An empty or unreadable date is answered as an empty string.
 */
import type { Dayjs } from "dayjs";
import type { ReactElement } from "react";
import { ISO_DATE } from "../../../utils/times/dates";
import { DateField } from "../DateField";
import classes from "./FormField.module.css";
import { type ControlProps, isSet } from "./fieldProps";
import { useNhsClasses } from "./nhsLook";
import { readDate } from "./readDate";
import { useStartingAnswer } from "./useStartingAnswer";

/** How the date fields of forms are typed. */
const TYPED_DATE = "DD-MM-YYYY";

/**
 * The fifth of March 2024 becomes "2024-03-05", and no day becomes "".
 */
const answerOf = (day: Dayjs | null): string => day?.format(ISO_DATE) ?? "";

export function DateInput({ value, defaultValue, required, labelId, onChange }: ControlProps): ReactElement {
  const nhs = useNhsClasses();
  const start = isSet(value) ? value : defaultValue;
  // Without a value or default nothing is reported at the start; one that is set but unreadable is
  // reported as "".
  useStartingAnswer(isSet(start) ? answerOf(readDate(start)) : undefined, onChange);
  return (
    <DateField
      className={classes.date}
      classNames={{ input: nhs("nhsuk-input") }}
      aria-labelledby={labelId}
      format={TYPED_DATE}
      placeholder={TYPED_DATE}
      required={required}
      toBeSent
      value={readDate(value ?? defaultValue)}
      onChange={(day) => onChange?.({ target: { value: answerOf(day) } })}
    />
  );
}
