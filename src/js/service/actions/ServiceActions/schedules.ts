/*
 * Adds, moves and removes single times on duty on the server and shows the outcome in the roster.
 * Each handler passes its request to dispatchMe before anything is sent, so the screen needn't
 * wait for the server. Whether a move or removal without an answer has arrived is read from that
 * day's roster, fetched afresh and searched by the helpers at the end. The handlers finish with
 * refetch, except that an accepted duty with a new call order goes on to SaveSpecialistOrdering
 * and a declined one just fetches the roster.
 */
import type { List } from "immutable";
import { attempt, faultOf } from "../../../common/actions/attempt";
import { movedSlot, type SlotTimes } from "../../../common/actions/movedSlot";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { submitSlot } from "../../../common/actions/submitSlot";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RosterBar, RosterEntry } from "../../../common/records/services/RosterEntry";
import type { NewSchedule } from "../../../common/records/services/ScheduleEntry";
import { outdateClashes } from "../../../common/utils/cases/sentSlots";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { toShownDate } from "../../../common/utils/times/dates";
import { ownServiceAddress, serviceState } from "../../utils/managedService";
import { shownCallOrder } from "../chosenCallOrder";
import { fetchRoster } from "../fetchRoster";
import { ServiceActions } from ".";

/** A time on duty to add for a specialist. */
export type ScheduleRequest = NewSchedule & {
  specialistId: Id;
  /** In which order the specialists are called from that day on, by their ids. */
  ordering?: Id[];
};

/** The same day, other minutes. */
type MovedDuty = { id: Id; startTime: number; endTime: number; specialistId: Id; day: string };

/** With the time at which it is removed only this one goes, without it all of its series. */
type RemovedDuty = { id: Id; time: number };

/**
 * Enough to find one bar again in a roster: whose it is, on which day, and its id.
 */
type Duty = Pick<MovedDuty, "id" | "specialistId" | "day">;

/** Single times on duty. */
export const scheduleHandlers = {
  async CreateSchedule(context: HandlerContext<ScheduleRequest>, request: ScheduleRequest): Promise<void> {
    const { ordering, ...slot } = request;
    // Read before the first dispatch and await, since the state may change from there on; the new
    // order is later saved against this one.
    const stored = shownCallOrder(context);
    context.dispatchMe(request);
    const duty = { specialistId: slot.specialistId, day: slot.dateFrom };
    // Asks the server, not the state, which may lack what colleagues have added.
    const fetchTimes = async () => dutiesIn(await fetchDay(context, duty.day), duty);
    const outcome = await submitSlot(context, slot, { fetchTimes, fields: { ordering } });
    // What it would have overwritten may be new to the screen.
    if (outcome === "declined") return void (await context.dispatch(ServiceActions.Actions.FetchRoster()));
    // A call order is saved only once the duty itself is in.
    if (outcome === "failed" || !ordering) return refetch(context);
    // This way doesn't pass through refetch, so the clashes are marked as outdated here.
    outdateClashes();
    const selectedDate = toShownDate(slot.dateFrom);
    const order = { specialistIds: ordering, stored, selectedDate };
    await context.dispatch(ServiceActions.Actions.SaveSpecialistOrdering(order));
  },

  /** The bar moves at once; when the server doesn't take that, it goes back to where it was. */
  async UpdateSchedule(context: HandlerContext<MovedDuty>, moved: MovedDuty): Promise<void> {
    // Has to come before dispatchMe, which moves the bar: afterwards the old minutes could no
    // longer be read.
    const former = timesIn(serviceState(context).get("roster"), moved);
    context.dispatchMe(moved);
    // Without a former bar there is nothing to compare, and the minutes are sent as they were
    // asked for. Otherwise those that movedSlot settles on replace them.
    const times = former && (await movedSlot(context, { fetch: () => fetchTimes(context, moved), former, moved }));
    const sent = { ...moved, ...times };
    const send = () => http.post<unknown>("/specialist/updateSchedule", sent);
    const isMoved = async (): Promise<boolean> => {
      const latest = await fetchTimes(context, moved);
      // A bar that is no longer there gives undefined, which equals no minutes, so it counts as
      // not moved.
      return latest?.startTime === sent.startTime && latest.endTime === sent.endTime;
    };
    const update = () => attempt(context, () => pastFailure(send, ifLost(isMoved)), faultOf);
    // With a former bar but no settled times nothing is sent, and the bar goes back. An update
    // that ends as undefined counts as failed, too.
    const isDone = Boolean(times || !former) && (await update()) !== undefined;
    // The former minutes are spread last, so they win over the moved ones.
    if (!isDone && former) context.dispatchMe({ ...moved, ...former });
    await refetch(context);
  },

  // The specialist and the day serve just to look the bar up afterwards; the reducers and the
  // server get the rest.
  async DeleteSchedule(
    context: HandlerContext<RemovedDuty>,
    { specialistId, day, ...removed }: RemovedDuty & Duty,
  ): Promise<void> {
    const { id } = removed;
    context.dispatchMe(removed);
    const send = () => http.post<unknown>(path`/specialist/removeSchedule/${id}`, removed);
    const isGone = async () => !(await fetchTimes(context, { id, specialistId, day }));
    await attempt(context, () => pastFailure(send, ifLost(isGone)), faultOf);
    await refetch(context);
  },
};

type Roster = List<Persistent<RosterEntry>>;

/**
 * Undefined when the specialist isn't on the roster or has no bars under that day.
 */
const barsIn = (roster: Roster, { specialistId, day }: Omit<Duty, "id">) =>
  roster
    .find((each) => each.get("specialist").get("id") === specialistId)
    ?.get("rosters")
    .get(day);

const timesOf = (bar: Persistent<RosterBar>): SlotTimes => ({
  startTime: bar.get("fromMins"),
  endTime: bar.get("toMins"),
});

function timesIn(roster: Roster, { id, ...duty }: Duty): SlotTimes | undefined {
  const bar = barsIn(roster, duty)?.find((each) => each.get("id") === id);
  return bar && timesOf(bar);
}

function dutiesIn(roster: Roster, duty: Omit<Duty, "id">): SlotTimes[] {
  // Pauses are no time on duty. Whoever has no bars gets an empty list, not undefined.
  const bars = barsIn(roster, duty)?.filter((bar) => !bar.get("pause"));
  return bars?.map(timesOf).toArray() ?? [];
}

async function fetchTimes(context: Pick<HandlerContext, "currentState">, duty: Duty): Promise<SlotTimes | undefined> {
  return timesIn(await fetchDay(context, duty.day), duty);
}

async function fetchDay(context: Pick<HandlerContext, "currentState">, date: string): Promise<Roster> {
  // The same day as start and end; no third one, as the call order doesn't matter here.
  const day = toShownDate(date);
  return persist(await fetchRoster(ownServiceAddress(context), [day, day]));
}

/** Also after a failure: only the answer may have been lost. */
async function refetch({ dispatch }: Pick<HandlerContext, "dispatch">): Promise<void> {
  outdateClashes();
  await dispatch(ServiceActions.Actions.FetchRoster());
}
