/*
 * Runs `checkOpenCase` against a store with one case open and a server whose answers are prepared,
 * and checks what becomes of the text, the files and the notices on the screen. The held case and
 * the answer to READ differ in one respect per test: who has the case, its draft, its files or its
 * question. Several tests change the state from within the READ answer or hold that answer back,
 * since the outcome depends on what happens between request and answer. Passing `true` stands for
 * a specialist who comes back to the page.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { failure } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import { textArrived } from "../../common/actions/unsavedTexts";
import { isInOtherTab } from "../../common/utils/session/oneTab";
import type { OpenCase } from "../reducers/livecall/LiveCallState";
import { checkOpenCase } from "./checkOpenCase";
import { saveAnswerNow } from "./draftSaving";
import { startWithCase } from "./fixture";
import { LiveCallActions } from "./LiveCallActions";

// Only `isInOtherTab` is replaced, and the rest of the module stays real; through it a test
// decides whether the case counts as open in another tab.
vi.mock("../../common/utils/session/oneTab", async (original) => ({
  ...(await original<object>()),
  isInOtherTab: vi.fn(() => false),
}));

const { AnswerEdited, CloseFormChange, FieldValueChanged, ReleaseCase, SaveAnswer, SelectedFile } =
  LiveCallActions.Actions;

const READ = "get /consultation/call";
const SAVE = "post /consultation/draft";
const SAVE_ANSWER = "post /consultation/draftanswer";
/**
 * Specialist 9 is the user whom the fixture signs in, so 8 below is a colleague, and null means
 * that nobody has the case.
 */
const WRITTEN: OpenCase = { id: 5, type: "TEXT", status: "ASSIGNED", specialistId: 9 };
const COLLEAGUES = { call: { ...WRITTEN, specialistId: 8 } };
const NOBODYS = { call: { ...WRITTEN, specialistId: null } };

// An earlier test may have closed it.
beforeEach(() => textArrived("case 5"));

// The answers are used up one per read of the case. In the last row none is read: a case that is
// written on in another tab ends the check before its request.
test.each<[what: string, answers: unknown[], isTold: boolean, isElsewhere?: boolean]>([
  ["is still the specialist's", [{ call: WRITTEN }], false],
  ["a colleague has now", [COLLEAGUES], true],
  ["nobody has now", [NOBODYS], true],
  ["another service has now", [failure(403)], true],
  ["a colleague has now, as a busy server tells later", [failure(409), failure(500), COLLEAGUES], true],
  ["they have given back in another tab", [NOBODYS], false, true],
])("when cases move, the writer of one that %s", async (_what, answers, isTold, isElsewhere = false) => {
  // Fake timers have to be in place before the first edit, which starts the autosave's two
  // seconds.
  vi.useFakeTimers();
  vi.mocked(isInOtherTab).mockReturnValue(isElsewhere);
  const { dispatch, getState, shown, alert, sent } = startWithCase(WRITTEN, {
    [READ]: () => answers.shift(),
    [SAVE]: { success: true },
  });
  const write = (value: string): unknown =>
    dispatch(FieldValueChanged({ field: { id: 1, componentType: "Text" }, value }));
  write("Benign");
  await vi.advanceTimersByTimeAsync(2000);
  // Counted before the check, so that only the edit made after it decides the comparison at the
  // end.
  const saves = sent(SAVE).length;

  await checkOpenCase({ currentState: getState as never, dispatch: dispatch as never });
  // Leaves time for the reads that are repeated after the 409 and the 500, until the colleague's
  // answer comes.
  await vi.advanceTimersByTimeAsync(6000);
  if (isTold) expect(alert()).toMatch("What you write on case 5 is not saved any more");
  else expect(alert()).toBe("");

  write("Benign, I think");
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  // With the case in another tab nobody is told, yet nothing is saved from here either. In each
  // row the text itself stays on the screen.
  expect(sent(SAVE)).toHaveLength(isTold || isElsewhere ? saves : saves + 1);
  expect(shown()?.getIn(["draftSummary", "fieldValues", 0, "value"])).toBe("Benign, I think");
});

test("nobody gives back what a colleague has now", async () => {
  vi.mocked(isInOtherTab).mockReturnValue(false);
  const { dispatch, getState, alert, location } = startWithCase(WRITTEN, { [READ]: COLLEAGUES });
  await checkOpenCase({ currentState: getState as never, dispatch: dispatch as never });
  // Takes away the notice that the check has raised, so that the one matched below can only come
  // from `ReleaseCase`.
  dispatch(UIActions.Actions.ShowAlert(""));
  await dispatch(ReleaseCase(5));
  expect(alert()).toMatch("somebody else has it now");
  expect(location.hash).toBe("#/cases/5");
});

test("whoever comes back from another computer goes on with what they wrote there", async () => {
  vi.mocked(isInOtherTab).mockReturnValue(false);
  const field = { id: 1, componentType: "Text" } as const;
  const draft = (value: string) => ({ call: { ...WRITTEN, draftSummary: { fieldValues: [{ field, value }] } } });
  const { dispatch, getState, shown } = startWithCase(draft("Benign").call, { [READ]: draft("Benign, I think") });
  const comeBack = () => checkOpenCase({ currentState: getState as never, dispatch: dispatch as never }, true);
  const text = () => shown()?.getIn(["draftSummary", "fieldValues", 0, "value"]);
  // Nothing was edited here yet, so the server's draft replaces the one on the screen. After the
  // edit below, `watchDraft` reports the server's draft as outdated, and the typed text stays.
  await comeBack();
  expect(text()).toBe("Benign, I think");
  dispatch(FieldValueChanged({ field, value: "Typed here since" }));
  await comeBack();
  expect(text()).toBe("Typed here since");
});

test("a picture that they open before the answer comes stays open, and a notice that they have closed stays closed", async () => {
  vi.mocked(isInOtherTab).mockReturnValue(false);
  const withOpen = (fileId: number | null): OpenCase => ({
    ...WRITTEN,
    folder: { id: 3, specialistSelectedFileId: fileId },
  });
  // The file is selected while the first read is underway, so the folder no longer equals the one
  // noted before it. That answer, with no file selected, counts as older and the case is read
  // again; the second answer agrees with 7.
  const answers = [withOpen(null), withOpen(7)];
  const { dispatch, getState, shown } = startWithCase(withOpen(null), {
    [READ]: () => {
      dispatch(SelectedFile({ id: 3, specialistSelectedFileId: 7 }));
      return { call: answers.shift() };
    },
  });
  // The answers know nothing of this closing, so it must outlast the case being opened anew from
  // them.
  dispatch(CloseFormChange());
  await checkOpenCase({ currentState: getState as never, dispatch: dispatch as never }, true);
  expect(shown()?.getIn(["folder", "specialistSelectedFileId"])).toBe(7);
  expect(shown()?.get("closeFormChange")).toBe(true);
});

test.each<[what: string, call: Partial<OpenCase>]>([
  ["a report", {}],
  ["an answer to a further question", { clarified: true, request: { question: [{ id: 1 }] } }],
  ["an addendum", { isAddendum: true }],
])("whoever writes %s sees at once what is added to the files, and nothing else changes", async (_what, fields) => {
  vi.mocked(isInOtherTab).mockReturnValue(false);
  const held: OpenCase = { ...WRITTEN, ...fields, folder: { id: 3, files: [], specialistSelectedFileId: 7 } };
  const files = [{ id: 8, name: "Rash.jpg" }];
  // Differs from the held case in more than its files: the draft is empty and no file is selected.
  // Only the files and the unread ids may be taken over, while file 7 stays selected and the rest
  // of the case stays equal.
  const latest = { ...held, draftSummary: {}, folder: { id: 3, files, unreadFileIds: [8] } };
  const { dispatch, getState, shown } = startWithCase(held, { [READ]: { call: latest } });
  const before = shown();
  await checkOpenCase({ currentState: getState as never, dispatch: dispatch as never });
  const folder = { id: 3, files, unreadFileIds: [8], specialistSelectedFileId: 7 };
  expect(shown()?.get("folder")?.toJS()).toEqual(folder);
  expect(shown()?.remove("folder")).toEqual(before?.remove("folder"));
});

test("a picture that was taken back stays away when an older answer comes last", async () => {
  vi.mocked(isInOtherTab).mockReturnValue(false);
  const withFiles = (...files: { id: number; name: string }[]): OpenCase => ({
    ...WRITTEN,
    folder: { id: 3, files, specialistSelectedFileId: null },
  });
  const held = withFiles();
  // A promise runs its executor at once, so `arrive` already is the real resolver when the first
  // read begins.
  let arrive = (_answer: unknown): void => {};
  const older = new Promise((resolve) => {
    arrive = resolve;
  });
  const answers = [older, { call: held }];
  const { dispatch, getState, shown } = startWithCase(held, { [READ]: () => answers.shift() });
  const hear = () => checkOpenCase({ currentState: getState as never, dispatch: dispatch as never });
  const first = hear();
  // This answer leaves the folder as it was, so comparing folders can't show that the first answer
  // is older. `isLatest` covers that: the second read has claimed the files since.
  await hear();
  arrive({ call: withFiles({ id: 8, name: "Slip.jpg" }) });
  await first;
  expect(shown()?.get("folder")?.get("files")?.toJS()).toEqual([]);
});

test("an answer begins anew for them, unless something was typed since", async () => {
  const returned: OpenCase = { ...WRITTEN, clarified: true };
  const { dispatch, getState, shown } = startWithCase(returned, {
    [READ]: { call: returned },
    [SAVE_ANSWER]: failure(),
  });
  const comeBack = () => checkOpenCase({ currentState: getState as never, dispatch: dispatch as never }, true);
  await comeBack();
  expect(shown()?.get("answerEdition")).toBe(1);
  // Saving fails here, so the answer stays unsaved and `isAnswerNewer` is false on the next
  // return: the edition remains 1 instead of becoming 2.
  await dispatch(AnswerEdited({ id: 5, fields_1: "Benign" }));
  await comeBack();
  expect(shown()?.get("answerEdition")).toBe(1);
});

test.each([
  ["goes on as it stands there", 1, 0],
  ["is none to the next question", 2, 1],
])("an answer that is saved while its case is read for who comes back %s", async (_what, question, edition) => {
  const asked = (id: number): OpenCase => ({ ...WRITTEN, clarified: true, request: { question: [{ id }] } });
  const { dispatch, getState, shown } = startWithCase(asked(1), {
    // The answer is saved between request and reply, so nothing is unsaved at the end, and only
    // `watchSaves` can tell that the reply may be older. With question 1 again the edition stays
    // 0; question 2 makes the answer begin anew, and it becomes 1.
    [READ]: async () => {
      await dispatch(SaveAnswer({ id: 5, fields_1: "Benign", callback() {} }));
      return { call: asked(question) };
    },
    [SAVE_ANSWER]: { success: true },
  });
  await checkOpenCase({ currentState: getState as never, dispatch: dispatch as never }, true);
  expect(shown()?.get("answerEdition")).toBe(edition);
});

test.each([
  ["stays as it is, and is not saved any more", true],
  ["gives way to the next question", false],
])("an answer to a question that was answered elsewhere %s", async (_what, isTyped) => {
  const asked = (id: number): OpenCase => ({ ...WRITTEN, clarified: true, request: { question: [{ id }] } });
  const { dispatch, getState, shown, alert, sent } = startWithCase(asked(1), {
    [READ]: { call: asked(2) },
    [SAVE_ANSWER]: failure(),
  });
  if (isTyped) await dispatch(AnswerEdited({ id: 5, fields_1: "Benign" }));
  // Question 2 counts as another one even without `isBack`. Typed words close the text and keep
  // question 1 on the screen; without them the case is opened anew with question 2.
  await checkOpenCase({ currentState: getState as never, dispatch: dispatch as never });
  // Would send an answer that is still unsaved, but `trySaving` stops at a closed text; in the
  // other row there is no answer to send.
  await saveAnswerNow();
  expect(sent(SAVE_ANSWER)).toEqual([]);
  expect(shown()?.getIn(["request", "question", 0, "id"])).toBe(isTyped ? 1 : 2);
  expect(alert()).toMatch(isTyped ? "What you write on case 5 is not saved any more" : /^$/);
});
