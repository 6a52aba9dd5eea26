/*
 * Connects the shared list of a user's own deletion requests to the practice's part of the store.
 * It holds no state: requests and load state come from the store, and the three practice actions
 * for fetching, asking and cancelling are handed down for the list to dispatch.
 */
import type { ReactElement } from "react";
import { OwnDeletionRequests } from "../../common/components/cases/OwnDeletionRequests";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticePageState } from "../store";

const { CancelRequest, FetchPracticeDeleteRequest, RequestDeleteCase } = PracticeActions.Actions;

/** Cases that the practice wants to have deleted. */
export function PracticeManagerDeleteRequest({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  return (
    <OwnDeletionRequests
      requests={store.get("practice").get("requests")}
      load={loadOf(store, "deletionRequests")}
      dispatch={dispatch}
      fetchPage={FetchPracticeDeleteRequest}
      openForm={RequestDeleteCase}
      cancel={CancelRequest}
    />
  );
}
