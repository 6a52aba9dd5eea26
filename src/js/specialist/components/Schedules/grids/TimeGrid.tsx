/*
 * Lays the bars of a day over a layer of shaded cells and marks the present time if the day is
 * today. A double click on the cells becomes a new slot: its pixel place is turned into a share of
 * the axis, then into minutes, then into clock times for onCreate. The other callbacks pass
 * through to the bars untouched. Horizontal grids on a phone drop the cells and the time mark and
 * show the slots as a sorted list.
 */
import dayjs from "dayjs";
import type { CSSProperties, MouseEvent, ReactElement, ReactNode } from "react";
import { newSlotAt, placeOf, QUARTER } from "../../../../common/components/controls/timeBars/geometry";
import { pixelsAlong } from "../../../../common/components/controls/timeBars/pixelsAlong";
import { useNow } from "../../../../common/components/controls/timeBars/useNow";
import { classNames, styled } from "../../../../common/utils/screen/styled";
import { useIsPhone } from "../../../../common/utils/screen/useMediaQuery";
import { useOwnDoubleClick } from "../../../../common/utils/screen/useOwnDoubleClick";
import { ISO_DATE } from "../../../../common/utils/times/dates";
import { ukTime } from "../../../../common/utils/times/ukTime";
import { clockTime } from "../../../../common/utils/times/workingTime";
import type { GridEntry, GridProps } from "./GridProps";
import { SlotBar } from "./SlotBar";
import classes from "./TimeGrid.module.css";

const FINE_STEP = 5;
/** In pixels; a narrower window is too coarse for fine steps. */
const ROOM_FOR_FINE_STEPS = 600;

type TimeGridProps = Omit<GridProps, "workingHours"> & {
  /** Whether time runs down, not to the right. */
  vertical: boolean;
  /** The shaded cells under the bars. */
  children: ReactNode;
};

/**
 * Goes by minutes, as texts would put "10:00" before "9:00". Sorting works on a copy, because
 * slots belongs to the caller.
 */
const byStart = (a: GridEntry, b: GridEntry): number => a.dailyMinutesFrom - b.dailyMinutesFrom;

const CellLayer = styled("div", classes.cells, { open: classes.open });

/** One day along an axis of time; a week on a phone has no room for one and lists its times. */
export function TimeGrid({
  day,
  slots,
  from,
  to,
  serviceId,
  vertical,
  children,
  readOnly,
  onCreate,
  ...callbacks
}: TimeGridProps): ReactElement {
  const now = useNow();
  const isList = useIsPhone() && !vertical;
  const creation = useOwnDoubleClick(createSlot);
  const range = { from, to };
  const nowPlace = `${placeOf(now.minutes, range)}%`;
  // Placed by percentage like the bars, so it stays right when the grid changes size.
  const nowLine: CSSProperties = vertical ? { top: nowPlace } : { left: nowPlace };

  // Columns and narrow windows snap to a quarter of an hour, wide rows to five minutes. A double
  // click at 545 minutes thus gives 09:05 to 10:05 in a wide row and 09:00 to 10:00 in a column.
  function createSlot(event: MouseEvent): void {
    const { at, length } = pixelsAlong(event.currentTarget, event, vertical);
    const step = vertical || window.innerWidth < ROOM_FOR_FINE_STEPS ? QUARTER : FINE_STEP;
    const { startTime, endTime } = newSlotAt(at / length, step, range);
    const timeFrom = clockTime(startTime);
    // The check is made on the snapped start, against UK time. Today's grid needs it too, since
    // its cells stay open although part of the day is over.
    if (readOnly || dayjs(`${day} ${timeFrom}`, "YYYY-MM-DD HH:mm", true).isBefore(ukTime())) return;
    onCreate({ dateFrom: day, dateTo: day, timeFrom, timeTo: clockTime(endTime), hospitalDepartmentId: serviceId });
  }

  // ISO dates sort as text, so comparing day with today as strings is enough. Overlapping bars are
  // layered by direction: in a column the later one of the list lies on top, in a row the earlier
  // one, so three bars get the layers 3, 2 and 1.
  return (
    <div className={classNames(classes.grid, vertical && classes.vertical, isList && classes.list)}>
      {!isList && (
        <CellLayer open={!readOnly && day >= now.today} {...creation}>
          {children}
        </CellLayer>
      )}
      {/* biome-ignore lint/a11y/useSemanticElements: a field set is for fields */}
      <div
        role="group"
        aria-label={dayjs(day, ISO_DATE, true).format("dddd D MMM YYYY")}
        tabIndex={-1}
        data-bars
        className={classes.bars}
      >
        {(isList ? [...slots].sort(byStart) : slots).map((slot, index) => (
          <SlotBar
            key={slot.id}
            slot={slot}
            range={range}
            now={now}
            vertical={vertical}
            layer={vertical ? index : slots.length - index}
            listed={isList}
            readOnly={readOnly}
            {...callbacks}
          />
        ))}
      </div>
      {day === now.today && !isList && <div className={classes.now} style={nowLine} />}
    </div>
  );
}
