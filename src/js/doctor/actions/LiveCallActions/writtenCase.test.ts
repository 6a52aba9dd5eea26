/*
 * Drives the referrer's store against canned server answers, under a clock that the tests move
 * themselves, and looks at what becomes of a written case's text while it is typed, saved, sent,
 * refused or left. Most tests begin with startWriting, which opens draft 40 and hands back the
 * store with helpers for typing and for reading what went out. From there they dispatch actions,
 * move the clock so that delayed saves and repeated attempts can run, and compare the recorded
 * requests with the state. An answer can be held back with laterAnswer, which lets a test put a
 * call or another draft between a request and its reply. The order of these steps is what is being
 * tested, so moving an await or a clock step changes the case.
 */
import { List } from "immutable";
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import { http } from "../../../common/utils/server/http";
import { persist, plain } from "../../../common/utils/store/persistent";
import { askBy, hasToAsk, mayLeave, saveWork } from "../../../common/utils/typing/unsavedWork";
import { forgetWaitingSave, saveNow } from "../draftSaving";
import { laterAnswer, startReferrer } from "../fixture";
import { MessageListActions } from "../MessageListActions";
import { draftFields } from "../writtenCaseFields";
import { LiveCallActions } from ".";

// Vitest lifts these mocks above the imports, so the actions imported above already get the stubs
// when they load.
vi.mock("../../../common/utils/screen/sounds", () => ({ SOUND_SENT: { play() {} } }));
vi.mock("../../../common/actions/notify", () => ({ notify() {} }));
// It works on the browser's own documents.
vi.mock("../../../common/utils/texts/cleanHtml", () => ({ cleanHtml: (stored: string) => stored }));

const {
  Cancel,
  ChangeInputFormValue,
  ConsultByMail,
  ConsultByMailSingleProgress,
  EditDraftConsultation,
  EditQuestionConsultation,
  SubmitTextConsultation,
} = LiveCallActions.Actions;

// Installed before startWriting makes its store, so that the delays of saving and of trying again
// run on the clock that the tests advance.
beforeEach(() => void vi.useFakeTimers());
// The waiting save is dropped without naming a store, so it lives outside the store and would
// outlast the test that caused it. It has to go before the next test counts its own saves.
afterEach(() => {
  forgetWaitingSave();
  vi.useRealTimers();
});

/**
 * Field 11 is the one the tests type into. It is required and starts without a value, so sending
 * is refused until something is typed. Step 5 is the form, which later expectations rely on: 5
 * means still writing, 1 means the form has been left. Both drafts have the same patient, so a
 * check of the patient alone can't tell 40 from 41.
 */
const draft = (id: number): NewCall => ({
  id,
  step: 5,
  status: "TERMINATED",
  patient: { nhsNumber: "9434765919" },
  inputForm: {
    id: 1,
    name: "Advice",
    fields: [{ id: 11, componentType: "Text", required: true, cleanedName: "Question" }],
  },
  // Whoever chooses on a map is not asked.
  prescreenForm: {
    id: 2,
    name: "Before you refer",
    fields: [{ id: 21, componentType: "Text", required: true, cleanedName: "Known?" }],
  },
});

/**
 * Method and address in one string: the same key sets the answer of a request and finds it again
 * among the recorded ones.
 */
const SAVE = "post /consultation/saveDraft";
const SUBMIT = "post /consultation/submitDraft";

/** At the form of draft 40. */
async function startWriting(answers: Record<string, unknown> = {}) {
  // The test's own answers are spread last and replace the defaults, so { [SAVE]: () =>
  // failure(500) } turns the accepting save into a failing one. A function is asked anew at a
  // request, which allows a different answer the second time.
  const store = startReferrer({
    "get /consultation/readDraft/40": draft(40),
    "get /consultation/readDraft/41": draft(41),
    "get /consultation/previousConsultations": { cases: [], offset: 0, max: 10, count: 0 },
    "post /consultation/current": { call: null },
    "get /consultation/recentlyPatients": { patients: [], count: 0 },
    "get /consultation/case/40": { call: { id: 40, status: "TERMINATED" } },
    "get /user/stats": {},
    [SAVE]: {},
    ...answers,
  });
  // Awaited, so that the form is there before anything is typed. The requests of this opening are
  // already recorded when a test starts; whoever counts or compares requests has to allow for
  // them.
  await store.dispatch(EditDraftConsultation(40));
  // Sets the whole value and does not append: type("It") followed by type("Itching") leaves
  // "Itching".
  const type = (value: string) => store.dispatch(ChangeInputFormValue({ id: 11, value }));
  // Makes one string of a request, the case's id in front of its fields, so a text that went out
  // under the wrong case shows at once. With one answered field it reads 40:
  // {"id":11,"value":"Itching"}.
  const sent = (address: string) =>
    store.requests
      .filter(([name]) => name === address)
      .map(([, fields]) => fields as { id: number; inputForms: string[] })
      .map(({ id, inputForms }) => `${id}: ${inputForms}`);
  // The spread copies references: requests stays the array that sent reads, so emptying it in a
  // test empties it for sent as well.
  return { ...store, type, sent };
}

// The wait starts again with an edit. At the first check 4400 ms have passed since "It" but 2400
// since "Itching", and nothing has gone out; 200 ms later the save is there. That is why other
// tests advance by 2600 ms when they want the delayed save to have run.
test("of several edits the last is saved, once", async () => {
  const { type, sent } = await startWriting();
  type("It");
  await vi.advanceTimersByTimeAsync(2000);
  type("Itching");
  await vi.advanceTimersByTimeAsync(2400);
  expect(sent(SAVE)).toEqual([]);
  await vi.advanceTimersByTimeAsync(200);
  expect(sent(SAVE)).toEqual(['40: {"id":11,"value":"Itching"}']);
});

// Ways to lose the form before the delay is over. The save has to carry id 40 although another
// case or a call may have the screen by then. saveWork gets no store, so it has to know of the
// unsaved text by itself.
test.each<[what: string, leave: (store: Awaited<ReturnType<typeof startWriting>>) => Promise<unknown>]>([
  ["another draft is opened", ({ dispatch }) => dispatch(EditDraftConsultation(41))],
  [
    "a call comes",
    ({ dispatch }) =>
      dispatch(LiveCallActions.Actions.RefreshedLiveCall({ call: { id: 80, type: "CALL", status: "CALLED" } })),
  ],
  ["the session ends", () => saveWork()],
  ["a new case is started", ({ dispatch }) => dispatch(Cancel(true))],
])("what was typed last when %s is saved", async (_what, leave) => {
  const store = await startWriting();
  store.type("Itching");
  await leave(store);
  // Runs well past the delay, so a timer left over from typing would show up as a second save.
  await vi.advanceTimersByTimeAsync(5000);
  expect(store.sent(SAVE)).toEqual(['40: {"id":11,"value":"Itching"}']);
});

// The clock is not moved here: the save has to be out by the time the action is done, without
// waiting for the delay.
test.each([
  ["a list", MessageListActions.Actions.FetchMessages({ period: "outstanding" })],
  ["the step before", LiveCallActions.Actions.GoBack()],
])("what was typed last is saved at once on the way to %s", async (_view, leave) => {
  const { dispatch, type, sent } = await startWriting({ "get /consultation": { cases: [], count: 0 } });
  type("Itching");
  await dispatch(leave);
  expect(sent(SAVE)).toEqual(['40: {"id":11,"value":"Itching"}']);
});

const UPLOAD = "upload /consultation/uploadFileToPatientFolder";

// A row names an action, the request whose answer is held back, and the request that follows if
// the patient is still the one on screen.
test.each([
  [
    "a folder",
    LiveCallActions.Actions.ConsultByMailCase(),
    ["get /consultation/createPatientFolder", { nhsNumber: "9434765919" }],
    [UPLOAD, { fileId: 70, nhsNumber: "9434765919", folderId: 9 }],
  ],
  [
    "a booking",
    LiveCallActions.Actions.EditCallConsultation(60),
    ["get /consultation/readBooking/60", undefined],
    ["get /consultation/previousConsultations", { offset: 0, max: 10, nhsNumber: "9434765919" }],
  ],
] as const)("%s is gone on with only for the patient who still has the screen", async (_what, action, asked, next) => {
  // Answers the upload as well as the sharing of the file after it.
  const stored = { folder: { id: 9, files: [{ id: 71 }] }, fileId: 71 };
  // The same steps run twice, without and with a call in between. The first round proves that the
  // follow-up does happen, without which its absence in the second would mean nothing.
  for (const isTaken of [false, true]) {
    const late = laterAnswer<object>();
    const { dispatch, requests } = await startWriting({
      [asked[0]]: () => late.answer,
      [UPLOAD]: stored,
      "post /consultation/shareFileInPatientFolder": stored,
    });
    // The staged file is what the folder row uploads: file 70 goes to folder 9 once that folder is
    // known.
    dispatch(LiveCallActions.Actions.StageFiles(List([persist<PatientFileRecord>({ id: 70, name: "Rash.jpg" })])));
    // Forgets the requests of opening the draft, so that requests[0] is the one the action makes.
    requests.length = 0;
    const work = dispatch(action);
    if (isTaken) {
      // The call is for another patient: its number ends in 870, the draft's in 919. The held
      // answer comes after it and must not lead to a request for the former patient.
      const call = { id: 80, type: "CALL", status: "CALLED", patient: { nhsNumber: "9434765870" } } as const;
      await dispatch(LiveCallActions.Actions.RefreshedLiveCall({ call }));
    }
    late.give({ folder: { id: 9, files: [] } });
    await work;
    expect(requests[0]).toEqual(asked);
    // Looked up by name and not by position, since the arriving call may bring requests of its
    // own.
    const followed = requests.filter(([name]) => name === next[0]);
    expect(followed).toEqual(isTaken ? [] : [[next[0], expect.objectContaining(next[1])]]);
  }
});

test.each([
  ["the new-case view", LiveCallActions.Actions.Open()],
  ["a list", MessageListActions.Actions.FetchMessages({ period: "outstanding" })],
])("the way back from a draft to %s frees the sidebar", async (_view, open) => {
  const { dispatch, getState } = await startWriting({ "get /consultation": { cases: [], count: 0 } });
  const isHeld = () => getState().getIn(["ui", "disableNavigation"]);
  // Shows that the opened draft does hold the sidebar; otherwise the false at the end would prove
  // nothing.
  expect(isHeld()).toBe(true);
  await dispatch(open);
  expect(isHeld()).toBe(false);
});

// The number is how many saves of the old text are still tried after the deletion was asked for:
// none if it succeeded, one if the server said no.
test.each([
  ["deleted from the list is not saved any more", { success: true }, 0],
  ["that could not be deleted still gets its text", { success: false }, 1],
])("a draft %s", async (_what, answer, saved) => {
  // Saves fail throughout, so the text of draft 40 is still waiting when the list and then draft
  // 41 are opened. Only such a left-over text can be sent again after the deletion.
  const { dispatch, type, sent } = await startWriting({
    "get /consultation": { cases: [], count: 0 },
    "post /consultation/delete": answer,
    [SAVE]: () => failure(500),
  });
  type("Itching");
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" }));
  await dispatch(EditDraftConsultation(41));
  // Leaving the form has already tried to save. Counting from here leaves those attempts out.
  const before = sent(SAVE).length;
  await dispatch(MessageListActions.Actions.DeleteConsultation(40));
  await vi.advanceTimersByTimeAsync(5100);
  expect(sent(SAVE).slice(before)).toHaveLength(saved);
});

// The deletion gets no answer, and the look at the case then finds 404. That counts as deleted, so
// the text is dropped and no error is shown.
test("a draft that is deleted, though the answer is lost, is neither saved again nor complained about", async () => {
  const { dispatch, getState, sent } = await startWriting({
    "post /consultation/delete": failure(),
    "get /consultation/case/40": failure(404),
  });
  const before = sent(SAVE).length;
  // The text as it stands is handed over with the deletion.
  await dispatch(LiveCallActions.Actions.DeleteDraft({ id: 40, text: draftFields(getState()) }));
  await vi.advanceTimersByTimeAsync(5100);
  expect(sent(SAVE)).toHaveLength(before);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
});

// The first refresh lets the call-back take the screen, and the referrer then goes back to the
// draft. Hearing again that the same call still waits leaves step 5 alone; the change to ASSIGNED
// is news and leads to step 1.
test("a call-back that goes on waiting leaves the referrer at the form", async () => {
  const call = { id: 80, type: "CALL", status: "CALLED", callback: true } as const;
  const { dispatch, getState } = await startWriting();
  const refresh = (status: "CALLED" | "ASSIGNED") =>
    dispatch(LiveCallActions.Actions.RefreshedLiveCall({ call: { ...call, status } }));
  const step = () => getState().getIn(["livecall", "newCall", "step"]);
  await refresh("CALLED");
  await dispatch(EditDraftConsultation(40));
  await refresh("CALLED");
  expect(step()).toBe(5);
  await refresh("ASSIGNED");
  expect(step()).toBe(1);
});

// Two rules at once: a required question without an answer stops the sending with a message, and a
// sending waits for a save under way, so that the older text can't reach the server after the
// newer one.
test("a case is sent after the save that is on its way, and only with all answers", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, getState, type, sent } = await startWriting({
    [SAVE]: () => slow.answer,
    [SUBMIT]: { call: { id: 40 } },
  });
  await dispatch(SubmitTextConsultation({ draft: false }));
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain("The Question  is required field.");

  type("Itching");
  // Long enough for the delayed save of "Itching" to start; it then hangs on the held answer while
  // the text is changed.
  await vi.advanceTimersByTimeAsync(2600);
  type("Itching at night");
  const submission = dispatch(SubmitTextConsultation({ draft: false }));
  await vi.advanceTimersByTimeAsync(100);
  // The save has no answer yet, so the case must not have gone out.
  expect(sent(SUBMIT)).toEqual([]);
  slow.give({});
  await vi.advanceTimersByTimeAsync(100);
  await submission;
  expect(sent(SUBMIT)).toEqual(['40: {"id":11,"value":"Itching at night"}']);
  // The later text travels with the sending itself and needs no save of its own.
  expect(sent(SAVE)).toHaveLength(1);
});

// The second click comes before the first has an answer. The server refuses with 500, so a single
// request means that the clicks were joined, not that the second found the case already sent. The
// text then goes to the draft by the usual delayed save.
test("what could not be sent is saved, and two clicks send once", async () => {
  const { dispatch, type, sent } = await startWriting({ [SUBMIT]: () => failure(500) });
  type("Itching");
  const clicks = [
    dispatch(SubmitTextConsultation({ draft: false })),
    dispatch(SubmitTextConsultation({ draft: false })),
  ];
  await vi.advanceTimersByTimeAsync(100);
  await Promise.all(clicks);
  expect(sent(SUBMIT)).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(2600);
  expect(sent(SAVE)).toEqual(['40: {"id":11,"value":"Itching"}']);
});

// A 403 on sending gets its own wording, and the form stays open with its text.
test("a draft for a service that is closed to the practice by now says so, and stays at its form", async () => {
  const { dispatch, getState, type } = await startWriting({ [SUBMIT]: () => failure(403) });
  type("Itching");
  await dispatch(SubmitTextConsultation({ draft: false }));
  expect(getState().getIn(["ui", "showErrorMessage"])).toMatch("can no longer refer to this service");
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(5);
});

// A save refused with 400 marks the draft as replaced. The server would accept the sending here,
// so it is the mark that holds it back.
test("a text that somebody else has replaced is not sent over theirs", async () => {
  const { dispatch, getState, type, sent } = await startWriting({ [SAVE]: () => failure(400), [SUBMIT]: {} });
  type("Itching");
  await vi.advanceTimersByTimeAsync(2600);
  // Closes the message of the refused save, so that the one checked below comes from the attempt
  // to send.
  dispatch(UIActions.Actions.HideErrorModal());
  await dispatch(SubmitTextConsultation({ draft: false }));
  expect(getState().getIn(["ui", "showErrorMessage"])).toMatch("somebody else has it now");
  expect(sent(SUBMIT)).toEqual([]);
  // Opened again, it is the latest one.
  await dispatch(EditDraftConsultation(40));
  type("Itching");
  // Saves are still answered with 400; it is the reading of the draft just before that lets this
  // sending through.
  await dispatch(SubmitTextConsultation({ draft: false }));
  expect(sent(SUBMIT)).toHaveLength(1);
});

test("whoever can't save a draft any more leaves it as a colleague has written it, and is asked before", async () => {
  // askBy puts in an answer of yes for the question about leaving, and what it returns is run at
  // the end so that the answer does not reach other tests.
  onTestFinished(askBy(async () => true));
  const { dispatch, getState, type, sent } = await startWriting({ [SAVE]: () => failure(400) });
  const step = () => getState().getIn(["livecall", "newCall", "step"]);
  type("Itching");
  await vi.advanceTimersByTimeAsync(2600);
  expect(await mayLeave()).toBe(true);
  // Passing the case on for a doctor's review would pass on the colleague's text, so the form
  // stays and leaving it still has to be asked about. Saving for later below merely leaves: step
  // 1, and nothing to ask any more.
  await dispatch(SubmitTextConsultation({ id: 40, draft: true, requiresDoctorReview: true }));
  expect([step(), hasToAsk()]).toEqual([5, true]);
  await dispatch(SubmitTextConsultation({ id: 40, draft: true, saveDraft: true }));
  expect([step(), hasToAsk()]).toEqual([1, false]);
  // The one save is the refused one; neither button sent the text again.
  expect(sent(SAVE)).toHaveLength(1);
});

const PRACTICE_DRAFTS = "/practices?id=3#/draftCases";

// Where the assistant ends up depends on the right to manage the practice's drafts and on the
// button pressed. The 3 in the address is the current practice of the user set below.
test.each<[what: string, canManageDraftCases: boolean, submission: object, opens: string]>([
  ["saved for later, to the practice's", true, { saveDraft: true }, PRACTICE_DRAFTS],
  ["left to the secretaries, to the practice's", true, { unClaimDraftCase: true }, PRACTICE_DRAFTS],
  ["saved for later without the right to those, to their own", false, { saveDraft: true }, "#/consultations/drafts"],
  ["left to the secretaries without it, to a new case", false, { unClaimDraftCase: true }, "#/live"],
])("an assistant comes from a draft that is %s", async (_what, canManageDraftCases, submission, opens) => {
  const practices = [{ id: 3, name: "Elm Surgery", isDoctorAssistant: true }];
  // Once with the save accepted and once refused because a colleague was faster: the way out is
  // the same.
  for (const isRefused of [false, true]) {
    const { dispatch, location, type } = await startWriting({
      "get /consultation": { cases: [], count: 0 },
      [SAVE]: () => (isRefused ? failure(400) : { call: { id: 40 } }),
    });
    // Leaving can set the hash or call assign with a full address. Both end up in hash here, so
    // one expectation covers the two.
    Object.assign(location, { assign: (address: string) => Object.assign(location, { hash: address }) });
    dispatch({ type: "UserFetched", args: { user: { id: 7, practices, canManageDraftCases }, currentPracticeId: 3 } });
    type("Itching");
    // A colleague has written on it since.
    if (isRefused) await vi.advanceTimersByTimeAsync(2600);
    await dispatch(SubmitTextConsultation({ id: 40, draft: true, fromSecretaryDraft: true, ...submission }));
    // The new view opens after the notice is closed, not while it can still be read.
    await dispatch(UIActions.Actions.HideErrorModal());
    await vi.advanceTimersByTimeAsync(100);
    expect(location.hash, isRefused ? "refused" : "saved").toBe(opens);
  }
});

// The same save as in the third row above, which ends at the user's own drafts. Here draft 41 is
// opened before the notice is closed, and closing it must not take the writer away from there.
test("another patient's case that was begun behind the notice of a draft stays when that is closed", async () => {
  const { dispatch, getState, location } = await startWriting({ [SAVE]: { call: { id: 40 } } });
  dispatch({ type: "UserFetched", args: { user: { id: 7, canManageDraftCases: false }, currentPracticeId: 3 } });
  await dispatch(SubmitTextConsultation({ id: 40, draft: true, fromSecretaryDraft: true, saveDraft: true }));
  await dispatch(EditDraftConsultation(41));
  await dispatch(UIActions.Actions.HideErrorModal());
  await vi.advanceTimersByTimeAsync(100);
  expect([getState().getIn(["livecall", "newCall", "id"]), location.hash]).toEqual([41, "#/live"]);
});

// Both the save and the sending are refused with 400. After the message is closed, 5 seconds bring
// no second one, and the text is still in the form to be copied.
test("whoever sends a text over a newer one hears once that it is not kept, and can copy it", async () => {
  const refused = failure(400, { message: "Somebody else has changed it since." });
  const { dispatch, getState, type } = await startWriting({ [SAVE]: () => refused, [SUBMIT]: refused });
  const told = () => getState().getIn(["ui", "showErrorMessage"]);
  type("Itching");
  await dispatch(SubmitTextConsultation({ draft: false }));
  expect(told()).toMatch("What you write on case 40 is not saved any more");
  dispatch(UIActions.Actions.HideErrorModal());
  await vi.advanceTimersByTimeAsync(5000);
  expect(told()).toBeNull();
  expect(getState().getIn(["livecall", "newCall", "inputForm", "fields", 0, "value"])).toBe("Itching");
});

// When the sending gets no answer the case itself is looked up. CALLED means it arrived, so the
// form closes without a message; TERMINATED means it is still a draft; if the look fails too, the
// writer is told that both are possible.
test.each<[what: string, found: () => unknown, told: string | null]>([
  ["has arrived counts as sent", () => ({ call: { id: 40, status: "CALLED" } }), null],
  ["has not arrived is still a draft", () => ({ call: { id: 40, status: "TERMINATED" } }), "issue submitting"],
  ["can't be asked for may have arrived", () => failure(), "it may have arrived, or not"],
])("a case whose sending got no answer and that %s", async (_what, found, told) => {
  const { dispatch, getState, type } = await startWriting({
    [SUBMIT]: () => failure(),
    // Saves work only where the case is still a draft. In the other rows they are refused, and
    // that refusal must not change what was told.
    [SAVE]: () => (told === "issue submitting" ? {} : failure(400)),
    "get /consultation/case/40": found,
  });
  type("Itching");
  await dispatch(SubmitTextConsultation({ draft: false }));
  // A save that is refused meanwhile has nothing to add.
  await vi.advanceTimersByTimeAsync(2600);
  const alert = getState().getIn(["ui", "showErrorMessage"]);
  if (told) expect(alert).toMatch(told);
  else expect(alert).toBeNull();
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(told ? 5 : 1);
});

test("whoever leaves a case that may have arrived is told no more", async () => {
  const { dispatch, getState, type, sent } = await startWriting({
    [SUBMIT]: () => failure(),
    [SAVE]: () => failure(400),
  });
  type("Itching");
  // Fails just the next get, which is the look at case 40 after the unanswered sending. Opening
  // draft 41 then gets through as usual.
  vi.spyOn(http, "get").mockRejectedValueOnce(failure());
  await dispatch(SubmitTextConsultation({ draft: false }));
  await dispatch(EditDraftConsultation(41));
  await vi.advanceTimersByTimeAsync(100);
  // Leaving tries the save once. Its refusal does not replace the message that the case may have
  // arrived.
  expect(sent(SAVE)).toHaveLength(1);
  expect(getState().getIn(["ui", "showErrorMessage"])).toMatch("it may have arrived, or not");
});

// The first sending and the look after it both fail, so nobody knows whether "Itching" arrived. By
// the second sending the text is another one; a case found as CALLED would hold the old text, so
// the new one must be reported as not saved and stay in the form.
test("what was changed after a sending without an answer is never called sent", async () => {
  const found = [failure(), { call: { id: 40, status: "CALLED" } }];
  const { dispatch, getState, type } = await startWriting({
    // The length tells how far the test is: 2 before any look at the case gives no answer, 1 after
    // the first look gives a refusal.
    [SUBMIT]: () => failure(found.length === 2 ? 0 : 400),
    "get /consultation/case/40": () => found.shift(),
  });
  type("Itching");
  await dispatch(SubmitTextConsultation({ draft: false }));
  type("Itching at night");
  await dispatch(SubmitTextConsultation({ draft: false }));
  expect(getState().getIn(["ui", "showErrorMessage"])).toMatch("What you write on case 40 is not saved any more");
  expect(getState().getIn(["livecall", "newCall", "inputForm", "fields", 0, "value"])).toBe("Itching at night");
});

test("earlier cases that go with one draft are not added to the next one of the same patient", async () => {
  const late = laterAnswer<object>();
  const page = (shared: boolean) => ({ cases: [{ id: 7, shared }], offset: 0, max: 10, count: 1 });
  // Taken in turn: the first page goes to the opening in startWriting, the held one to draft 41,
  // the last to draft 40 opened again.
  const pages = [page(false), late.answer, page(false)];
  const { dispatch, getState } = await startWriting({
    "get /consultation/previousConsultations": () => pages.shift(),
  });
  const former = dispatch(EditDraftConsultation(41));
  // Advancing by 0 lets pending promises run, so that draft 41 has asked for its page before draft
  // 40 is opened. Otherwise the two would take each other's pages.
  await vi.advanceTimersByTimeAsync(0);
  await dispatch(EditDraftConsultation(40));
  // Case 7 arrives as shared, but for the draft that was left. As the patient is the same, the
  // answer has to be matched to the draft.
  late.give(page(true));
  await former;
  expect(getState().getIn(["livecall", "newCall", "sharedCaseIds"])?.toJS()).toEqual([]);
});

// A 409 means try again, not give up. The call has the screen after the first attempt, so the
// later two have to carry the text and id they were given, not what the form holds by then.
test("a busy server gets the text also after a call has taken the screen", async () => {
  const answers = [failure(409), failure(409), {}];
  const { dispatch, getState, type, sent } = await startWriting({ [SAVE]: () => answers.shift() });
  type("Itching");
  await dispatch(LiveCallActions.Actions.RefreshedLiveCall({ call: { id: 80, type: "CALL", status: "CALLED" } }));
  expect(getState().getIn(["livecall", "call", "id"])).toBe(80);
  await vi.advanceTimersByTimeAsync(5000);
  expect(sent(SAVE)).toEqual(Array(3).fill('40: {"id":11,"value":"Itching"}'));
});

// Follows one text that can't be saved at first: the writer may go on to draft 41, but can't open
// 40 again until its text has arrived, since reading it earlier would bring back the older
// version.
test("what could not be saved before the case was left arrives under its own case, and before that is read again", async () => {
  let isDown = true;
  const { dispatch, getState, requests, type, sent } = await startWriting({
    [SAVE]: () => (isDown ? failure(500) : {}),
  });
  type("Itching");
  await vi.advanceTimersByTimeAsync(2600);
  await dispatch(EditDraftConsultation(41));
  expect(getState().getIn(["livecall", "newCall", "id"])).toBe(41);

  await dispatch(EditDraftConsultation(40));
  expect(getState().getIn(["ui", "showErrorMessage"])).toMatch("could not be saved");
  expect(getState().getIn(["livecall", "newCall", "id"])).toBe(41);

  isDown = false;
  const before = requests.length;
  await dispatch(EditDraftConsultation(40));
  // The order is the point: the save comes before the draft is read.
  expect(requests.slice(before).map(([name]) => name)).toEqual([
    SAVE,
    "get /consultation/readDraft/40",
    "get /consultation/previousConsultations",
  ]);
  // How many attempts failed does not matter here, so a set is compared: they all carried the same
  // text under case 40.
  expect(new Set(sent(SAVE))).toEqual(new Set(['40: {"id":11,"value":"Itching"}']));
  const arrived = sent(SAVE).length;
  // Once the text has arrived, no timer may send it again.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(sent(SAVE)).toHaveLength(arrived);
});

test("a case that was left while it was being sent keeps its text when that fails", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, type, sent } = await startWriting({
    // The failure is made when the held answer is given, by which time draft 41 has the screen.
    // The text must then be saved under 40.
    [SUBMIT]: () => slow.answer.then(() => Promise.reject(failure(500))),
  });
  type("Itching");
  const submission = dispatch(SubmitTextConsultation({ draft: false }));
  await dispatch(EditDraftConsultation(41));
  slow.give({});
  await submission;
  await vi.advanceTimersByTimeAsync(100);
  expect(sent(SAVE)).toEqual(['40: {"id":11,"value":"Itching"}']);
});

test("a question whether to delete the case does not stay over another patient's call", async () => {
  const { dispatch, getState } = await startWriting();
  const deleteDraft = vi.fn();
  // The dialog keeps the deletion as its callback. When a call arrives, closing the dialog is not
  // enough: a confirmation that still comes in must find nothing to run.
  dispatch(UserActions.Actions.SwitchWarningDialog({ component: "Delete this case?", callback: deleteDraft }));
  await dispatch(LiveCallActions.Actions.RefreshedLiveCall({ call: { id: 80, type: "CALL", status: "ASSIGNED" } }));
  expect(getState().getIn(["user", "showWarningDialog"])).toBe(false);
  await dispatch(UserActions.Actions.WarningDialogConfirm());
  expect(deleteDraft).not.toHaveBeenCalled();
});

// saveNow joins the save under way and has to report how that one ends, here false. The second
// call starts a new save, which gets the accepting answer.
test("nobody takes a save that is on its way for a success", async () => {
  const slow = laterAnswer<object>();
  const refused = () => slow.answer.then(() => Promise.reject(failure(500)));
  // Functions and not answers, so that a rejection comes into being only when it is asked for.
  const answers = [refused, () => ({})];
  const { type } = await startWriting({ [SAVE]: () => answers.shift()?.() });
  type("Itching");
  await vi.advanceTimersByTimeAsync(2600);
  const isSaved = saveNow();
  slow.give({});
  expect(await isSaved).toBe(false);
  expect(await saveNow()).toBe(true);
});

// The first sending is refused as busy, and the call arrives before the next attempt. That attempt
// still goes out with the same text, and the call keeps the screen and a free sidebar.
test("a case that is being sent goes on its way when a call takes the screen", async () => {
  const answers = [failure(409), { call: { id: 40 } }];
  const { dispatch, getState, type, sent } = await startWriting({ [SUBMIT]: () => answers.shift() });
  type("Itching");
  const submission = dispatch(SubmitTextConsultation({ draft: false }));
  await vi.advanceTimersByTimeAsync(100);
  await dispatch(LiveCallActions.Actions.RefreshedLiveCall({ call: { id: 80, type: "CALL", status: "CALLED" } }));
  await vi.advanceTimersByTimeAsync(1600);
  await submission;
  expect(sent(SUBMIT)).toEqual(Array(2).fill('40: {"id":11,"value":"Itching"}'));
  // Leaving also saves the text as a draft, in case the sending should fail in the end.
  expect(sent(SAVE), "for whoever leaves meanwhile").toEqual(['40: {"id":11,"value":"Itching"}']);
  expect(getState().getIn(["livecall", "call", "id"])).toBe(80);
  expect(getState().getIn(["ui", "disableNavigation"])).toBe(false);
});

test("what is typed while a busy server refuses the case stays in its draft, and another case can be sent", async () => {
  // The server refuses this case as busy for as long as the id stands here, and takes others.
  let refused: number | null = 40;
  const { dispatch, type, sent } = await startWriting({
    [SUBMIT]: ({ id }: { id: number }) => (id === refused ? failure(409) : { call: { id } }),
  });
  type("Itching");
  const submission = dispatch(SubmitTextConsultation({ draft: false }));
  await vi.advanceTimersByTimeAsync(100);
  // The sending under way keeps the text it began with; what is typed now has to reach the draft
  // by a save.
  type("Itching at night");
  await vi.advanceTimersByTimeAsync(6000);
  expect(sent(SUBMIT).length).toBeGreaterThan(2);
  expect(sent(SAVE).at(-1)).toBe('40: {"id":11,"value":"Itching at night"}');

  await dispatch(EditDraftConsultation(41));
  type("Cracked heels");
  await dispatch(SubmitTextConsultation({ draft: false }));
  expect(sent(SUBMIT)).toContain('41: {"id":11,"value":"Cracked heels"}');
  // Lets case 40 through, so that the repeated sending ends and the submission awaited below can
  // finish.
  refused = null;
  await vi.advanceTimersByTimeAsync(1600);
  await submission;
});

// The first attempt is made at once and a second within 1600 ms. Cancelling then stops the
// repetition: two of the four prepared answers are never used, though 10 more seconds pass.
test("a draft that the server has no time for is asked for again, until the case is left", async () => {
  const answers = [failure(409), failure(409), failure(409), failure(409)];
  const CREATE = "post /consultation/createTextCase";
  const { dispatch, getState, requests } = startReferrer({ [CREATE]: () => answers.shift() });
  const opening = dispatch(ConsultByMailSingleProgress("text"));
  await vi.advanceTimersByTimeAsync(1600);
  await dispatch(Cancel(true));
  await vi.advanceTimersByTimeAsync(10_000);
  await opening;
  expect(requests.filter(([name]) => name === CREATE)).toHaveLength(2);
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(1);
});

// Only a plain refusal says that there is no draft. After a 504 or an empty answer there may be
// one, so the message sends the writer to look before trying again. In no case does the form open.
test.each([
  ["was refused", () => failure(400), "its draft could not be created"],
  ["got no answer", () => failure(504), "may have been created: please look in Drafts"],
  ["was answered with nothing", () => ({}), "may have been created: please look in Drafts"],
])("without a draft no form opens: its creation %s", async (_how, answer, told) => {
  const { dispatch, getState } = startReferrer({ "post /consultation/createTextCase": answer });
  await dispatch(ConsultByMailSingleProgress("text"));
  expect(getState().getIn(["ui", "showErrorMessage"])).toMatch(told);
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(1);
});

// Two ways to learn that the draft is gone: a refusal, or an accepted save whose answer says
// draft: false. The second looks like a success and has to be read closely.
test.each([
  ["refuses it", () => failure(400)],
  ["calls it saved", () => ({ call: { id: 40, draft: false } })],
])(
  "the text on a case that has gone stays, and its writer hears once that it is not kept: the server %s",
  async (_how, answer) => {
    const { dispatch, getState, type, sent } = await startWriting({ [SAVE]: answer });
    const told = () => getState().getIn(["ui", "showErrorMessage"]);
    // Both edits get time for a save, but after the first answer no further one is tried.
    for (const text of ["Itching", "Itching at night"]) {
      type(text);
      await vi.advanceTimersByTimeAsync(2600);
    }
    expect(sent(SAVE)).toHaveLength(1);
    expect(told()).toMatch("What you write on case 40 is not saved any more");
    expect(getState().getIn(["livecall", "newCall", "inputForm", "fields", 0, "value"])).toBe("Itching at night");

    // The message comes once by itself; pressing a button asks for an answer, so it is shown
    // again.
    dispatch(UIActions.Actions.HideErrorModal());
    await dispatch(SubmitTextConsultation({ draft: true }));
    expect(told(), "whoever presses a button has an answer").toMatch("not saved any more");

    const before = sent(SAVE).length;
    await dispatch(EditDraftConsultation(40));
    type("Once more");
    await vi.advanceTimersByTimeAsync(2600);
    expect(sent(SAVE), "read again, it is tried again").toHaveLength(before + 1);
  },
);

// Saving the same draft twice does no harm, so an unanswered save is simply repeated and the
// second answer decides what is told.
test.each([
  ["it counts as saved once the server has it", () => ({ call: { id: 40 } }), "Case 40 has been saved in Drafts."],
  ["the failure is told while nothing gets through", () => failure(500), "There was an issue saving the draft case."],
])("a draft that is saved without an answer is saved again: %s", async (_what, second, told) => {
  const answers = [failure, second];
  const { dispatch, getState, sent } = await startWriting({ [SAVE]: () => (answers.shift() ?? second)() });
  await dispatch(SubmitTextConsultation({ draft: true, saveDraft: true }));
  expect(sent(SAVE)).toHaveLength(2);
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain(told);
});

// Handing over to the secretaries is not repeated blindly. One request goes out, then the case is
// looked up, and its requiresSecretarialReview tells whether the hand-over arrived.
test.each([
  ["has arrived", true, "Case 40 has been saved in Drafts and sent to your secretarial team."],
  ["has not arrived", false, "There was an issue saving the draft case."],
])("a draft that goes to the secretaries without an answer and %s", async (_what, requiresSecretarialReview, told) => {
  const { dispatch, getState, sent } = await startWriting({
    [SAVE]: failure(),
    "get /consultation/case/40": { call: { id: 40, status: "TERMINATED", requiresSecretarialReview } },
  });
  await dispatch(SubmitTextConsultation({ draft: true, requiresSecretarialReview: true, sendSecretary: true }));
  expect(sent(SAVE)).toHaveLength(1);
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain(told);
});

// Here the case was with the secretaries before, so finding requiresSecretarialReview true says
// nothing about whether the added text arrived. The save is therefore sent again, unlike in the
// test above.
test.each([
  [
    "is sent once more",
    () => ({ call: { id: 40, requiresSecretarialReview: true } }),
    "sent to your secretarial team.",
  ],
  ["is told when that fails, too", failure, "There was an issue saving the draft case."],
])("what is added to a draft that the secretaries have, and gets no answer, %s", async (_what, second, told) => {
  const answers = [failure];
  const { dispatch, getState, sent, type } = await startWriting({
    "get /consultation/readDraft/40": { ...draft(40), requiresSecretarialReview: true },
    "get /consultation/case/40": { call: { id: 40, status: "TERMINATED", requiresSecretarialReview: true } },
    [SAVE]: () => (answers.shift() ?? second)(),
  });
  type("Allergic to aciclovir");
  await dispatch(SubmitTextConsultation({ draft: true, requiresSecretarialReview: true, sendSecretary: true }));
  expect(sent(SAVE)).toEqual(Array(2).fill('40: {"id":11,"value":"Allergic to aciclovir"}'));
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain(told);
});

// The form was chosen with fields 11 and 12, but the created case has 11 and 13. The answer to 11
// is carried over, 12 goes, and 13 is there without a value.
test("a form that the service has changed since it was chosen is filled in as the case has it", async () => {
  const field = (id: number) => ({ id, componentType: "Text" as const, valueField: "textValue" as const });
  const form = (...ids: number[]) => ({ id: 1, name: "Advice", fields: ids.map(field) });
  const created = {
    call: { id: 40, newCall: { id: 40, inputForm: form(11, 13) } },
    folder: {},
    previousConsultations: { cases: [], offset: 0, max: 10, count: 0 },
  };
  const { dispatch, getState } = startReferrer({ "post /consultation/createTextCase": created, [SAVE]: {} });
  await dispatch(LiveCallActions.Actions.SaveDraftConsultation({ inputForm: form(11, 12) }));
  // The answer is kept under value and also under the name given as valueField, which is why both
  // are expected at the end.
  await dispatch(ChangeInputFormValue({ id: 11, value: "Itching", valueField: "textValue" }));
  await dispatch(ConsultByMailSingleProgress("text"));
  const { inputForm } = plain<NewCall>(getState().get("livecall").get("newCall"));
  expect(inputForm?.fields).toEqual([{ ...field(11), value: "Itching", textValue: "Itching" }, field(13)]);
});

// The questionnaire's own case is turned into a written one by a single post, with no separate
// creation. The addresses go along as a JSON string, and the folder in the answer becomes the
// case's.
test("a patient's questionnaire that goes on as a Live Chat becomes a case", async () => {
  const TURN = "post /consultation/updateQuestionCase";
  const { dispatch, getState, requests } = startReferrer({
    "get /consultation/readQuestionCase/60": {
      ...draft(60),
      fromQuestion: true,
      externalHospitalEmails: ["clinic@nhs.net"],
    },
    "get /consultation/availableHospitalDepartments": { specialities: [] },
    [TURN]: { call: { newCall: draft(60) }, folder: { id: 9, files: [] }, previousConsultations: { cases: [] } },
  });
  await dispatch(EditQuestionConsultation(60));
  await dispatch(ConsultByMail("textBooking"));
  const turned = expect.objectContaining({ id: 60, externalHospitalEmails: '["clinic@nhs.net"]' });
  expect(requests.filter(([name]) => name.startsWith("post"))).toEqual([[TURN, turned]]);
  expect(getState().getIn(["livecall", "newCall", "folder", "id"])).toBe(9);
});

// The call-back keeps its files in folder 10, apart from the questionnaire's folder 9. Once the
// questionnaire becomes the case, the remaining file 70 is put into folder 9 as file 72 and shared
// with case 60; the deleted 71 does not come along.
test("files of a call-back from a patient's questionnaire are its own, until the questionnaire becomes the case", async () => {
  const { DeleteFile, GoBack, PreConsultByCallback, UploadedFile } = LiveCallActions.Actions;
  const rash = { id: 70, name: "Rash.jpg", shared: true };
  const wrong = { id: 71, name: "Wrong.jpg", shared: true };
  const folder = { id: 9, files: [] };
  const { dispatch, requests } = startReferrer({
    "get /consultation/readQuestionCase/60": { ...draft(60), fromQuestion: true, folder },
    "get /consultation/availableHospitalDepartments": { specialities: [] },
    "get /consultation/createPatientFolder": { folder: { id: 10, files: [] } },
    "post /consultation/deleteFileFromPatientFolder": { folder: { id: 10, files: [rash] } },
    "post /consultation/updateQuestionCase": {
      call: { newCall: draft(60) },
      folder,
      previousConsultations: { cases: [] },
    },
    "upload /consultation/uploadFileToPatientFolder": { folder, fileId: 72 },
    "post /consultation/shareFileInPatientFolder": { folder },
  });
  await dispatch(EditQuestionConsultation(60));
  await dispatch(PreConsultByCallback("callBack"));
  // Puts both files into the state directly, so no upload is recorded for them.
  dispatch(UploadedFile({ id: 10, files: [rash, wrong] }));
  await dispatch(DeleteFile({ folderId: 10, fileId: 71 }));
  dispatch(GoBack());
  await dispatch(ConsultByMail("text"));
  // Keeps the requests that change files and leaves out the get that creates a folder, whose
  // address ends the same way.
  const changes = requests.filter(([name]) => name.endsWith("PatientFolder") && !name.startsWith("get"));
  // The deletion belongs to no case yet, hence the undefined consultationId; the last request
  // names case 60.
  expect(changes.map(([, fields]) => fields)).toEqual([
    { folderId: 10, fileId: 71, consultationId: undefined },
    expect.objectContaining({ folderId: 9, fileId: 70 }),
    expect.objectContaining({ folderId: 9, fileId: 72, consultationId: 60 }),
  ]);
});

/**
 * What the look at a closed pathway finds: no textAvailable, and a text saying where the patients
 * should go.
 */
const WALK_IN = { enableSignposting: true, signposting: "Send these patients to the walk-in clinic today" };

/** Draft 40 is for a service that is found like this by one look after the other; the last one lasts. */
const startBefore = (looks: unknown[], answers: Record<string, unknown> = {}) =>
  startWriting({
    "get /consultation/readDraft/40": { ...draft(40), specialityId: 1, pathwayId: 11, pathwayName: "Rashes" },
    "post /consultation/availability": () => (looks.length > 1 ? looks.shift() : looks[0]),
    [SUBMIT]: { call: { id: 40 } },
    ...answers,
  });

test("whoever opens a draft for a pathway that has closed reads where its patients are sent", async () => {
  const { getState } = await startBefore([WALK_IN]);
  // The draft opens without waiting for this look, so the message may come later. The form is at
  // step 5 all the same.
  await vi.waitFor(() => expect(getState().getIn(["ui", "showErrorMessage"])).toBe(WALK_IN.signposting));
  expect(getState().getIn(["ui", "showErrorTitle"])).toBe("Rashes");
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(5);
});

// The look belongs to draft 40 but is answered when 41 is on screen, so its result is dropped.
test("what is found out about a draft is not told over the next one", async () => {
  const late = laterAnswer();
  const { dispatch, getState } = await startBefore([late.answer]);
  await dispatch(EditDraftConsultation(41));
  late.give(WALK_IN);
  await vi.advanceTimersByTimeAsync(100);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
});

// The looks are used up in order. In the first row the opening finds the pathway open and the look
// before sending finds it closed, so nothing is sent. In the second both find it open, the sending
// is refused with 400, and a third look gives the reason.
test.each<[when: string, looks: unknown[], submitted: unknown, sendings: number]>([
  ["has closed since it was opened", [{ textAvailable: true }, WALK_IN], {}, 0],
  ["closes at that moment", [{ textAvailable: true }, { textAvailable: true }, WALK_IN], failure(400), 1],
])("a case for a pathway that %s is not sent, and keeps its text", async (_when, looks, submitted, sendings) => {
  const { dispatch, getState, type, sent } = await startBefore(looks, { [SUBMIT]: submitted });
  type("Itching");
  await dispatch(SubmitTextConsultation({ draft: false }));
  expect(sent(SUBMIT)).toHaveLength(sendings);
  expect(getState().getIn(["ui", "showErrorTitle"])).toBe("Case 40 has not been sent");
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(WALK_IN.signposting);
  expect(getState().getIn(["livecall", "newCall", "inputForm", "fields", 0, "value"])).toBe("Itching");
  // A refusal because of the closed pathway does not mark the draft as replaced: the text is still
  // saved after the usual delay.
  await vi.advanceTimersByTimeAsync(2600);
  expect(sent(SAVE)).toEqual(['40: {"id":11,"value":"Itching"}']);
});

test("a look at the service that never ends keeps no case back, and two clicks send it once", async () => {
  // The opening uses up the first look; the promise that never settles then stands for the later
  // ones. The sending has to go on without it within the 5 seconds, and the two clicks still count
  // as one.
  const { dispatch, type, sent } = await startBefore([{ textAvailable: true }, new Promise(() => {})]);
  type("Itching");
  const clicks = [1, 2].map(() => dispatch(SubmitTextConsultation({ draft: false })));
  await vi.advanceTimersByTimeAsync(5000);
  await Promise.all(clicks);
  expect(sent(SUBMIT)).toHaveLength(1);
});
