/*
 * Shows the roster of a service: a choice of role, a month view that can be opened, and the view
 * of one day. The chosen day, the roles and the period live in the store and come in as `params`;
 * only whether the month is open is kept here. Each choice dispatches `UpdateRosterParams`, and
 * the panel changes when new parameters and a new roster come back through the props.
 */
import type { List, MapOf } from "immutable";
import { memo, type ReactElement, useState } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { Load } from "../../../common/reducers/loads";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { calendarDay, dateAndMinute } from "../../../common/utils/times/workingTime";
import { ServiceActions } from "../../actions/ServiceActions";
import type { RosterParams } from "../../actions/ServiceActions/roster";
import { ChoiceButton, StyledButtonGroup } from "../ServiceAnalytics";
import { getEndOfMonth, getStartOfMonth } from "./dates";
import type { CapacityEvents } from "./day/CapacityStrip";
import { DayView } from "./day/DayView";
import type { Entry, Service } from "./entries";
import { MonthView } from "./month/MonthView";
import { RosterButtons } from "./RosterButtons";
import classes from "./RosterPanel.module.css";
import { Stepper } from "./Stepper";

const { UpdateRosterParams } = ServiceActions.Actions;

type RosterPanelProps = {
  service: Service;
  params: MapOf<RosterParams>;
  roster: List<Entry>;
  load: Load;
  capacityEvents: CapacityEvents;
  capacityLoad: Load;
  dispatch: Dispatch;
};

/**
 * `params` is taken out, and all other props go on to `DayView` as they are, so a prop added here
 * reaches the day view too.
 */
export const RosterPanel = memo(function RosterPanel({ params, ...props }: RosterPanelProps): ReactElement {
  const { service, roster, load, dispatch } = props;
  const [expandedMonthView, setExpandedMonthView] = useState(false);
  const { selectedDate, roles, start } = params.toJSON();
  // Without a start in the parameters, the current month is meant. The start may be any day of its
  // month, so what follows must not take it for the first.
  const month = start ?? dateAndMinute().date;

  const toggleMonthView = (): void => {
    const period = { start: getStartOfMonth(month), end: getEndOfMonth(month) };
    // `expandedMonthView` still has its old value here, so the whole month is asked for on opening
    // only. Closing leaves the parameters alone: after a step to another month, the day view then
    // has no chosen day.
    if (!expandedMonthView) dispatch(UpdateRosterParams({ selectedDate, ...period }));
    setExpandedMonthView(!expandedMonthView);
  };
  const stepMonth = (by: number): void => {
    // Going to the first of the month before adding makes `next` a first day, which is sent as the
    // start: from 15 March, a step of 1 gives 1 to 30 April. No day of the new month is chosen
    // yet, hence the null.
    const next = calendarDay(month).startOf("month").add(by, "month");
    dispatch(UpdateRosterParams({ selectedDate: null, start: next.format(SHOWN_DATE), end: getEndOfMonth(next) }));
  };

  // This return must stay below the hook. It also leaves out the title buttons, whatever the user
  // may write.
  if (!service.get("supportsRealtimeCalls")) {
    return (
      <DashboardPanel title="Roster">
        <EmptyListNotice glyph="info-circle">The roster is disabled</EmptyListNotice>
      </DashboardPanel>
    );
  }
  return (
    <DashboardPanel
      title="Roster"
      titleButtons={
        <RosterButtons
          service={service}
          isMonthShown={expandedMonthView}
          onToggleMonth={toggleMonthView}
          dispatch={dispatch}
        />
      }
    >
      <StyledButtonGroup className={classes.roles} aria-label="Role">
        {service.get("roles")?.map((role) => {
          const id = role.get("id");
          // The chosen role replaces the others instead of joining them, and a click on the role
          // already shown dispatches nothing.
          const isShown = roles.includes(id);
          // The day goes along: its unanswered calls are those of the role.
          const show = (): unknown => !isShown && dispatch(UpdateRosterParams({ selectedDate, roles: [id] }));
          return (
            <ChoiceButton key={id} active={isShown} onClick={show}>
              {role.get("name")}
            </ChoiceButton>
          );
        })}
      </StyledButtonGroup>
      {expandedMonthView && (
        <Stepper unit="month" onStep={stepMonth}>
          {calendarDay(month).format("MMMM YYYY")}
        </Stepper>
      )}
      {/* Days of a month that could not be loaded would look as if nobody were on duty. */}
      {expandedMonthView && load !== "failed" && (
        <MonthView
          month={calendarDay(month)}
          selectedDate={selectedDate}
          roster={roster}
          roles={roles}
          service={service}
          isOutdated={load === "waiting"}
          onSelect={(date) => dispatch(UpdateRosterParams({ selectedDate: date }))}
        />
      )}
      <DayView {...props} selectedDate={selectedDate} roles={roles} expandedMonthView={expandedMonthView} />
    </DashboardPanel>
  );
});
