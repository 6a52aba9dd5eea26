/*
 * Loads the on-call roster of the managed service and the capacity events of a day. A change of
 * the parameters goes into the store first; the two fetches then read the period and the role from
 * there, and their answers come back as actions of their own. Both loads are keyed by what was
 * asked for, so that a late answer for another day or role can be told from the current one.
 */
import { loader } from "../../../common/actions/loader";
import { tellOutdated } from "../../../common/actions/tellOutdated";
import { behind } from "../../../common/actions/whileBusy";
import type { Id } from "../../../common/records/people/UserRecord";
import type { CapacityEvent, RosterEntry } from "../../../common/records/services/RosterEntry";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { dateAndMinute } from "../../../common/utils/times/workingTime";
import type { ServicePageState } from "../../store";
import { managedService, serviceAddress } from "../../utils/managedService";
import { daySegment, fetchRoster } from "../fetchRoster";
import { ServiceActions } from ".";

/** What the roster shows. Days are written "DD/MM/YYYY"; null stands for none, or for today. */
export type RosterParams = {
  selectedDate: string | null;
  start: string | null;
  end: string | null;
  roles: Id[];
};

const loadRoster = loader("roster");
const loadCapacityEvents = loader("capacityEvents");

/** Who answers for the service, and when. */
export const rosterHandlers = {
  UpdateRosterParams(context: HandlerContext<Partial<RosterParams>>, changed: Partial<RosterParams>): void {
    const { FetchCapacityEvents, FetchRoster } = ServiceActions.Actions;
    // Has to come first: both fetches below read the parameters from the store, not from
    // `changed`.
    context.dispatchMe(changed);
    context.dispatch(FetchRoster());
    // Needs a day in this very change. A cleared day, or a change that names none, asks for the
    // roster alone.
    if (changed.selectedDate) context.dispatch(FetchCapacityEvents(changed.selectedDate));
  },

  async FetchRoster(context: HandlerContext<Id>): Promise<void> {
    const ids = managedService(context);
    if (!ids) return;
    const { selectedDate, start, end } = rosterParams(context);
    const today = dateAndMinute().date;
    // Two days or three: on 5 March with 8 March selected and no period these are 05/03, 05/03 and
    // 08/03; with nothing selected the last one drops out.
    const days = [start ?? today, end ?? today, selectedDate].filter((day) => day !== null);
    context.dispatchMe(ids.serviceId);
    await loadRoster(
      context,
      { ...ids, days },
      {
        async request() {
          // Wrapped in an object, so that an answer without entries, as after a failure, empties
          // the roster through the default in `show`.
          return { entries: await fetchRoster(serviceAddress(ids), days) };
        },
        show: ({ entries = [] }) => context.dispatch(ServiceActions.Actions.FetchedRoster(entries)),
        // Mostly after a change, which may not be on the screen yet.
        onOutdated: tellOutdated(context),
      },
    );
  },

  FetchedRoster: SimpleAction<RosterEntry[]>(),

  /** Those of the role that is shown; without roles there are none. */
  async FetchCapacityEvents(context: HandlerContext<string>, day: string): Promise<void> {
    const ids = managedService(context);
    if (!ids) return;
    // The first chosen role counts; an empty list gives null.
    const [roleId = null] = rosterParams(context).roles;
    context.dispatchMe(day);
    await loadCapacityEvents(
      behind(context),
      { ...ids, day, roleId },
      {
        async request() {
          // Answers without a request, yet still passes through `show`, so the events of a former
          // role or day don't stay on the screen.
          if (roleId === null) return { events: [] };
          // For 08/03/2024 and role 51 the address ends in "/capacityEvents/08-03-2024/51".
          const address = `${serviceAddress(ids)}/capacityEvents${daySegment(day)}${path`/${roleId}`}`;
          return { events: await http.get<CapacityEvent[]>(address) };
        },
        show: ({ events = [] }) => context.dispatch(ServiceActions.Actions.FetchedCapacityEvents(events)),
      },
    );
  },

  FetchedCapacityEvents: SimpleAction<CapacityEvent[]>(),
};

const rosterParams = ({ currentState }: Pick<HandlerContext, "currentState">): RosterParams =>
  currentState<ServicePageState>().get("service").get("rosterParams").toJSON();
