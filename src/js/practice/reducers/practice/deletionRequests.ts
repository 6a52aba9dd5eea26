/*
 * Keeps the page of deletion requests and whether the form for a new one is open; the two change
 * independently.
 */
import type { MapOf } from "immutable";
import type { DeletionRequestPage } from "../../../common/records/CaseDeletionRequest";
import type { Reactions } from "../../../common/utils/createReducer";
import { type Persistent, persist } from "../../../common/utils/persistent";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { PracticeState } from ".";

export type DeletionRequestsState = {
  /** Cases that somebody wants to have deleted. */
  requests: Persistent<DeletionRequestPage>;
  /** The form for a new one is open. */
  deleteRequest: boolean;
};

/**
 * The count starts at 0 and not at null, so before the first answer the state looks like an empty
 * list.
 */
export const INITIAL_DELETION_REQUESTS_STATE: DeletionRequestsState = {
  requests: persist<DeletionRequestPage>({ items: [], count: 0, offset: 0, max: 10 }),
  deleteRequest: false,
};

export const deletionRequestReactions = {
  FetchedPracticeDeleteRequest: (state, requests) => state.set("requests", persist(requests)),
  RequestDeleteCase: (state, isOpen) => state.set("deleteRequest", isOpen),
  // Closes the form at once; the list stays as it is until a fetched page replaces it.
  SubmitDeleteRequest: (state) => state.set("deleteRequest", false),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
