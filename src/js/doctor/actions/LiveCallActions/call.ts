import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { NewCall } from "../../../common/records/NewCall";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import type { Fields, Persistent } from "../../../common/utils/persistent";
import type { TimerId } from "../../reducers/livecall/LiveCallState";
import type { DoctorState } from "../../store";
import type { LiveCallActions } from ".";

type LiveCall = typeof LiveCallActions.Actions;

/** The code to dial with lives five minutes; nobody should read it out in the last seconds. */
const UNDIALLED_CALL_LIFETIME = 270_000;

/** A case as the server created it, with its view of the case being built. */
export type CreatedCase = { call: CaseRecord; newCall?: Partial<NewCall> };

/** Placing a call and following it. */
export const callHandlers = {
  PreConsultByCallback: SimpleAction(),
  CreatedCall: SimpleAction<CreatedCase>(),
  TryAgain: SimpleAction<string>(),
  ResumeCall: SimpleAction<Persistent<CaseRecord>>(),

  /** Unless the referrer dials, the wizard returns to its first step. */
  async AutoReset({ Actions, currentState, dispatch, dispatchMe }: HandlerContext<TimerId>): Promise<void> {
    const { GoFirstStep }: LiveCall = Actions;
    const timer = setTimeout(() => {
      const livecall = currentState<DoctorState>().get("livecall");
      const isAwaited = livecall.get("autoResetFunctionId") === timer;
      const isUndialled = livecall.get("livecall") && livecall.getIn(["newCall", "step"]) === 4;
      if (isAwaited && isUndialled) dispatch(GoFirstStep());
    }, UNDIALLED_CALL_LIFETIME);
    dispatchMe(timer);
  },

  RefreshLiveCall: SimpleAction<Fields | undefined>(),
  RefreshedLiveCall: SimpleAction<{ call: CaseRecord | null }>(),
};
