/*
 * Creates the store of the specialist application from the exports of the reducers module, whose
 * names become the names of the slices.
 */
import type { MapOf } from "immutable";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import type { CallListState } from "../common/reducers/callList";
import type { ImagesState } from "../common/reducers/images";
import type { MessageListState } from "../common/reducers/messageList";
import type { StatsState } from "../common/reducers/stats";
import type { VoIPState } from "../common/reducers/voip";
import type { DashboardState } from "./reducers/dashboard";
import type { SpecialistLiveCallState } from "./reducers/livecall/LiveCallState";
import * as reducers from "./reducers/reducers";
import type { SchedulesState } from "./reducers/schedules";

/**
 * Has to be kept in step with those exports by hand: a slice named here needs a reducer exported
 * under the same name.
 */
export type SpecialistState = CommonState & {
  images: MapOf<ImagesState>;
  callList: MapOf<CallListState>;
  messageList: MapOf<MessageListState>;
  stats: MapOf<StatsState>;
  schedules: MapOf<SchedulesState>;
  livecall: MapOf<SpecialistLiveCallState>;
  voip: MapOf<VoIPState>;
  dashboard: MapOf<DashboardState>;
};

/**
 * Created on first import, so all importers share one store.
 */
export const store = createImmutableStore<SpecialistState>(reducers);
