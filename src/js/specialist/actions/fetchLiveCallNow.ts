import { reportFailure } from "../../common/actions/attempt";
import { latestAnswer } from "../../common/actions/latestAnswer";
import { repeatLater } from "../../common/actions/repeatLater";
import { StatsActions } from "../../common/actions/StatsActions";
import { allTexts } from "../../common/actions/TextState";
import { textArrived } from "../../common/actions/unsavedTexts";
import { http } from "../../common/utils/server/http";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { CaseAnswer } from "../reducers/livecall/LiveCallState";
import { saveAnswerNow, watchDraft } from "./draftSaving";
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
  const isDraftOutdated = watchDraft(context);
  try {
    const answer = await latestCurrentCase(readCurrentCase(query));
    if (!answer) return;
    await dispatch(RefreshedLiveCall({ ...answer, isDraftOutdated: isDraftOutdated() }));
    await dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
  } catch (error) {
    reportFailure(error);
    repeatLater(error, CONFLICT_DELAY, () => dispatch(RefreshLiveCall(query)));
  }
}

/** What was written on the call before it was left may still be on its way. Should it never arrive, the call comes without. */
async function readCurrentCase(query?: CurrentCaseQuery): Promise<CaseAnswer> {
  const read = () => http.get<CaseAnswer>("/consultation/current", query);
  const textsBehind = allTexts().filter(({ left }) => left);
  const answer = await read();
  const text = textsBehind.find(({ name }) => name === `case ${answer.call?.id}`);
  if (!text) return answer;
  await textArrived(text.name).catch(reportFailure);
  return read();
}
