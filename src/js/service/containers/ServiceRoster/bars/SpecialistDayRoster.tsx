/*
 * Draws one specialist's day as a row of duty bars over a layer of free time, and creates new
 * duties in it. The bars of the day are cut at long pauses into pieces, each drawn by a DutyBar. A
 * double click on the free layer and the button for the keyboard both end in create, which
 * dispatches CreateSchedule with the clock times and, where it changes, the call order. Whether
 * the row can be changed at all, and whether it takes new duties, is worked out first and governs
 * the rest.
 */
import { type MouseEvent, memo, type ReactElement } from "react";
import { newSlotAt, placeOf, type SlotTimes } from "../../../../common/components/controls/timeBars/geometry";
import { pixelsAlong } from "../../../../common/components/controls/timeBars/pixelsAlong";
import { useNow } from "../../../../common/components/controls/timeBars/useNow";
import type { RosterBar } from "../../../../common/records/services/RosterEntry";
import type { WorkingTime } from "../../../../common/records/services/WorkingTime";
import { styled } from "../../../../common/utils/screen/styled";
import { useOwnDoubleClick } from "../../../../common/utils/screen/useOwnDoubleClick";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { fieldsOf } from "../../../../common/utils/store/fieldsOf";
import { plain } from "../../../../common/utils/store/persistent";
import { toShownDate } from "../../../../common/utils/times/dates";
import {
  clockTime,
  END_OF_DAY,
  getCutOffTime,
  getWorkingDayTimes,
  isNonWorkingDay,
} from "../../../../common/utils/times/workingTime";
import { ServiceActions } from "../../../actions/ServiceActions";
import { type Entry, isOnHoliday, type RoleHours, type Service } from "../entries";
import { type CallOrder, orderWithDutyOf } from "./callOrder";
import { DutyBar, WHOLE_DAY } from "./DutyBar";
import { DutyByKey } from "./DutyByKey";
import { firstFreeTime } from "./firstFreeTime";
import classes from "./SpecialistDayRoster.module.css";
import { splitLongPauseTime } from "./splitLongPauseTime";

const { CreateSchedule } = ServiceActions.Actions;

/**
 * In minutes: the grid on which new duties begin.
 */
const STEP = 5;

const FreeTime = styled("div", classes.free);

type SpecialistDayRosterProps = {
  entry: Entry;
  /** Of the shown day. */
  order: CallOrder;
  service: Service;
  /** Those of the shown role, in place of the service's. */
  roleHours: RoleHours | undefined;
  dispatch: Dispatch;
};

/** When a specialist is on duty, along the day's hours. A double click on a free place makes another time, or a key. */
export const SpecialistDayRoster = memo(function SpecialistDayRoster(props: SpecialistDayRosterProps): ReactElement {
  const { entry, order, service, roleHours, dispatch } = props;
  const now = useNow();
  const { day } = order;
  const specialist = entry.get("specialist");
  const specialistId = specialist.get("id");
  // A day without an entry in the rosters counts as a day without bars.
  const bars = plain<RosterBar[]>(entry.get("rosters").get(day)) ?? [];
  const pieces = splitLongPauseTime(bars);
  const { nonWorkingDays } = fieldsOf<WorkingTime>(roleHours ?? service);
  // ISO days compare correctly as text, so this needs no date arithmetic. Any one of the three
  // reasons fixes the whole row.
  const isFixed = !entry.get("canManage") || day < now.today || isNonWorkingDay(nonWorkingDays, toShownDate(day));
  // A holiday only rules out new duties; those already there can still be changed.
  const isFree = !isFixed && !isOnHoliday(entry, day);
  // The hook has to run on every render, so its handlers are made even for a fixed row and only
  // attached to a free one.
  const creation = useOwnDoubleClick(createThere);

  // Works on the uncut duties, so a long pause within a duty is not offered as free. Today the
  // earliest start is rounded up to the grid: at 12:02, 722 becomes 725. At 23:57 it becomes 1440,
  // which leaves nothing to offer.
  const offered = isFree
    ? firstFreeTime({
        hours: getWorkingDayTimes(service, roleHours, toShownDate(day))
          .toArray()
          .map((slot) => ({ startTime: slot.get("workingHourFromMins"), endTime: slot.get("workingHourToMins") })),
        duties: bars.filter(({ pause }) => !pause).map((bar) => ({ startTime: bar.fromMins, endTime: bar.toMins })),
        earliest: day === now.today ? STEP * Math.ceil(now.minutes / STEP) : 0,
      })
    : undefined;

  function createThere(event: MouseEvent): void {
    const { at, length } = pixelsAlong(event.currentTarget, event, false);
    const { startTime, endTime } = newSlotAt(at / length, STEP, WHOLE_DAY);
    // A time that has begun is refused, not moved up to now.
    if (day === now.today && startTime < now.minutes) return;
    // The duty lasts until the cut-off time for its start, or as long as the new slot where there
    // is none. A slot begun at 23:55 would run past midnight, hence the limit below.
    const end = getCutOffTime(service, roleHours, toShownDate(day), startTime) ?? endTime;
    create({ startTime, endTime: Math.min(end, END_OF_DAY) });
  }

  // Both ways of creating come here. The order is sent only by those who can write to the service,
  // and is undefined if the specialist already has a duty that day or nobody is called in turn.
  function create({ startTime, endTime }: SlotTimes): void {
    dispatch(
      CreateSchedule({
        specialistId,
        dateFrom: day,
        dateTo: day,
        timeFrom: clockTime(startTime),
        timeTo: clockTime(endTime),
        hospitalDepartmentId: service.get("id"),
        ordering: service.get("canWrite") ? orderWithDutyOf(order, specialistId) : undefined,
      }),
    );
  }

  // DutyByKey looks for data-bars to hand over the focus, and the tabIndex lets the row take it
  // without becoming a tab stop. Layers count down, so of three pieces the first gets 3 and the
  // last 1.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a field set is for fields
    <div role="group" aria-label={specialist.get("fullname")} tabIndex={-1} data-bars className={classes.row}>
      <FreeTime {...(isFree && creation)}>
        {isFree && day === now.today && (
          <div
            className={classes.toCome}
            style={{ left: `${placeOf(now.minutes, WHOLE_DAY)}%` }}
            title="Double-click to create a new schedule starting at this time."
          />
        )}
      </FreeTime>
      {offered && <DutyByKey times={offered} onCreate={create} />}
      {pieces.map((piece, index) => (
        <DutyBar
          key={piece.key}
          piece={piece}
          layer={pieces.length - index}
          day={day}
          now={now}
          specialistId={specialistId}
          firstOnCall={order.firstOnCall.has(specialistId)}
          isFixed={isFixed}
          dispatch={dispatch}
        />
      ))}
    </div>
  );
});
