/*
 * Puts the availability box together. The user record is reduced to a state and a list of
 * services, and these decide which parts appear: the main control, the list of services, a line of
 * status, and the switches. The parts keep no copy of the state, so they agree with each other at
 * each render. Changes leave through `dispatch` and return as a new `user`.
 */
import type { MapOf } from "immutable";
import { memo, type ReactElement, type ReactNode } from "react";
import type { UserState } from "../../../common/reducers/user";
import { styled } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { useOverTime } from "../../../common/utils/times/useOverTime";
import { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import type { DashboardState } from "../../reducers/dashboard";
import { type Availability, availabilityOf, endsWithDay, type LiveService, timeOfDay } from "./availability";
import { FirstOnCallSection, MachineDetection } from "./CallSwitches";
import { Headline } from "./Headline";
import classes from "./HeadlineStatistics.module.css";
import { OnCallControl } from "./OnCallControl";

const ColourCoding = styled("span", classes.until);

type RosterHeadlineProps = Pick<DashboardState, "canManageRoster" | "canClaimFirstOnCall"> & {
  user: MapOf<UserState>;
  horizontal?: boolean;
  dispatch: Dispatch;
};

/** Where a specialist goes on call, pauses and takes the first calls. */
export const RosterHeadline = memo(function RosterHeadline(props: RosterHeadlineProps) {
  const { user, canManageRoster, canClaimFirstOnCall, horizontal, dispatch } = props;
  // Worked out anew as time passes, because a pause runs out without any change to `user`. It has
  // to be called before the early return below, as hooks must run in the same order at each
  // render.
  const availability = useOverTime(() => availabilityOf(user));
  const { state, services } = availability;
  // With no service that takes calls there is nothing to switch, and the state worked out for an
  // empty list means nothing.
  if (!canManageRoster || services.length === 0) return null;
  return (
    <Headline
      title="Availability"
      titleClassName={classes.availability}
      horizontal={horizontal}
      warning={state !== "offCall"}
      number={<OnCallControl state={state} dispatch={dispatch} />}
      subtitle={
        <>
          {state === "onCall" && services.length > 1 && (
            <ServiceList services={services} onlineTill={user.get("onlineTill")} dispatch={dispatch} />
          )}
          <Status {...availability} user={user} />
          {state === "onCall" && canClaimFirstOnCall && (
            <FirstOnCallSection isFirstOnCall={Boolean(user.get("isFirstOnCall"))} dispatch={dispatch} />
          )}
          <MachineDetection user={user} dispatch={dispatch} />
        </>
      }
    />
  );
});

type ServiceListProps = { services: LiveService[]; onlineTill?: string | null; dispatch: Dispatch };

/** For which of the services the specialist is rung. */
function ServiceList({ services, onlineTill, dispatch }: ServiceListProps): ReactElement {
  const { PauseSchedule } = SpecialistScheduleActions.Actions;
  // As long as no service is paused, the status line below the list speaks for all of them. Once
  // one is paused, each service gets its own note and that line goes, so the same time is not told
  // twice.
  const isAnyPaused = services.some(({ pausedTill }) => pausedTill);
  const statusOf = ({ pausedTill }: LiveService): ReactNode => {
    // A pause for the rest of the day is told without a time: "until 11:59 pm" would say no more.
    if (pausedTill) return `On call paused ${endsWithDay(pausedTill) ? "" : `until ${timeOfDay(pausedTill)}`}`;
    // Gives false, null or an empty text when there is nothing to tell, and React renders none of
    // these.
    return isAnyPaused && onlineTill && `On call until ${onlineTill}`;
  };
  // Unticking a service pauses it for 24 * 60 = 1440 minutes, marked as a long pause; ticking it
  // again sends 0 minutes. The `departmentId` limits both to this service, unlike the pauses from
  // the main button's menu.
  const switchService = ({ id: departmentId, name: departmentName, pausedTill }: LiveService): void => {
    const service = { departmentId, departmentName };
    dispatch(
      PauseSchedule(pausedTill ? { minutes: 0, ...service } : { minutes: 24 * 60, isLongPause: true, ...service }),
    );
  };
  return (
    <ul className={classes.services}>
      {services.map((service) => (
        <li key={service.id}>
          <label>
            <input type="checkbox" checked={!service.pausedTill} onChange={() => switchService(service)} />
            {service.name}
          </label>{" "}
          <small>{statusOf(service)}</small>
        </li>
      ))}
    </ul>
  );
}

/** Until when the specialist is on call or paused; with several services their list tells it of each. */
function Status({ state, services, user }: Availability & { user: MapOf<UserState> }): ReactElement | null {
  // `pausedTill` is a moment in milliseconds and still has to be formatted; `onlineTill` is
  // already a text such as "05:00 pm" and is shown as it is.
  const [pausedTill, onlineTill] = [user.get("pausedTill"), user.get("onlineTill")];
  if (state === "paused" && pausedTill) {
    return (
      <p>
        On call paused until <ColourCoding>{timeOfDay(pausedTill)}</ColourCoding>
      </p>
    );
  }
  // Off call and paused for the day end here without a line. So does being on call with some
  // service paused, where the list has a note for each.
  if (state !== "onCall" || !onlineTill || services.some((service) => service.pausedTill)) return null;
  return (
    <p>
      On call until <ColourCoding>{onlineTill}</ColourCoding>
      {services.length === 1 && ` for ${services[0]?.name}`}
    </p>
  );
}
