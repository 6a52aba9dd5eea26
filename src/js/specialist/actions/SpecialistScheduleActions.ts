/*
 * Shows a specialist's rota by the week and sends the changes to it, to pauses and to being on
 * call. Weeks are loaded through showWeek, which puts the rota into the store, then sets the
 * address and then the view. Changes to slots run inside a helper that reports failures and end in
 * refetch, unless the specialist declined; it reads the rota again if that still has the screen. A
 * confirmed change also reads the user anew, since the status follows from the rota. Moves and
 * removals note their week before they send anything, because another view may be open by the time
 * they need it.
 */
import type { List } from "immutable";
import { attempt, faultOf } from "../../common/actions/attempt";
import { loader } from "../../common/actions/loader";
import { movedSlot, type SlotTimes } from "../../common/actions/movedSlot";
import { notify } from "../../common/actions/notify";
import { ifLost, pastFailure } from "../../common/actions/pastFailure";
import { claimMainView } from "../../common/actions/placeOnScreen";
import { submitSlot } from "../../common/actions/submitSlot";
import { switchTo } from "../../common/actions/switchTo";
import { UIActions } from "../../common/actions/UIActions";
import { UserActions } from "../../common/actions/UserActions";
import { fetchCurrentUser } from "../../common/actions/UserActions/currentUser";
import type { Id } from "../../common/records/people/UserRecord";
import type { NewSchedule, ScheduleEntry, WorkingHours } from "../../common/records/services/ScheduleEntry";
import { isSameId } from "../../common/reducers/caseRows";
import { outdateClashes } from "../../common/utils/cases/sentSlots";
import { isApp } from "../../common/utils/screen/device";
import { http } from "../../common/utils/server/http";
import { mustSucceed } from "../../common/utils/server/mustSucceed";
import { path } from "../../common/utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../common/utils/store/persistent";
import { ISO_DATE } from "../../common/utils/times/dates";
import type { SpecialistState } from "../store";
import { getDurationFromPeriod, neighbouringWeek, type RotaWeek, referenceTime } from "../utils/rotaWeek";
import { LiveCallActions } from "./LiveCallActions";

type RotaHours = Partial<WorkingHours> & {
  workingHours?: WorkingHours[];
  workingDays?: unknown;
  dayWorkingHours?: unknown;
};

type RotaAnswer = RotaHours & { schedule: ScheduleEntry[] };

type Rota = RotaWeek & RotaHours & { schedules: ScheduleEntry[] };

type MovedSchedule = SlotTimes & { id: Id };

/** With the time at which it is removed only this one goes, without it all of its series. */
type RemovedSchedule = { id: Id; time?: number };

/** Without a service for all of them; no minutes end the pause. */
type Pause = { minutes: number; departmentId?: Id; departmentName?: string; isLongPause?: boolean };

/**
 * Leaves out dispatchMe, whose argument differs between handlers, so helpers can take the context
 * of any of them.
 */
type Context = Pick<HandlerContext, "currentState" | "dispatch" | "updateHistory">;

const WHOLE_DAY = 1440;

const NOTICE_SECONDS = 5;

/** The specialist's own rota, and whether they can be called. */
export const SpecialistScheduleActions = buildActions(
  {
    async FetchSchedules(context: HandlerContext<RotaWeek>, request: RotaWeek): Promise<void> {
      const week = withDay(request);
      // A request that gives no range of days ends here, before the store hears of it, so the week
      // on the screen stays.
      if (!getDurationFromPeriod(week)) return;
      context.dispatchMe(week);
      await showWeek(context, week);
    },

    FetchedSchedules: SimpleAction<Rota>(),

    /** For the rota that is on the screen; it never takes the place of anything else. */
    async RefreshSchedules(context: HandlerContext): Promise<void> {
      context.dispatchMe();
      const week = shownWeek(context);
      // Compared when the answer is there: another week, or another view, for which shownWeek
      // gives a null period, makes it differ from the week noted at the start.
      const isStillShown = (): boolean => {
        const { period, weekOf } = shownWeek(context);
        return period === week.period && weekOf === week.weekOf;
      };
      await showWeek(context, week, isStillShown);
    },

    // Counts from the week on the screen and leaves the loading to FetchSchedules. From the day
    // 2024-03-06 it asks for 11 to 17 March.
    async FetchNextWeekSchedules(context: HandlerContext): Promise<void> {
      const { FetchSchedules } = SpecialistScheduleActions.Actions;
      await context.dispatch(FetchSchedules(neighbouringWeek(shownWeek(context), 1)));
    },

    async FetchPrevWeekSchedules(context: HandlerContext): Promise<void> {
      const { FetchSchedules } = SpecialistScheduleActions.Actions;
      await context.dispatch(FetchSchedules(neighbouringWeek(shownWeek(context), -1)));
    },

    ShowScheduleForm: SimpleAction(),
    HideScheduleForm: SimpleAction(),

    async SubmitSchedule(context: HandlerContext, slot: NewSchedule): Promise<void> {
      const { HideScheduleForm, SubmittedSchedule } = SpecialistScheduleActions.Actions;
      context.dispatchMe();
      const outcome = await submitSlot(context, slot, {
        // When the answer is lost, the times that the rota has by now tell whether the slot was
        // made after all.
        fetchTimes: () => fetchTimes(slot),
        fields: { fromMyRota: true },
        async onSaved() {
          await context.dispatch(SubmittedSchedule());
          await context.dispatch(HideScheduleForm());
        },
      });
      // A declined slot changed nothing, and skipping the refetch keeps its clash known for the
      // next try. After a failure the rota is read, as the slot may exist, but the user is read
      // only when it was saved.
      if (outcome !== "declined") await refetch(context, outcome === "saved");
    },

    // The form closes only when the copy is confirmed. The rota is read in either case, since a
    // copy without an answer may have been made.
    async SyncSchedule(context: HandlerContext, { id }: { id: Id }): Promise<void> {
      const { HideScheduleForm, SubmittedSchedule } = SpecialistScheduleActions.Actions;
      context.dispatchMe();
      const isDone = await attempt(context, async () => {
        mustSucceed(await http.post("/specialist/syncScheduleToAllService", { id }));
        await context.dispatch(SubmittedSchedule());
        await context.dispatch(HideScheduleForm());
        return true;
      });
      await refetch(context, isDone);
    },

    SubmittedSchedule: SimpleAction(),

    /** The slot moves at once; when the server doesn't take that, it goes back to where it was. */
    async UpdateSchedule(context: HandlerContext<MovedSchedule>, moved: MovedSchedule): Promise<void> {
      const { UpdatedSchedule } = SpecialistScheduleActions.Actions;
      const week = getDurationFromPeriod(shownWeek(context));
      // Has to be read before dispatchMe puts the new times into the store; afterwards there would
      // be nothing to go back to.
      const former = timesIn(context.currentState<SpecialistState>().get("schedules").get("schedules"), moved.id);
      context.dispatchMe(moved);
      // persist gives the plain answer the same shape as the store's list, so timesIn can read
      // both.
      const fetch = async () => timesIn(persist(await fetchWeek(week)).get("schedule"), moved.id);
      // Combines three sets of times: with 540 to 720 known here, a pull to 540 to 780 and 480 to
      // 720 at the server, it gives 480 to 780.
      const times = former && (await movedSlot(context, { fetch, former, moved }));
      const update = async () => {
        // The combined times come last and so replace those of the pull. Without a former slot
        // they are undefined, and the pulled times are sent as they are.
        mustSucceed(await http.post("/specialist/updateSchedule", { ...moved, ...times }));
        await context.dispatch(UpdatedSchedule(moved.id));
        return true;
      };
      // A known slot for which no times came back is not sent and goes back below. One that the
      // rota in the store doesn't have is sent all the same, but can't be put back.
      const isDone = Boolean(times || !former) && (await attempt(context, update, faultOf));
      // The former times override the moved ones under the same id, so a slot pulled from 540 to
      // 600 returns to 540 even if the refetch fails too.
      if (!isDone && former) context.dispatchMe({ ...moved, ...former });
      await refetch(context, isDone);
    },

    UpdatedSchedule: SimpleAction<Id>(),

    async RemoveSchedule(context: HandlerContext, removed: RemovedSchedule): Promise<void> {
      const { RemovedSchedule } = SpecialistScheduleActions.Actions;
      const week = getDurationFromPeriod(shownWeek(context));
      context.dispatchMe();
      const send = () => http.post<unknown>(path`/specialist/removeSchedule/${removed.id}`, removed);
      // For a removal whose answer was lost: the week is read again, and a slot that is no longer
      // in it counts as removed.
      const isGone = async () => !timesIn(persist(await fetchWeek(week)).get("schedule"), removed.id);
      const isDone = await attempt(context, async () => {
        await pastFailure(send, ifLost(isGone));
        await context.dispatch(RemovedSchedule(removed.id));
        return true;
      });
      await refetch(context, isDone);
    },

    RemovedSchedule: SimpleAction<Id>(),

    /** On call, or off it again: the opposite of what the page shows. */
    async GoOnline(context: HandlerContext): Promise<void> {
      const { GoneOnline } = SpecialistScheduleActions.Actions;
      // Taken from the page and not from the server: on a page that still shows "Offline" the
      // press means going on call, even if that has happened elsewhere.
      const isWanted = !isOnline(context.currentState().get("user").get("status"));
      const app = context.currentState().get("ui").get("appId");
      context.dispatchMe();
      const turn = async () => {
        // The server's address only toggles, so the present status is looked up first, and nothing
        // is sent if it is already the wanted one. Sending blindly could turn "Online" into its
        // opposite.
        const isDone = await switchTo(isWanted, {
          isOn: async () => isOnline((await fetchCurrentUser(app, false)).status),
          turn: () => http.post("/specialist/toggleOnline", { isApp: isApp() }),
        });
        if (isDone) await context.dispatch(GoneOnline());
        // Read even when the switch didn't come about, so the page shows the status that the
        // server has. A refusal throws before this point and leaves the page as it was.
        await context.dispatch(UserActions.Actions.FetchUser());
      };
      await attempt(context, turn, faultOf);
    },

    GoneOnline: SimpleAction(),

    async PauseSchedule(context: HandlerContext<Pick<Pause, "departmentId" | "minutes">>, pause: Pause): Promise<void> {
      const { departmentId, minutes, isLongPause } = pause;
      context.dispatchMe({ departmentId, minutes });
      const isDone = await attempt(context, async () => {
        mustSucceed(await http.post("/specialist/pauseSchedule", { departmentId, minutes, isLongPause }));
        return true;
      });
      // A failed pause is neither announced nor followed by a look at the user. One of 0 minutes
      // skips just the announcement.
      if (!isDone) return;
      if (minutes > 0) await announcePause(pause);
      await context.dispatch(UserActions.Actions.FetchUser());
    },

    // Once the server has confirmed it, the user is read anew; the rota on the screen is not.
    async GoFirstOnCall(context: HandlerContext): Promise<void> {
      const { GoneFirstOnCall } = SpecialistScheduleActions.Actions;
      context.dispatchMe();
      const isDone = await attempt(context, async () => {
        mustSucceed(await http.post("/specialist/goFirstOnCall"));
        await context.dispatch(GoneFirstOnCall());
        return true;
      });
      if (isDone) await context.dispatch(UserActions.Actions.FetchUser());
    },

    GoneFirstOnCall: SimpleAction(),
  },
  "SpecialistSchedule",
);

/**
 * No status, or any other one, counts as off, so a press then asks to go on call.
 */
const isOnline = (status: string | null | undefined): boolean => status === "Online";

const loadRota = loader("rota", { place: claimMainView });

/** None while something else has the screen. */
function shownWeek({ currentState }: Pick<Context, "currentState">): RotaWeek {
  const state = currentState<SpecialistState>();
  const rota = state.get("schedules");
  const isShown = state.get("ui").get("view") === "schedules";
  return { period: isShown ? rota.get("period") : null, weekOf: rota.get("weekOf") };
}

const fetchWeek = (week: ReturnType<typeof getDurationFromPeriod>): Promise<RotaAnswer> =>
  http.get<RotaAnswer>("/specialist/listSchedules", week);

/** At the slot's service, or at all of them, as the slot is. */
async function fetchTimes({ dateFrom, hospitalDepartmentId }: NewSchedule): Promise<SlotTimes[]> {
  // The period "day" still brings the whole week around the date, which is why the entries are
  // filtered by their start date next.
  const { schedule } = await fetchWeek(getDurationFromPeriod({ period: "day", weekOf: dateFrom }));
  // A service missing on both sides counts as the same, while a slot without one doesn't match an
  // entry of service 31.
  return schedule
    .filter(
      (entry) => entry.startDate === dateFrom && isSameId(entry.hospitalDepartmentId ?? "", hospitalDepartmentId ?? ""),
    )
    .map((entry) => ({ startTime: entry.dailyMinutesFrom, endTime: entry.dailyMinutesTo }));
}

/**
 * Ids may differ in type, as "7" from a moved slot and 7 in the rota, so they are compared through
 * isSameId. No list, or no match, gives undefined.
 */
function timesIn(entries: List<Persistent<ScheduleEntry>> | null, id: Id): SlotTimes | undefined {
  const entry = entries?.find((each) => isSameId(each.get("id"), id));
  return entry && { startTime: entry.get("dailyMinutesFrom"), endTime: entry.get("dailyMinutesTo") };
}

/** The day view always has a day, which its address names. */
function withDay({ period, weekOf }: RotaWeek): RotaWeek {
  // Other periods keep their weekOf, even null: "thisweek" then follows the clock, so a page left
  // open from Friday to Monday refreshes to the new week.
  const day = period === "day" && referenceTime({ period, weekOf });
  return { period, weekOf: day ? day.format(ISO_DATE) : weekOf };
}

async function showWeek(context: Context, week: RotaWeek, isStillShown?: () => boolean): Promise<void> {
  const { FetchedSchedules } = SpecialistScheduleActions.Actions;
  const { HideMenu, SetCurrentView } = UIActions.Actions;
  const duration = getDurationFromPeriod(week);
  // This is what makes a refresh do nothing while something else has the screen.
  if (!duration) return;
  await loadRota(
    context,
    { ...week, ...duration },
    {
      isStillShown,
      request: () => fetchWeek(duration),
      // Also called when the fetch failed: the missing list becomes an empty one, and the chosen
      // period still gets its place on the screen.
      async show({ schedule: schedules = [], ...answer }, _query, error) {
        const { workingDays, workingHourFromMins, workingHourToMins, dayWorkingHours, workingHours } = answer;
        // Just these five go on from the answer next to the schedules; one that it lacks is passed
        // as undefined.
        const hours = { workingDays, workingHourFromMins, workingHourToMins, dayWorkingHours, workingHours };
        // The rota goes into the store before the view turns to it, so the view doesn't open on
        // the slots of the week before.
        context.dispatch(FetchedSchedules({ ...week, schedules, ...hours }));
        context.dispatch(HideMenu());
        await context.updateHistory(addressOf(week));
        context.dispatch(SetCurrentView("schedules"));
        if (!error) await context.dispatch(LiveCallActions.Actions.RefreshLiveCall({ videocall: true }));
      },
    },
  );
}

/** The week itself isn't kept: a step back to it shows the current one. */
function addressOf({ period, weekOf }: RotaWeek): string {
  // A day gives /schedules/day/2024-03-06, while the current week gives /schedules/thisweek
  // without a date.
  return period === "day" ? path`/schedules/day/${weekOf ?? ""}` : path`/schedules/${period ?? ""}`;
}

/** After a change: who is on call follows from the rota. Of one that failed only the answer may have been lost. */
async function refetch({ dispatch }: Pick<Context, "dispatch">, isDone = false): Promise<void> {
  // What is known of clashes may no longer hold after a change, so the next submit can't rely on
  // it. This comes before the awaited reads, so a submit made meanwhile doesn't use it either.
  outdateClashes();
  if (isDone) await dispatch(UserActions.Actions.FetchUser());
  await dispatch(SpecialistScheduleActions.Actions.RefreshSchedules());
}

async function announcePause({ minutes, departmentName }: Pause): Promise<void> {
  // Brings the spaces on both sides, so the sentence joins up with or without a service: "calls
  // for Cardiology today." or "calls for the next 20 minutes."
  const where = departmentName ? ` for ${departmentName} ` : " ";
  const howLong = minutes === WHOLE_DAY ? "today." : `for the next ${minutes} minutes.`;
  await notify("info", `You will not receive calls${where}${howLong}`, { seconds: NOTICE_SECONDS });
}
