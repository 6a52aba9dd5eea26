/*
 * Holds the case on the specialist's screen, a claimed call-back, and the questions that dialogs
 * ask about a case. Server answers about the case go through `showCurrent` and `showOpened`, which
 * decide what survives from the case held so far. `livecall` and `openedCall` tell which of the
 * two put it there. When calls, messages or schedules are fetched, `leaveLive` clears only
 * `livecall`, so the case itself stays held.
 */
import type { MapOf } from "immutable";
import type { InvitationActions } from "../../../common/actions/InvitationActions";
import type { UIActions } from "../../../common/actions/UIActions";
import { createReducer } from "../../../common/utils/store/createReducer";
import { type Fields, mapOf, patch, persist } from "../../../common/utils/store/persistent";
import type { CallListActions } from "../../../doctor/actions/CallListActions";
import type { MessageListActions } from "../../../doctor/actions/MessageListActions";
import type { LiveCallActions } from "../../actions/LiveCallActions";
import type { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import { showCurrent, showOpened, withoutQuestions } from "./arrival";
import { INITIAL_SPECIALIST_LIVECALL_STATE, type SpecialistLiveCallSlice } from "./LiveCallState";
import { openCaseReactions } from "./openCase";

type State = SpecialistLiveCallSlice;

/** A list takes the screen. */
const leaveLive = (state: State): State =>
  patch(state, { livecall: false, openedCall: state.get("openedCall") ?? false });

/** A question whose answer goes to the report that was being written; those of the lists stay. */
const leaveEditor = (state: State): State => {
  // A callback marks a reassignment that the editor asked for; one without it stays. An outcome
  // question counts even after it was cancelled, since cancelling leaves its map in place.
  const isEditors = state.get("reassigningCase")?.get("callback") || state.get("reassigningOutcome");
  return isEditors ? withoutQuestions(state) : state;
};

/** What a dialog asks about: the fields that are not given stay. */
const ask = <Question extends Fields>(question: MapOf<Question> | undefined, fields: Partial<Question>) =>
  patch(question ?? mapOf({} as Question), fields);

/** The case that the specialist works on, and the dialogs that ask where it goes on to. */
export const livecall = createReducer(INITIAL_SPECIALIST_LIVECALL_STATE)
  .reactOnlyTo<typeof LiveCallActions>("SpecialistLiveCall", openCaseReactions)
  .reactOnlyTo<typeof LiveCallActions>("SpecialistLiveCall", {
    // Opening without a code keeps the one that was given before.
    Open: (state, code) => (code ? state.set("code", code) : state),
    // Drops a case that was opened for its report. Clearing `openedCall` matters too: while it is
    // set, `showCurrent` keeps the case even if the server reports none.
    Opened: (state) => (state.get("openedCall") ? patch(state, { call: null, openedCall: false }) : state),
    StartCompleteReport: (state, { cardMode }) => state.set("cardMode", cardMode),
    // The later answer keeps `justCompleted` only if it is about the case already held; for
    // another case it is set to false.
    OpenCompletedCall: (state, { justCompleted = false, cardMode }) => patch(state, { justCompleted, cardMode }),
    RefreshedLiveCall: showCurrent,
    OpenedCompletedCall: showOpened,
    FetchedPatientRelCompletedCalls: (state, answer) => state.set("relCompletedCases", persist(answer)),

    ClaimedMessage: (state) => state.set("alreadyRequestedCode", true),
    // A call-back just claimed comes to the front, until a newly arriving call sets it aside.
    ClaimedCallback: (state, call) => patch(state, { callback: persist(call), callbackAside: false }),
    ReturnedToCallback: (state) => state.set("callbackAside", false),
    CancelClaimedCallback: (state) => state.set("callback", null),
    // Both must exist: an answer that comes after the call-back was cancelled can't bring it back,
    // and an empty answer ends it.
    RefreshedCallback: (state, call) =>
      state.update("callback", (claimed) => (call && claimed ? patch(claimed, persist(call).toObject()) : null)),
    OpenRequest: (state, call) => state.set("selectedRequest", call),
    CloseRequest: (state) => state.set("selectedRequest", null),

    // Merged rather than replaced, so rules that were fetched earlier stay with the question.
    ReassigningCase: (state, { call, skipTip, callback }) =>
      state.update("reassigningCase", (question) => ask(question, { case: call, skipTip, callback })),
    // Works in either order: if the rules come before the question, they start its map and wait
    // there.
    FetchedReassignmentRules: (state, { rules }) =>
      state.update("reassigningCase", (question) => ask(question, { rules: persist(rules) })),
    // Only the case is cleared; the rules and the callback remain in the map.
    CancelReassigningCase: (state) => state.update("reassigningCase", (question) => ask(question, { case: null })),
    // Set as a whole, so nothing of a former outcome question carries over.
    ReassigningOutcome: (state, { call, outcome, ...answer }) =>
      state.set("reassigningOutcome", mapOf({ case: call, redirectOutcome: outcome, ...answer })),
    CancelReassigningOutcome: (state) =>
      state.update("reassigningOutcome", (question) => ask(question, { case: null })),
    // Missing rules are stored as null, while an empty list stays a list.
    AddaddendumCase: (state, { call, rules }) =>
      state.set("addAddendumCase", mapOf({ case: call, rules: rules ? persist(rules) : null })),
    CancelAddaddendumCase: (state) => state.set("addAddendumCase", mapOf({ case: null, rules: null })),
  })
  .reactTo<typeof InvitationActions>({
    // A claimed call-back is kept and comes forward, as no call is left to go before it.
    CanceledInvitation: (state) => patch(state, { call: null, livecall: false, callbackAside: false }),
  })
  .reactTo<typeof UIActions>({ SetCurrentView: (state, view) => (view === "call" ? state : leaveEditor(state)) })
  .reactTo<typeof SpecialistScheduleActions>({ FetchedSchedules: leaveLive })
  .reactTo<typeof CallListActions>({ FetchedCalls: leaveLive })
  .reactTo<typeof MessageListActions>({ FetchedMessages: leaveLive })
  .build();
