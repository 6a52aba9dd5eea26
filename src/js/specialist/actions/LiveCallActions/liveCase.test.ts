/*
 * Plays news from the server against what the specialist is doing: writing, previewing, looking at
 * another page, or having left the call. `RefreshedLiveCall` brings the news, and the tests check
 * which case then has the screen, whose report is saved and which draft wins. Order matters
 * throughout, so slow answers are held back and fake timers drive delayed reads and repeated
 * saves. Where the mark of a call that was left or joined has to last, a small session storage is
 * put in place first.
 */
import dayjs from "dayjs";
import { expect, onTestFinished, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { FollowupCallStatus } from "../../../common/records/cases/CaseRecord";
import { hasJoinedCall, joinCall, leaveCall } from "../../../common/utils/session/pressedCall";
import type { DeferredAction } from "../../../common/utils/store/buildActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { startSpecialist, startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const {
  CancelFollowupCall,
  FieldsStarted,
  Open,
  OpenedCompletedCall,
  OutcomeDateChanged,
  OutcomeValueChanged,
  PreviewDraft,
  ReferencesValueChanged,
  RefreshedLiveCall,
  RefreshLiveCall,
  ReleaseCase,
  SaveDraftNow,
  SubmittedSummary,
} = LiveCallActions.Actions;

const DRAFT = "post /consultation/draft";
const ADVICE = { id: 1, name: "Advice" };
const WRITTEN: OpenCase = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  specialistId: 9,
  draftSummary: { outcome: ADVICE },
};
/**
 * Its empty draft matters below: any references that are shown for it can't have come from the
 * server.
 */
const CALL: OpenCase = { id: 6, type: "CALL", status: "ASSIGNED", specialistId: 9, draftSummary: {} };

const GIVEN_BACK = { "post /consultation/release": { success: true } };

/** Typed, and not saved until something asks for it. */
const typed = (id: number) => ReferencesValueChanged([{ id }]);

test("an arriving call waits until the open case's report is saved, under its own case", async () => {
  const slow = laterAnswer<object>();
  // Both saves share this one answer, so the second is answered as soon as the first.
  const { dispatch, getState, shown, sent } = startWithCase(WRITTEN, { [DRAFT]: () => slow.answer });
  dispatch(typed(1));
  // Not awaited, as the arrival can't end before `slow` is given. Until then case 5 must keep the
  // screen.
  const arrival = dispatch(RefreshedLiveCall({ call: CALL }));
  expect(sent(DRAFT)).toMatchObject([{ id: 5, references: [1] }]);
  expect(shown()?.get("id")).toBe(5);
  // Typed while the save is under way.
  dispatch(typed(2));
  slow.give({ success: true });
  await arrival;
  expect(shown()?.get("id")).toBe(6);
  expect(getState().get("ui").get("view")).toBe("call");
  // What was typed during the first save is sent in a second one, still under id 5, before case 6
  // is shown.
  expect(sent(DRAFT)).toMatchObject([{ references: [1] }, { id: 5, references: [2] }]);
});

test.each([
  ["is repeated until the server has it", failure(500), null],
  ["is told with the case's number when it is refused", failure(400), /case 5 could not be saved/],
])("a call is shown though the former report is not saved; that %s", async (_, refusal, told) => {
  vi.useFakeTimers();
  // Two refusals, then success. After a 500 this makes three requests; after a 400 it ends with
  // the second, and the specialist is told.
  const answers = [refusal, refusal];
  const { dispatch, getState, shown, sent } = startWithCase(WRITTEN, {
    [DRAFT]: () => answers.shift() ?? { success: true },
  });
  dispatch(typed(1));
  await dispatch(RefreshedLiveCall({ call: CALL }));
  expect(shown()?.get("id")).toBe(6);
  // Belongs to call 6, which is on the screen now. The repeated saves must still carry id 5 and
  // reference 1.
  dispatch(typed(2));
  // Long enough for the repeats, which wait on the faked clock.
  await vi.advanceTimersByTimeAsync(20_000);
  vi.useRealTimers();
  expect(sent(DRAFT)).toHaveLength(told ? 2 : 3);
  for (const body of sent(DRAFT)) expect(body).toMatchObject({ id: 5, references: [1] });
  const alert = getState().get("ui").get("showErrorMessage");
  if (told) expect(alert).toMatch(told);
  else expect(alert).toBeNull();
});

// The first two rows type something and then give the case up, so a save would come after its end.
// The third only has the values that the form starts with, which is no edit.
test.each<[string, DeferredAction<unknown>[]]>([
  ["given back", [typed(1), ReleaseCase(5)]],
  ["sent", [typed(1), SubmittedSummary(5)]],
  ["not edited here", [FieldsStarted([{ field: { id: 1, componentType: "Radios" }, value: "Yes" }])]],
])("of a case that is %s nothing is saved", async (_, actions) => {
  const { dispatch, shown, sent } = startWithCase(WRITTEN, GIVEN_BACK);
  for (const action of actions) await dispatch(action);
  await dispatch(RefreshedLiveCall({ call: CALL }));
  expect(shown()?.get("id")).toBe(6);
  expect(sent(DRAFT)).toEqual([]);
});

test("news of the call that is shown leaves alone who previews the report", async () => {
  const { dispatch, shown, scrollTo } = startWithCase(WRITTEN, { [DRAFT]: { success: true } });
  await dispatch(RefreshedLiveCall({ call: CALL }));
  // The arrival of the call may scroll; only what the later news does is to be counted.
  scrollTo.mockClear();
  dispatch(PreviewDraft());
  await dispatch(RefreshedLiveCall({ call: { ...CALL, doctorName: "Dr Hart" } }));
  expect(shown()?.toJS()).toMatchObject({ doctorName: "Dr Hart", previewing: true, responding: true });
  expect(scrollTo).not.toHaveBeenCalled();
});

test("news of a call leaves alone who has turned to something else; another call takes the screen", async () => {
  const { dispatch, getState, shown } = startWithCase(WRITTEN, { [DRAFT]: { success: true } });
  const view = () => getState().get("ui").get("view");
  await dispatch(RefreshedLiveCall({ call: CALL }));
  dispatch({ type: "FetchedSchedules", args: { schedules: [], period: "thisweek", weekOf: null } });
  // Turns away from the call without opening another case, so the call stays the one that news is
  // about.
  dispatch(UIActions.Actions.SetCurrentView("schedules"));
  await dispatch(RefreshedLiveCall({ call: { ...CALL, doctorName: "Dr Hart" } }));
  expect(view()).toBe("schedules");
  expect(shown()?.get("doctorName")).toBe("Dr Hart");
  expect(getState().get("livecall").get("livecall"), "its end still leads to the report").toBe(true);

  // The same news under another id is a new call, which may take the view from the schedules.
  await dispatch(RefreshedLiveCall({ call: { ...CALL, id: 7 } }));
  expect(view()).toBe("call");
});

/** As a browser's tab does, also past a reload. */
function keepMarks(): void {
  const marks = new Map<string, string>();
  vi.stubGlobal("sessionStorage", {
    // Null for a name that isn't there, as the browser's storage gives, and not the undefined of a
    // Map.
    getItem: (name: string) => marks.get(name) ?? null,
    setItem: (name: string, value: string) => void marks.set(name, value),
    removeItem: (name: string) => void marks.delete(name),
  });
}

test("news of a call that was left for another case waits until its specialist asks for it; a new call doesn't", async () => {
  vi.useFakeTimers();
  // Registered at once, so that the real clock comes back even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  keepMarks();
  const video: OpenCase = { ...CALL, type: "VIDEO" };
  const { dispatch, shown } = startWithCase(WRITTEN, {
    [DRAFT]: { success: true },
    "get /consultation/current": { call: video },
  });
  await joinCall(video.id);
  await dispatch(RefreshedLiveCall({ call: video }));
  expect(hasJoinedCall(video.id)).toBe(true);
  // Opening case 5 leaves the call. From here on, news of call 6 must not take the screen, and it
  // no longer counts as joined.
  dispatch(OpenedCompletedCall({ call: WRITTEN }));
  await dispatch(RefreshedLiveCall({ call: video }));
  expect(shown()?.get("id")).toBe(WRITTEN.id);
  expect(hasJoinedCall(video.id)).toBe(false);

  // Call 7 was never left, so it is shown at once although 6 is held back.
  await dispatch(RefreshedLiveCall({ call: { ...video, id: 7 } }));
  expect(shown()?.get("id")).toBe(7);
  dispatch(OpenedCompletedCall({ call: WRITTEN }));
  // Closing the case asks for the current call again. The read comes after a delay, hence the two
  // seconds, and brings back call 6 although it had been left.
  dispatch(Open(null));
  await vi.advanceTimersByTimeAsync(2000);
  expect(shown()?.get("id")).toBe(video.id);
});

test("a call that was left while its report was being saved is there at once, with all of it", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { dispatch, shown, sent } = startWithCase(CALL, {
    // Each save takes a minute, so it is still under way when the call is read again after two
    // seconds.
    [DRAFT]: () => new Promise((resolve) => setTimeout(resolve, 60_000)),
    "get /consultation/current": { call: CALL },
  });
  await dispatch(RefreshedLiveCall({ call: CALL }));
  dispatch(typed(1));
  dispatch(OpenedCompletedCall({ call: WRITTEN }));
  expect(sent(DRAFT)).toMatchObject([{ id: CALL.id, references: [1] }]);
  dispatch(Open(null));
  await vi.advanceTimersByTimeAsync(2000);
  // The server's answer has an empty draft. Reference 1 is there only because what was typed here
  // is kept until its save is done.
  expect(shown()?.toJS()).toMatchObject({ id: CALL.id, draftSummary: { references: [{ id: 1 }] } });
  // Lets the pending save finish while the clock is still the faked one.
  await vi.advanceTimersByTimeAsync(60_000);
});

// Only an address that names another case, as 5 does, keeps the call waiting. At the call's own
// address, or at none, it comes back.
test.each([
  ["#/cases/5", false],
  ["#/cases/6", true],
  ["#/", true],
])("after a reload at %s, a call that was left for case 5 has the screen: %s", async (hash, isBack) => {
  keepMarks();
  // Set before the store starts, as a mark from before the reload would be.
  leaveCall(CALL.id);
  const { dispatch, getState } = startSpecialist({}, hash);
  await dispatch(RefreshedLiveCall({ call: CALL }));
  expect(getState().get("livecall").get("call")?.get("id")).toBe(isBack ? CALL.id : undefined);
});

test("of two drafts of the call the newer one counts, whole", async () => {
  vi.useFakeTimers();
  const onPhone = { outcome: ADVICE, outcomeDate: "01/02/2030 09:00 am" };
  const slow = laterAnswer<object>();
  // The first read is held back and will bring an old draft; the second brings what was written on
  // the phone later.
  const answers = [slow.answer, { call: { ...CALL, draftSummary: onPhone } }];
  const { dispatch, shown } = startWithCase(CALL, {
    [DRAFT]: { success: true },
    "get /consultation/current": () => answers.shift(),
  });
  const draft = () => shown()?.get("draftSummary")?.toJS();

  dispatch(RefreshLiveCall());
  // Lets the delayed read start, so that it is under way before the report changes.
  await vi.advanceTimersByTimeAsync(2000);
  const chosen = { id: 2, name: "Referral" };
  dispatch(OutcomeValueChanged(chosen));
  dispatch(OutcomeDateChanged(dayjs("2030-04-03T10:00")));
  await dispatch(SaveDraftNow(() => {}));
  // Read before that was saved.
  slow.give({ call: { ...CALL, draftSummary: { outcome: ADVICE } } });
  // Doesn't move the clock, but lets the answer that was just given be worked through.
  await vi.advanceTimersByTimeAsync(0);
  // The read began before the save, so its draft is the older one and is dropped. The date is
  // written day first: 3 April becomes 03/04/2030.
  expect(draft()).toMatchObject({ outcome: chosen, outcomeDate: "03/04/2030 10:00 am" });

  dispatch(RefreshLiveCall());
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  // This read began after the save, so its draft replaces the whole of the former one. `toEqual`
  // makes sure that nothing of the choice made here is mixed in.
  expect(draft()).toEqual(onPhone);
});

test("a call that ends goes on as its report", async () => {
  const ended = { ...CALL, status: "COMPLETED" as const };
  const { dispatch, getState, shown, location } = startWithCase(WRITTEN, {
    [DRAFT]: { success: true },
    "get /consultation/call": { call: ended },
  });
  await dispatch(RefreshedLiveCall({ call: CALL }));
  // Null says that no call is live. The case that has just ended is then read by itself and comes
  // back as COMPLETED.
  await dispatch(RefreshedLiveCall({ call: null }));
  expect(getState().get("livecall").toJS()).toMatchObject({ livecall: false, openedCall: true, justCompleted: true });
  expect(shown()?.get("status")).toBe("COMPLETED");
  expect(location.hash).toBe("#/cases/6");
  // It stays there while nothing else is under way.
  await dispatch(RefreshedLiveCall({ call: null }));
  expect(shown()?.get("id")).toBe(6);
});

// Call 7 has just ended when news of case 6 arrives. A further call that is over must not push
// away the report on 7, whereas one that is connected needs the screen.
test.each<[FollowupCallStatus, string, number]>([
  ["TERMINATED", "leaves the screen to that one's report", 7],
  ["CANCELLED", "leaves the screen to that one's report", 7],
  ["CONNECTED", "takes the screen", 6],
])("a further call that is %s when another call ends %s", async (followupCallStatus, _, id) => {
  const again: OpenCase = { ...CALL, status: "COMPLETED", followupCallStatus };
  const next: OpenCase = { ...CALL, id: 7 };
  const { dispatch, shown } = startWithCase(again, {
    [DRAFT]: { success: true },
    "get /consultation/call": { call: { ...next, status: "COMPLETED" } },
  });
  await dispatch(RefreshedLiveCall({ call: next }));
  await dispatch(RefreshedLiveCall({ call: again }));
  // Both cases are COMPLETED by now, so only the id tells which of them is shown.
  expect(shown()?.toJS()).toMatchObject({ id, status: "COMPLETED" });
  // Once the report on 7 is sent, the screen is free, and case 6 gets it whatever its further call
  // has come to.
  dispatch(SubmittedSummary(7));
  await dispatch(RefreshedLiveCall({ call: again }));
  expect(shown()?.get("id"), "nobody writes about another case any more").toBe(6);
});

test("a further call that nobody took can be cancelled after its case was opened anew", async () => {
  const ended: OpenCase = { ...CALL, status: "COMPLETED" };
  const { dispatch, shown } = startWithCase(
    { ...ended, followupCallStatus: "TERMINATED" },
    { "post /consultation/cancelFollowupCall": { call: null }, "get /consultation/call": { call: ended } },
  );
  // The answer has no call, and the handler passes it on as news. The case is then read again
  // without a follow-up status, which removes the TERMINATED that it was opened with.
  await dispatch(CancelFollowupCall(ended));
  expect(shown()?.get("id")).toBe(6);
  expect(shown()?.get("followupCallStatus")).toBeUndefined();
});
