import { changesTo } from "../../../common/actions/changesTo";
import { deletionRequestPages, notDecided } from "../../../common/actions/deletionRequests";
import type { DeletionRequestPage } from "../../../common/records/cases/CaseDeletionRequest";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { AdminPageState } from "../../store";
import { VornalixAdminActions } from ".";

const { change } = changesTo((): DeferredAction<unknown> => VornalixAdminActions.Actions.FetchDeleteRequest());

/** Cases that practices and services ask to have deleted. */
export const deletionRequestHandlers = {
  /** Without an offset the page that is shown. */
  FetchDeleteRequest: deletionRequestPages({
    addressOf: () => "/api/admin/deleteCase/request",
    offsetOf: ({ currentState }) =>
      currentState<AdminPageState>().get("vornalixAdmin").get("deleteRequests").get("offset"),
    fetched: (page): DeferredAction<unknown> => VornalixAdminActions.Actions.FetchedDeletedRequest(page),
  }),
  FetchedDeletedRequest: SimpleAction<DeletionRequestPage>(),

  async RejectRequest(context: HandlerContext, id: Id): Promise<void> {
    context.dispatchMe();
    await change(context, () => http.post(path`/api/admin/deleteCase/rejectRequest/${id}`), undefined, notDecided);
  },
};
