import { attempt, quietly } from "../../common/actions/attempt";
import { claimMainView } from "../../common/actions/placeOnScreen";
import { StatsActions } from "../../common/actions/StatsActions";
import { UIActions } from "../../common/actions/UIActions";
import type { CaseListAnswer } from "../../common/records/CaseListAnswer";
import type { CaseListEntry } from "../../common/records/CaseRecord";
import type { Id } from "../../common/records/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/buildActions";
import { http } from "../../common/utils/http";
import { mustSucceed } from "../../common/utils/mustSucceed";
import { path } from "../../common/utils/path";
import type { DoctorState } from "../store";
import { callWindow } from "../utils/callWindow";
import { LiveCallActions } from "./LiveCallActions";
import { MessageListActions } from "./MessageListActions";
import type { CaseRating } from "./MessageListActions/cases";

type CallPage = { calls: CaseListEntry[]; period: string; offset: number; count: number };

type CallRequest = { period: string | null; offset?: number };

/** The referrer's list of calls. */
export const CallListActions = buildActions({
  /** Without one of the known periods nothing is fetched. */
  async FetchCalls(context: HandlerContext<CallRequest>, request: CallRequest): Promise<void> {
    const { FetchedCalls } = CallListActions.Actions;
    const { currentState, dispatch, dispatchMe, updateHistory } = context;
    const period = request.period ?? "";
    const offset = request.offset ?? 0;
    const max = currentState<DoctorState>().getIn(["callList", "max"]);
    dispatchMe(request);
    await quietly(context, async () => {
      const { from, to, inProgress } = callWindow(period);
      const isLatest = claimMainView();
      const fields = { from, to, offset, max, inProgress, type: "CALL" };
      const { cases: calls, count } = await http.get<CaseListAnswer>("/consultation", fields);
      if (!isLatest()) return;
      await dispatch(FetchedCalls({ calls, period, offset, count }));
      await dispatch(StatsActions.Actions.FetchStats());
      await updateHistory(path`/calls/${period}`);
      dispatch(UIActions.Actions.HideMenu());
    });
  },

  FetchedCalls: SimpleAction<CallPage>(),

  async RefreshCalls({ currentState, dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { FetchCalls } = CallListActions.Actions;
    dispatchMe();
    const list = currentState<DoctorState>().get("callList");
    await dispatch(FetchCalls({ period: list.get("period"), offset: list.get("offset") }));
  },

  async FetchCallsAtOffset(
    { currentState, dispatch, dispatchMe }: HandlerContext<number>,
    offset: number,
  ): Promise<void> {
    const { FetchCalls } = CallListActions.Actions;
    dispatchMe(offset);
    await dispatch(FetchCalls({ period: currentState<DoctorState>().getIn(["callList", "period"]), offset }));
  },

  /** Tells whether the server took the rating. */
  async RateCase({ dispatch }: HandlerContext, { id, rating }: CaseRating): Promise<boolean> {
    return dispatch(MessageListActions.Actions.RateCase({ id, rating }));
  },

  RatedCase: SimpleAction<CaseRating>(),
  ToggledRow: SimpleAction<{ shown: boolean; data: unknown }>(),

  /** The referrer's reflection on a call. It stays as it was written until the server has it. */
  async SubmitRecord(context: HandlerContext, { id, record }: { id: Id; record: string }): Promise<void> {
    const { SubmittedRecord } = CallListActions.Actions;
    context.dispatchMe();
    await attempt(context, async () => {
      mustSucceed(await http.post("/consultation/submitRecord", { id, record }));
      await context.dispatch(SubmittedRecord());
      // A call that has come in meanwhile stays.
      const shownId = context.currentState<DoctorState>().getIn(["livecall", "call", "id"]);
      if (isSameId(shownId, id)) await context.dispatch(LiveCallActions.Actions.Cancel());
      await context.dispatch(MessageListActions.Actions.RefreshMessages());
    });
  },

  SubmittedRecord: SimpleAction(),
});
