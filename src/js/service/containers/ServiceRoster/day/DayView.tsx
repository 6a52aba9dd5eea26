/*
 * Shows the chosen day's roster under a stepper that moves from day to day. A step dispatches new
 * roster params; the chosen date then comes back through the props, and while its roster is
 * loading the grid goes on showing the last settled day. The people are filtered and sorted here
 * by shownOn, and DayGrid gets both that list and the full roster. Notices take the grid's place
 * when no day is chosen or nobody fits the roles.
 */
import type { List } from "immutable";
import { memo, type ReactElement, useMemo, useState } from "react";
import { EmptyListNotice } from "../../../../common/components/lists/EmptyListNotice";
import { Loaded } from "../../../../common/components/lists/Loaded";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { Load } from "../../../../common/reducers/loads";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { SHOWN_DATE, toIsoDate } from "../../../../common/utils/times/dates";
import { calendarDay } from "../../../../common/utils/times/workingTime";
import { ServiceActions } from "../../../actions/ServiceActions";
import { getEndOfMonth, getStartOfMonth } from "../dates";
import { type Entry, type Service, shownOn } from "../entries";
import { Stepper } from "../Stepper";
import type { CapacityEvents } from "./CapacityStrip";
import { DayGrid } from "./DayGrid";

const { UpdateRosterParams } = ServiceActions.Actions;

type DayViewProps = {
  /** "DD/MM/YYYY" */
  selectedDate: string | null;
  /**
   * Also decides how much a step asks for: the whole month or a single day.
   */
  expandedMonthView: boolean;
  roster: List<Entry>;
  load: Load;
  roles: Id[];
  service: Service;
  capacityEvents: CapacityEvents;
  capacityLoad: Load;
  dispatch: Dispatch;
};

/** Who is on duty on the chosen day, and when. */
export const DayView = memo(function DayView(props: DayViewProps): ReactElement {
  const { selectedDate, expandedMonthView, roster, load, roles, dispatch, ...rest } = props;
  // Until the next day's times have come the former day stays, and fades.
  const date = useSettled(selectedDate, load !== "waiting") ?? selectedDate;
  // The form in which shownOn looks up rosters and compares holidays.
  const day = date ? toIsoDate(date) : "";
  const shown = useMemo(() => shownOn(day, roster, roles), [day, roster, roles]);
  // Only a finished load counts, so the stepper stays while a day is loading or has failed, even
  // if nobody is shown.
  const isDeserted = load === "loaded" && shown.length === 0;

  // Counts from the selected date and not from the day still on the screen, so a second step
  // during loading goes on from the first.
  const step = (by: number): void => {
    const next = calendarDay(selectedDate ?? "").add(by, "day");
    const selected = next.format(SHOWN_DATE);
    // With the month view open, a step from 31 March to 1 April asks for 1 to 30 April; otherwise
    // start and end are both 1 April.
    const period = expandedMonthView
      ? { start: getStartOfMonth(next), end: getEndOfMonth(next) }
      : { start: selected, end: selected };
    dispatch(UpdateRosterParams({ selectedDate: selected, ...period }));
  };

  return (
    <>
      {selectedDate && !isDeserted && (
        <Stepper unit="day" onStep={step}>
          {calendarDay(selectedDate).format("dddd D MMM YYYY")}
        </Stepper>
      )}
      <Loaded
        load={load}
        what="roster"
        onRetry={() => dispatch(UpdateRosterParams({ selectedDate }))}
        isEmpty={!selectedDate || shown.length === 0}
        empty={
          <EmptyListNotice glyph="exclamation-circle">
            {selectedDate ? "No specialists with the selected roles" : unchosen(expandedMonthView)}
          </EmptyListNotice>
        }
      >
        {date && (
          <DayGrid {...rest} date={date} day={day} roster={roster} shown={shown} roles={roles} dispatch={dispatch} />
        )}
      </Loaded>
    </>
  );
});

const unchosen = (isMonthShown: boolean): string =>
  isMonthShown ? "Choose a day to see who is on duty" : "No day is chosen. Show the month view to choose one";

/** The latest value that was settled. */
function useSettled<Value>(value: Value, isSettled: boolean): Value {
  // The first render's value is taken even if it is not settled yet. Where that was null, the
  // caller falls back to the selected date.
  const [settled, setSettled] = useState(value);
  if (!isSettled || settled === value) return settled;
  // Setting state during rendering makes React render this component again at once. The comparison
  // above stops it from going round forever.
  setSettled(value);
  return value;
}
