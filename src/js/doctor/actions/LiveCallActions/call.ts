import type { MapOf } from "immutable";
import { reportFailure } from "../../../common/actions/attempt";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import { repeatOnConflict } from "../../../common/actions/repeatOnConflict";
import { StatsActions } from "../../../common/actions/StatsActions";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { NewCall } from "../../../common/records/NewCall";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import type { Fields, Persistent } from "../../../common/utils/persistent";
import type { TimerId } from "../../reducers/livecall/LiveCallState";
import type { DoctorState } from "../../store";
import { MessageListActions } from "../MessageListActions";
import { LiveCallActions } from ".";

/** The code to dial with lives five minutes; nobody should read it out in the last seconds. */
const UNDIALLED_CALL_LIFETIME = 270_000;

const CONFLICT_DELAY = 1000;

/** Their lists show a report that has just been completed. */
const PERIODS_WITH_REPORTS = ["completed", "outstanding"];

const claimActiveCase = placeOnScreen();

/** A case as the server created it, with its view of the case being built. */
export type CreatedCase = { call: CaseRecord; newCall?: Partial<NewCall> };

type ActiveCaseAnswer = { call: CaseRecord | null };

/** The new-case view lies over a list, which must not come to the front under the referrer's hands. */
function showsReports(state: MapOf<DoctorState>): boolean {
  const period = state.getIn(["messageList", "period"]);
  return !state.getIn(["livecall", "livecall"]) && period !== null && PERIODS_WITH_REPORTS.includes(period);
}

/** Placing a call and following it. */
export const callHandlers = {
  PreConsultByCallback: SimpleAction(),
  CreatedCall: SimpleAction<CreatedCase>(),
  TryAgain: SimpleAction<string>(),
  ResumeCall: SimpleAction<Persistent<CaseRecord>>(),

  /** Unless the referrer dials, the wizard returns to its first step. */
  async AutoReset({ currentState, dispatch, dispatchMe }: HandlerContext<TimerId>): Promise<void> {
    const { GoFirstStep } = LiveCallActions.Actions;
    const timer = setTimeout(() => {
      const livecall = currentState<DoctorState>().get("livecall");
      const isAwaited = livecall.get("autoResetFunctionId") === timer;
      const isUndialled = livecall.get("livecall") && livecall.getIn(["newCall", "step"]) === 4;
      if (isAwaited && isUndialled) dispatch(GoFirstStep());
    }, UNDIALLED_CALL_LIFETIME);
    dispatchMe(timer);
  },

  /** Takes the server's message that something has changed, or options of its own. */
  async RefreshLiveCall(context: HandlerContext<Fields | undefined>, news: Fields | undefined): Promise<void> {
    const { RefreshedLiveCall, RefreshLiveCall } = LiveCallActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const isLatest = claimActiveCase();
    dispatchMe(news);
    try {
      const answer = await http.post<ActiveCaseAnswer>("/consultation/current", news);
      if (news?.command === "completeSummarisation" && showsReports(currentState<DoctorState>())) {
        await dispatch(MessageListActions.Actions.RefreshMessages());
      }
      if (isLatest()) await dispatch(RefreshedLiveCall(answer));
      if (!news?.skipRefreshStats) await dispatch(StatsActions.Actions.FetchStats());
    } catch (error) {
      reportFailure(error);
      repeatOnConflict(error, CONFLICT_DELAY, () => dispatch(RefreshLiveCall(news)));
    }
  },

  async RefreshedLiveCall(
    { dispatch, dispatchMe }: HandlerContext<ActiveCaseAnswer>,
    answer: ActiveCaseAnswer,
  ): Promise<void> {
    const { call } = answer;
    if (call?.status === "ASSIGNED" && !call.videocall) {
      dispatch(VoIPActions.Actions.Prompt("Connected to specialist"));
    }
    dispatchMe(answer);
  },
};
