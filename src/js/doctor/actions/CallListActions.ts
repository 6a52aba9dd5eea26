/*
 * Fetches the referrer's calls one page at a time, and sends ratings and written reflections on a
 * call. Refreshing and paging both go back through FetchCalls, using the period kept at callList
 * in the store, so one handler talks to the server about the list. Its answer enters the store
 * through FetchedCalls, after which the menu closes, the address changes and the statistics are
 * asked for anew. A reflection also reaches the live call state, and may end the call that it was
 * written for.
 */
import { attempt, quietly, reportFailure } from "../../common/actions/attempt";
import { loader } from "../../common/actions/loader";
import { claimMainView } from "../../common/actions/placeOnScreen";
import { StatsActions } from "../../common/actions/StatsActions";
import { UIActions } from "../../common/actions/UIActions";
import { behind } from "../../common/actions/whileBusy";
import type { CaseListAnswer } from "../../common/records/cases/CaseListAnswer";
import type { CaseListEntry } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";
import type { DoctorState } from "../store";
import { callWindow } from "../utils/callWindow";
import { isLeftOver } from "./caseInHand";
import { LiveCallActions } from "./LiveCallActions";
import { MessageListActions } from "./MessageListActions";
import type { CaseRating } from "./MessageListActions/cases";

type CallPage = { calls: CaseListEntry[]; period: string; offset: number; count: number };

type CallRequest = { period: string | null; offset?: number };

const loadCalls = loader("calls", { place: claimMainView });

/** The referrer's list of calls. */
export const CallListActions = buildActions({
  /** Without one of the known periods nothing is fetched. */
  async FetchCalls(context: HandlerContext<CallRequest>, request: CallRequest): Promise<void> {
    const { FetchedCalls } = CallListActions.Actions;
    const { currentState, dispatch, dispatchMe, updateHistory } = context;
    const period = request.period ?? "";
    const offset = request.offset ?? 0;
    // The page size comes from the store and not from the request, so a caller can choose the
    // period and the offset but not how many rows come back.
    const max = currentState<DoctorState>().getIn(["callList", "max"]);
    dispatchMe(request);
    // The window is worked out inside the async callback, so that a throw from callWindow becomes
    // a rejection handed to quietly instead of one that leaves FetchCalls. A null period arrives
    // here as an empty string.
    const fields = await quietly(behind(context), async () => ({ ...callWindow(period), offset, max, type: "CALL" }));
    if (!fields) return;
    await loadCalls(context, fields, {
      request: (page) => http.get<CaseListAnswer>("/consultation", page),
      async show({ cases: calls = [], count = 0 }, page) {
        dispatch(FetchedCalls({ calls, period, offset: page.offset, count }));
        dispatch(UIActions.Actions.HideMenu());
        await updateHistory(path`/calls/${period}`);
        // Not awaited: the list is on the screen by now, and statistics that fail are reported
        // without making FetchCalls fail.
        dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
      },
    });
  },

  FetchedCalls: SimpleAction<CallPage>(),

  async RefreshCalls({ currentState, dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { FetchCalls } = CallListActions.Actions;
    dispatchMe();
    // Period and offset are both taken over, so a referrer on the second page stays there after a
    // refresh.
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
    // The message list does the rating, and its answer is passed on as it is.
    return dispatch(MessageListActions.Actions.RateCase({ id, rating }));
  },

  RatedCase: SimpleAction<CaseRating>(),
  ToggledRow: SimpleAction<{ shown: boolean; data: unknown }>(),

  /** The referrer's reflection on a call. It stays as it was written until the server has it. */
  async SubmitRecord(context: HandlerContext, { id, record }: { id: Id; record: string }): Promise<void> {
    const { SubmittedRecord } = CallListActions.Actions;
    context.dispatchMe();
    const answer = await attempt(context, () => http.post("/consultation/submitRecord", { id, record }));
    // Compared with undefined, not tested for truth: an empty answer from the server still counts
    // as received, and the steps below run.
    if (answer === undefined) return;
    await context.dispatch(SubmittedRecord());
    // Marks the reflection by the call's id before the check below, so it is recorded even when
    // another call has taken the wizard.
    context.dispatch(LiveCallActions.Actions.Reflected(id));
    // A call that has come in meanwhile stays.
    if (!isLeftOver(context, id)) return;
    await context.dispatch(LiveCallActions.Actions.Cancel());
    await context.dispatch(MessageListActions.Actions.RefreshMessages());
  },

  SubmittedRecord: SimpleAction(),
});
