/*
 * Fits the shared handling of deletion requests to the practice page. It is given the addresses,
 * the place of the current offset in the slice and the actions that fetch and show a page; the
 * submit, fetchPage and cancel it returns become handlers here.
 */
import { deletionRequestsOf } from "../../../common/actions/deletionRequests";
import type { DeletionRequestPage } from "../../../common/records/cases/CaseDeletionRequest";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, SimpleAction } from "../../../common/utils/store/buildActions";
import type { PracticePageState } from "../../store";
import { ownPractice, ownPracticeAddress } from "../../utils/managedPractice";
import { PracticeActions } from ".";

const requests = deletionRequestsOf({
  ownAddress: ownPracticeAddress,
  // Requests are filed at an address of their own: for practice 6 it is
  // /api/admin/practices/practiceDeleteRequest/6.
  newAddress: (context) => path`/api/admin/practices/practiceDeleteRequest/${ownPractice(context)}`,
  offsetOf: ({ currentState }) => currentState<PracticePageState>().get("practice").get("requests").get("offset"),
  // The action is looked up at the call and not while this module loads, when PracticeActions may
  // not be built yet.
  fetch: (): DeferredAction<unknown> => PracticeActions.Actions.FetchPracticeDeleteRequest(),
  fetched: (page): DeferredAction<unknown> => PracticeActions.Actions.FetchedPracticeDeleteRequest(page),
});

/** Cases that the system's administrators are asked to delete. */
export const deletionRequestHandlers = {
  /** Opens the form, or closes it. */
  RequestDeleteCase: SimpleAction<boolean>(),
  SubmitDeleteRequest: requests.submit,
  FetchPracticeDeleteRequest: requests.fetchPage,
  FetchedPracticeDeleteRequest: SimpleAction<DeletionRequestPage>(),
  CancelRequest: requests.cancel,
};
