import type { MapOf } from "immutable";
import type { CaseRecord } from "../../common/records/CaseRecord";
import type { Id } from "../../common/records/UserRecord";
import { createReducer } from "../../common/utils/createReducer";
import { mapOf, type Persistent } from "../../common/utils/persistent";

export type SpecialistLiveCallState = {
  /** The case that is shown is the one that the server reports as current. */
  livecall: boolean;
  /** It was opened for its report instead. */
  openedCall?: boolean;
  call: Persistent<CaseRecord> | null;
  justCompleted: boolean;
  /** A claimed call-back that waits to be dialled. */
  callback: Persistent<CaseRecord> | null;
  /** The case whose report has just been sent. */
  recentlySubmitted: Id | null;
};

export type SpecialistLiveCallSlice = MapOf<SpecialistLiveCallState>;

export const INITIAL_SPECIALIST_LIVECALL_STATE = mapOf<SpecialistLiveCallState>({
  livecall: false,
  call: null,
  justCompleted: false,
  callback: null,
  recentlySubmitted: null,
});

/** The case that the specialist works on. */
export const livecall = createReducer(INITIAL_SPECIALIST_LIVECALL_STATE).build();
