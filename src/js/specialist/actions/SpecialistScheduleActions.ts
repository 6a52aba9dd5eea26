import { buildActions, SimpleAction } from "../../common/utils/buildActions";

/** The specialist's own rota. */
export const SpecialistScheduleActions = buildActions({
  FetchSchedules: SimpleAction<{ period: string; weekOf: string | null }>(),
  FetchedSchedules: SimpleAction<{ period: string; weekOf: string | null; schedules: unknown }>(),
});
