/*
 * Shows the specialist's on-call times for one week and lets them move between weeks. The week
 * comes from the filter in the store and is worked out again as time passes, then compared with
 * the week the data were fetched for. Where the two differ, the figures are marked as not the ones
 * asked for. A change of week first updates the filter and then fetches, while a week that ends
 * under an open panel leads to a fetch of its own. Today's date follows UK time and gives nearby
 * days their names.
 */
import { Button } from "antd";
import dayjs, { type Dayjs } from "dayjs";
import advancedFormat from "dayjs/plugin/advancedFormat";
import { memo, type ReactElement, type ReactNode, useEffect } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ISO_DATE, mondayOf, SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { useOverTime } from "../../../common/utils/times/useOverTime";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import { type DashboardState, shownWeek } from "../../reducers/dashboard/DashboardState";
import { type FigureProps, Figures } from "./Figures";
import classes from "./RotaPanel.module.css";

// Needed for the "Do" in the day format, which gives "10th"; plain dayjs does not know that token.
dayjs.extend(advancedFormat);

const { FetchSpecialistAllData, SwitchAvailabilityRotaPeriod } = SpecialistDashboardActions.Actions;

/**
 * The form of the keys in the rota's dates, such as "2021/01/08". Links use ISO_DATE instead, so a
 * day is parsed in one form and written in another.
 */
const SERVER_DAY = "YYYY/MM/DD";

const addressOf = (day: Dayjs): string => `#/schedules/day/${day.format(ISO_DATE)}`;

type RotaPanelProps = Pick<DashboardState, "filter"> & FigureProps & { data: DashboardState["rota"] };

/** When the specialist is on call, a week at a time. */
export const RotaPanel = memo(function RotaPanel({ data, filter, load, dispatch }: RotaPanelProps) {
  const dates = data.get("dates");
  const week = useOverTime(() => shownWeek(filter));
  const today = useOverTime(() => ukTime().startOf("day"));
  // Data that name no week are taken to be for the one shown. If they say 04/01/2021 and the week
  // has become 11/01/2021, this is false.
  const isAsked = (data.get("week") ?? week) === week;
  // Nobody has chosen a week, and the one that was shown is over.
  const isOver = !isAsked && load === "loaded";
  // Depends on isOver rather than on the data, so other renders do not repeat the request. After a
  // failed load isOver is false, and the panel does not ask again by itself.
  useEffect(() => {
    if (isOver) dispatch(FetchSpecialistAllData({ additionInfo: {} }));
  }, [isOver, dispatch]);
  return (
    <DashboardPanel
      title="My Rota"
      collapsible
      defaultCollapsed={filter.get("availabilityCollapsed")}
      titleButtons={
        <>
          <RotaLink href={addressOf(today)} label="Day view" icon="today" />
          <RotaLink href="#/schedules/thisweek" label="Week view" icon="date_range" />
        </>
      }
      footer={<WeekChoice monday={dayjs(week, SHOWN_DATE, true)} dispatch={dispatch} />}
    >
      <Figures load={load} dispatch={dispatch} what="rota" areAsked={isAsked}>
        {dates.isEmpty() && (
          <EmptyListNotice glyph="exclamation-circle">You haven't added any schedule in this period.</EmptyListNotice>
        )}
        {[...dates].map(([date, slots]) => (
          <div key={date} className={classes.day}>
            <DayLink day={dayjs(date, SERVER_DAY, true)} today={today} />
            {slots.isEmpty() && <div className={classes.off}>Not on call</div>}
            {slots.toArray().map((slot, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two services may share the same time
              <div key={index}>{`${slot.get("from")} - ${slot.get("to")}`}</div>
            ))}
          </div>
        ))}
      </Figures>
    </DashboardPanel>
  );
});

function RotaLink({ href, label, icon }: { href: string; label: string; icon: string }): ReactElement {
  return (
    <Button type="text" size="small" href={href} aria-label={label} title={label} icon={<MaterialIcon name={icon} />} />
  );
}

/**
 * Offsets in days from today; a day further off goes by its date alone.
 */
const NEARBY_DAYS = new Map([
  [-1, "Yesterday"],
  [0, "Today"],
  [1, "Tomorrow"],
]);

function DayLink({ day, today }: { day: Dayjs; today: Dayjs }): ReactElement {
  // Compares whole days, not hours. With today the 9th, the 10th matches offset 1 and reads
  // "Tomorrow (Sun, 10th Jan 2021)"; the 7th matches none and leaves the name undefined.
  const name = [...NEARBY_DAYS].find(([offset]) => today.add(offset, "day").isSame(day, "day"))?.[1];
  const date = day.format("ddd, Do MMM YYYY");
  return <a href={addressOf(day)}>{name ? `${name} (${date})` : date}</a>;
}

function WeekChoice({ monday, dispatch }: { monday: Dayjs; dispatch: Dispatch }): ReactElement {
  // The current week begins on the Monday of UK time, whatever the zone of the browser.
  const thisMonday = mondayOf(ukTime());
  const isThisWeek = monday.isSame(thisMonday, "day");
  const showWeek = (next: Dayjs): void => {
    // The filter must change before the fetch, which is given no week of its own here.
    dispatch(SwitchAvailabilityRotaPeriod(next.format(SHOWN_DATE)));
    dispatch(FetchSpecialistAllData({ additionInfo: {} }));
    window.scrollTo(0, 0);
  };
  const weekLink = (next: Dayjs, label: ReactNode): ReactElement => (
    <Button type="link" size="small" onClick={() => showWeek(next)}>
      {label}
    </Button>
  );
  // The word is added only beside the current week, where "Previous week" and "Next week" are true
  // of today. From any other week the labels are plain "Previous" and "Next", and a way back to
  // this week appears between them. React renders the false as nothing.
  const week = isThisWeek && " week";
  return (
    <div className={classes.weeks}>
      {weekLink(
        monday.subtract(7, "day"),
        <span>
          <i className="fa fa-chevron-left" aria-hidden="true" /> Previous{week}
        </span>,
      )}
      {!isThisWeek &&
        weekLink(
          thisMonday,
          <span>
            <i className="fa fa-calendar" aria-hidden="true" /> This week
          </span>,
        )}
      {weekLink(
        monday.add(7, "day"),
        <span>
          Next{week} <i className="fa fa-chevron-right" aria-hidden="true" />
        </span>,
      )}
    </div>
  );
}
