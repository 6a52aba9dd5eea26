/*
 * Connects the general list of deletion requests to the service's part of the store and to the
 * service's actions. The action creators are handed over uncalled, together with dispatch, so the
 * list itself decides when to fetch a page, open the form or cancel a request.
 */
import type { ReactElement } from "react";
import { OwnDeletionRequests } from "../../common/components/cases/OwnDeletionRequests";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { ServiceActions } from "../actions/ServiceActions";
import type { ServicePageState } from "../store";

const { CancelRequest, FetchServiceDeleteRequest, RequestDeleteCase } = ServiceActions.Actions;

/** Cases that the service wants to have deleted. */
export function ServiceManagerDeleteRequest({ store, dispatch }: StoreProps<ServicePageState>): ReactElement {
  return (
    <OwnDeletionRequests
      requests={store.get("service").get("requests")}
      load={loadOf(store, "deletionRequests")}
      dispatch={dispatch}
      fetchPage={FetchServiceDeleteRequest}
      openForm={RequestDeleteCase}
      cancel={CancelRequest}
    />
  );
}
