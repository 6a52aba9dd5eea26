/*
 * Wraps the shared date field so that the form can hold a day as text, or null for none. Text is
 * parsed on the way in and formatted on the way out, both by SHOWN_DATE.
 */
import dayjs from "dayjs";
import type { ComponentProps, ReactElement } from "react";
import { DateField } from "../../../common/components/controls/DateField";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import classes from "./ReportConfig.module.css";

type ReportDayProps = Pick<ComponentProps<typeof DateField>, "aria-label" | "disabledDate" | "id" | "status"> & {
  /** As DD/MM/YYYY. */
  value: string | null | undefined;
  /**
   * Null when the field is cleared.
   */
  onChange: (day: string | null) => void;
};

export function ReportDay({ value, onChange, ...attributes }: ReportDayProps): ReactElement {
  // Parsing is strict, so text in another format gives an invalid date instead of a guessed one.
  return (
    <DateField
      {...attributes}
      className={classes.choice}
      format={SHOWN_DATE}
      placeholder={SHOWN_DATE}
      showNow={false}
      toBeSent
      value={value ? dayjs(value, SHOWN_DATE, true) : null}
      onChange={(day) => onChange(day?.format(SHOWN_DATE) ?? null)}
    />
  );
}
