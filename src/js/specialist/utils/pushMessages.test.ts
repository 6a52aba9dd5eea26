/*
 * Checks which actions follow a pushed message, for the user's own topic and for the shared
 * inboxes. A spy takes the place of the context's `dispatch`, while the state comes from a started
 * store, so the tests compare what would be dispatched without carrying it out.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { recordActions } from "../../common/actions/fixture";
import { InvitationActions } from "../../common/actions/InvitationActions";
import { StatsActions } from "../../common/actions/StatsActions";
import { UserActions } from "../../common/actions/UserActions";
import { userTopic } from "../../common/utils/server/liveChannel";
import { startSpecialist } from "../actions/fixture";
import { LiveCallActions } from "../actions/LiveCallActions";
import { SpecialistDashboardActions } from "../actions/SpecialistDashboardActions";
import { pushMessages, sharedInboxTopics } from "./pushMessages";
import { QUIET_REFRESH } from "./quietRefresh";

const { MessageListActions } = await import("../../doctor/actions/MessageListActions");

const ME = 9;
const REFRESH = ["FetchSpecialistAllData", QUIET_REFRESH];

const dispatch = vi.fn();

// The recorded creators yield their name and argument as an array, which is why the rows below can
// spell out actions as plain lists.
beforeEach(() => {
  dispatch.mockReset();
  recordActions(LiveCallActions.Actions, "RefreshLiveCall");
  recordActions(SpecialistDashboardActions.Actions, "FetchSpecialistAllData");
  recordActions(StatsActions.Actions, "FetchStats", "EnableBookingInform");
  recordActions(InvitationActions.Actions, "InvitationReceived");
  recordActions(UserActions.Actions, "TranscribedSpeech");
  recordActions(MessageListActions.Actions, "RefreshMessages");
});

// A row without actions expects that nothing is dispatched. The `command` of a call makes no
// difference.
test.each([
  [{ type: "call", command: "refresh" }, ["RefreshLiveCall"]],
  [{ type: "video" }, ["RefreshLiveCall", { videocall: true }]],
  [{ type: "message" }, REFRESH],
  [{ type: "stats" }, ["FetchStats"]],
  [{ type: "bookingInform" }, ["EnableBookingInform"]],
  [{ type: "invitation", call: { id: 70 } }, ["InvitationReceived", { call: { id: 70 } }]],
  [{ type: "transcribe", text: "a" }, ["TranscribedSpeech", { type: "transcribe", text: "a" }]],
  [{ type: "questionnaireCompleted" }],
])("the message %j leads to %j", (message, ...actions) => {
  const { getState: currentState } = startSpecialist({});
  // `userTopic` gives handlers by topic; the first one is taken, whatever its address.
  const [heed] = Object.values(userTopic(ME, pushMessages({ currentState, dispatch } as never)));
  heed?.(message as never);
  // Each action is wrapped once more because `mock.calls` holds a list of arguments for each call.
  expect(dispatch.mock.calls).toEqual(actions.map((action) => [action]));
});

// Without an originator the message counts as news, while the user's own id silences it.
test.each<[what: string, originator: number | undefined, view: string, actions: unknown[]]>([
  ["a colleague's step, seen from the dashboard", 8, "dashboard", [REFRESH]],
  ["a colleague's step, seen from a case that was opened from a list", 8, "call", [REFRESH]],
  ["a new case, seen from a list", undefined, "messagelist", [REFRESH, ["RefreshMessages", { noBusy: true }]]],
  ["the user's own step", ME, "messagelist", []],
])("%s brings up to date what is shown", async (_what, originator, view, actions) => {
  vi.useFakeTimers();
  // The rest of the store prepares the state through its real `dispatch`; the context below gets
  // the spy instead.
  const { getState, ...store } = startSpecialist({});
  // An outstanding list is in the store for each row, yet `RefreshMessages` is expected only where
  // the list is the view shown.
  store.dispatch({ type: "FetchedMessages", args: { messages: [], period: "outstanding", offset: 0, count: 0 } });
  store.dispatch({ type: "SetCurrentView", args: view });
  const topics = sharedInboxTopics({ currentState: getState as never, dispatch }, ME, [31, 32]);
  expect(Object.keys(topics)).toEqual(["/topic/unclaimed/31", "/topic/unclaimed/32"]);

  topics["/topic/unclaimed/32"]?.({ originator } as never);
  // One millisecond short of the delay nothing may have been dispatched; the next one completes
  // the 1000.
  await vi.advanceTimersByTimeAsync(999);
  expect(dispatch).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  vi.useRealTimers();
  // The comparison is repeated until it holds, since some dispatches may come only after further
  // promises have settled.
  await vi.waitFor(() => expect(dispatch.mock.calls).toEqual(actions.map((action) => [action])));
});
