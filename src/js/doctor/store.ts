import type { MapOf } from "immutable";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import type { MessageListState } from "../common/reducers/messageList";
import type { StatsState } from "../common/reducers/stats";
import * as reducers from "./reducers/reducers";

export type DoctorState = CommonState & {
  stats: MapOf<StatsState>;
  messageList: MapOf<MessageListState>;
};

export const store = createImmutableStore<DoctorState>(reducers);
