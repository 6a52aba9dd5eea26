/*
 * Turns a range of minutes into a row of flex cells that serve as the background of a grid or,
 * given a label function, as its axis.
 */
import type { ReactElement } from "react";
import { cellsOf, type ShownRange } from "../../../../common/components/controls/timeBars/geometry";
import type { WorkingHours } from "../../../../common/records/services/ScheduleEntry";
import { classNames } from "../../../../common/utils/screen/styled";
import { isOfficeTime } from "./officeHours";
import classes from "./TimeGrid.module.css";

type CellsProps = { range: ShownRange; step: number; officeHours: WorkingHours[]; label?: (hour: number) => string };

/** The shown range in steps, shaded by office time; full hours begin with a line. */
export function Cells({ range, step, officeHours, label }: CellsProps): ReactElement[] {
  // Each cell grows by its minutes, which keeps the cells in scale with the range. From 540 in
  // steps of 30, the cell at 570 gets neither line nor label, and the one at 600 gets both, with
  // hour 10 passed to label. The first cell has no line, even on a full hour.
  return cellsOf(range, step).map(({ from, to }) => (
    <div
      key={from}
      className={classNames(
        classes.cell,
        isOfficeTime(from, officeHours) && classes.office,
        from % 60 === 0 && from > range.from && classes.hour,
      )}
      style={{ flexGrow: to - from }}
    >
      {from % 60 === 0 && label?.(from / 60)}
    </div>
  ));
}
