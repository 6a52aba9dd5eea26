import type { MapOf } from "immutable";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import { type CallListState, callList } from "../common/reducers/callList";
import { type ImagesState, images } from "../common/reducers/images";
import { type MessageListState, messageList } from "../common/reducers/messageList";
import { type StatsState, stats } from "../common/reducers/stats";
import { ui } from "../common/reducers/ui";
import { user } from "../common/reducers/user";
import { type VoIPState, voip } from "../common/reducers/voip";
import { type DashboardState, dashboard } from "./reducers/dashboard";
import { livecall, type SpecialistLiveCallState } from "./reducers/livecall";
import { type SchedulesState, schedules } from "./reducers/schedules";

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

export const store = createImmutableStore<SpecialistState>({
  ui,
  user,
  images,
  callList,
  messageList,
  stats,
  schedules,
  livecall,
  voip,
  dashboard,
});
