/*
 * Writes the hours over the rows of a week, placed by the same percentages as the bars below, so
 * it must be given the same range as the rows.
 */
import type { ReactElement } from "react";
import { cellsOf, placeOf } from "../../../../common/components/controls/timeBars/geometry";
import { classNames } from "../../../../common/utils/screen/styled";
import type { GridProps } from "./GridProps";
import { legendHour } from "./hourTexts";
import { defaultHours, isOfficeTime } from "./officeHours";
import classes from "./week.module.css";

/** So many hours have no room for a label each, but on a wide screen. */
const MANY_HOURS = 16;

/** The hours above the days of a week. */
export function HourLegend({ from, to, workingHours }: Pick<GridProps, "from" | "to" | "workingHours">): ReactElement {
  const range = { from, to };
  const officeHours = defaultHours(workingHours);
  // Cells yield their starts, so the end of the range is added by hand; whatever is not a full
  // hour is dropped. From 420 to 1140 this leaves 13 labels, 7am to 7pm; a whole day has 25 and
  // counts as crowded. The label at the end gets its place from the stylesheet instead of a
  // percentage.
  const hours = [...cellsOf(range, 60).map((cell) => cell.from), to].filter((minutes) => minutes % 60 === 0);
  return (
    <div className={classes.row}>
      <div className={classNames(classes.hours, hours.length > MANY_HOURS && classes.crowded)}>
        {hours.map((minutes) => (
          <span
            key={minutes}
            className={classNames(
              classes.hour,
              isOfficeTime(minutes, officeHours) && classes.office,
              minutes === to && classes.last,
            )}
            style={minutes === to ? undefined : { left: `${placeOf(minutes, range)}%` }}
          >
            {legendHour(minutes / 60)}
          </span>
        ))}
      </div>
    </div>
  );
}
