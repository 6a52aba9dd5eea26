/*
 * Lays out one day: hour labels on top, the working hours and the current time behind, then the
 * head and a row for each specialist. The caller has already chosen and sorted the people in
 * shown; here they only get their call order and a steady place on the screen. Role hours, call
 * order and write permission are worked out once and handed to the rows, so that these agree with
 * each other. Changes leave through dispatch.
 */
import type { List } from "immutable";
import { type ReactElement, useMemo } from "react";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { Load } from "../../../../common/reducers/loads";
import { classNames } from "../../../../common/utils/screen/styled";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { ServiceActions } from "../../../actions/ServiceActions";
import { CallPlace } from "../bars/CallPlace";
import { callOrderOf } from "../bars/callOrder";
import { SpecialistDayRoster } from "../bars/SpecialistDayRoster";
import { type Entry, isOnHoliday, roleHoursOf, type Service } from "../entries";
import { BadgeKey } from "./Badge";
import type { CapacityEvents } from "./CapacityStrip";
import classes from "./DayGrid.module.css";
import { DayHead } from "./DayHead";
import { keyOf } from "./departments";
import { HourLabels, Hours } from "./Hours";
import { RosterSpecialist } from "./RosterSpecialist";
import { useSteadyRows } from "./useSteadyRows";

const { FetchCapacityEvents } = ServiceActions.Actions;

type DayGridProps = {
  /** "DD/MM/YYYY" */
  date: string;
  /** The same as "YYYY-MM-DD". */
  day: string;
  roster: List<Entry>;
  /** Those of the roster's that have a row, from top to bottom. */
  shown: Entry[];
  /**
   * An empty list means that no role is chosen: roleHoursOf then finds nothing, and the service's
   * hours are drawn.
   */
  roles: Id[];
  service: Service;
  capacityEvents: CapacityEvents;
  capacityLoad: Load;
  dispatch: Dispatch;
};

/** A day's hours from left to right, with a row for each specialist. */
export function DayGrid(props: DayGridProps): ReactElement {
  const { date, day, roster, shown, roles, service, capacityEvents, capacityLoad, dispatch } = props;
  // Undefined when none of the roles has hours of its own. Hours then gets the service instead,
  // while the rows are given both values.
  const roleHours = roleHoursOf(service, roles);
  // Worked out from shown and not from the steady rows, so holding the rows in place does not
  // alter the call order. The memo keeps the same object for the rows until one of the five inputs
  // changes.
  const order = useMemo(
    () => callOrderOf({ service, roster, shown, day, roles }),
    [service, roster, shown, day, roles],
  );
  // The rows are the entries of shown, perhaps in an earlier order while the pointer is over the
  // list. The ref has to stay on the list element, as its rectangle decides whether the pointer
  // has left.
  const { list, rows } = useSteadyRows(shown, day);
  const canWrite = Boolean(service.get("canWrite"));
  // Rows are keyed by specialist, so each keeps its state when the order changes. With three rows
  // the zIndex runs 3, 2, 1 from the top.
  return (
    <div className={classes.day}>
      <div className={classNames(classes.line, classes.labels)}>
        <span />
        <HourLabels />
      </div>
      <div className={classes.grid}>
        <Hours hours={roleHours ?? service} date={date} day={day} />
        <DayHead
          canWrite={canWrite}
          load={capacityLoad}
          events={capacityEvents}
          onRetry={() => dispatch(FetchCapacityEvents(date))}
          dispatch={dispatch}
        />
        <ul ref={list} className={classes.rows}>
          {rows.map((entry, index) => (
            <li
              key={entry.get("specialist").get("id")}
              className={classNames(
                classes.line,
                isOnHoliday(entry, day) && classes.onHoliday,
                entry.get("followed") && classes.followed,
              )}
              title={isOnHoliday(entry, day) ? "On holiday" : undefined}
              // What hangs from a bar lies over the rows below.
              style={{ zIndex: rows.length - index }}
            >
              <div className={classes.who}>
                <CallPlace entry={entry} order={order} canWrite={canWrite} dispatch={dispatch} />
                <RosterSpecialist
                  specialist={entry.get("specialist")}
                  canManage={entry.get("canManage")}
                  canWrite={canWrite}
                  dispatch={dispatch}
                />
              </div>
              <SpecialistDayRoster
                entry={entry}
                order={order}
                service={service}
                roleHours={roleHours}
                dispatch={dispatch}
              />
            </li>
          ))}
        </ul>
      </div>
      <BadgeKey badges={keyOf(shown)} />
    </div>
  );
}
