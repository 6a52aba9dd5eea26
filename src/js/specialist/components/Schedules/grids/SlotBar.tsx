/*
 * Draws one slot as a bar with a button in it and, where allowed, a grip at either end. useBarDrag
 * follows the pointer and supplies passing times during a drag; the place and the text are worked
 * out from those, or else from the slot's own. A drop reports the new times and a plain click
 * selects, both through callbacks, as the bar stores nothing itself. The data-grip attributes mark
 * what may be taken hold of, and their absence keeps a bar in place.
 */
import type { CSSProperties, MouseEvent, ReactElement } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import {
  type Now,
  placeOf,
  type ShownRange,
  type SlotTimes,
  stateOf,
} from "../../../../common/components/controls/timeBars/geometry";
import { leaveFocusToBars } from "../../../../common/components/controls/timeBars/leaveFocusToBars";
import { useBarDrag } from "../../../../common/components/controls/timeBars/useBarDrag";
import { classNames, styled } from "../../../../common/utils/screen/styled";
import { timeText } from "../../../../common/utils/times/workingTime";
import type { GridEntry, GridProps } from "./GridProps";
import classes from "./SlotBar.module.css";

type SlotBarProps = Pick<GridProps, "readOnly" | "onSelect" | "onUpdateSchedule"> & {
  slot: GridEntry;
  range: ShownRange;
  now: Now;
  vertical: boolean;
  /** Where bars overlap, the higher one is seen. */
  layer: number;
  /** One of a list, without a scale that it could be moved along. */
  listed: boolean;
};

const Bar = styled("div", classes.bar, { vertical: classes.vertical, listed: classes.listed });

/** A time on call: pressed to select it, dragged to move it, pulled at an end to stretch it. */
export function SlotBar({
  slot,
  range,
  now,
  vertical,
  layer,
  listed,
  readOnly,
  onSelect,
  onUpdateSchedule,
}: SlotBarProps): ReactElement | null {
  const ownTimes = { startTime: slot.dailyMinutesFrom, endTime: slot.dailyMinutesTo };
  // The times are null unless a drag supplies some, hence the fallback to the slot's own further
  // down. In a column, a bar that is not selected leaves touches to scrolling.
  const { times, wasDragged, handlers } = useBarDrag({
    slot: ownTimes,
    range,
    vertical,
    scrollsByTouch: vertical && !slot.selected,
    onDrop: (dropped) => onUpdateSchedule({ id: slot.id, ...dropped }),
  });
  // Of a series too, whichever of its days it is drawn on.
  const { started, startMovable, endMovable, active } = stateOf(slot.startDate, ownTimes, now);
  // A slot that has begun can no longer be selected, yet its end may still be movable.
  const isSelectable = active && !started;
  const isFixed = readOnly || listed;
  const { startTime, endTime } = times ?? ownTimes;
  // Percentages of the shown range: from 420 to 1140, a slot from 540 to 660 starts at 16.7% and
  // is 16.7% long.
  const start = placeOf(startTime, range);
  const size = placeOf(endTime, range) - start;
  // Nothing of the slot lies in the shown range. This return has to stay below the hook, which
  // must run on every render.
  if (size <= 0) return null;

  const place: CSSProperties = vertical
    ? { top: `${start}%`, height: `${size}%` }
    : { left: `${start}%`, width: `${size}%` };
  const text = textOf(slot, times);

  // The click must not travel on, because a click on the screen behind clears the selection. A
  // drag ends in a click too, which must not select. Clicks made by key have a detail of 0, so
  // they select whatever the last drag was.
  function choose(event: MouseEvent): void {
    event.stopPropagation();
    const isEndOfDrag = event.detail > 0 && wasDragged();
    if (isSelectable && !isEndOfDrag) onSelect(slot);
  }

  return (
    <Bar
      vertical={vertical}
      listed={listed}
      style={listed ? undefined : { ...place, zIndex: layer }}
      onClick={choose}
      {...handlers}
    >
      <button
        ref={leaveFocusToBars}
        type="button"
        className={classNames(
          classes.slot,
          active && classes.active,
          slot.selected && active && classes.selected,
          !vertical && !slot.scheduledId && classes.single,
        )}
        title={text}
        aria-pressed={slot.selected}
        disabled={!isSelectable}
        data-grip={isFixed || started ? undefined : "whole"}
      >
        {slot.firstOnCall && (
          <>
            <MaterialIcon name="star" />
            <span className="visually-hidden">First on call: </span>
          </>
        )}
        {text}
      </button>
      {startMovable && !isFixed && <div className={classes.start} data-grip="start" />}
      {endMovable && !isFixed && <div className={classes.end} data-grip="end" />}
    </Bar>
  );
}

/**
 * During a drag the text follows the pointer, while the dates stay the slot's own. A slot over
 * several days reads like "09:00 to 11:00 daily from 2024-07-01 to 2024-07-05".
 */
function textOf({ timeFrom, timeTo, startDate, endDate }: GridEntry, times: SlotTimes | null): string {
  const span = times ? `${timeText(times.startTime)} to ${timeText(times.endTime)}` : `${timeFrom} to ${timeTo}`;
  return startDate === endDate ? span : `${span} daily from ${startDate} to ${endDate}`;
}
