/*
 * Follows a report from the submit to its end: sent, refused, left without an answer, repeated
 * after a conflict, or taken back. Each test opens case 5 with prepared server answers, types and
 * submits, and moves fake time on where autosaves or repeated tries have to come due. What counts
 * then is the requests sent, the alert, the address and the case on the screen. Whether the text
 * of a case is closed to saving is remembered outside the store, so tests that close it have to
 * undo that when they finish.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { textArrived } from "../../../common/actions/unsavedTexts";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const { CancelSubmittedSummary, FieldValueChanged, RefreshedLiveCall, SaveDraftNow, SubmitSummary } =
  LiveCallActions.Actions;

/**
 * Vitest lifts the mock factories above the imports, so what they return has to be lifted as well,
 * or it wouldn't exist yet when they run.
 */
const { notices, sound } = vi.hoisted(() => ({
  notices: { closeNotice: vi.fn(), notify: vi.fn() },
  sound: { play: vi.fn() },
}));
vi.mock("../../../common/actions/notify", () => notices);
vi.mock("../../../common/utils/screen/sounds", () => ({ SOUND_SENT: sound }));

const SUMMARY = "post /consultation/summary";
const DRAFT = "post /consultation/draft";
const WRITTEN: OpenCase = { id: 5, type: "TEXT", status: "ASSIGNED", specialistId: 9, draftSummary: {} };
const CALL: OpenCase = { ...WRITTEN, id: 6, type: "CALL" };
/**
 * Required, so a blank value keeps the report from being sent at all.
 */
const FINDINGS = { id: 1, componentType: "Text", required: true, valueField: "textValue" } as const;
const typed = (value: string) => FieldValueChanged({ field: FINDINGS, valueField: "textValue", value });

/**
 * Time is faked before the store exists, so that the timers it starts can be moved by hand. It
 * stays faked after the test; those that need real time ask for it. The mocks are shared by the
 * tests, hence their calls are cleared here.
 */
function start(answers: Record<string, unknown>) {
  vi.useFakeTimers();
  vi.clearAllMocks();
  return startWithCase(WRITTEN, answers);
}

test("a report that is sent right after an edit goes out once, and can be undone", async () => {
  const { dispatch, location, requests, shown } = start({ [SUMMARY]: { success: true } });
  dispatch(typed("Benign"));
  // Not awaited, like the edit before it: the report has to overtake the autosave which that edit
  // has started. The 3000 ms that follow are longer than the autosave's wait of 2000 ms, so a
  // draft that was still due would show up among the requests.
  dispatch(SubmitSummary({ emailAddresses: ["a@nhs.test"] }));
  await vi.advanceTimersByTimeAsync(3000);
  vi.useRealTimers();
  expect(requests.filter(([name]) => name === SUMMARY || name === DRAFT)).toEqual([
    [SUMMARY, expect.objectContaining({ id: 5, fields_1: "Benign", emailAddresses: ["a@nhs.test"] })],
  ]);
  const undo = expect.objectContaining({ key: "undo5", seconds: 25 });
  await vi.waitFor(() => expect(notices.notify).toHaveBeenCalledWith("success", expect.anything(), undo), 10_000);
  expect(location.hash).toBe("#/");
  expect(shown()?.get("submitted")).toBe(true);
});

// In the first two rows the request itself succeeds, but its body doesn't confirm the report. Only
// an explicit success counts as sent, so an empty answer is a refusal too.
test.each<[string, unknown, RegExp]>([
  ["is refused", { success: false }, /disconnected from the network.*\[1000\]/],
  ["is answered with nothing", {}, /\[1000\]/],
  ["lacks answers", failure(400), /check all fields have been completed/],
  ["is not for them to send", failure(403), /do not have permission to submit a report/],
])("a report that %s stays, and is saved as a draft", async (_, answer, told) => {
  const { dispatch, alert, location, sent } = start({ [SUMMARY]: answer, [DRAFT]: { success: true } });
  dispatch(typed("Benign"));
  await dispatch(SubmitSummary({}));
  expect(alert()).toMatch(told);
  expect(location.hash).toBe("#/cases/5");
  expect(sound.play).not.toHaveBeenCalled();
  expect(notices.notify).not.toHaveBeenCalled();
  // Fake time has stood still until here. Once the autosave's wait is over the refused text goes
  // out as a draft, and only once.
  await vi.advanceTimersByTimeAsync(2000);
  expect(sent(DRAFT)).toMatchObject([{ fields_1: "Benign" }]);
});

test("whoever sends a report to a service that has changed reads what is wrong with it", async () => {
  const message = "The service no longer offers this outcome.";
  const { dispatch, getState } = start({ [SUMMARY]: failure(406, { message }), [DRAFT]: { success: true } });
  dispatch(SubmitSummary({}));
  // Moving on by 0 ms lets the pending promises run, without bringing on the autosave.
  await vi.advanceTimersByTimeAsync(0);
  const told = getState().get("ui").get("showConfirmation")?.get("message");
  expect(told).toMatch(/^The service no longer offers this outcome\. Server validation error\./);
});

const NOT_ARRIVED = { call: WRITTEN };

// With no answer to the sending, the case is read to find out what became of the report. A queued
// summary proves that it arrived, a plain draft that it didn't, and a read that fails as well
// leaves it open, which the alert has to say.
test.each<[what: string, found: unknown, told: RegExp | null]>([
  ["waits for its referrer counts as sent", { call: { ...WRITTEN, summaryQueued: true } }, null],
  ["is a draft was not sent", NOT_ARRIVED, /disconnected from the network/],
  ["can't be asked for may have arrived", failure(), /it may have arrived, or not/],
])("a report whose sending got no answer and that %s", async (_, found, told) => {
  const { dispatch, alert, shown } = start({
    [SUMMARY]: failure(),
    // Refused once the report has arrived, which has nothing to add.
    [DRAFT]: found === NOT_ARRIVED ? { success: true } : failure(400),
    "get /consultation/call": found,
  });
  dispatch(typed("Benign"));
  const end = dispatch(SubmitSummary({}));
  // Time has to move before the end is awaited: a handler that waits on a fake timer would
  // otherwise never finish.
  await vi.advanceTimersByTimeAsync(3100);
  await end;
  expect(Boolean(shown()?.get("submitted"))).toBe(told === null);
  if (told) expect(alert()).toMatch(told);
  else expect(alert()).toBe("");
});

const COLLEAGUES: OpenCase = { ...WRITTEN, specialistId: 8 };
/**
 * A finished report, but with specialist 8 on the case instead of 9. Finding it must not be taken
 * as proof that the sender's own report arrived.
 */
const COLLEAGUES_REPORT: OpenCase = { ...COLLEAGUES, status: "COMPLETED", summary: {} };

// The answers are those to the sending, in order; what is found is the case as it is read
// afterwards, where null stands for a read refused with 403. Two answers mean that the report is
// submitted twice.
test.each<[when: string, answers: unknown[], found: OpenCase | null]>([
  ["after a colleague was given the case", [failure(403)], COLLEAGUES],
  ["after it was sent at another computer", [{ success: false }], { ...WRITTEN, summaryQueued: true }],
  ["after the case has gone to another service", [failure(403)], null],
  ["again, and a colleague has answered since", [failure(), failure(403)], COLLEAGUES_REPORT],
])("a report that is sent %s is not told as sent, and stays to be copied", async (_, answers, found) => {
  // That the text is closed outlives the store, and the other tests use case 5 too. Registered
  // before anything can fail, this opens it again even when an expectation doesn't hold.
  onTestFinished(() => textArrived("case 5"));
  const isSentAgain = answers.length > 1;
  // For the second submit the first read has to find an ordinary draft, so that the text stays
  // open and can be sent again. Only then does the case change hands.
  let call: OpenCase | null = isSentAgain ? WRITTEN : found;
  const { dispatch, alert, location, sent, shown } = start({
    [SUMMARY]: () => answers.shift(),
    [DRAFT]: { success: true },
    "get /consultation/call": () => (call ? { call } : failure(403)),
  });
  dispatch(typed("Benign"));
  await dispatch(SubmitSummary({}));
  if (isSentAgain) {
    expect(alert()).toMatch("disconnected from the network");
    call = found;
    await dispatch(SubmitSummary({}));
  }
  // The count is taken once the text is closed. The two submits in the loop must not raise it.
  const tries = sent(SUMMARY).length;
  for (const _again of ["", "once more"]) {
    expect(alert()).toMatch("What you write on case 5 is not saved any more");
    // Emptied, so that the second round can only find an alert which the submit after this line
    // has shown.
    dispatch(UIActions.Actions.ShowAlert(""));
    await dispatch(SubmitSummary({}));
  }
  expect(sent(SUMMARY)).toHaveLength(tries);
  expect(sound.play).not.toHaveBeenCalled();
  expect(location.hash).toBe("#/cases/5");
  expect(shown()?.getIn(["draftSummary", "fieldValues", 0, "value"])).toBe("Benign");
});

// Once a draft was refused, a submit reads the case first. Only the last row gives a reason to
// hold the report back; a read that fails doesn't. Being sent means here that the request goes
// out, for its answer is a 400 in every row.
test.each<[what: string, found: unknown, isSent: boolean]>([
  ["whose case is still theirs is sent", { call: WRITTEN }, true],
  ["about which nobody can tell is sent", failure(500), true],
  ["stays once the referrer has asked again", { call: { ...WRITTEN, clarified: true } }, false],
])("a report that could not be saved and %s", async (_, found, isSent) => {
  onTestFinished(() => textArrived("case 5"));
  const drafts = [failure(403), { success: true }];
  const { dispatch, alert, sent } = start({
    [SUMMARY]: failure(400),
    [DRAFT]: () => drafts.shift(),
    "get /consultation/call": found,
  });
  dispatch(typed("Benign"));
  // Brings on the autosave, which takes the 403 and closes the text. The success is left for a
  // later draft.
  await vi.advanceTimersByTimeAsync(2000);
  expect(alert()).toMatch("What you write on case 5 is not saved any more");
  await dispatch(SubmitSummary({}));
  expect(sent(SUMMARY)).toHaveLength(isSent ? 1 : 0);
  expect(alert()).toMatch(isSent ? "check all fields" : "not saved any more");
  await vi.advanceTimersByTimeAsync(2000);
  // A report refused for lacking answers opens the text again, so its draft is saved a second
  // time. Held back, it leaves the refused draft as the only one.
  expect(sent(DRAFT), "saved again").toHaveLength(isSent ? 2 : 1);
});

// Neither the sending nor the read got an answer, so nobody knows whether the report arrived.
// Typing the same words again leaves nothing to lose and the case closes; the alert is then still
// that of the submit. Other words would be lost, so the case stays.
test.each([
  ["closes without a word", "Benign", "/", /it may have arrived, or not/],
  [
    "stays to be copied once it was changed",
    "Malignant",
    "#/cases/5",
    /What you write on case 5 is not saved any more/,
  ],
])("a report that may have arrived %s", async (_, last, address, told) => {
  onTestFinished(() => textArrived("case 5"));
  const answers = { [SUMMARY]: failure(), [DRAFT]: failure(400), "get /consultation/call": failure() };
  const { dispatch, alert, location } = start(answers);
  dispatch(typed("Benign"));
  await dispatch(SubmitSummary({}));
  dispatch(typed(last));
  await dispatch(SaveDraftNow());
  expect(location.hash).toBe(address);
  expect(alert()).toMatch(told);
});

test("a report without a required answer isn't sent", async () => {
  const { dispatch, alert, sent } = start({ [DRAFT]: { success: true } });
  // Spaces alone count as no answer.
  dispatch(typed("  "));
  await dispatch(SubmitSummary({}));
  expect(alert()).toMatch("enter a value in every required field");
  expect(sent(SUMMARY)).toEqual([]);
});

// The first two tries meet a conflict and the third gets the row's answer. Case 6 takes the screen
// after the first try, and the rest must go on with the report of case 5 as it was submitted.
test.each<[string, unknown, string]>([
  ["sent", { success: true }, ""],
  ["told and kept as a draft when it is refused", failure(400), "check all fields"],
])("what waits on a conflict while a call arrives is repeated behind the call, and %s", async (_, last, told) => {
  const answers = [failure(409), failure(409), last];
  const { dispatch, getState, alert, location, shown, sent } = start({
    [SUMMARY]: () => answers.shift(),
    [DRAFT]: { success: true },
  });
  const isBusy = () => getState().get("ui").get("busy");
  dispatch(typed("Benign"));
  const end = dispatch(SubmitSummary({}));
  await vi.advanceTimersByTimeAsync(1000);
  expect(isBusy()).toBe(true);
  await dispatch(RefreshedLiveCall({ call: CALL }));
  // The new call has to be usable at once, so the wait for case 5 no longer blocks the screen.
  expect(isBusy()).toBe(false);
  // This changes case 6, which is the one shown now. The later tries for case 5 must still carry
  // no references, which shows that they don't read the screen again.
  dispatch(LiveCallActions.Actions.ReferencesValueChanged([{ id: 3 }]));
  await vi.advanceTimersByTimeAsync(5000);
  await end;
  expect(sent(SUMMARY)).toHaveLength(3);
  for (const body of sent(SUMMARY)) expect(body).toMatchObject({ id: 5, fields_1: "Benign", references: [] });
  expect(shown()?.get("id")).toBe(6);
  expect(location.hash).toBe(told ? "#/cases/5" : "#/");
  expect(alert()).toMatch(told);
  if (told) expect(getState().get("ui").get("showErrorTitle")).toBe("Case 5");
  // Once between the tries, for whoever leaves meanwhile.
  expect(sent(DRAFT)).toMatchObject(Array(told ? 2 : 1).fill({ id: 5, fields_1: "Benign" }));
});

test("a report that comes too late while a call has the screen is shown, to be copied", async () => {
  onTestFinished(() => textArrived("case 5"));
  const answers = [failure(409), failure(403)];
  const { dispatch, getState, alert, sent, shown } = start({
    [SUMMARY]: () => answers.shift(),
    [DRAFT]: { success: true },
    "get /consultation/call": { call: COLLEAGUES },
  });
  dispatch(typed("Benign"));
  const end = dispatch(SubmitSummary({}));
  await vi.advanceTimersByTimeAsync(1000);
  await dispatch(RefreshedLiveCall({ call: CALL }));
  // A draft may have been saved between the tries. After the 403 the case is the colleague's, so
  // from here on the number must not grow.
  const saves = sent(DRAFT).length;
  await vi.advanceTimersByTimeAsync(10_000);
  await end;
  // The text itself has to end the message: with case 6 on the screen, the form of case 5 isn't
  // there to copy from.
  expect(alert()).toMatch(/not sent.*Please copy what you still need:\s+Benign$/s);
  expect(getState().get("ui").get("showErrorTitle")).toBe("Case 5");
  expect(shown()?.get("id")).toBe(6);
  expect(sent(DRAFT)).toHaveLength(saves);
});

// The edit is made after the report has gone out, while its first try has met a conflict. A save
// asked for at that moment is put off rather than sent, and once the second try succeeds nothing
// is left to save.
test("an edit that comes late neither ends the sending of its report nor follows it", async () => {
  const answers = [failure(409), { success: true }];
  const { dispatch, location, sent } = start({ [SUMMARY]: () => answers.shift(), [DRAFT]: { success: true } });
  const end = dispatch(SubmitSummary({}));
  dispatch(typed("Benign"));
  // It would be saved between the two tries.
  dispatch(LiveCallActions.Actions.SaveDraftNow(() => {}));
  await vi.advanceTimersByTimeAsync(10_000);
  await end;
  expect(sent(SUMMARY)).toHaveLength(2);
  expect(sent(DRAFT)).toEqual([]);
  expect(location.hash).toBe("#/");
});

// The draft's save ends while the report is still on its way. What was to follow that save is
// dropped, since the report closes the case itself.
test("a report that is sent while its new outcome is still being saved is not read again", async () => {
  const saved = laterAnswer<object>();
  const sent = laterAnswer<object>();
  const { dispatch } = start({ [DRAFT]: () => saved.answer, [SUMMARY]: () => sent.answer });
  dispatch(typed("Benign"));
  const readAgain = vi.fn();
  const save = dispatch(LiveCallActions.Actions.SaveDraftNow(readAgain));
  const end = dispatch(SubmitSummary({}));
  saved.give({ success: true });
  await save;
  expect(readAgain).not.toHaveBeenCalled();
  // The report is brought to its end as well, so that nothing of it is still running when the next
  // test starts.
  sent.give({ success: true });
  await vi.advanceTimersByTimeAsync(10_000);
  await end;
});

const SENT = { ...WRITTEN, summaryQueued: true };
const DELIVERED = { ...WRITTEN, status: "COMPLETED", summary: {} };

// Without a clear answer the case is read: a draft means that the report was taken back, a
// finished one that it was too late, and a queued one that another try may help. If the read fails
// too, the outcome stays open.
test.each<[when: string, answer: unknown, found: unknown, told: RegExp | null]>([
  ["in time", { success: true }, null, null],
  ["too late", { success: false }, { call: DELIVERED }, /too late to undo/],
  ["without an answer, but in time", failure(), { call: WRITTEN }, null],
  ["without an answer, and too late", failure(), { call: DELIVERED }, /too late to undo/],
  ["in vain, and can still be taken back", failure(), { call: SENT }, /please try again/],
  ["while the server is away", failure(), failure(), /this may have been done, or not/],
  ["after the session has ended", failure(401), null, /please try again/],
])("a report that is taken back %s", async (_, answer, found, told) => {
  // Earlier tests leave fake time behind, in which nothing here would move the timers on.
  vi.useRealTimers();
  const { dispatch, alert, location } = startWithCase(WRITTEN, {
    "post /consultation/undoSummary/5": answer,
    "get /consultation/call": found,
  });
  const callback = vi.fn();
  await dispatch(CancelSubmittedSummary({ id: 5, callback }));
  expect(notices.closeNotice).toHaveBeenCalledWith("undo5");
  expect(callback).toHaveBeenCalledWith(!told);
  // With a callback the result is the caller's to tell, so no alert appears, not even after a
  // failure. The second round has no callback and must either show the alert or open the case.
  expect(alert()).toBe("");
  // Put back, so that an address of case 5 can only come from the round that follows.
  location.hash = "#/";
  await dispatch(CancelSubmittedSummary({ id: 5 }));
  if (told) expect(alert()).toMatch(told);
  else expect(location.hash).toBe("/cases/5");
});

test.each([
  ["from a list", vi.fn()],
  ["from its notice", undefined],
])("a call that comes while a report is taken back %s keeps the screen", async (_where, callback) => {
  vi.useRealTimers();
  // Earlier tests have closed notices too. With their calls still counted, the wait below would
  // end before this undo has begun.
  vi.clearAllMocks();
  const slow = laterAnswer();
  const { dispatch, location, shown } = startWithCase(WRITTEN, {
    "post /consultation/undoSummary/5": slow.answer,
    "post /consultation/draft": { success: true },
  });
  dispatch(UIActions.Actions.SetCurrentView("dashboard"));
  location.hash = "#/";
  const undone = dispatch(CancelSubmittedSummary({ id: 5, callback }));
  // The call must arrive after the undo has started and before its answer, which is held back
  // until then.
  await vi.waitFor(() => expect(notices.closeNotice).toHaveBeenCalled());
  await dispatch(RefreshedLiveCall({ call: CALL }));
  slow.give({ success: true });
  await undone;
  // Neither the callback nor the address may act on case 5 now that case 6 has the screen. The row
  // without a callback counts as one that was not called.
  expect([callback?.mock.calls ?? [], location.hash, shown()?.get("id")]).toEqual([[], "#/", 6]);
  const named = expect.objectContaining({ description: "Case 5" });
  // Since the case isn't opened, a notice that names it is what tells of the success.
  expect(notices.notify).toHaveBeenCalledWith("success", expect.stringContaining("is cancelled"), named);
});
