/*
 * Shows the current day or week as a heading between Previous and Next. Days are stepped through
 * by links, so the shown day is in the address; weeks are stepped through by dispatched actions,
 * which carry no date.
 */
import { Button } from "antd";
import type { Dayjs } from "dayjs";
import type { ReactElement } from "react";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ISO_DATE, mondayOf } from "../../../common/utils/times/dates";
import { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import classes from "./Schedules.module.css";

const { FetchNextWeekSchedules, FetchPrevWeekSchedules } = SpecialistScheduleActions.Actions;

type PeriodHeaderProps = { reference: Dayjs; isDayShown: boolean; dispatch: Dispatch };

/** Which day or week is shown, between the ways to its neighbours. */
export function PeriodHeader({ reference, isDayShown, dispatch }: PeriodHeaderProps): ReactElement {
  // Negative numbers go back. Day arithmetic crosses month ends, so -1 from 2025-03-01 links to
  // 2025-02-28.
  const dayLink = (days: number) => ({
    href: `#/schedules/day/${reference.add(days, "day").format(ISO_DATE)}`,
  });
  // Each side gets either an href or an onClick, never both, and is spread onto its button.
  const previous = isDayShown ? dayLink(-1) : { onClick: () => dispatch(FetchPrevWeekSchedules()) };
  const next = isDayShown ? dayLink(1) : { onClick: () => dispatch(FetchNextWeekSchedules()) };
  return (
    <div className={classes.period}>
      <Button type="link" {...previous}>
        <i className="fa fa-chevron-left" aria-hidden="true" /> Previous
      </Button>
      <h2 className={classes.shown}>{isDayShown ? reference.format("dddd D MMM YYYY") : weekText(reference)}</h2>
      <Button type="link" {...next}>
        Next <i className="fa fa-chevron-right" aria-hidden="true" />
      </Button>
    </div>
  );
}

function weekText(reference: Dayjs): string {
  const monday = mondayOf(reference);
  const sunday = monday.add(6, "day");
  // The first year is written only when the week spans two: "3 Mar to 9 Mar 2025", but "30 Dec
  // 2024 to 5 Jan 2025".
  return `${monday.format(monday.isSame(sunday, "year") ? "D MMM" : "D MMM YYYY")} to ${sunday.format("D MMM YYYY")}`;
}
