/*
 * Creates the referrer application's store from its reducers and gives the type of the state that
 * it holds. The store is made when the module is first loaded, and importers share that one
 * instance.
 */
import type { MapOf } from "immutable";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import type { CallListState } from "../common/reducers/callList";
import type { CPDListState } from "../common/reducers/cpdList";
import type { ImagesState } from "../common/reducers/images";
import type { MessageListState } from "../common/reducers/messageList";
import type { PatientListState } from "../common/reducers/patientList";
import type { StatsState } from "../common/reducers/stats";
import type { VoIPState } from "../common/reducers/voip";
import type { FavouriteSpecialistsState } from "./reducers/favouriteSpecialists";
import type { LiveCallState } from "./reducers/livecall/LiveCallState";
import type { NavigatorState } from "./reducers/navigator";
import type { PatientRecordState } from "./reducers/patientRecord";
import * as reducers from "./reducers/reducers";

/**
 * The keys repeat the names that reducers/reducers exports, except ui and user, which come with
 * CommonState. A new slice needs both an export there and a key here.
 */
export type DoctorState = CommonState & {
  stats: MapOf<StatsState>;
  callList: MapOf<CallListState>;
  messageList: MapOf<MessageListState>;
  cpdList: MapOf<CPDListState>;
  patientList: MapOf<PatientListState>;
  images: MapOf<ImagesState>;
  voip: MapOf<VoIPState>;
  livecall: MapOf<LiveCallState>;
  favouriteSpecialists: MapOf<FavouriteSpecialistsState>;
  patientRecord: MapOf<PatientRecordState>;
  navigator: MapOf<NavigatorState>;
};

/**
 * The whole module is passed, so each of its exports is taken for a slice's reducer.
 */
export const store = createImmutableStore<DoctorState>(reducers);
