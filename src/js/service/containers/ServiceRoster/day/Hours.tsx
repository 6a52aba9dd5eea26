/*
 * Draws the day's time scale: the hour labels, the bands of working time and the hour in progress.
 * Places are shares of 1440 minutes, worked out by placeOf, which CapacityStrip uses too, so its
 * marks and these bands follow one scale.
 */
import type { ReactElement } from "react";
import { useNow } from "../../../../common/components/controls/timeBars/useNow";
import { getWorkingDayTimes } from "../../../../common/utils/times/workingTime";
import { legendHour } from "../../../../specialist/components/Schedules/grids/hourTexts";
import { isOpenOn, type RoleHours, type Service } from "../entries";
import classes from "./Hours.module.css";

const HOURS = [...Array(24).keys()];
const MINUTES_IN_DAY = 1440;

/** How far along the day a minute lies. */
export const placeOf = (minute: number): string => `${(100 * minute) / MINUTES_IN_DAY}%`;

export function HourLabels(): ReactElement {
  return (
    <div className={classes.labels} aria-hidden="true">
      {HOURS.map((hour) => (
        <span key={hour}>
          <span className={classes.wide}>{legendHour(hour)}</span>
          <span className={classes.narrow}>{hour}</span>
        </span>
      ))}
    </div>
  );
}

type HoursProps = {
  /** The shown role's own, or the service's. */
  hours: RoleHours | Service;
  /** "DD/MM/YYYY" */
  date: string;
  /** "YYYY-MM-DD" */
  day: string;
};

/** Lies under the rows: when the service is at work, and what time it is. */
export function Hours({ hours, date, day }: HoursProps): ReactElement {
  const now = useNow();
  // On a closed day there are no bands, but the lines and the current time are still drawn.
  const slots = isOpenOn(hours, date) ? getWorkingDayTimes(hours, null, date).toArray() : [];
  // The current time is a band from the start of the hour to this minute. At minute 870 it starts
  // at 840 (58.33%) and is 30 minutes wide (2.08%).
  return (
    <div className={classes.hours}>
      {slots.map((slot) => {
        // A length goes through placeOf as well: a slot from 540 to 1020 has left 37.5% and width
        // 33.33%.
        const [from, to] = [slot.get("workingHourFromMins"), slot.get("workingHourToMins")];
        return <span key={from} className={classes.open} style={{ left: placeOf(from), width: placeOf(to - from) }} />;
      })}
      <span className={classes.lines} />
      {day === now.today && (
        <span
          className={classes.now}
          role="img"
          aria-label="Current time"
          title="Current time"
          style={{ left: placeOf(now.minutes - (now.minutes % 60)), width: placeOf(now.minutes % 60) }}
        />
      )}
    </div>
  );
}
