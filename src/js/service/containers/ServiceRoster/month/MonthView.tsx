/*
 * Draws a month in which each day shows whether it is open and when somebody of the chosen roles
 * is on duty. The rosters of those people are gathered by day once, and each cell then picks its
 * own bars and scales them to its working span. A click passes from the cell to the calendar and
 * on to onSelect; the selection itself is kept by the owner.
 */
import { Calendar } from "antd";
import type { Dayjs } from "dayjs";
import type { List } from "immutable";
import { type ReactElement, useMemo } from "react";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { RosterBar } from "../../../../common/records/services/RosterEntry";
import { classNames } from "../../../../common/utils/screen/styled";
import { ISO_DATE, SHOWN_DATE } from "../../../../common/utils/times/dates";
import { type Entry, hasRole, isOpenOn, type RoleHours, roleHoursOf, type Service } from "../entries";
import classes from "./MonthView.module.css";
import { barsByDay, marksIn, workingSpan } from "./occupancy";

type MonthViewProps = {
  month: Dayjs;
  /** "DD/MM/YYYY" */
  selectedDate: string | null;
  roster: List<Entry>;
  roles: Id[];
  service: Service;
  /** The month is still on its way. */
  isOutdated: boolean;
  onSelect: (date: string) => void;
};

/** When somebody of the role is on duty, by days. */
export function MonthView(props: MonthViewProps): ReactElement {
  const { month, selectedDate, roster, roles, service, isOutdated, onSelect } = props;
  // Goes by role alone: a followed person of another role, whom the day view would list, does not
  // count here. The memo spares gathering all the bars again when only the selection changes.
  const bars = useMemo(() => barsByDay(roster.filter((entry) => hasRole(entry, roles))), [roster, roles]);
  const hours = roleHoursOf(service, roles) ?? service;
  // The calendar fills its first and last weeks with days of the neighbouring months. They are
  // disabled, and drawn as a bare number.
  const isOfOtherMonth = (day: Dayjs): boolean => !day.isSame(month, "month");
  const drawDay = (day: Dayjs): ReactElement => {
    if (isOfOtherMonth(day)) return <span className={classes.other}>{day.date()}</span>;
    const date = day.format(SHOWN_DATE);
    // Two forms of the same day are needed: the bars are kept by ISO date, while the selected date
    // has the shown form.
    return (
      <Day day={day} hours={hours} bars={bars.get(day.format(ISO_DATE)) ?? []} isSelected={date === selectedDate} />
    );
  };
  return (
    <div
      ref={leaveFocusToDays}
      className={classNames(classes.month, isOutdated && classes.outdated)}
      aria-busy={isOutdated}
    >
      <Calendar
        fullscreen={false}
        value={month}
        headerRender={() => null}
        disabledDate={isOfOtherMonth}
        fullCellRender={drawDay}
        onSelect={(day) => onSelect(day.format(SHOWN_DATE))}
      />
    </div>
  );
}

/** The toolkit's calendar as a whole takes the focus too, and does nothing with it. */
function leaveFocusToDays(month: HTMLElement | null): void {
  // Being defined outside the component, this ref stays the same function, so React calls it when
  // the element appears and with null when it goes. Only the first element with a tabindex loses
  // it.
  month?.querySelector("[tabindex]")?.removeAttribute("tabindex");
}

type DayProps = { day: Dayjs; hours: RoleHours | Service; bars: RosterBar[]; isSelected: boolean };

/** The calendar's cell hears the click, also that of a key. */
function Day({ day, hours, bars, isSelected }: DayProps): ReactElement {
  const date = day.format(SHOWN_DATE);
  const isWorking = isOpenOn(hours, date);
  // Any bar counts, even one outside the working span, for which marksIn leaves no mark.
  const isCovered = bars.length > 0;
  // Read out as, for example, "Sunday 10 March, on duty, closed"; parts that do not apply are
  // false and drop out.
  const name = [day.format("dddd D MMMM"), isCovered && "on duty", !isWorking && "closed"].filter(Boolean).join(", ");
  // Marks are placed by their distance from both edges: one from 0.25 to 0.75 gets left 25% and
  // right 25%.
  return (
    <button
      type="button"
      className={classNames(classes.day, isCovered && classes.covered, !isWorking && classes.closed)}
      aria-label={name}
      aria-pressed={isSelected}
    >
      {day.date()}
      <span className={classes.strip}>
        {marksIn(workingSpan(hours, date), bars).map(({ from, to }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two people may have the same times
          <span key={index} style={{ left: `${100 * from}%`, right: `${100 * (1 - to)}%` }} />
        ))}
      </span>
    </button>
  );
}
