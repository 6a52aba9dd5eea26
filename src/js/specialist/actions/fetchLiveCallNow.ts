/*
 * Reads the specialist's current case and shows it with any report of it that was left unsaved,
 * then fetches the statistics; a failure is reported and handed to `repeatLater`.
 */
import { reportFailure } from "../../common/actions/attempt";
import { latestAnswer } from "../../common/actions/latestAnswer";
import { repeatLater } from "../../common/actions/repeatLater";
import { StatsActions } from "../../common/actions/StatsActions";
import { http } from "../../common/utils/server/http";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { CaseAnswer } from "../reducers/livecall/LiveCallState";
import { saveAnswerNow, watchDraft, watchLeftReports } from "./draftSaving";
import { LiveCallActions } from "./LiveCallActions";

export type CurrentCaseQuery = { videocall?: boolean };

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const CONFLICT_DELAY = 500;

const latestCurrentCase = latestAnswer<CaseAnswer>();

/** What the specialist is called to, without waiting for more news of it. */
export async function fetchLiveCallNow(context: Context, query?: CurrentCaseQuery): Promise<void> {
  const { RefreshedLiveCall, RefreshLiveCall } = LiveCallActions.Actions;
  const { dispatch } = context;
  await saveAnswerNow();
  // Both watches must begin before the request: they note what is here now, and edits made while
  // the answer is underway would otherwise go unnoticed.
  const isDraftOutdated = watchDraft(context);
  const withLeftReport = watchLeftReports();
  try {
    const answer = await latestCurrentCase(http.get("/consultation/current", query));
    // Without an answer the screen stays as it is, and no statistics are fetched.
    if (!answer) return;
    const call = withLeftReport(answer.call);
    await dispatch(RefreshedLiveCall({ ...answer, call, isDraftOutdated: isDraftOutdated() }));
    // Caught on its own: a failure of the statistics must not reach the handler below, which could
    // have the case read again.
    await dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
  } catch (error) {
    reportFailure(error);
    repeatLater(error, CONFLICT_DELAY, () => dispatch(RefreshLiveCall(query)));
  }
}
