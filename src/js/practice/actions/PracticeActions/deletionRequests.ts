import dayjs from "dayjs";
import { attempt } from "../../../common/actions/attempt";
import { changesTo } from "../../../common/actions/changesTo";
import { deletionRefusal } from "../../../common/actions/deletionRefusal";
import { loader } from "../../../common/actions/loader";
import type { DeletionRequestPage, NewDeletionRequest } from "../../../common/records/CaseDeletionRequest";
import type { Id } from "../../../common/records/UserRecord";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { SHOWN_DATE } from "../../../common/utils/dates";
import { http } from "../../../common/utils/http";
import { path } from "../../../common/utils/path";
import type { PracticePageState } from "../../store";
import { ownPractice, ownPracticeAddress } from "../../utils/managedPractice";
import { PracticeActions } from ".";

const PAGE_SIZE = 10;

const loadRequests = loader("deletionRequests");

const { change } = changesTo((): DeferredAction<unknown> => PracticeActions.Actions.FetchPracticeDeleteRequest());

/** Cases that the system's administrators are asked to delete. */
export const deletionRequestHandlers = {
  /** Opens the form, or closes it. */
  RequestDeleteCase: SimpleAction<boolean>(),

  async SubmitDeleteRequest(context: HandlerContext, request: NewDeletionRequest): Promise<void> {
    const address = path`/api/admin/practices/practiceDeleteRequest/${ownPractice(context)}`;
    const answer = await attempt(context, () => http.post(address, request), deletionRefusal(request.caseId));
    if (answer === undefined) return;
    await context.dispatchMe();
    await context.dispatch(PracticeActions.Actions.FetchPracticeDeleteRequest());
  },

  /** Without an offset the page that is shown. */
  async FetchPracticeDeleteRequest(context: HandlerContext, offset: number | undefined): Promise<void> {
    const shown = context.currentState<PracticePageState>().get("practice").get("requests").get("offset");
    const today = dayjs();
    const from = today.subtract(6, "month").startOf("month").format(SHOWN_DATE);
    context.dispatchMe();
    await loadRequests(
      context,
      { offset: offset ?? shown, max: PAGE_SIZE, from, to: today.format(SHOWN_DATE), searchKey: "" },
      {
        request: (query) => http.post<DeletionRequestPage>(`${ownPracticeAddress(context)}/delete/request`, query),
        show: ({ items = [], count = 0 }, { offset, max }) =>
          context.dispatch(PracticeActions.Actions.FetchedPracticeDeleteRequest({ items, count, offset, max })),
      },
    );
  },

  FetchedPracticeDeleteRequest: SimpleAction<DeletionRequestPage>(),

  async CancelRequest(context: HandlerContext, id: Id): Promise<void> {
    context.dispatchMe();
    await change(context, () => http.post(`${ownPracticeAddress(context)}${path`/cancelRequest/${id}`}`));
  },
};
