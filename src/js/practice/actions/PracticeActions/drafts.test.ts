/*
 * Claims, opens, leaves, resumes and returns draft 12 against prepared answers and a faked clock.
 * Each test begins with arrive, which follows the draft's address and lets the test replace single
 * answers. The outcome is read from the requests made, the alert and whether a draft is open. Work
 * that waits for timers goes through settled, because the clock moves only when a test moves it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { saveWork } from "../../../common/utils/typing/unsavedWork";
import { ADDRESS, GRANARY_ROAD, MANAGER, startPractice } from "../fixture";
import { isDraftOpen } from "../openDraft";
import { PracticeActions } from ".";

const { ResumeDraftCase, ShowDraftCases, ShowInbox, UnClaimDraftCase } = PracticeActions.Actions;

const CLAIM = `post ${ADDRESS}/drafts/12/secretary`;
const HAND_BACK = `post ${ADDRESS}/drafts/12/undoSecretary`;
/**
 * Asked when it is in doubt who holds the draft: after a lost answer, after a refused return and
 * before a tab resumes it.
 */
const LOOK = "get /consultation/case/12";
const SAVE = "post /consultation/saveDraft";

const field = { id: 1, name: "Question", componentType: "TextArea" };
const draft = { id: 12, step: 5, status: "TERMINATED", nhsNumber: "9000003601", inputForm: { fields: [field] } };

/** By the address of a draft. */
async function arrive(answers: Record<string, unknown> = {}, canManageDraftCases = true) {
  // The answers of a test are spread last and so replace the default for the same address.
  const page = startPractice({
    [`get ${ADDRESS}`]: { ...GRANARY_ROAD, canManageDraftCases },
    [`get ${ADDRESS}/drafts`]: { items: [], count: 0 },
    [CLAIM]: { success: true },
    "get /consultation/readDraft/12": draft,
    "get /consultation/previousConsultations": { cases: [], count: 0, offset: 0, max: 10 },
    [SAVE]: { success: true },
    ...answers,
  });
  await settled(page.dispatch(ShowDraftCases("12")));
  // Compares the method and address as one text, so drafts/12 and drafts/13 are counted apart.
  const asked = (name: string) => page.requests.filter(([each]) => each === name);
  return { ...page, asked, isOpen: () => isDraftOpen(page.getState()) };
}

/** Timers run meanwhile. */
async function settled(work: Promise<unknown>, time = 100): Promise<void> {
  // The clock moves before the work is awaited; the other way round, work that waits for a timer
  // would never end.
  await vi.advanceTimersByTimeAsync(time);
  await work;
}

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(async () => {
  // Saves what a test has left unsaved while the faked clock is still in place, so that it doesn't
  // run into the next test.
  await saveWork();
  vi.useRealTimers();
});

test("a draft's address claims it for whoever may complete drafts, and for nobody else", async () => {
  const secretary = await arrive();
  expect([secretary.asked(CLAIM).length, secretary.isOpen(), secretary.location.hash]).toEqual([
    1,
    true,
    "#/draftCases/12",
  ]);
  // The same address and answers, but the practice doesn't let this user manage drafts: no claim
  // is sent and no form opens.
  const other = await arrive({}, false);
  expect([other.asked(CLAIM).length, other.isOpen()]).toEqual([0, false]);
});

test("of two drafts' addresses that follow each other closely, only the later one is claimed and opened", async () => {
  const { asked, dispatch, getState } = await arrive({
    [`post ${ADDRESS}/drafts/13/secretary`]: { success: true },
    "get /consultation/readDraft/13": { ...draft, id: 13 },
  });
  // Both start before either has ended, so the second overtakes the first. The one claim of draft
  // 12 that is counted comes from arrive; the new call for 12 adds none.
  await settled(Promise.all([dispatch(ShowDraftCases("12")), dispatch(ShowDraftCases("13"))]));
  expect([asked(CLAIM).length, getState().getIn(["livecall", "newCall", "id"])]).toEqual([1, 13]);
});

test("whoever comes too late hears so, and finds the lists as they are now", async () => {
  const { alert, asked, dispatch, isOpen } = await arrive({ [CLAIM]: failure(400) });
  expect(alert()).toContain("This case has already been claimed by another user.");
  expect(isOpen()).toBe(false);
  const before = asked(`get ${ADDRESS}/drafts`).length;
  // Closing the alert runs the callback that came with it, which fetches the lists. That makes
  // three more requests to one address, for unassigned, assigned and sent drafts.
  await settled(dispatch(UIActions.Actions.HideErrorModal()));
  expect(asked(`get ${ADDRESS}/drafts`).length).toBe(before + 3);
});

test.each([
  ["is hers", { call: { id: 12, status: "TERMINATED", secretary: { id: MANAGER.user.id } } }, true, ""],
  ["is still free", { call: { id: 12, status: "TERMINATED" } }, false, "please try again"],
])("a draft whose claim got no answer, and that %s", async (_what, found, isClaimed, told) => {
  // A failure without a status leaves open whether the claim was carried out, so the case itself
  // is looked up. With the manager as its secretary the claim counts as done and nothing is told.
  const { alert, isOpen } = await arrive({ [CLAIM]: failure(), [LOOK]: found });
  expect(isOpen()).toBe(isClaimed);
  expect(alert()).toContain(told);
  // Needed besides toContain, which holds for every alert when the expected text is empty.
  expect(alert() === "").toBe(isClaimed);
});

test("a claimed draft that can't be read says so: its row has gone from under the mouse", async () => {
  // The claim succeeds here and only the reading fails, so the draft is hers although no form
  // opens.
  const { alert, isOpen } = await arrive({ "get /consultation/readDraft/12": failure(500) });
  expect([alert(), isOpen()]).toEqual(["Unable to complete your request, please try again", false]);
});

test.each([
  [{ requiresSecretarialReview: true }, "saved to your worklist"],
  [{ requiresDoctorReview: true }, "saved in Drafts and Yasmin Qureshi has been notified to review it"],
])("a secretary who leaves a draft with %o hears where it is now", async (request, told) => {
  // The draft that was read names no doctor; the name in the second text comes from this answer to
  // the save.
  const call = { id: 12, doctor: { name: "Yasmin Qureshi" }, ...request };
  const { alert, dispatch } = await arrive({ [SAVE]: { call } });
  const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
  await settled(dispatch(LiveCallActions.Actions.SubmitTextConsultation({ id: 12, draft: true, ...request })));
  expect(alert()).toContain(`Case 12 has been ${told}.`);
});

test("what was typed last is saved behind the next view, and the form does not come back with the lists", async () => {
  const { asked, dispatch, isOpen } = await arrive({
    [`post ${ADDRESS}/practiceConsultations`]: {},
    [`get ${ADDRESS}/practiceConsultationFilter`]: failure(500),
  });
  const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
  dispatch(LiveCallActions.Actions.ChangeInputFormValue({ id: 1, value: "Which insulin?" }));
  // No save is asked for here: opening the inbox is enough to send the typed value, and it is sent
  // exactly once.
  await settled(dispatch(ShowInbox()));
  expect(asked(SAVE).map(([, fields]) => fields)).toMatchObject([
    { inputForms: ['{"id":1,"value":"Which insulin?"}'] },
  ]);
  await settled(dispatch(ShowDraftCases()));
  expect(isOpen()).toBe(false);
});

test("files that were being chosen for one draft are not chosen over the next", async () => {
  const { dispatch, getState } = await arrive({ "get /api/images": { count: 0, items: [] } });
  const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
  // Not awaited, so that the choice of files is still under way when the draft is opened again.
  // Its late end must not bring up the modal.
  const choice = dispatch(LiveCallActions.Actions.ShowLinkFile("9000003601"));
  await settled(dispatch(ShowDraftCases("12")));
  await choice;
  expect(getState().get("images").get("showModal")).toBeNull();
});

test("a server that stays busy is asked for a minute, and the form stays", async () => {
  const { alert, asked, dispatch, getState, isOpen } = await arrive({ [HAND_BACK]: failure(409) });
  // Tries at 0, 2, 4 and so on up to 58 seconds make 30; at 60 seconds the time is up and none
  // follows. The 61 seconds carry the clock past that limit.
  await settled(dispatch(UnClaimDraftCase({ id: 12 })), 61_000);
  expect(asked(HAND_BACK)).toHaveLength(30);
  expect(alert()).toContain("could not be returned");
  expect([isOpen(), getState().get("ui").get("busy")]).toEqual([true, false]);
});

test("whoever goes back while a return saves the draft has lost nothing, and hears nothing", async () => {
  // This answer is held back until give is called, which keeps the save under way while the view
  // changes.
  const save = laterAnswer();
  // Once it is returned, nothing more is taken from her.
  const saves = [save.answer, failure(403)];
  const { alert, asked, dispatch } = await arrive({
    // The first save gets the held answer; a second would get the 403 and be told, so the single
    // request counted at the end matters.
    [SAVE]: () => saves.shift(),
    [HAND_BACK]: { success: true },
    [`post ${ADDRESS}/practiceConsultations`]: {},
    [`get ${ADDRESS}/practiceConsultationFilter`]: failure(500),
  });
  const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
  const { saveNow } = await import("../../../doctor/actions/draftSaving");
  dispatch(LiveCallActions.Actions.ChangeInputFormValue({ id: 1, value: "Which insulin?" }));
  // Started but not awaited: the save has to be on its way when the inbox opens.
  const saved = saveNow();
  await settled(dispatch(ShowInbox()));
  save.give({ success: true });
  // The save ends well although its form has left the screen, so the return that follows has
  // nothing left to save.
  expect(await saved).toBe(true);
  await settled(dispatch(UnClaimDraftCase({ id: 12 })));
  expect([asked(SAVE).length, alert()]).toEqual([1, ""]);
});

/**
 * Two findings of the look-up that differ only in the secretary, which is what decides whether the
 * manager still has the draft.
 */
const held = { call: { id: 12, status: "TERMINATED", secretary: { id: MANAGER.user.id } } };
const returned = { call: { id: 12, status: "TERMINATED" } };

// A 403 is looked into like a lost answer, since an earlier try may have returned the draft
// without its answer arriving. Only where the look-up fails too does the alert leave the end open.
test.each([
  { answer: "is lost", refusal: failure(), found: returned, isOpen: false, told: "" },
  { answer: "is lost", refusal: failure(), found: held, isOpen: true, told: "could not be returned" },
  { answer: "is lost", refusal: failure(), found: failure(), isOpen: true, told: "may have been returned" },
  { answer: "refuses a second try", refusal: failure(403), found: returned, isOpen: false, told: "" },
  { answer: "refuses", refusal: failure(403), found: held, isOpen: true, told: "could not be returned" },
])("when the answer to a return $answer, the draft itself tells: $told", async ({ refusal, found, isOpen, told }) => {
  const page = await arrive({ [HAND_BACK]: refusal, [LOOK]: found });
  await settled(page.dispatch(UnClaimDraftCase({ id: 12 })));
  expect(page.isOpen()).toBe(isOpen);
  expect(page.alert()).toContain(told);
  expect(page.alert() === "").toBe(told === "");
});

// A draft without a secretary and one that may not be read come to the same: the form closes and
// the alert says why.
test.each([
  { found: held, isOpen: true, told: "" },
  { found: returned, isOpen: false, told: "You no longer have this case" },
  { found: failure(403), isOpen: false, told: "You no longer have this case" },
])("a tab goes on with a draft only while its secretary has it: $told", async ({ found, isOpen, told }) => {
  const page = await arrive({ [LOOK]: found });
  const resumed = page.dispatch(ResumeDraftCase(12));
  await settled(resumed);
  // The work has ended by now, so awaiting it again only reads its result, which must agree with
  // what is on the screen.
  expect([await resumed, page.isOpen()]).toEqual([isOpen, isOpen]);
  expect(page.alert()).toContain(told);
});
