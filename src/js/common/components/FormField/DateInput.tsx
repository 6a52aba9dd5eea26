/*
 * Wraps the antd date picker so that it takes and reports its answer as text in the ISO format,
 * while showing the typed format. Picking in the calendar and leaving the field both end in the
 * same report, which passes on only what differs from the present value.
 */
import { DatePicker } from "antd";
import british from "antd/es/date-picker/locale/en_GB";
import type { Dayjs } from "dayjs";
import "dayjs/locale/en-gb";
import type { FocusEvent, ReactElement } from "react";
import { ISO_DATE } from "../../utils/dates";
import classes from "./FormField.module.css";
import { type ControlProps, isSet, textOf } from "./fieldProps";
import { readDate, TYPED_DATE, typedDateToIso } from "./formDates";
import { useNhsClasses } from "./nhsLook";
import { useStartingAnswer } from "./useStartingAnswer";

const CALENDAR_TEXTS = { ...british, lang: { ...british.lang, today: "Go to Today" } };

/** Typed or picked. Left with a text that is no date, it is emptied. */
export function DateInput({ value, defaultValue, required, labelId, onChange }: ControlProps): ReactElement {
  const nhs = useNhsClasses();
  // A set value wins over the default. A start that can't be read as a date is handed on as an
  // empty text, no start at all as undefined.
  const start = isSet(value) ? value : defaultValue;
  useStartingAnswer(isSet(start) ? (readDate(start)?.format(ISO_DATE) ?? "") : undefined, onChange);

  // Picking a day and then leaving the field may yield the same answer twice; comparing it with
  // the value keeps the second from being reported again.
  const report = (answer: string): void => {
    if (answer !== textOf(value)) onChange?.({ target: { value: answer } });
  };
  // A cleared calendar gives null, which is reported as an empty text.
  const reportDay = (day: Dayjs | null): void => report(day?.format(ISO_DATE) ?? "");
  const leave = (event: FocusEvent<HTMLElement>): void => {
    if (event.target instanceof HTMLInputElement) report(typedDateToIso(event.target.value));
  };

  return (
    <DatePicker
      className={classes.date}
      classNames={{ input: nhs("nhsuk-input") }}
      aria-labelledby={labelId}
      format={TYPED_DATE}
      placeholder={TYPED_DATE}
      locale={CALENDAR_TEXTS}
      // While the calendar unfolds, a click lands on another day.
      transitionName=""
      required={required}
      value={readDate(value ?? defaultValue)}
      onCalendarChange={(day) => reportDay(day as Dayjs | null)}
      onBlur={leave}
    />
  );
}
