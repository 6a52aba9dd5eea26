/*
 * Runs the follow-up and video handlers against a store that starts with a case on the screen and
 * with prepared answers, keyed by method and address. The tests then look at what is shown, told
 * and sent and at where the address leads. Some dispatches are deliberately left pending, because
 * the next step has to reach a handler that waits for a confirmation or for the server. A late
 * answer is held back until `give` is called, so that something else can happen in between.
 */
import { expect, test } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const { ConfirmFormChange, FinishVideoCall, InitiateFollowupCall, ReferencesValueChanged, RefreshedLiveCall } =
  LiveCallActions.Actions;

const CURRENT = "get /consultation/current";
const CALL: OpenCase = { id: 5, type: "CALL", status: "COMPLETED", doctor: { id: 3, name: "Dr Hart" } };
/**
 * `isRinging` counts DIALING as begun, whereas CALL, which has no follow-up status, doesn't count.
 */
const RINGING: OpenCase = { ...CALL, followupCallStatus: "DIALING" };

test("a follow-up call rings once that is confirmed, shows at once, and is not cut by a new form", async () => {
  const { dispatch, getState, shown, sent } = startWithCase(CALL, {
    "post /consultation/initiateFollowupCall": { success: true },
    "post /consultation/changeCaseForm": { success: true },
    [CURRENT]: { call: RINGING },
  });
  // Not awaited: the handler waits for the confirmation that is given two lines below, so waiting
  // here would never end.
  const end = dispatch(InitiateFollowupCall(CALL));
  expect(sent(CURRENT)).toEqual([]);
  dispatch(UIActions.Actions.HideConfirmation(true));
  await end;
  expect(shown()?.get("followupCallStatus")).toBe("DIALING");
  await dispatch(ConfirmFormChange({ id: 5 }));
  // The first read follows the follow-up call and the second the new form: a live call is read
  // again, not opened by `StartCompleteReport`.
  expect(sent(CURRENT)).toHaveLength(2);
  expect(getState().get("livecall").get("livecall")).toBe(true);
});

// The request fails without an answer, so case 5 is read to learn what became of it. Found
// DIALING, it went through and nothing is told; found without a status, it failed and the message
// appears.
test.each([
  ["rings counts as begun", RINGING, ""],
  ["doesn't ring can be tried again", CALL, "Unable to complete your request, please try again"],
])("a follow-up call that gets no answer and %s", async (_, found, told) => {
  const { dispatch, alert } = startWithCase(CALL, {
    "post /consultation/initiateFollowupCall": failure(),
    "get /consultation/case/5": { call: found },
    [CURRENT]: { call: found },
  });
  const end = dispatch(InitiateFollowupCall(CALL));
  dispatch(UIActions.Actions.HideConfirmation(true));
  await end;
  expect(alert()).toBe(told);
});

test("a video call that its specialist has finished is a report to write at once, without another word from the server", async () => {
  const video: OpenCase = { id: 6, type: "VIDEO", status: "ASSIGNED", specialistId: 9 };
  const { dispatch, shown } = startWithCase(CALL, {
    "post /consultation/finishVideocall": { success: true, status: "COMPLETED" },
    "get /consultation/call": { call: { ...video, status: "COMPLETED" } },
    [CURRENT]: { call: null },
  });
  await dispatch(RefreshedLiveCall({ call: video }));
  // COMPLETED isn't CREATED, so the handler reads the current call at once. That gives null here,
  // and the ended case has its own address to be read from.
  await dispatch(FinishVideoCall({ id: 6 }));
  expect(shown()?.get("status")).toBe("COMPLETED");
});

test("a booked video call to which the referrer didn't come leads back to the bookings, and can be opened again", async () => {
  const video: OpenCase = { id: 6, type: "VIDEO", status: "ASSIGNED", specialistId: 9 };
  const { dispatch, getState, shown, location } = startWithCase(CALL, {
    "post /consultation/finishVideocall": { success: true, status: "CREATED" },
  });
  const view = () => getState().get("ui").get("view");
  await dispatch(RefreshedLiveCall({ call: video }));
  // CREATED means that the call goes back to being booked. Case 6 is still open, so the handler
  // leaves it for the bookings.
  await dispatch(FinishVideoCall({ id: 6 }));
  expect(location.hash).toBe("/consultations/bookings");
  // Moves the view away, so that "call" at the end can only come from the call that arrives again.
  dispatch(UIActions.Actions.SetCurrentView("messagelist"));
  await dispatch(RefreshedLiveCall({ call: null }));
  expect(shown()).toBeNull();
  await dispatch(RefreshedLiveCall({ call: video }));
  expect(view()).toBe("call");
});

test.each([
  ["who has ended it", "post /consultation/finishVideocall"],
  ["whose referrer has ended it", "get /consultation/call"],
])("what a specialist has written for a video call that didn't take place is kept, %s", async (_who, end) => {
  const video: OpenCase = { id: 6, type: "VIDEO", status: "ASSIGNED", specialistId: 9 };
  const isEnded = laterAnswer<object>();
  const { dispatch, shown, sent, alert, location } = startWithCase(CALL, {
    "post /consultation/draft": { success: true },
    [end]: isEnded.answer,
  });
  await dispatch(RefreshedLiveCall({ call: video }));
  const isOwn = end.includes("finish");
  const ended = dispatch(isOwn ? FinishVideoCall({ id: 6 }) : RefreshedLiveCall({ call: null }));
  // Written while the end is still under way, so the report has something unsaved when its case
  // leaves the screen.
  dispatch(ReferencesValueChanged([{ id: 1 }]));
  // One answer serves both rows: `finishVideocall` is asked for its status, `get
  // /consultation/call` for its case.
  isEnded.give({ success: true, status: "CREATED", call: { ...video, status: "CREATED" } });
  await ended;
  expect(location.hash).toBe("/consultations/bookings");
  expect(shown()).toBeNull();
  // Only a specialist who didn't end the call needs to be told why it has gone.
  expect(alert().includes("start it again from your bookings")).toBe(!isOwn);
  // Polled, since the end can be done before the draft has been sent.
  await expect.poll(() => sent("post /consultation/draft")).toHaveLength(1);
});

test("the end of a video call that comes late does not close the call that has come meanwhile", async () => {
  const finished = laterAnswer<object>();
  const { dispatch, shown, location } = startWithCase(CALL, {
    "post /consultation/finishVideocall": finished.answer,
  });
  await dispatch(RefreshedLiveCall({ call: { id: 6, type: "VIDEO", status: "ASSIGNED", specialistId: 9 } }));
  const end = dispatch(FinishVideoCall({ id: 6 }));
  // Call 7 takes the screen while the end of call 6 is pending. When CREATED comes, `isOpen` no
  // longer finds 6, and nothing is left or redirected.
  await dispatch(RefreshedLiveCall({ call: { id: 7, type: "CALL", status: "ASSIGNED", specialistId: 9 } }));
  finished.give({ success: true, status: "CREATED" });
  await end;
  expect(shown()?.get("id")).toBe(7);
  expect(location.hash).not.toContain("bookings");
});
