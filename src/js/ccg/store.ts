/*
 * Creates the page's store from the slices that the reducers module exports, typed as the common
 * state plus `ccg`.
 */
import type { MapOf } from "immutable";
import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import type { CcgState } from "./reducers/ccg";
import * as reducers from "./reducers/reducers";

export type CcgPageState = CommonState & { ccg: MapOf<CcgState> };

export const store = createImmutableStore<CcgPageState>(reducers);
