/*
 * Renders one specialist as a list item: a profile button, and a grid of days under the names of
 * the weekdays. The bookable times of every day are worked out once per rendering, and then decide
 * its tooltip, whether it can be clicked, and where the keyboard enters the grid. Opening the
 * profile or a day is left to the caller.
 */
import type { Dayjs } from "dayjs";
import type { ReactElement } from "react";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import type { BookableSpecialist } from "../../../common/records/calls/SpecialistBooking";
import { mapOf } from "../../../common/utils/store/persistent";
import { formatTimeString } from "../../../common/utils/times/formatTimeString";
import { ukTime } from "../../../common/utils/times/ukTime";
import { WEEK_DAY_KEYS } from "../../../common/utils/times/weekDays";
import { useGridKeys } from "../../utils/useGridKeys";
import classes from "./AvailableSpecialistsForBooking.module.css";
import { bookableTimes, type Interval, shownDays } from "./bookableDays";

type SpecialistDaysProps = {
  specialist: BookableSpecialist;
  onOpenProfile: () => void;
  /**
   * Called only for days with at least one bookable time, and given those times, so the caller
   * need not work them out again.
   */
  onOpenDay: (day: Dayjs, times: Interval[]) => void;
};

/** A specialist, and on which days of three weeks they can be booked. */
export function SpecialistDays({ specialist, onOpenProfile, onOpenDay }: SpecialistDaysProps): ReactElement {
  // Read once and used for both the days and their times, so that they can't disagree if midnight
  // passes in between.
  const today = ukTime();
  const days = shownDays(today).map((day) => ({ day, times: bookableTimes(specialist.availability, day, today) }));
  const firstBookable = days.findIndex(({ times }) => times.length > 0);
  // The keyboard starts at the first day that can be booked. If there is none, `findIndex` gives
  // -1, which is raised to 0, so the first day can still be reached.
  const { gridProps, tabIndexOf } = useGridKeys(WEEK_DAY_KEYS.length, Math.max(0, firstBookable));

  // Days without times are marked with `aria-disabled` and not `disabled`: they keep their place
  // for the arrow keys and can be read out, but have no click handler. The weekday heads are
  // hidden from screen readers, as each button names its own weekday.
  return (
    <li className={classes.specialist}>
      <div className={classes.profile}>
        <DoctorAvatar user={mapOf({ ...specialist })} large hideOverlay />
        <button type="button" className={classes.name} title="View full profile" onClick={onOpenProfile}>
          <strong>{specialist.fullName}</strong>
          <span>{specialist.introduction}</span>
          <span>{specialist.company}</span>
        </button>
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: a field set is for fields */}
      <div role="group" aria-label={`Days of ${specialist.fullName}`} className={classes.days} {...gridProps}>
        {WEEK_DAY_KEYS.map((name) => (
          <span key={name} className={classes.weekday} aria-hidden="true">
            {name}
          </span>
        ))}
        {days.map(({ day, times }, index) => (
          <CustomTooltip key={day.valueOf()} placement="bottom" title={times.length > 0 && <Times times={times} />}>
            <button
              type="button"
              className={classes.day}
              aria-disabled={times.length === 0}
              tabIndex={tabIndexOf(index)}
              onClick={times.length > 0 ? () => onOpenDay(day, times) : undefined}
            >
              <span className="visually-hidden">{day.format("dddd")} </span>
              <small>{day.format("MMM")}</small> {day.format("D")}
            </button>
          </CustomTooltip>
        ))}
      </div>
    </li>
  );
}

/**
 * The content of a day's tooltip. The start of an interval is its key, which relies on no two
 * intervals of a day beginning at the same minute.
 */
function Times({ times }: { times: Interval[] }): ReactElement {
  return (
    <>
      Available at
      {times.map(({ dailyMinutesFrom, dailyMinutesTo }) => (
        <div key={dailyMinutesFrom}>
          {formatTimeString(dailyMinutesFrom)} - {formatTimeString(dailyMinutesTo)}
        </div>
      ))}
    </>
  );
}
