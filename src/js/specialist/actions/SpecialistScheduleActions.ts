import { claimMainView } from "../../common/actions/placeOnScreen";
import { UIActions } from "../../common/actions/UIActions";
import type { ScheduleEntry, WorkingHours } from "../../common/records/ScheduleEntry";
import type { Id } from "../../common/records/UserRecord";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/buildActions";

/** "any" and "day" are told by a day of theirs. */
export type RotaWeek = { period: string | null; weekOf: string | null };

type Rota = RotaWeek &
  Partial<WorkingHours> & {
    schedules: ScheduleEntry[];
    workingHours?: WorkingHours[];
    workingDays?: unknown;
    dayWorkingHours?: unknown;
  };

/** The specialist's own rota. */
export const SpecialistScheduleActions = buildActions({
  FetchSchedules({ dispatch, dispatchMe }: HandlerContext<RotaWeek>, week: RotaWeek): void {
    claimMainView();
    dispatchMe(week);
    dispatch(UIActions.Actions.HideMenu());
    dispatch(UIActions.Actions.SetCurrentView("schedules"));
  },

  FetchedSchedules: SimpleAction<Rota>(),
  ShowScheduleForm: SimpleAction(),
  HideScheduleForm: SimpleAction(),
  UpdateSchedule: SimpleAction<{ id: Id; startTime: number; endTime: number }>(),
});
