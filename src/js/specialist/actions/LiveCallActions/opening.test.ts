/*
 * Runs the specialist's store against canned server answers and checks what opening, claiming and
 * giving back a case do to it. A test names its answers by method and path, dispatches actions in
 * the order in which a person or the server's news would cause them, and then reads the state, the
 * alert, the address and sometimes the list of requests. Order carries much of the meaning: many
 * tests open the same case twice, or let other news come between, since the result depends on what
 * is on the screen at that moment. Answers that have to change between two requests are functions,
 * often ones that take the next entry from a list.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { caseText, sendText } from "../../../common/actions/unsavedTexts";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { isInOtherTab } from "../../../common/utils/session/oneTab";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { startSpecialist } from "../fixture";
import { refreshCallback } from "../refreshCallback";
import { LiveCallActions } from ".";

// With `spy` the module keeps its real behaviour, and a single test can still override one result
// of `isInOtherTab`.
vi.mock("../../../common/utils/session/oneTab", { spy: true });

const {
  CancelClaimedCallback,
  ClaimedCallback,
  ClaimMessage,
  CloseFormChange,
  Open,
  RefreshedLiveCall,
  ReleaseCase,
  StartCompleteReport,
} = LiveCallActions.Actions;

/**
 * `fetchCase` sends this request whenever a case is opened or read anew, so a test steers the
 * opening through its answer.
 */
const READ = "get /consultation/call";
const CLAIM = "post /consultation/claim";
/**
 * Holder 9 counts as the signed-in specialist and 8, further down, as a colleague. Without a
 * holder `StartCompleteReport` would claim the case before it opens.
 */
const WRITTEN: CaseRecord = { id: 5, type: "TEXT", status: "ASSIGNED", specialistId: 9 };
/**
 * The pin shows which copy of the call-back the state holds: 123456 is the one first claimed,
 * 654321 one that was read later.
 */
const CALLBACK: CaseRecord = { ...WRITTEN, type: "CALL", status: "CALLED", callback: true, pin: "123456" };

/**
 * The answers of a test are spread last and so replace a default of the same name. The default for
 * earlier cases returns the requested id as its count, which lets a test see for which case they
 * were fetched.
 */
const start = (answers: Record<string, unknown>, hash?: string) => {
  const page = startSpecialist(
    {
      "get /user/stats": {},
      "get /api/specialist/dashboardData": {},
      "get /api/specialist/dashboardShareInbox": {},
      "post /consultation/draft": { success: true },
      "post /consultation/relPatientCompletedCallByCallId": ({ id }: CaseRecord) => ({ completedCasesCount: id }),
      ...answers,
    },
    hash,
  );
  // Both are functions because the state is replaced, not changed: a value taken before a dispatch
  // would go on showing the old state.
  const livecall = () => page.getState().get("livecall");
  const alert = () => page.getState().get("ui").get("showErrorMessage");
  return { ...page, livecall, alert };
};

// The third column is the alert, and null means that the case opens. A clarified case has a
// summary and is completed as well, yet it is not refused.
test.each<[string, Partial<CaseRecord>, string | null]>([
  ["waits to be delivered", { summaryQueued: true }, "This case is being processed, please try again later."],
  ["is reported", { status: "COMPLETED", summary: {} }, "You have already completed the report of this consultation."],
  ["is asked about again", { status: "COMPLETED", summary: {}, clarified: true }, null],
])("a case that %s", async (_, details, refusal) => {
  const answers = { [READ]: { call: { ...WRITTEN, ...details } } };
  // The page starts at the address of the case, so that a refusal has something to leave: `show`
  // then closes that address and goes to "/".
  const { dispatch, livecall, alert, location } = start(answers, "#/cases/5");
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(alert()).toBe(refusal);
  expect(livecall().get("call")?.get("id")).toBe(refusal ? undefined : 5);
  expect(location.hash).toBe(refusal ? "#/" : "#/cases/5");
});

// News of case 6 puts the dialog aside, and opening case 5 brings it back. The same news once more
// must not hide it again, as case 6 is no longer arriving then.
test("a call-back that is claimed and not dialled yet shows its dialog whenever it is opened", async () => {
  const answers = { [READ]: { call: CALLBACK }, [CLAIM]: { call: CALLBACK, inboundPhoneNumber: "0300 1" } };
  const { dispatch, livecall } = start(answers, "#/cases/5");
  await dispatch(ClaimMessage(5));
  // The number stands beside the case in the claim's answer, not inside it, so this also checks
  // that the two are put together.
  expect(livecall().get("callback")?.get("inboundPhoneNumber")).toBe("0300 1");
  await dispatch(RefreshedLiveCall({ call: { ...WRITTEN, id: 6 } }));
  expect(livecall().get("callbackAside")).toBe(true);
  await dispatch(StartCompleteReport({ id: 5 }));
  // News of the other call, which goes on.
  await dispatch(RefreshedLiveCall({ call: { ...WRITTEN, id: 6 } }));
  expect(livecall().get("callbackAside")).toBe(false);
  expect(livecall().get("callback")?.get("pin")).toBe("123456");
  // A call-back to be dialled takes the `ClaimedCallback` branch of `show`, which opens no report,
  // so case 6 stays the open one beneath the dialog.
  expect(livecall().getIn(["call", "id"])).toBe(6);
});

// A row without a pin expects the call-back to be gone. `reported` is the case that opens for its
// report instead, which happens only where the call was completed.
test.each<[what: string, answer: unknown, told: string | null, pin?: string, reported?: number]>([
  ["still waits", { call: { ...CALLBACK, pin: "654321" } }, null, "654321"],
  ["is being dialled", { call: { ...CALLBACK, status: "ASSIGNED" } }, null, "123456"],
  ["was given up by the referrer", failure(403), "The referrer no longer waits for your call."],
  ["nobody answered", { call: { ...CALLBACK, status: "HUNGUP" } }, "The referrer no longer waits for your call."],
  ["is over already", { call: { ...CALLBACK, status: "COMPLETED" } }, "The call has ended.", undefined, 5],
])("news of a claimed call-back that %s", async (_, answer, told, pin, reported) => {
  const { dispatch, livecall, alert, getState } = start({ [READ]: answer });
  dispatch(ClaimedCallback(CALLBACK));
  // Called directly because `RefreshLiveCall` starts it without waiting for it. Here the test can
  // await the result, and no timer is involved.
  await refreshCallback({ currentState: getState as never, dispatch: dispatch as never });
  expect(alert()).toBe(told);
  expect(livecall().get("callback")?.get("pin")).toBe(pin);
  expect(livecall().get("call")?.get("id")).toBe(reported);
});

// The last two columns tell what holds once the other call is over. A server error proves nothing
// about the referrer, so the claimed call-back stays with its old pin.
test.each<[what: string, answer: unknown, told: string | null, pin?: string]>([
  ["still waits", { call: { ...CALLBACK, pin: "654321" } }, null, "654321"],
  ["can't be asked about", failure(500), null, "123456"],
  ["was given up by the referrer", failure(403), "The referrer no longer waits for your call."],
])("after another call, a claimed call-back that %s", async (_, answer, told, pin) => {
  const { dispatch, livecall, alert, getState } = start({ [READ]: answer });
  // As `submitted`, this call has no report due. When it ends, `endLiveCase` just clears it
  // instead of opening it for a report.
  const other: OpenCase = { ...WRITTEN, id: 6, type: "CALL", submitted: true };
  dispatch(ClaimedCallback(CALLBACK));
  await dispatch(RefreshedLiveCall({ call: other }));
  await refreshCallback({ currentState: getState as never, dispatch: dispatch as never });
  // While the call-back is aside, its news changes nothing: the pin remains 123456 even in the row
  // whose answer has 654321, and no alert interrupts the other call.
  expect([alert(), livecall().get("callbackAside"), livecall().get("callback")?.get("pin")]).toEqual([
    null,
    true,
    "123456",
  ]);

  await dispatch(RefreshedLiveCall({ call: null }));
  // `RefreshedLiveCall` starts `returnToCallback` without awaiting it, so the end of the dispatch
  // doesn't mean that the call-back is back.
  await vi.waitFor(() => expect(livecall().get("callbackAside")).toBe(false));
  expect(alert()).toBe(told);
  expect(livecall().get("callback")?.get("pin")).toBe(pin);
});

// `isToBeClaimed` sends a colleague's call-back to `ClaimMessage` although it has a holder. The
// refusal of that claim is what keeps the dialog closed.
test("a call-back that a colleague holds can't be dialled by its address", async () => {
  const taken = failure(400);
  if (taken.response) taken.response.data = "case cannot be claimed";
  const answers = { [READ]: { call: { ...CALLBACK, specialistId: 8 } }, [CLAIM]: taken };
  const { dispatch, livecall, alert, location } = start(answers, "#/cases/5");
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(livecall().get("callback")).toBeNull();
  expect(alert()).toMatch(/already been claimed by another specialist/);
  expect(location.hash).toBe("#/");
});

// 403 and 404 have texts of their own in `FAILURES`, and 500 falls through to the general one. The
// case was not on the screen before, so its address is left each time.
test.each([
  [403, "Case 5 is not with your service: its referrer has taken it back, or another service has it."],
  [404, "Unable to find case 5."],
  [500, "Unable to complete your request, please try again"],
])("a case that can't be read (%i) is told, and its address left", async (status, told) => {
  const { dispatch, alert, location } = start({ [READ]: failure(status) }, "#/cases/5");
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(alert()).toBe(told);
  expect(location.hash).toBe("#/");
});

test.each([
  ["stays", false, "#/cases/5"],
  ["closes if it was written on in another tab", true, "#/"],
])("a case that is shown, and can't be read once more, %s", async (_end, isElsewhere, address) => {
  // The first read opens the case and the second one fails.
  const answers = [{ call: WRITTEN }, failure(500)];
  const { dispatch, alert, location } = start({ [READ]: () => answers.shift() }, "#/cases/5");
  await dispatch(StartCompleteReport({ id: 5 }));
  // Set between the two openings, so that the second one takes it. With true the shown copy counts
  // as outdated, and a failed read then leaves the address.
  vi.mocked(isInOtherTab).mockReturnValueOnce(isElsewhere);
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(alert()).toBe("Unable to complete your request, please try again");
  expect(location.hash).toBe(address);
});

// Case 5 has a holder and is not to be dialled, so it isn't claimed. `show` hands it to the
// message list as a report to read, and the live call's state stays empty.
test("a colleague's case opens to be read, and no more", async () => {
  const call = { ...WRITTEN, specialistId: 8, specialist: { id: 8, name: "Ines Moreau" } };
  const { dispatch, getState, livecall, location } = start({ [READ]: { call } }, "#/cases/5");
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(livecall().get("call")).toBeNull();
  expect(getState().getIn(["messageList", "openedReport", "specialist", "name"])).toBe("Ines Moreau");
  expect(location.hash).toBe("#/");
});

const draftWith = (text: string) => ({
  draftSummary: { fieldValues: [{ field: { id: 1, componentType: "Text" as const }, value: text }] },
});

// `undefined` means that the report is gone. `reopen` shows a case only if the specialist still
// holds it and nothing refuses it; otherwise it ends without an alert, since nobody asked for that
// case by name.
test.each<[what: string, now: Partial<CaseRecord>, shown: string | undefined]>([
  ["was written on elsewhere has the newer text", draftWith("Benign, I think"), "Benign, I think"],
  ["was given back is there no more", { specialistId: null }, undefined],
  ["was sent is there no more", { summaryQueued: true }, undefined],
])("behind the live call's button, a report that %s", async (_what, now, shown) => {
  let call: CaseRecord = { ...WRITTEN, ...draftWith("Benign") };
  const { dispatch, livecall, alert } = start({
    // The function reads `call` at the time of the request, so the reassignment below acts as a
    // change made elsewhere.
    [READ]: () => ({ call }),
    "get /consultation/current": { call: null },
  });
  await dispatch(StartCompleteReport({ id: 5 }));
  // Another view hides the report but leaves it open in the state, which is where `Open` finds the
  // id to read anew.
  dispatch(UIActions.Actions.SetCurrentView("dashboard"));
  call = { ...call, ...now };
  await dispatch(Open());
  expect(livecall().getIn(["call", "draftSummary", "fieldValues", 0, "value"])).toBe(shown);
  expect(alert()).toBeNull();
});

test("a patient's earlier cases are fetched for a case that comes to the screen, not for one that is read anew there", async () => {
  const EARLIER = "post /consultation/relPatientCompletedCallByCallId";
  // Only the first request for earlier cases fails; once the list is empty, an empty result is
  // given.
  const answers: unknown[] = [failure(500)];
  const { dispatch, requests } = start({
    [READ]: { call: WRITTEN },
    [EARLIER]: () => answers.shift() ?? { cases: [], count: 0 },
    "get /consultation/current": { call: null },
  });
  const fetched = () => requests.filter(([name]) => name === EARLIER).length;
  // The first opening asks and fails, giving 1. The second asks again because nothing was stored,
  // giving 2. The third finds the earlier cases there and adds no request.
  for (const times of [1, 2, 2]) {
    await dispatch(StartCompleteReport({ id: 5 }));
    expect(fetched(), "until they are there").toBe(times);
  }
  dispatch(UIActions.Actions.SetCurrentView("dashboard"));
  await dispatch(Open());
  // `Open` passes `isBack` to `show`, which fetches them again even though they are in the state.
  expect(fetched(), "after a look at another view").toBe(3);
  await dispatch(RefreshedLiveCall({ call: WRITTEN }));
  await dispatch(RefreshedLiveCall({ call: null }));
  // The end of the call opens the case for its report through `OpenCompletedCall`, and that adds
  // the one further request.
  expect(fetched(), "after its call").toBe(4);
});

test("a notice of a changed form that was closed comes back with its case, not while that is read anew", async () => {
  const { dispatch, livecall } = start({ [READ]: { call: WRITTEN } });
  const isClosed = () => livecall().get("call")?.get("closeFormChange");
  await dispatch(StartCompleteReport({ id: 5 }));
  dispatch(CloseFormChange());
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(isClosed()).toBe(true);
  // From here the case is no longer shown, so the next opening counts as its return to the screen
  // and the closed notice is reset.
  dispatch(UIActions.Actions.SetCurrentView("dashboard"));
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(isClosed()).toBe(false);
});

test("a late answer takes the screen from nothing that was asked for after it", async () => {
  const slow = [laterAnswer<object>(), laterAnswer<object>()] as const;
  const { dispatch, livecall } = start({
    // Case 6 is answered at once, while 5 and 7 wait until the test gives their answers.
    [READ]: ({ id }: CaseRecord) => (id === 6 ? { call: { ...WRITTEN, id } } : slow[id === 5 ? 0 : 1].answer),
  });
  // Not awaited, so that case 6 is asked for while the read of case 5 is still pending. That later
  // claim of the screen makes the answer for 5 unwanted.
  const first = dispatch(StartCompleteReport({ id: 5 }));
  await dispatch(StartCompleteReport({ id: 6 }));
  slow[0].give({ call: WRITTEN });
  await first;
  expect(livecall().getIn(["call", "id"])).toBe(6);

  const last = dispatch(StartCompleteReport({ id: 7 }));
  // Another view that claims the screen is enough to make an answer stale; no other case has to be
  // opened.
  claimMainView();
  slow[1].give({ call: { ...WRITTEN, id: 7 } });
  await last;
  expect(livecall().getIn(["call", "id"])).toBe(6);
  // The count repeats the id that was asked for, so 6 shows that the late answers didn't replace
  // the earlier cases either.
  expect(livecall().get("relCompletedCases")?.get("completedCasesCount")).toBe(6);
});

test("only the phone that leads through the cases goes on with the next one", async () => {
  const { dispatch, livecall } = start({ [READ]: ({ id }: CaseRecord) => ({ call: { ...WRITTEN, id } }) });
  await dispatch(StartCompleteReport({ id: 5, cardMode: 3 }));
  // This request brings no `cardMode`, but case 5 is on the screen, so `cardModeInUse` carries the
  // 3 over. Case 6 below isn't shown when it is asked for and gets none.
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(livecall().get("cardMode")).toBe(3);
  await dispatch(StartCompleteReport({ id: 6 }));
  expect(livecall().get("cardMode")).toBeUndefined();
  await dispatch(StartCompleteReport({ id: 5, cardMode: 3 }));
  // A live call that takes the place of the case ends the card mode too.
  await dispatch(RefreshedLiveCall({ call: { ...WRITTEN, id: 7 } }));
  expect(livecall().get("cardMode")).toBeUndefined();
});

// Each refusal has status 400, so the text of the answer alone decides. Null marks the one that
// means the case is already theirs.
test.each([
  ["case cannot be claimed", /already been claimed by another specialist/],
  ["claim the case repeatedly", null],
  ["<html>", /Unable to complete your request/],
])("a claim that is refused with %j", async (data, told) => {
  const error = failure(400);
  if (error.response) error.response.data = data;
  const { dispatch, alert, requests } = start({
    [CLAIM]: error,
    "get /consultation/case/5": { call: WRITTEN },
    [READ]: { call: WRITTEN },
  });
  await dispatch(ClaimMessage(5));
  if (told) return expect(alert()).toMatch(told);
  // It is theirs, and opens.
  expect(alert()).toBeNull();
  // Polled, so that the test doesn't rely on the claim waiting for the opening that follows it.
  await expect.poll(() => requests.some(([name]) => name === READ)).toBe(true);
});

const SOMEBODY_ELSES = { ...WRITTEN, specialistId: 8, specialist: { name: "Dr Lim" } } as CaseRecord;

// The claim itself fails without an answer, and the case is then looked up. Its holder decides:
// the specialist means success, nobody means failure, a colleague is named, and a failed lookup
// leaves the outcome open.
test.each<[string, CaseRecord | Error, string | null]>([
  ["a case", WRITTEN, null],
  ["a call-back", { ...CALLBACK, inboundPhoneNumber: "0300 1" }, null],
  ["a case that still waits", { ...WRITTEN, specialistId: undefined }, "Unable to complete your request"],
  ["a case that is a colleague's now", SOMEBODY_ELSES, "Case 5 is with Dr Lim now."],
  ["a case that nobody can look after", failure(), "this may have been done, or not"],
])("%s whose claim got no answer is the specialist's if the server says so", async (_, call, told) => {
  const found = call instanceof Error ? call : { call };
  const answers = { [CLAIM]: failure(), "get /consultation/case/5": found, [READ]: found };
  const { dispatch, livecall, alert, requests } = start(answers);
  // The action's result has to agree with the alert: true only where nothing is told.
  expect(await dispatch(ClaimMessage(5))).toBe(told === null);
  if (told || call instanceof Error) return expect(alert()).toContain(told);
  expect(alert()).toBeNull();
  // A written one opens.
  if (!call.callback) await expect.poll(() => requests.some(([name]) => name === READ)).toBe(true);
  // For a written case both sides are undefined, which checks that no call-back dialog came up.
  expect(livecall().get("callback")?.get("inboundPhoneNumber")).toBe(call.inboundPhoneNumber);
});

test("a case that is being given back can't be opened, and a save that hangs doesn't keep it", async () => {
  // Both answers are held back, so the test can act while the save and the release are under way.
  const [save, release] = [laterAnswer(), laterAnswer()];
  const { dispatch, alert, requests } = start({
    "post /consultation/draft": save.answer,
    "post /consultation/release": release.answer,
  });
  const saving = sendText(caseText("/consultation/draft", { id: 5 }));
  const ending = dispatch(ReleaseCase(5));
  // The release goes out although the draft's save has no answer yet, so a hanging save can't
  // block it.
  await expect.poll(() => requests.map(([name]) => name)).toContain("post /consultation/release");
  // `fetchCase` stops at `isBeingSubmitted` before it sends anything, which is why no answer for
  // the read is set up here.
  await dispatch(StartCompleteReport({ id: 5 }));
  expect(alert()).toContain("being processed");
  release.give({ success: true });
  await ending;
  save.give({ success: true });
  await saving;
});

test.each([
  ["a call-back", CancelClaimedCallback(5)],
  ["a case", ReleaseCase(5)],
])("%s that could not be given back is told, and shown again", async (_, release) => {
  // Used only when a release got no answer: the first lookup finds the case still held, the second
  // finds it free.
  const found = [{ ...WRITTEN }, { ...WRITTEN, specialistId: undefined }];
  const answers = [{ success: false }, failure(), failure()];
  const { dispatch, alert, requests } = start({
    "post /consultation/release": () => answers.shift(),
    "get /consultation/case/5": () => ({ call: found.shift() }),
  });
  // Round one gets `success: false` and is told without a lookup. Round two gets no answer, and
  // the lookup shows that the case is still held.
  for (const _refusal of ["it is refused", "the server was not reached"]) {
    await dispatch(release);
    expect(alert()).toBe("Unable to complete your request, please try again");
    expect(requests.map(([name]) => name)).toContain("get /api/specialist/dashboardData");
    // Hides the alert, so that the next check can't pass on the text of the round before.
    await dispatch(UIActions.Actions.HideErrorModal());
  }
  await dispatch(release);
  // The third release fails to answer as well, but the lookup finds no holder: it was given back
  // after all, and nothing is told.
  expect(alert(), "only the answer was lost").toBeNull();
});
