/*
 * Table cells for dates, moments and durations. Each reads its value from the row by the column's
 * name, so one component serves many columns.
 */
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { SHOWN_DATE } from "../../utils/times/dates";
import type { CellProps } from "../lists/PagedTable/column";
import { Detail, NoValue } from "./blocks";
import classes from "./dateCells.module.css";
import { dateAndTime, durationText } from "./dateTexts";
import { type AnyRow, fieldOf } from "./rows";

export function DateCell({ rowData, metadata }: CellProps<AnyRow>): ReactElement {
  // The text is shown unchanged, but only if it strictly matches the display format; a missing
  // value or a date written in another way gives "<N/A>".
  const text = fieldOf<string>(rowData.raw, metadata.columnName);
  return <>{dayjs(text ?? "", SHOWN_DATE, true).isValid() ? text : "<N/A>"}</>;
}

export function DateTimeCell({ rowData, metadata }: CellProps<AnyRow>): ReactElement {
  return <DateOverTime value={fieldOf(rowData.raw, metadata.columnName)} />;
}

/** Its tooltip says what happened then. */
export function TitleDateTimeCell({
  rowData: { raw },
  metadata,
}: CellProps<AnyRow, { titleColumnName: string }>): ReactElement {
  return (
    <DateOverTime value={fieldOf(raw, metadata.columnName)} title={fieldOf<string>(raw, metadata.titleColumnName)} />
  );
}

function DateOverTime({ value, title }: { value: unknown; title?: string }): ReactElement {
  // A value that yields no date and time becomes the dash, and the tooltip is dropped with it.
  const parts = dateAndTime(value);
  if (!parts) return <NoValue />;
  const [date, time] = parts;
  return (
    <div className={classes.moment} title={title}>
      <span>{date}</span>
      <Detail>{time}</Detail>
    </div>
  );
}

/**
 * Leaves the wording, also for a missing value, to `durationText`.
 */
export function DurationCell({ rowData, metadata }: CellProps<AnyRow>): ReactElement {
  return <>{durationText(fieldOf(rowData.raw, metadata.columnName))}</>;
}
