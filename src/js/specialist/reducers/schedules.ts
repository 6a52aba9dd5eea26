/*
 * Holds the rota that the specialist looks at and whether the form for a new time is shown.
 * FetchedSchedules fills it, UpdateSchedule then changes a single entry in place, and the arrival
 * of a case list empties it again. The form's flag is independent of all that.
 */
import type { List, MapOf } from "immutable";
import type { ScheduleEntry, WorkingHours } from "../../common/records/services/ScheduleEntry";
import { isSameId } from "../../common/reducers/caseRows";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { CallListActions } from "../../doctor/actions/CallListActions";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import type { SpecialistScheduleActions } from "../actions/SpecialistScheduleActions";
import type { RotaWeek } from "../utils/rotaWeek";

export type SchedulesState = RotaWeek &
  Partial<WorkingHours> & {
    /**
     * Null means that no rota is loaded, which differs from an empty list, a rota without entries.
     */
    schedules: List<Persistent<ScheduleEntry>> | null;
    showScheduleForm: boolean;
    workingHours?: List<Persistent<WorkingHours>>;
    workingDays?: unknown;
    dayWorkingHours?: unknown;
  };

/**
 * Leaves weekOf and the form's flag as they are.
 */
const leave = (state: MapOf<SchedulesState>): MapOf<SchedulesState> => patch(state, { schedules: null, period: null });

/** The specialist's own rota. */
export const schedules = createReducer(
  mapOf<SchedulesState>({ period: null, weekOf: null, schedules: null, showScheduleForm: false }),
)
  .reactTo<typeof SpecialistScheduleActions>({
    // toObject unwraps only the outermost level, so the lists inside remain Immutable.
    FetchedSchedules: (state, rota) => patch(state, persist(rota).toObject()),
    ShowScheduleForm: (state) => state.set("showScheduleForm", true),
    HideScheduleForm: (state) => state.set("showScheduleForm", false),
  })
  .reactOnlyTo<typeof SpecialistScheduleActions>("SpecialistSchedule", {
    // Without a loaded rota the value stays null, and an unknown id changes no entry.
    UpdateSchedule: (state, { id, startTime, endTime }) =>
      state.update(
        "schedules",
        (entries) =>
          entries?.map((entry) =>
            isSameId(entry.get("id"), id)
              ? patch(entry, { dailyMinutesFrom: startTime, dailyMinutesTo: endTime })
              : entry,
          ) ?? null,
      ),
  })
  .reactTo<typeof CallListActions>({ FetchedCalls: leave })
  .reactTo<typeof MessageListActions>({ FetchedMessages: leave })
  .build();
