import type { MapOf } from "immutable";
import * as common from "../../common/reducers/reducers";
import { createReducer, type Reducer } from "../../common/utils/store/createReducer";
import { type Fields, patch } from "../../common/utils/store/persistent";
import type { LiveCallActions } from "../actions/LiveCallActions";
import type { SpecialistScheduleActions } from "../actions/SpecialistScheduleActions";

/** A list that also gives way to the rota; behind a case that is opened for its report it stands for the worklist. */
function besideCases<State extends Fields & { period: string | null }>(
  list: Reducer<MapOf<State>>,
): Reducer<MapOf<State>> {
  const show = (period: string | null) => (state: MapOf<State>) => patch(state, { period } as Partial<State>);
  const rules = createReducer(list(undefined, { type: "" }))
    .reactTo<typeof LiveCallActions>({ OpenedCompletedCall: show("outstanding") })
    .reactTo<typeof SpecialistScheduleActions>({ FetchedSchedules: show(null) })
    .build();
  return (state, action) => rules(list(state, action), action);
}

export const callList = besideCases(common.callList);
export const messageList = besideCases(common.messageList);
