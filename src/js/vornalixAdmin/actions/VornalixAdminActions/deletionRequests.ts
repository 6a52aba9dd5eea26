/*
 * Pages through the requests for deletion and rejects single ones. The fetch and the check after a
 * failed rejection share one description of the list, and the offset is read from the store at the
 * moment it is needed. A rejection goes through `change`, which is tied to the fetch of the shown
 * page.
 */
import { changesTo } from "../../../common/actions/changesTo";
import { deletionRequestPages, ifFound, notDecided } from "../../../common/actions/deletionRequests";
import { pastFailure } from "../../../common/actions/pastFailure";
import type { DeletionRequestPage } from "../../../common/records/cases/CaseDeletionRequest";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { AdminPageState } from "../../store";
import { VornalixAdminActions } from ".";

/**
 * A function, since the action set is built from this module's handlers and can't be read yet at
 * this point. Called without an offset, the fetch stays on the page that is shown.
 */
const { change } = changesTo((): DeferredAction<unknown> => VornalixAdminActions.Actions.FetchDeleteRequest());

const list = {
  addressOf: () => "/api/admin/deleteCase/request",
  offsetOf: ({ currentState }: Pick<HandlerContext, "currentState">) =>
    currentState<AdminPageState>().get("vornalixAdmin").get("deleteRequests").get("offset"),
};

/** Cases that practices and services ask to have deleted. */
export const deletionRequestHandlers = {
  /** Without an offset the page that is shown. */
  FetchDeleteRequest: deletionRequestPages({
    ...list,
    fetched: (page): DeferredAction<unknown> => VornalixAdminActions.Actions.FetchedDeletedRequest(page),
  }),
  FetchedDeletedRequest: SimpleAction<DeletionRequestPage>(),

  async RejectRequest(context: HandlerContext, id: Id): Promise<void> {
    context.dispatchMe();
    const send = () => http.post<unknown>(path`/api/admin/deleteCase/rejectRequest/${id}`);
    // Both must fit: the same request with another status was not rejected, so the failure stands.
    const look = ifFound(list, context, (request) => isSameId(request.id, id) && request.status === "Reject");
    await change(context, () => pastFailure(send, look), undefined, notDecided);
  },
};
