/*
 * Draws one time on duty, or a pause, as a bar across the day, and lets it be changed or deleted.
 * A pause cuts a time into pieces, so the bar shows a `piece` but saves and deletes the `whole` it
 * belongs to. Dragging and keys each hold provisional times that replace the piece's own on the
 * screen; `save` dispatches them once the bar is dropped or the keys come to rest.
 */
import { type ReactElement, useState } from "react";
import { confirmed } from "../../../../common/actions/confirmed";
import {
  type Now,
  placeOf,
  type ShownRange,
  type SlotTimes,
  stateOf,
} from "../../../../common/components/controls/timeBars/geometry";
import { leaveFocusToBars } from "../../../../common/components/controls/timeBars/leaveFocusToBars";
import { useBarDrag } from "../../../../common/components/controls/timeBars/useBarDrag";
import type { Id } from "../../../../common/records/people/UserRecord";
import { classNames } from "../../../../common/utils/screen/styled";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { formatTimeString } from "../../../../common/utils/times/formatTimeString";
import { ServiceActions } from "../../../actions/ServiceActions";
import classes from "./DutyBar.module.css";
import { DutyEnd } from "./DutyEnd";
import type { BarPiece } from "./splitLongPauseTime";

const { DeleteSchedule, UpdateSchedule } = ServiceActions.Actions;

/**
 * In minutes from midnight, 0 to 1440.
 */
export const WHOLE_DAY: ShownRange = { from: 0, to: 24 * 60 };

/** Pauses lie over the times that they interrupt. */
const ABOVE = 10;

type DutyBarProps = {
  piece: BarPiece;
  /** Where bars overlap, the higher one is seen. */
  layer: number;
  /** "YYYY-MM-DD" */
  day: string;
  now: Now;
  specialistId: Id;
  firstOnCall: boolean;
  isFixed: boolean;
  dispatch: Dispatch;
};

/** A time on duty, or a pause: moved at an end to change it, and removed by its button. */
export function DutyBar(props: DutyBarProps): ReactElement {
  const { piece, layer, day, now, specialistId, firstOnCall, isFixed, dispatch } = props;
  const { whole, startsAtPause, endsAtPause, pause } = piece;
  const ownTimes = { startTime: piece.fromMins, endTime: piece.toMins };
  // Whether an end can move is judged by the piece, but whether the bar is active by the whole.
  const { startMovable, endMovable } = stateOf(day, ownTimes, now);
  // It goes on after a pause, also where that leaves nothing more to be seen of it.
  const { active } = stateOf(day, { startTime: whole.fromMins, endTime: whole.toMins }, now);
  const isEditable = !isFixed && !whole.pause && active;
  // Today nothing can be moved to before the present minute: at 12:00 the limits are 720 to 1440.
  // The bar is still placed against the whole day, so the limits don't shift it.
  const limits = day === now.today ? { ...WHOLE_DAY, from: now.minutes } : WHOLE_DAY;
  const { times: pulled, handlers } = useBarDrag({ slot: ownTimes, range: WHOLE_DAY, limits, onDrop: save });
  /** What the keys have changed. */
  const [keyed, setKeyed] = useState<Partial<SlotTimes> | null>(null);
  // A drag goes before the keys. This is null while neither is under way, which also hides the
  // label with the times.
  const times = pulled ?? (keyed && { ...ownTimes, ...keyed });
  const shownTimes = times ?? ownTimes;
  const { startTime, endTime } = shownTimes;
  const [start, end] = [placeOf(startTime, WHOLE_DAY), placeOf(endTime, WHOLE_DAY)];
  // The label starts at this percentage of the row and is pulled back by the same percentage of
  // its own width: at 50 it is centred, and at 100 it ends at the right edge.
  const middle = (start + end) / 2;

  /** What a pause has cut off goes on being part of it. */
  function save(dropped: SlotTimes): void {
    // Take 9:00 to 17:00 with a pause from 12:00 to 13:00. If the later piece is pulled to end at
    // 16:00, it holds 780 to 960, but 540 to 960 is saved. With the piece's own start, the morning
    // would be lost.
    const change = {
      startTime: startsAtPause ? whole.fromMins : dropped.startTime,
      endTime: endsAtPause ? whole.toMins : dropped.endTime,
    };
    dispatch(UpdateSchedule({ id: whole.id, ...change, specialistId, day }));
  }

  // The times come from this render, so clearing the keyed ones first does not affect what is
  // saved. Keys that end where they began save nothing.
  function saveKeyed(): void {
    setKeyed(null);
    const isMoved = startTime !== ownTimes.startTime || endTime !== ownTimes.endTime;
    if (keyed && isMoved) save(shownTimes);
  }

  // Shared by both ends, so each moves on from the times now shown, including what the other has
  // changed.
  const byKey = { times: shownTimes, limits, onMove: setKeyed, onRest: saveKeyed };

  async function remove(): Promise<void> {
    // Deleting goes by the id of the whole, so the pieces beyond the pause go too. The question
    // therefore names the full time when only a piece is seen.
    const isPiece = startsAtPause || endsAtPause;
    const times = isPiece ? ` It is the whole time from ${whole.from} to ${whole.to}.` : "";
    const message = `Are you sure you want to delete this schedule?${times}`;
    if (!(await confirmed({ dispatch }, { message }))) return;
    dispatch(DeleteSchedule({ id: whole.id, time: Date.now(), specialistId, day }));
  }

  const ownText = `${piece.from} to ${piece.to}${startsAtPause || endsAtPause ? "." : ""}`;
  const text = pause ? `Paused from ${ownText}` : ownText;
  return (
    <>
      {/* biome-ignore lint/a11y/useSemanticElements: a field set is for fields */}
      <div
        role="group"
        aria-label={text}
        title={text}
        className={classNames(
          classes.bar,
          pause && classes.pause,
          firstOnCall && classes.firstOnCall,
          isEditable && classes.editable,
        )}
        style={{ left: `${start}%`, width: `${end - start}%`, zIndex: whole.pause ? ABOVE * layer : layer }}
        {...handlers}
      >
        {isEditable && startMovable && !startsAtPause && <DutyEnd end="start" {...byKey} />}
        {isEditable && endMovable && !endsAtPause && <DutyEnd end="end" {...byKey} />}
        {isEditable && (
          <button
            ref={leaveFocusToBars}
            type="button"
            className={classes.remove}
            aria-label={`Delete ${ownText}`}
            onClick={remove}
          >
            ×
          </button>
        )}
      </div>
      {times && (
        // At either end of the day it stays within the row.
        <span className={classes.times} style={{ left: `${middle}%`, transform: `translateX(-${middle}%)` }}>
          {formatTimeString(startTime).toUpperCase()} to {formatTimeString(endTime).toUpperCase()}
        </span>
      )}
    </>
  );
}
