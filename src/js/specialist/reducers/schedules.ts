import { createReducer } from "../../common/utils/createReducer";
import { mapOf } from "../../common/utils/persistent";

export type SchedulesState = {
  period: string | null;
  weekOf: string | null;
  schedules: unknown;
  showScheduleForm: boolean;
};

/** The specialist's own rota. */
export const schedules = createReducer(
  mapOf<SchedulesState>({ period: null, weekOf: null, schedules: null, showScheduleForm: false }),
).build();
