import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import * as reducers from "./reducers/reducers";

export type DoctorState = CommonState;

export const store = createImmutableStore<DoctorState>(reducers);
