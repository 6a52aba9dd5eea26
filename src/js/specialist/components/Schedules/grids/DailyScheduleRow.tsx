/*
 * Draws a day as a horizontal row: a link to that day's own view, then the grid with half-hour
 * cells beneath its bars. The same range goes to the grid and to the cells, which keeps bars and
 * shading on one scale.
 */
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { ISO_DATE } from "../../../../common/utils/times/dates";
import { Cells } from "./Cells";
import type { GridProps } from "./GridProps";
import { defaultHours } from "./officeHours";
import { TimeGrid } from "./TimeGrid";
import classes from "./week.module.css";

const HALF_HOUR = 30;

/** One day of a week. */
export function DailyScheduleRow({ workingHours, ...grid }: GridProps): ReactElement {
  const day = dayjs(grid.day, ISO_DATE, true);
  // An empty list counts as no list, so the default working day is shaded in both cases. Without
  // default hours either, nothing is shaded.
  const officeHours = workingHours.workingHours?.length ? workingHours.workingHours : defaultHours(workingHours);
  return (
    <div className={classes.row}>
      <div className={classes.label}>
        <a className={classes.weekday} href={`#/schedules/day/${grid.day}`}>
          <span className={classes.wide}>{day.format("dddd")}</span>
          <span className={classes.narrow}>
            {day.format("ddd")}
            <br />
            {day.format("D")}
          </span>
        </a>
        <span className={classes.date}>{day.format("D MMM YYYY")}</span>
      </div>
      <TimeGrid {...grid} vertical={false}>
        <Cells range={grid} step={HALF_HOUR} officeHours={officeHours} />
      </TimeGrid>
    </div>
  );
}
