/*
 * Drives the answer to a clarified case through saving, sending, cancelling and giving back, with
 * fake timers and a fake server. Edits are noted first and saved after a pause, so most tests type
 * something, start another action and then let time pass to see which requests went out, and in
 * what order. Conflicts (409), server errors (5xx) and a case that has gone (403) are each
 * answered differently. What is unsaved outlives a single action, which is why several tests check
 * the words left over as well as the requests.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { textArrived } from "../../../common/actions/unsavedTexts";
import type { DeferredAction } from "../../../common/utils/store/buildActions";
import { type Ask, askBy } from "../../../common/utils/typing/unsavedWork";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { unsavedAnswer } from "../answerSaving";
import { holdOpenText } from "../draftSaving";
import { startWithCase } from "../fixture";
import { LiveCallActions } from ".";

const {
  AnswerEdited,
  CancelAddendum,
  RefreshedLiveCall,
  ReleaseCase,
  SaveAnswer,
  SaveDraftNow,
  StartCompleteReport,
  SubmitAnswer,
} = LiveCallActions.Actions;

// Notifications and sounds have no part in what is checked here and are replaced by empty
// functions.
vi.mock("../../../common/actions/notify", () => ({ notify() {} }));
vi.mock("../../../common/utils/screen/sounds", () => ({ SOUND_SENT: { play() {} } }));

const SAVE = "post /consultation/draftanswer";
const SEND = "post /consultation/answer";
const RELEASE = "post /consultation/release";
/**
 * Its clarified mark makes what is typed an answer, saved at the address in SAVE instead of that
 * of a report's draft.
 */
const ASKED: OpenCase = { id: 5, type: "TEXT", status: "COMPLETED", specialistId: 9, summary: {}, clarified: true };
const CALL: OpenCase = { id: 6, type: "CALL", status: "ASSIGNED", specialistId: 9 };
const answer = (text: string) => ({ id: 5, fields_1: text });

// The function returned from beforeEach is run by Vitest after each test and brings the real
// timers back.
beforeEach(() => {
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

test("an answer is saved some time after the last edit, without a word or an overlay", async () => {
  const { dispatch, getState, alert, sent } = startWithCase(ASKED, { [SAVE]: failure(500) });
  dispatch(AnswerEdited(answer("N")));
  await vi.advanceTimersByTimeAsync(1500);
  dispatch(AnswerEdited(answer("No")));
  // The second edit at 1500 ms starts the pause of 2000 ms anew, so the save is due at 3500 ms. At
  // 3499 ms nothing may have been sent.
  await vi.advanceTimersByTimeAsync(1999);
  expect(sent(SAVE)).toEqual([]);
  // The synchronous advance starts the save without letting its answer arrive, so the next line
  // looks at the page while the request is under way.
  vi.advanceTimersByTime(1);
  expect(getState().get("ui").get("busy")).toBe(false);
  await vi.advanceTimersByTimeAsync(0);
  expect(sent(SAVE)).toMatchObject([{ id: 5, fields_1: "No" }]);
  expect(alert()).toBe("");
});

test("an answer that waits on a conflict gives way to a newer one", async () => {
  // The first two posts meet a conflict, later ones succeed. The old text is sent at once and
  // tried once more; the edit made after a second then takes its place, so the third post has the
  // new words.
  const answers = [failure(409), failure(409)];
  const { dispatch, location, sent } = startWithCase(ASKED, { [SAVE]: () => answers.shift() ?? { success: true } });
  const end = dispatch(SaveAnswer(answer("old")));
  await vi.advanceTimersByTimeAsync(1000);
  dispatch(AnswerEdited(answer("new")));
  await vi.advanceTimersByTimeAsync(10_000);
  await end;
  expect(sent(SAVE)).toMatchObject([{ fields_1: "old" }, { fields_1: "old" }, { fields_1: "new" }]);
  // The save was overtaken by a newer text, so it must not close the case as a finished one would.
  expect(location.hash).toBe("#/cases/5");
});

test.each<[string, DeferredAction<unknown>]>([
  ["cancelled", CancelAddendum(5)],
  ["sent", SubmitAnswer(answer("whole"))],
])("of an answer that is %s nothing is saved any more", async (_, end) => {
  const { dispatch, sent } = startWithCase(ASKED, {
    [SAVE]: failure(409),
    [SEND]: { success: true },
    "post /consultation/cancelAddendum": { success: true },
  });
  // This save meets a conflict and would be tried again, and the edit after it would start a timed
  // save. Cancelling or sending has to stop both, which leaves the one post made before.
  dispatch(SaveAnswer(answer("old")));
  await vi.advanceTimersByTimeAsync(0);
  dispatch(AnswerEdited(answer("newer")));
  dispatch(end);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(sent(SAVE)).toHaveLength(1);
});

test("a case is given back once, when the server has the last words of its answer", async () => {
  // Two conflicts delay the save, so the release is asked for while the last words are still not
  // with the server.
  const saves = [failure(409), failure(409)];
  const { dispatch, requests, sent } = startWithCase(ASKED, {
    [SAVE]: () => saves.shift() ?? { success: true },
    [RELEASE]: { success: true },
  });
  dispatch(SaveAnswer(answer("Twice a")));
  dispatch(AnswerEdited(answer("Twice a day")));
  dispatch(ReleaseCase(5));
  // The second press comes while the first release still waits for the save, and must not lead to
  // another post.
  dispatch(ReleaseCase(5));
  await vi.advanceTimersByTimeAsync(10_000);
  const posts = requests.filter(([name]) => name === SAVE || name === RELEASE);
  // Only the order of the last two posts matters: the full text first, then the release. Once
  // given back, the case could no longer take the answer.
  expect(posts.slice(-2)).toMatchObject([
    [SAVE, { fields_1: "Twice a day" }],
    [RELEASE, { id: 5 }],
  ]);
  expect(sent(RELEASE)).toHaveLength(1);
});

test("a case whose answer could not be saved is not given back, and its answer follows", async () => {
  const saves = [failure(500)];
  const { dispatch, sent, alert } = startWithCase(ASKED, {
    [SAVE]: () => saves.shift() ?? { success: true },
    "get /api/specialist/dashboardShareInbox": {},
  });
  dispatch(AnswerEdited(answer("Twice a day")));
  // The save that precedes the release fails with a 500. The release is given up and told as
  // failed, but the text stays unsaved and is posted again within the next five seconds.
  await dispatch(ReleaseCase(5));
  expect(alert()).toBe("Unable to complete your request, please try again");
  await vi.advanceTimersByTimeAsync(5000);
  expect(sent(SAVE)).toMatchObject([{ fields_1: "Twice a day" }, { fields_1: "Twice a day" }]);
  expect(sent(RELEASE)).toEqual([]);
});

// In both rows the timed save is still pending when the case leaves the screen. It must go out for
// case 5, exactly once and not as a report's draft.
test.each<[string, DeferredAction<unknown>]>([
  ["another case takes the screen", RefreshedLiveCall({ call: CALL })],
  ["its case is closed", SaveDraftNow()],
])("what was typed is saved before %s", async (_, leave) => {
  const { dispatch, requests, sent } = startWithCase(ASKED, { [SAVE]: { success: true } });
  dispatch(AnswerEdited(answer("typed")));
  await dispatch(leave);
  await vi.advanceTimersByTimeAsync(5000);
  expect(sent(SAVE)).toMatchObject([{ id: 5, fields_1: "typed" }]);
  expect(requests.map(([name]) => name)).not.toContain("post /consultation/draft");
});

// Five ways to end work on a case share the same finish, so each has to reach the home page and
// scroll to its top.
test.each<[string, DeferredAction<unknown>]>([
  ["saved", SaveAnswer(answer("typed"))],
  ["sent", SubmitAnswer(answer("typed"))],
  ["cancelled", CancelAddendum(5)],
  ["given back", ReleaseCase(5)],
  ["closed", SaveDraftNow()],
])("once a case is %s, the home page begins at its top", async (_, end) => {
  const { dispatch, location, scrollTo } = startWithCase(ASKED, {
    [SAVE]: { success: true },
    [SEND]: { success: true },
    [RELEASE]: { success: true },
    "post /consultation/cancelAddendum": { success: true },
  });
  dispatch(end);
  await vi.advanceTimersByTimeAsync(1000);
  // Depending on how the page was reached the hash has a leading # or none; both mean the home
  // page.
  expect(location.hash).toMatch(/^#?\/$/);
  expect(scrollTo).toHaveBeenCalledWith(0, 0);
});

// The save fails with a 503, so the words are still unsaved when the case is read again. They are
// kept if the question still has id 1 and dropped if it has become 2.
test.each([
  ["stays for the same one", 1, "typed"],
  ["is none to the next", 2, undefined],
])("an answer to a question that could not be saved %s", async (_, question, left) => {
  const asked = (id: number): OpenCase => ({ ...ASKED, request: { question: [{ id, question: "And now?" }] } });
  const { dispatch } = startWithCase(asked(1), {
    [SAVE]: failure(503),
    "get /consultation/call": { call: asked(question) },
  });
  dispatch(AnswerEdited(answer("typed")));
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(unsavedAnswer()?.fields.fields_1).toBe(left);
});

test("an answer that is saved while its case is read again comes back with its last words", async () => {
  const asked = (answered: string): OpenCase => ({
    ...ASKED,
    request: { question: [{ id: 1, answer: [{ answer: answered }] }] },
  });
  let saved = "Twice";
  // The first save meets a conflict, so the words reach the fake server only on a later try, well
  // after the report was opened.
  const saves = [failure(409)];
  const { dispatch, shown } = startWithCase(asked(saved), {
    [SAVE]: ({ fields_1 }: { fields_1: string }) => {
      const busy = saves.shift();
      if (!busy) saved = fields_1;
      return busy ?? {};
    },
    "get /consultation/call": async () => {
      // The answer is fixed when the request arrives and delivered two seconds later. A reading
      // that began before the save was through would therefore bring back "Twice" and overwrite
      // the longer text.
      const call = asked(saved);
      await new Promise((resolve) => setTimeout(resolve, 2000));
      return { call };
    },
  });
  dispatch(AnswerEdited(answer("Twice a day")));
  claimMainView();
  dispatch(StartCompleteReport({ id: 5 }));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(shown()?.getIn(["request", "question", 0, "answer", 0, "answer"])).toBe("Twice a day");
});

test("a case whose answer is being saved is read once, after that", async () => {
  const { dispatch, sent } = startWithCase(ASKED, {
    // The save starts after the pause of 2000 ms and takes 3000 ms, so it ends at 5000 ms. At 4999
    // ms the case may not have been read, and by 5999 ms it must have been, once.
    [SAVE]: () => new Promise((resolve) => setTimeout(resolve, 3000, {})),
    "get /consultation/call": { call: ASKED },
  });
  dispatch(AnswerEdited(answer("Twice a day")));
  await vi.advanceTimersByTimeAsync(2000);
  dispatch(StartCompleteReport({ id: 5 }));
  await vi.advanceTimersByTimeAsync(2999);
  expect(sent("get /consultation/call")).toHaveLength(0);
  await vi.advanceTimersByTimeAsync(1000);
  expect(sent("get /consultation/call")).toHaveLength(1);
});

test("an answer whose case has gone is called saved by no button, and left only by who agrees to lose it", async () => {
  // Only the first save reaches the server, and its 403 closes the text. The success behind it
  // would be used up if a later press sent the text again.
  const answers = [failure(403), { success: true }];
  const { dispatch, getState, alert, location, sent } = startWithCase(ASKED, { [SAVE]: () => answers.shift() });
  // The first question is answered with no and the second with yes, so the second press stays on
  // the case and the third goes home.
  const asked = vi.fn<Ask>().mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  onTestFinished(askBy(asked));
  // The closed text is remembered by its name, beyond the store of this test, so it is cleared for
  // those that follow.
  onTestFinished(() => textArrived("case 5"));
  holdOpenText({ currentState: getState, dispatch } as never);
  await dispatch(SaveAnswer(answer("typed")));
  expect(alert()).toMatch("What you write on case 5 is not saved any more");
  await dispatch(SaveAnswer(answer("typed")));
  expect(location.hash).toBe("#/cases/5");
  await dispatch(SaveAnswer(answer("typed")));
  expect(location.hash).toBe("/");
  expect(asked).toHaveBeenCalledTimes(2);
  expect(sent(SAVE)).toHaveLength(1);
});

test("an answer that is refused stays, and is saved", async () => {
  const { dispatch, alert, location, sent } = startWithCase(ASKED, { [SEND]: { success: false }, [SAVE]: {} });
  dispatch(AnswerEdited(answer("typed")));
  await dispatch(SubmitAnswer(answer("typed")));
  // A refusal without an HTTP status is shown with the number 1000.
  expect(alert()).toMatch(/session may have expired.*\[1000\]/);
  expect(location.hash).toBe("#/cases/5");
  // The failed submission must leave the edit to be saved: two seconds later the same words go out
  // as a draft.
  await vi.advanceTimersByTimeAsync(2000);
  expect(sent(SAVE)).toMatchObject([{ fields_1: "typed" }]);
});
