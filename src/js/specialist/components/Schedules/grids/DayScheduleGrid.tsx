/*
 * Sets an axis of hours beside a vertical grid with cells of a quarter of an hour. Both are cut
 * from the same range, so that an hour on the axis lies level with its line in the grid.
 */
import type { ReactElement } from "react";
import { QUARTER } from "../../../../common/components/controls/timeBars/geometry";
import { Cells } from "./Cells";
import classes from "./DayScheduleGrid.module.css";
import type { GridProps } from "./GridProps";
import { axisHour } from "./hourTexts";
import { defaultHours } from "./officeHours";
import { TimeGrid } from "./TimeGrid";

/** One day as a column. */
export function DayScheduleGrid({ workingHours, ...grid }: GridProps): ReactElement {
  // Shades by the default working day even where workingHours holds ranges of its own; the week's
  // rows do use those.
  const officeHours = defaultHours(workingHours);
  return (
    <div className={classes.day}>
      <div className={classes.axis}>
        <Cells range={grid} step={60} officeHours={officeHours} label={axisHour} />
      </div>
      <TimeGrid {...grid} vertical>
        <Cells range={grid} step={QUARTER} officeHours={officeHours} />
      </TimeGrid>
    </div>
  );
}
