/*
 * Keeps three slots, each with a case or null. Opening puts the given case into its slot in place
 * of the one there, and closing empties it; no reaction touches another slot, so cases of
 * different kinds can be open together.
 */
import type { MapOf } from "immutable";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { Reactions } from "../../../common/utils/createReducer";
import type { Persistent } from "../../../common/utils/persistent";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { PracticeState } from ".";

type Case = Persistent<CaseRecord>;

/** The cases that are open over the page: one that was answered, one that waits, and one whose recording is played. */
export type OpenedCasesState = Record<"selectedReport" | "selectedRequest" | "selectedCall", Case | null>;

export const INITIAL_OPENED_CASES_STATE: OpenedCasesState = {
  selectedReport: null,
  selectedRequest: null,
  selectedCall: null,
};

/**
 * `satisfies` checks the reactions but keeps their own names and types, so the practice reducer
 * can pick out OpenReport and use it for ReadReport as well.
 */
export const openedCaseReactions = {
  OpenReport: (state, call) => state.set("selectedReport", call),
  CloseReport: (state) => state.set("selectedReport", null),
  OpenRequest: (state, call) => state.set("selectedRequest", call),
  CloseRequest: (state) => state.set("selectedRequest", null),
  OpenCall: (state, call) => state.set("selectedCall", call),
  CloseCall: (state) => state.set("selectedCall", null),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
