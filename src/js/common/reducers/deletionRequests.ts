import type { MapOf } from "immutable";
import type { DeletionRequestPage } from "../records/cases/CaseDeletionRequest";
import { type Persistent, persist } from "../utils/store/persistent";

export type DeletionRequestsState = {
  /** Cases that somebody wants to have deleted. */
  requests: Persistent<DeletionRequestPage>;
  /** The form for a new one is open. */
  deleteRequest: boolean;
};

export const INITIAL_DELETION_REQUESTS_STATE: DeletionRequestsState = {
  requests: persist<DeletionRequestPage>({ items: [], count: 0, offset: 0, max: 10 }),
  deleteRequest: false,
};

export const showRequests = <State extends DeletionRequestsState>(
  state: MapOf<State>,
  requests: DeletionRequestPage,
): MapOf<State> => state.set("requests", persist(requests) as State["requests"]);

/** For the slice of whichever organisation files them. */
export const deletionRequestReactions = {
  RequestDeleteCase: <State extends DeletionRequestsState>(state: MapOf<State>, isOpen: boolean): MapOf<State> =>
    state.set("deleteRequest", isOpen),
  SubmitDeleteRequest: <State extends DeletionRequestsState>(state: MapOf<State>): MapOf<State> =>
    state.set("deleteRequest", false),
};
