import { List, type MapOf } from "immutable";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { NewCall } from "../../../common/records/cases/NewCall";
import { isSameId } from "../../../common/reducers/caseRows";
import { isSameNhsNumber } from "../../../common/utils/cases/isSameNhsNumber";
import { type Fields, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import { type ActiveCase, type LiveCallSlice, type LiveCallState, stageOf } from "./LiveCallState";
import { build, type LiveCallReactions, numberOf } from "./newCall";

/** The server reports the case no more: how it must have ended. A booked call has its specialist before anybody answers. */
function end(call: Persistent<ActiveCase>): Persistent<ActiveCase> {
  const wasTaken = !["CALLED", "TERMINATED"].includes(call.get("status")) && call.get("specialistId");
  const wasAnswered = call.get("callback") ? call.get("callbackAnswered") : wasTaken;
  const isLeft = call.get("type") === "CALL" && call.get("status") === "HUNGUP";
  const ended = isLeft ? call : call.set("status", wasAnswered ? "COMPLETED" : "TERMINATED");
  return call.get("followupCallStatus") === "CONNECTED" ? ended.set("followupCallStatus", "COMPLETED") : ended;
}

/**
 * The server names another call once a further one is over: should there be one more, it is as new. A call-back that
 * waits is named when nobody talks.
 */
function knownWith(state: LiveCallSlice, call: CaseRecord): LiveCallState["knownCalls"] {
  const isWaiting = call.callback && call.status === "CALLED";
  const others = Object.entries(state.get("knownCalls")).filter(
    ([, stage]) => stage === "CALLED" || !(isWaiting || stage === "AGAIN"),
  );
  return { ...Object.fromEntries(others), [call.id]: stageOf(call) };
}

/** The case under way with a service, and what is shown over it. */
export const activeCaseReactions: LiveCallReactions = {
  RefreshedLiveCall: (state, { call, isDeleted }) => {
    const held = isDeleted ? null : state.get("call");
    const knownCalls = call ? knownWith(state, call) : {};
    const current = patch(state.remove("lastCall"), { knownCalls });
    // Another patient's call-back, which still waits, does not take the screen from a call that has just ended.
    const isOther = held && call?.callback && call.status === "CALLED" && !isSameId(held.get("id"), call.id);
    if (!call || isOther) return build(current.set("call", held ? end(held) : null), { tryAgain: false });
    return patch(current, {
      livecall: true,
      // It showed the files of the case that stood in place of this one.
      showUploadShareFiles: false,
      call: persist<ActiveCase>({ ...call, showLightbox: held?.get("showLightbox") }),
      newCall: persist<NewCall>({ step: 1, folder: null, nhsNumber: null, mode: 1, tryAgain: false }),
    });
  },
  FoundCallback: (state, call) =>
    patch(state, { lastCall: persist<ActiveCase>(call), knownCalls: knownWith(state, call) }),
  // Whoever had turned to something else wants to be in it again.
  StartedVideo: (state) => patch(state, { knownCalls: {} }),
  ResumeCall: (state, call) => state.set("call", call),
  // One that was set aside is written already, and comes first.
  Reflect: (state, call) =>
    patch(state, { reflectedCall: state.get("reflectedCall") ?? call, isReflectionAside: false }),
  SetReflectionAside: (state) => state.set("isReflectionAside", true),
  // By now it may be another call's turn.
  Reflected: (state, id) =>
    isSameId(state.getIn(["reflectedCall", "id"]), id) ? state.remove("reflectedCall") : state,

  CommentOutcome: (state, commented) => {
    const open = state.get("commentCall");
    const isSameCase = open && isSameId(open.get("id"), commented.get("id"));
    const callback = commented.get("postUpdateCallback") ?? (isSameCase ? open.get("postUpdateCallback") : undefined);
    return state.set("commentCall", commented.set("postUpdateCallback", callback));
  },
  CancelCommentOutcome: (state) => state.set("commentCall", null),
};

/** Another view takes the screen. Whoever comes back starts a new case, for which the staged files were not meant. */
export function leave(state: LiveCallSlice): LiveCallSlice {
  const lastCall = state.get("call") ?? state.get("lastCall");
  return patch(state.remove("call"), { livecall: false, lastCall, stagedFiles: List() });
}

function merge<R extends Fields>(own: MapOf<R> | null | undefined, other: MapOf<R> | undefined): MapOf<R> | undefined {
  return own && other ? (own.merge(other) as MapOf<R>) : (other ?? own ?? undefined);
}

/** Back to where the referrer was before inviting specialists to the video call that is cancelled now. */
export function resumeAfterInvitation(state: LiveCallSlice): LiveCallSlice {
  const call = state.get("call");
  const saved = state.get("savedNewCaseStep") ?? state.get("newCall");
  const back = state.remove("call").set("knownCalls", {}).set("livecall", true);
  if (!call) return back.set("newCall", saved);

  const nhsNumber = call.getIn(["patient", "nhsNumber"]);
  const isAnothers = numberOf(saved) && nhsNumber && !isSameNhsNumber(numberOf(saved), nhsNumber);
  if (isAnothers) return back.set("newCall", persist<NewCall>({ step: 1, mode: 0 }));

  const resumed = patch(saved, {
    nhsNumber: numberOf(saved) ?? nhsNumber,
    folder: merge(saved.get("folder"), call.get("folder")),
  }).update(
    "pendingCall",
    (pending) =>
      pending &&
      patch(pending, {
        previousConsultations: merge(pending.get("previousConsultations"), call.get("previousConsultations")),
        sharedCaseIds: call.get("sharedCaseIds") ?? pending.get("sharedCaseIds"),
      }),
  );
  return back.set("newCall", resumed);
}
