/*
 * Builds a reducer over an empty map and registers no reactions, so the state holds no fields.
 */
import { createReducer } from "../../common/utils/createReducer";
import { mapOf } from "../../common/utils/persistent";

export type DashboardState = Record<never, never>;

export const INITIAL_DASHBOARD_STATE = mapOf<DashboardState>({});

/** What waits for the specialist. */
export const dashboard = createReducer(INITIAL_DASHBOARD_STATE).build();
