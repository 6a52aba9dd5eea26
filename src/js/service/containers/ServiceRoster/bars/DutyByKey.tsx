import type { MouseEvent, ReactElement } from "react";
import { placeOf, type SlotTimes } from "../../../../common/components/controls/timeBars/geometry";
import { leaveFocusToBars } from "../../../../common/components/controls/timeBars/leaveFocusToBars";
import { clockTime } from "../../../../common/utils/times/workingTime";
import { WHOLE_DAY } from "./DutyBar";
import classes from "./DutyByKey.module.css";

type DutyByKeyProps = { times: SlotTimes; onCreate: (times: SlotTimes) => void };

/** Puts a specialist on duty without a pointer. Seen while it has the focus. */
export function DutyByKey({ times, onCreate }: DutyByKeyProps): ReactElement {
  const [start, end] = [placeOf(times.startTime, WHOLE_DAY), placeOf(times.endTime, WHOLE_DAY)];
  const middle = (start + end) / 2;

  /** The rest of a held key, or a second press, would go on with the next free time. */
  function create({ currentTarget }: MouseEvent): void {
    currentTarget.closest<HTMLElement>("[data-bars]")?.focus({ preventScroll: true });
    onCreate(times);
  }

  return (
    <button ref={leaveFocusToBars} type="button" className={classes.offer} onClick={create}>
      <span className={classes.place} style={{ left: `${start}%`, width: `${end - start}%` }} />
      {/* At either end of the day it stays within the row. */}
      <span className={classes.text} style={{ left: `${middle}%`, transform: `translateX(-${middle}%)` }}>
        Put on duty from {clockTime(times.startTime)} to {clockTime(times.endTime)}
      </span>
    </button>
  );
}
