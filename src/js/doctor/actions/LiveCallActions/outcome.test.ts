/*
 * Covers what a referrer does with a case afterwards: recording an outcome, commenting with files,
 * approving reports, resending emails and arranging transport. The tests dispatch the actions on a
 * store whose server answers are given by method and path, then look at the requests sent, the
 * case on screen (`call`) and the case in the comment dialog (`commentCall`). These two are
 * separate, and many tests check that a change to one, or a late answer, leaves the other alone.
 * Failures and conflicting edits are expected to keep what the user has.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseListEntry, CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { persist } from "../../../common/utils/store/persistent";
import type { CommentedCase } from "../../reducers/livecall/LiveCallState";
import { answerConfirmation, laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const {
  ApproveEmisReport,
  ApproveSystemOneReport,
  ArrangeTransport,
  AttachOutcomeFile,
  CancelCommentOutcome,
  CommentOutcome,
  RefreshedLiveCall,
  RemoveOutcomeFile,
  ResendExternalCaseEmails,
  UpdateOutcome,
  UpdateOutcomeComment,
} = LiveCallActions.Actions;

const CASE: CaseRecord = { id: 70, type: "CALL", status: "COMPLETED" };
const READ = "get /consultation/case/70";
const LIST = { "get /consultation": { cases: [], count: 0 }, "get /user/stats": {} };

/**
 * CommentOutcome takes a persistent record, so the plain case is converted, with fields such as
 * postUpdateCallback added.
 */
const commented = (fields: Partial<CommentedCase> = {}) => persist<CommentedCase>({ ...CASE, ...fields });

/** With the comment's dialog open for case 70. */
function startCommenting(answers: Record<string, unknown>) {
  // Stands in for postUpdateCallback, and so records whether and how often the dialog reported its
  // end. The answers of a test are spread last below, so they replace the defaults, the one for
  // reading case 70 included.
  const closed = vi.fn();
  const store = startReferrer({ ...LIST, [READ]: { call: CASE }, ...answers });
  store.dispatch(CommentOutcome(commented({ postUpdateCallback: closed })));
  return { ...store, closed, shown: () => store.getState().getIn(["livecall", "commentCall"])?.toJS() };
}

test("an outcome that ends the matter leaves its case before anything else goes on", async () => {
  const { dispatch, getState, requests } = startReferrer({ "post /consultation/updateOutcome": { success: true } });
  await dispatch(RefreshedLiveCall({ call: CASE }));
  const seen: unknown[] = [];
  // Takes its snapshot at the moment the callback runs; looking after the dispatch could not tell
  // which came first.
  const callback = () => seen.push(getState().getIn(["livecall", "call"]), getState().getIn(["ui", "busy"]));
  await dispatch(UpdateOutcome({ id: 70, outcomeId: 3, cancel: true, callback }));
  // The case has left the screen and the busy state is over before the callback runs, so the
  // callback may open something else.
  expect(seen).toEqual([undefined, false]);
  // The callback stays out of the request, and no list is fetched after it.
  expect(requests).toEqual([["post /consultation/updateOutcome", { id: 70, outcomeId: 3, cancel: true }]]);
});

test("an outcome that arrives late does not end the call that has taken the screen", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, getState } = startReferrer({ ...LIST, "post /consultation/updateOutcome": () => slow.answer });
  await dispatch(RefreshedLiveCall({ call: CASE }));
  const update = dispatch(UpdateOutcome({ id: 70, outcomeId: 3, cancel: true }));
  // Case 71 takes the screen while the outcome of case 70 is still on its way.
  await dispatch(RefreshedLiveCall({ call: { ...CASE, id: 71, status: "CALLED" } }));
  slow.give({ success: true });
  await update;
  // The outcome has `cancel: true`, which would have emptied the screen had case 70 still been
  // there.
  expect(getState().getIn(["livecall", "call", "id"])).toBe(71);
});

test("the dialog shows each file that comes and goes, and closes with the comment", async () => {
  const file = new File(["picture"], "Rash.jpg");
  // Builds an answer whose case has just these files; without arguments the case has none.
  const withFiles = (...ids: number[]) => ({ call: { ...CASE, requesterFiles: ids.map((id) => ({ id })) } });
  const { dispatch, requests, shown, closed } = startCommenting({
    "upload /consultation/attachFileToCase/70": (part: object) => withFiles("file" in part ? 301 : 302),
    "post /consultation/removeOutcomeFile/70": withFiles(),
    "post /consultation/attachCommentToCase/70": { call: CASE },
  });
  // Waits for the change and then reads the ids of the files in the dialog.
  const files = async (change: Promise<void>) => {
    await change;
    return shown()?.requesterFiles?.map(({ id }) => id);
  };
  // The server's answer tells an upload from a stored file: a part with `file` yields 301, one
  // with `fileId` yields 302.
  expect(await files(dispatch(AttachOutcomeFile({ id: 70, file: { blob: file } })))).toEqual([301]);
  // The dialog takes over the list in the answer instead of adding to its own: this answer names
  // only 302, so 301 is gone.
  expect(await files(dispatch(AttachOutcomeFile({ id: 70, fileId: 12 })))).toEqual([302]);
  expect(await files(dispatch(RemoveOutcomeFile({ id: 70, fileId: 302 })))).toEqual([]);
  // Changes to the files leave the dialog open; only the saved comment ends it.
  expect(closed).not.toHaveBeenCalled();

  await dispatch(UpdateOutcomeComment({ id: 70, comment: "Itching", stored: "" }));
  expect(shown()).toBeUndefined();
  expect(closed).toHaveBeenCalledOnce();
  // The case id travels in the path, and `stored` is not sent at all.
  expect(requests.filter(([name]) => !name.startsWith("get")).map(([, fields]) => fields)).toEqual([
    { file },
    { fileId: 12 },
    { fileId: 302 },
    { comment: "Itching" },
  ]);
  // The list is fetched as well, as its row shows the case that has changed.
  expect(requests.some(([name]) => name === "get /consultation")).toBe(true);
});

test.each<
  [what: string, typed: [stored: string, comment: string], answer: boolean | null | undefined, saved: string[]]
>([
  ["nothing here", ["Itching", "Itching"], undefined, ["Itching. Allergic to latex"]],
  ["to the same", ["Itching", "Itching. Allergic to latex"], undefined, ["Itching. Allergic to latex"]],
  ["to something else, which is wanted", ["Itching", "Itching at night"], true, ["Itching at night"]],
  ["to something else, and would rather go back to it", ["Itching", "Itching at night"], null, []],
])("a comment that was added to elsewhere loses nothing to whoever has changed %s", async (_, typed, answer, saved) => {
  // `stored` is the comment the user started from and `comment` what the form holds now. The
  // server meanwhile has "Itching. Allergic to latex". If the two are equal, the user changed
  // nothing and the server's text wins; if the form differs from both, the user is asked.
  const [stored, comment] = typed;
  const { dispatch, getState, requests, shown } = startCommenting({
    [READ]: { call: { ...CASE, requesterComment: "Itching. Allergic to latex" } },
    "post /consultation/attachCommentToCase/70": { call: CASE },
  });
  const end = dispatch(UpdateOutcomeComment({ id: 70, comment, stored }));
  // Rows with undefined expect no prompt: a prompt there would stay unanswered, and `end` would
  // not settle.
  if (answer !== undefined) {
    await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
    // True saves what was typed, and null goes back to the form.
    dispatch(UIActions.Actions.HidePrompt(answer));
  }
  await end;
  const sent = requests.filter(([name]) => name.startsWith("post")).map(([, fields]) => fields);
  // Checks that the chosen text is sent once, or nothing at all after going back.
  expect(sent).toEqual(saved.map((text) => ({ comment: text })));
  // The dialog stays open exactly where nothing was saved, so the typed text is still there.
  expect(Boolean(shown())).toBe(saved.length === 0);
});

test("a comment alone is saved as it is", async () => {
  const { dispatch, requests, shown } = startCommenting({
    "post /consultation/attachCommentToCase/70": { call: CASE },
  });
  await dispatch(UpdateOutcomeComment({ id: 70, comment: "Itching" }));
  // Without `stored` there is nothing to compare with, so the very first request is the save and
  // the case is not read before it.
  expect(requests[0]).toEqual(["post /consultation/attachCommentToCase/70", { comment: "Itching" }]);
  expect(shown()).toBeUndefined();
});

test("a photo for a comment stays on the phone until it is stored, is not stored twice, and is named when refused", async () => {
  // Derives the id from the size, so a size of 2 gives file 302 and a size of 1 gives file 301,
  // both under the same name.
  const withFiles = (...sizes: number[]) => ({
    call: { ...CASE, requesterFiles: sizes.map((size) => ({ id: 300 + size, fileName: "foot.jpg", size })) },
  });
  const answers = [failure(), failure(), failure(413)];
  // Another photo of that name has come first.
  const looks = [failure(), withFiles(2), withFiles(2, 1)];
  // Each request takes the next entry from its queue, so what is left in `answers` tells how many
  // uploads were made.
  const store = startCommenting({
    "upload /consultation/attachFileToCase/70": () => answers.shift(),
    "get /consultation/case/70": () => looks.shift(),
  });
  const dropCopy = vi.fn();
  const photo = { id: 70, file: { blob: new File(["x"], "foot.jpg"), dropCopy } };
  const attaching = store.dispatch(AttachOutcomeFile(photo));
  // The upload has failed and so has the look at the case, so nobody knows whether the photo
  // arrived. The user is asked, and the copy has to be kept until that is settled.
  await vi.waitUntil(() => store.getState().getIn(["ui", "showConfirmation"]));
  expect(dropCopy).not.toHaveBeenCalled();
  await answerConfirmation(store, true);
  await attaching;
  // Two of the three uploads were used. The second failed as well, but the case then showed a
  // foot.jpg of size 1, the size of this photo, so it was not sent a third time.
  expect(answers).toHaveLength(1);
  // The files come from the last look at the case: the other photo and this one.
  expect(store.shown()?.requesterFiles).toHaveLength(2);
  expect(dropCopy).toHaveBeenCalledOnce();

  // Uses up the remaining answer, a 413, which is a plain refusal.
  await store.dispatch(AttachOutcomeFile(photo));
  expect(String(store.getState().getIn(["ui", "showErrorMessage"]))).toMatch(/foot.jpg.*The file is too large/);
  // Still one call, from the first photo: a refused one keeps its copy.
  expect(dropCopy).toHaveBeenCalledOnce();
});

test("closing the dialog takes nobody out of a call that has begun meanwhile", async () => {
  const { dispatch, getState, closed } = startCommenting({});
  await dispatch(RefreshedLiveCall({ call: { ...CASE, id: 71, status: "CALLED" } }));
  // The dialog was opened for case 70, but case 71 is on screen by now.
  await dispatch(CancelCommentOutcome());
  expect(getState().getIn(["livecall", "call", "id"])).toBe(71);
  expect(closed).toHaveBeenCalledOnce();
});

// The id is the case the dialog should show in the end; it is left out where the dialog is closed,
// so undefined is expected.
test.each<[string, (dispatch: Dispatch) => unknown, id?: number]>([
  ["was closed", (dispatch) => dispatch(CancelCommentOutcome())],
  ["is open for another case", (dispatch) => dispatch(CommentOutcome(commented({ id: 71 }))), 71],
])("a file that arrives when the dialog %s changes nothing there", async (_when, turnAway, id) => {
  const slow = laterAnswer<object>();
  const address = "upload /consultation/attachFileToCase/70";
  const { dispatch, shown } = startCommenting({ [address]: () => slow.answer });
  const upload = dispatch(AttachOutcomeFile({ id: 70, fileId: 12 }));
  await turnAway(dispatch);
  // The answer belongs to case 70, which the dialog no longer shows.
  slow.give({ call: CASE });
  await upload;
  expect(shown()?.id).toBe(id);
});

const ROW = persist<CaseListEntry>(CASE);
const NOT_COMPLETED = "Unable to complete your request, please try again";

// Each row names the request that is made to fail and the action that sends it. The callback of
// UpdateOutcome is expect.fail, so running it after a failure would break the test.
test.each<[string, (dispatch: Dispatch) => Promise<void>, message?: string]>([
  [
    "post /consultation/updateOutcome",
    (dispatch) => dispatch(UpdateOutcome({ id: 70, outcomeId: 3, cancel: true, callback: expect.fail })),
  ],
  ["post /consultation/approveEmisReport/70", (dispatch) => dispatch(ApproveEmisReport(ROW))],
  ["post /consultation/approveSystemReport/70", (dispatch) => dispatch(ApproveSystemOneReport(ROW))],
  [
    "post /consultation/attachCommentToCase/70",
    (dispatch) => dispatch(UpdateOutcomeComment({ id: 70, comment: "Itching", stored: "" })),
  ],
  ["upload /consultation/attachFileToCase/70", (dispatch) => dispatch(AttachOutcomeFile({ id: 70, fileId: 12 }))],
  ["post /consultation/removeOutcomeFile/70", (dispatch) => dispatch(RemoveOutcomeFile({ id: 70, fileId: 12 }))],
  ["post /consultation/resendExternalCaseEmails", (dispatch) => dispatch(ResendExternalCaseEmails({ id: 70 }))],
])("%s that fails says so and leaves all as it was", async (request, operate, message = NOT_COMPLETED) => {
  // The failing answer replaces any default for the same request.
  const { dispatch, getState, requests, shown, closed } = startCommenting({ [request]: failure(500) });
  // Puts case 70 on screen as well as in the dialog, so that both can be seen to survive the
  // failure.
  await dispatch(RefreshedLiveCall({ call: CASE }));
  await operate(dispatch);
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain(message);
  expect([shown()?.id, getState().getIn(["livecall", "call", "id"])]).toEqual([70, 70]);
  expect(closed).not.toHaveBeenCalled();
  expect(getState().getIn(["ui", "busy"])).toBe(false);
  // A list fetched after the failure would be the last request instead.
  expect(requests.at(-1)?.[0], "nothing follows it").toBe(request);
});

test("transport that could not be arranged puts no message over the number to dial", async () => {
  const { dispatch, getState, requests } = startReferrer({ "post /consultation/arrangeTransport": failure(500) });
  await dispatch(ArrangeTransport({ nhsNumber: "9434765919", transportOptionId: 2 }));
  // The request was made, and made once: a failure is not followed by another attempt.
  expect(requests).toHaveLength(1);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
});

test("transport is asked for at the user's practice, without keeping anybody waiting", async () => {
  const slow = laterAnswer<object>();
  const { dispatch, getState, requests } = startReferrer({ "post /consultation/arrangeTransport": () => slow.answer });
  const chosen = { nhsNumber: "9434765919", transportOptionId: 2, caseId: 70 };
  const request = dispatch(ArrangeTransport(chosen));
  // Checked while the answer is still held back, when a blocking request would show as busy.
  expect(getState().getIn(["ui", "busy"])).toBe(false);
  slow.give({ success: true });
  await request;
  // The practice is not among the chosen fields; the handler adds it from the user in the store.
  expect(requests).toEqual([["post /consultation/arrangeTransport", { ...chosen, practiceId: 3 }]]);
});
