/*
 * Ties the shared handling of deletion requests to the service that is being managed.
 * `deletionRequestsOf` gets the addresses, the offset and the actions to dispatch, and gives back
 * the handlers for filing, fetching and withdrawing.
 */
import { deletionRequestsOf } from "../../../common/actions/deletionRequests";
import type { DeletionRequestPage } from "../../../common/records/cases/CaseDeletionRequest";
import { type DeferredAction, SimpleAction } from "../../../common/utils/store/buildActions";
import { ownServiceAddress, serviceState } from "../../utils/managedService";
import { ServiceActions } from ".";

const requests = deletionRequestsOf({
  ownAddress: ownServiceAddress,
  // Filing has an address of its own below that of the service.
  newAddress: (context) => `${ownServiceAddress(context)}/serviceDeleteRequest`,
  // Read from the store at each call, so it is the offset of that moment.
  offsetOf: (context) => serviceState(context).get("requests").get("offset"),
  // Wrapped in a function so that `ServiceActions` is read when a fetch is due, not while this
  // module is still loading.
  fetch: (): DeferredAction<unknown> => ServiceActions.Actions.FetchServiceDeleteRequest(),
  fetched: (page): DeferredAction<unknown> => ServiceActions.Actions.FetchedServiceDeleteRequest(page),
});

/** Cases that the system's administrators are asked to delete. */
export const deletionRequestHandlers = {
  /** Opens the form, or closes it. */
  RequestDeleteCase: SimpleAction<boolean>(),
  SubmitDeleteRequest: requests.submit,
  FetchServiceDeleteRequest: requests.fetchPage,
  FetchedServiceDeleteRequest: SimpleAction<DeletionRequestPage>(),
  CancelRequest: requests.cancel,
};
