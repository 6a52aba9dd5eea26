import type { ChangeEvent, ReactElement } from "react";
import {
  QUARTER,
  type ShownRange,
  type SlotTimes,
  timesAfter,
} from "../../../../common/components/controls/timeBars/geometry";
import { leaveFocusToBars } from "../../../../common/components/controls/timeBars/leaveFocusToBars";
import { useSteadyProps } from "../../../../common/utils/screen/useSteadyProps";
import { formatTimeString } from "../../../../common/utils/times/formatTimeString";
import { autosaveAfter, saveAtOnce } from "../../../../common/utils/typing/autosave";
import classes from "./DutyEnd.module.css";

const autosave = autosaveAfter(1000);

type DutyEndProps = {
  end: "start" | "end";
  /** Of the bar, as it is shown. */
  times: SlotTimes;
  limits: ShownRange;
  onMove: (time: Partial<SlotTimes>) => void;
  /** The keys rest, or somebody goes on to something else. */
  onRest: () => void;
};

/** Pulled by a pointer, or moved by the arrow keys. */
export function DutyEnd({ end, times, limits, onMove, onRest }: DutyEndProps): ReactElement {
  const steady = useSteadyProps({ onRest });
  const time = end === "start" ? times.startTime : times.endTime;

  /** A key moves by a minute, as far as the browser knows. */
  function move({ target }: ChangeEvent<HTMLInputElement>): void {
    const by = target.valueAsNumber - time;
    const moved = timesAfter(times, end, Math.sign(by) * Math.max(QUARTER, Math.abs(by)), limits);
    if (!moved) return;
    onMove(end === "start" ? { startTime: moved.startTime } : { endTime: moved.endTime });
    autosave.saveSoon(steady.onRest);
  }

  return (
    <div className={classes[end]} data-grip={end}>
      <input
        ref={leaveFocusToBars}
        type="range"
        className="visually-hidden"
        aria-label={end === "start" ? "From" : "To"}
        aria-valuetext={formatTimeString(time)}
        min={0}
        max={24 * 60}
        value={time}
        onChange={move}
        onBlur={saveAtOnce}
      />
    </div>
  );
}
