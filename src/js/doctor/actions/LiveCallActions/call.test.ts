/*
 * Plays out when a live call may take a referrer's screen, when it must leave them in the list,
 * patient page or case they turned to, and what they are told once it ends. Every test hands
 * startReferrer a table from request names to answers, dispatches real actions and reads the
 * resulting store. Most of the control lies in RefreshLiveCall, which asks "post
 * /consultation/current". Where its answers come from an array by shift, the number and order of
 * refreshes decide who gets which one. laterAnswer keeps a reply open until give is called, so a
 * test can let something else happen in between.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { InvitationActions } from "../../../common/actions/InvitationActions";
import type { CallRecord, CaseRecord, CaseStatus } from "../../../common/records/cases/CaseRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isWriting, pauseInWriting } from "../../../common/utils/session/lastPress";
import { isInCall, joinCall } from "../../../common/utils/session/pressedCall";
import { plain } from "../../../common/utils/store/persistent";
import { type CaseView, caseView } from "../../components/cases/ActiveCasePanel/caseView";
import { answerConfirmation, laterAnswer, startReferrer } from "../fixture";
import { MessageListActions } from "../MessageListActions";
import { PatientListActions } from "../PatientListActions";
import { LiveCallActions } from ".";

// With spy, the module keeps its real functions and only wraps them. So isWriting and
// pauseInWriting can be overridden for a single call in the test about somebody who is writing,
// while the other tests run the real ones.
vi.mock("../../../common/utils/session/lastPress", { spy: true });

const { Cancel, CreatedCall, FinishVideoCall, InterruptCall, Open, Opened, OpenUseKey, RefreshLiveCall, StartCaseFor } =
  LiveCallActions.Actions;
const { StartVideoCall } = LiveCallActions.Actions;

type Store = ReturnType<typeof startReferrer>;

/**
 * Passed to tell as a plain action, so another patient's draft is in the wizard at once, without
 * any request. Its id 60 is what a later test looks for to see that the draft is still there.
 */
const DRAFT = {
  type: "EditDraftConsultation",
  args: { id: 60, step: 5, patient: { nhsNumber: "9434765919" } },
} as const;

/**
 * Pairs a request's name with the action that sends it. The tests spread the pair into their rows,
 * then use the name to count requests or to key the answers, so both halves must stay in step.
 */
const LIST = ["get /consultation", MessageListActions.Actions.FetchMessages({ period: "completed" })] as const;
const PATIENT = ["get /patients/consultations/4", PatientListActions.Actions.FetchPatient({ id: 4 })] as const;

// The count tells the two halves apart. Opening the view makes one request and the news of the
// report a second. Once Opened has put a new case on the screen, the same news must leave the
// count at 2, as a refetch would bring the old view back.
test.each([
  ["the list", ...LIST],
  ["the patient", ...PATIENT],
])("a completed report reaches %s on the screen, and takes nobody out of a new case", async (_view, address, open) => {
  const { dispatch, getState, requests } = startReferrer({
    "get /consultation": { cases: [{ id: 1 }], count: 1 },
    "get /patients/consultations/4": { patient: { id: 5, patient: { id: 4 } }, cases: [{ id: 1 }], count: 1 },
    "get /user/stats": {},
    "post /consultation/current": { call: null },
  });
  const timesFetched = () => requests.filter(([name]) => name === address).length;
  await dispatch(open);

  await dispatch(RefreshLiveCall({ command: "completeSummarisation" }));
  expect(timesFetched()).toBe(2);

  await dispatch(Opened());
  await dispatch(RefreshLiveCall({ command: "completeSummarisation" }));
  expect(timesFetched()).toBe(2);
  expect(getState().getIn(["livecall", "livecall"])).toBe(true);
});

test("a call that has come while a patient's page was fetched anew keeps the screen", async () => {
  const record = { patient: { id: 5, patient: { id: 4 } }, cases: [], count: 0 };
  const refetched = laterAnswer();
  // The first fetch of the page gets its record at once and the second hangs on refetched. The
  // calls are handed out in the order of asking, too: null first, then call 71.
  const records = [record, refetched.answer];
  const calls = [null, { id: 71, type: "CALL", status: "CALLED" }];
  const { dispatch, getState } = startReferrer({
    "get /patients/consultations/4": () => records.shift(),
    "get /user/stats": {},
    "post /consultation/current": () => ({ call: calls.shift() }),
  });
  await dispatch(PatientListActions.Actions.FetchPatient({ id: 4 }));
  const refresh = dispatch(RefreshLiveCall({ command: "completeSummarisation" }));
  // An empty array means that the refetch has been sent and is still unanswered. Without this wait
  // the second refresh might run before the refetch, and the two would not overlap.
  await expect.poll(() => records).toEqual([]);
  await dispatch(RefreshLiveCall());
  refetched.give(record);
  await refresh;
  expect(getState().getIn(["livecall", "livecall"])).toBe(true);
  expect(getState().getIn(["livecall", "call", "id"])).toBe(71);
});

// The number includes the fetch that opens the list. So 1 means that the news causes no refetch,
// as a completed report does not touch drafts, and 2 means one refetch. The filter is set before
// the news, to show that a refetch does not reset it.
test.each([
  ["completeSummarisation", "drafts", 1],
  ["deleteCase", "drafts", 2],
  ["deleteCase", "bookings", 2],
])("on the news %s the list of %s is fetched %i times, and its chosen day stays", async (command, period, times) => {
  const { dispatch, getState, requests } = startReferrer({
    "get /consultation": { cases: [{ id: 1 }], count: 1 },
    "get /user/stats": {},
    "post /consultation/current": { call: null },
  });
  await dispatch(MessageListActions.Actions.FetchMessages({ period }));
  dispatch(MessageListActions.Actions.FilterMessageList({ date: "2026-03-01" }));
  await dispatch(RefreshLiveCall({ command }));
  expect(requests.filter(([name]) => name === "get /consultation")).toHaveLength(times);
  expect(getState().getIn(["messageList", "filter", "date"])).toBe("2026-03-01");
});

// The earlier refresh holds the open answer and the later one gets the end of the row. If the
// later one brought call 2, the older answer with call 1 comes too late and is dropped. If the
// later one failed with 500, it has nothing newer to show, so call 1 is still taken.
test.each([
  ["an answer", { call: { id: 2 } }, 2],
  ["a failure", failure(500), 1],
])("two refreshes overlap, and the later one ends first, with %s", async (_what, end, shown) => {
  const { answer, give } = laterAnswer();
  const answers = [answer, end];
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "post /consultation/current": () => answers.shift(),
  });

  // Not awaited here, because its answer is given only after the second refresh has ended;
  // awaiting it at once would hang the test.
  const earlier = dispatch(RefreshLiveCall());
  await dispatch(RefreshLiveCall());
  give({ call: { id: 1 } });
  await earlier;

  expect(getState().getIn(["livecall", "call", "id"])).toBe(shown);
});

test.each([
  ["ASSIGNED", "the list", ...LIST],
  ["ASSIGNED", "the patient", ...PATIENT],
  ["CALLED", "the patient", ...PATIENT],
])(
  "a call that comes as %s, while a report reaches %s on the screen, stays as it is",
  async (status, _view, address, open) => {
    const { answer, give } = laterAnswer();
    const page = { patient: { id: 5, patient: { id: 4 } }, cases: [{ id: 1 }], count: 1 };
    // The first page opens the view and the second stays open until give. In between, the second
    // refresh brings the call, so the page arrives when the call is already on the screen and must
    // change neither the call nor its status.
    const pages = [page, answer];
    const calls = [null, { id: 2, status }];
    const { dispatch, getState } = startReferrer({
      [address]: () => pages.shift(),
      "get /user/stats": {},
      "post /consultation/current": () => ({ call: calls.shift() }),
    });
    await dispatch(open);
    const reported = dispatch(RefreshLiveCall({ command: "completeSummarisation" }));
    await vi.waitFor(() => expect(pages).toEqual([]));
    await dispatch(RefreshLiveCall());
    give(page);
    await reported;
    expect(getState().getIn(["livecall", "call", "status"])).toBe(status);
  },
);

// A call with status CALLED only waits, so news of another case (id 12) or a plain refresh must
// not bring it back to somebody who has turned away. Open brings it back on purpose, and the
// change to ASSIGNED brings it back by itself.
test.each([
  ["a list", ({ dispatch }: Store) => dispatch(MessageListActions.Actions.FetchMessages({ period: "completed" }))],
  ["a new case", ({ dispatch }: Store) => dispatch(Cancel())],
])("a call that only goes on waiting takes nobody out of %s; once it is answered it does", async (_view, turnTo) => {
  // Changed later in the test. The table answers with a fresh copy at each request, so the new
  // status reaches the store only through the next refresh.
  const call = { id: 1, type: "CALL", callback: true, status: "CALLED" };
  const store = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /consultation/recentlyPatients": { patients: [], count: 0 },
    "get /user/stats": {},
    "post /consultation/current": () => ({ call: { ...call } }),
  });
  const { dispatch, getState } = store;
  const isCallShown = () => Boolean(getState().getIn(["livecall", "call"]));
  await dispatch(RefreshLiveCall());
  await turnTo(store);
  await dispatch(RefreshLiveCall({ type: "call", id: 12 }));
  // The live channel is back.
  await dispatch(RefreshLiveCall({ skipRefreshStats: true }));
  expect(isCallShown()).toBe(false);

  await dispatch(Open());
  expect(isCallShown()).toBe(true);
  await turnTo(store);
  // The id stays 1 and only the status changes, so it is the answer to the call, not a new call,
  // that takes the screen.
  call.status = "ASSIGNED";
  await dispatch(RefreshLiveCall({ type: "call", id: 1 }));
  expect(isCallShown()).toBe(true);
});

// The last column counts the list requests made after the call-back has ended. It is 1 only for
// the referrer who reads the drafts, where the ended call-back's case may now belong; the others
// have no list on the screen to renew.
test.each([
  ["a list", ({ dispatch }: Store) => dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" })), 1],
  ["a case that they write", ({ tell }: Store) => tell(DRAFT), 0],
  [
    "a new case for the patient whom the GP system's link names",
    ({ tell }: Store) => tell({ type: "EnteredNHSNumber", args: "9434765919" }),
    0,
  ],
  [
    "the look-up of that patient",
    ({ dispatch }: Store) => {
      dispatch(Opened());
      // Not awaited, because the look-up of this number gets an answer that nobody ever gives. The
      // refresh therefore meets a look-up that is still running.
      void dispatch(StartCaseFor({ nhsNumber: "9434765919" }));
    },
    0,
  ],
  [
    "the look-up of the patient whom the next link names, when that of the former ends",
    async ({ dispatch }: Store) => {
      dispatch(Opened());
      const former = dispatch(StartCaseFor({ nhsNumber: "9000000041" }));
      // The second look-up starts before the first one ends. The first number is answered with an
      // empty object and the second not at all, so awaiting the former leaves the newer one open.
      // The end of the former must not count as the end of both.
      void dispatch(StartCaseFor({ nhsNumber: "9434765919" }));
      await former;
    },
    0,
  ],
  [
    "the search by name for a referral's patient",
    async ({ dispatch, requests }: Store) => {
      void dispatch(OpenUseKey("without-number"));
      // The referral comes back with an empty patient, so a search by name follows. Waiting until
      // it is the last request makes sure that the refresh falls into the search and not into the
      // step before it.
      await vi.waitFor(() => expect(requests.at(-1)?.[0]).toBe("get /pds/findPatients"));
    },
    0,
  ],
  [
    "a new case that they begin meanwhile",
    async ({ dispatch }: Store) => {
      await dispatch(Opened());
      // Here the call-back does reach the store before the referrer begins a new case, unlike in
      // the rows where they are busy before the first refresh.
      await dispatch(RefreshLiveCall());
      await dispatch(Cancel());
    },
    0,
  ],
])(
  "a call-back that only waits takes nobody out of %s, and they hear when it has ended",
  async (_view, turnTo, listsFetched) => {
    // Kept as one object whose call is set to null further down: from then on the server names no
    // current call, and the refresh has to learn from the case itself, which is HUNGUP, how it
    // ended.
    const answer: { call: object | null } = { call: { id: 1, type: "CALL", callback: true, status: "CALLED" } };
    const store = startReferrer({
      "get /consultation": { cases: [], count: 0 },
      "get /consultation/case/1": { call: { id: 1, type: "CALL", status: "HUNGUP" } },
      "get /consultation/patientDetail": ({ nhsNumber }: { nhsNumber: string }) =>
        nhsNumber === "9434765919" ? laterAnswer().answer : {},
      "get /pds/findPatients": laterAnswer().answer,
      "get /user/stats": {},
      "post /consultation/current": () => ({ ...answer }),
      "post /consultation/fetchPatientInfo": { success: true, patient: {}, formData: "{}", referralId: 2 },
    });
    const { dispatch, getState, requests } = store;
    await turnTo(store);
    // The live channel is back, or another page has asked for it.
    await dispatch(RefreshLiveCall({ skipRefreshStats: true }));
    expect(getState().getIn(["livecall", "call"])).toBeFalsy();
    // Empties the very array that the store's requests are recorded in, so the count below covers
    // only what the end of the call-back causes.
    requests.length = 0;
    answer.call = null;
    await dispatch(RefreshLiveCall({ type: "call", id: 1 }));
    expect(getState().getIn(["ui", "showErrorMessage"])).toMatch("You can resume it from your drafts");
    expect(requests.filter(([name]) => name === "get /consultation")).toHaveLength(listsFetched);
  },
);

// The changed gender makes StartCaseFor stop and ask, and the refresh brings the call-back while
// the question is open. After the confirmation the new case must hold the patient of the link,
// with the call-back kept beside it as lastCall.
test("a GP who is asked about the patient of the GP system's link keeps both this one and the call-back", async () => {
  const store = startReferrer({
    "get /consultation/availableHospitalDepartments": { hospitals: [] },
    "get /consultation/patientDetail": { success: true, patient: { id: 5 }, changedPatientInfo: ["gender"] },
    "get /user/stats": {},
    "post /consultation/current": { call: { id: 1, type: "CALL", callback: true, status: "CALLED" } },
    "post /patients/confirmPatientKeyValueChange/5": {},
  });
  const { dispatch, getState } = store;
  dispatch(Opened());
  // Its promise can't end before the question is answered, so the test waits for the question
  // instead.
  void dispatch(StartCaseFor({ nhsNumber: "9434765919" }));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showConfirmation"])).toBeTruthy());
  await dispatch(RefreshLiveCall());
  await answerConfirmation(store, true);
  await vi.waitFor(() => expect(getState().getIn(["livecall", "newCall", "nhsNumber"])).toBe("9434765919"));
  expect(getState().getIn(["livecall", "lastCall", "id"])).toBe(1);
});

// The 404 for the case is what tells a deleted case from one that merely ended. The message must
// then speak of the deletion and not of a draft to resume, whether or not the call is still on the
// screen.
test.each([
  ["who looks at it", () => undefined],
  [
    "who reads a list",
    ({ dispatch }: Store) => dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" })),
  ],
])("a call-back whose case is deleted is not offered again to a referrer %s", async (_where, turnTo) => {
  const answers = [{ call: { id: 1, type: "CALL", callback: true, status: "CALLED" } }, { call: null }];
  const store = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /consultation/case/1": failure(404),
    "get /user/stats": {},
    "post /consultation/current": () => answers.shift(),
  });
  await store.dispatch(RefreshLiveCall());
  await turnTo(store);
  await store.dispatch(RefreshLiveCall({ type: "call", id: 1, command: "deleteCase" }));
  expect(store.getState().getIn(["ui", "showErrorMessage"])).toMatch("the case has been deleted");
  expect(store.getState().getIn(["livecall", "call"])).toBeFalsy();
});

// The news is again deleteCase and the server again names no call, but this time the case can
// still be fetched and is CREATED. So the command alone must not be taken for a deletion: the call
// ends as TERMINATED, without a message.
test("a booked call that rings past its end is not told as deleted", async () => {
  const answers = [{ call: { id: 1, type: "CALL", status: "CALLED", specialistId: 8 } }, { call: null }];
  const { dispatch, getState } = startReferrer({
    "get /consultation/case/1": { call: { id: 1, type: "CALL", status: "CREATED" } },
    "get /user/stats": {},
    "post /consultation/current": () => answers.shift(),
  });
  await dispatch(RefreshLiveCall());
  await dispatch(RefreshLiveCall({ type: "call", id: 1, command: "deleteCase" }));
  expect(getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
  expect(getState().getIn(["livecall", "call", "status"])).toBe("TERMINATED");
});

// The list and the report are asked for first, the call comes next, and both answers arrive last.
// An ASSIGNED call keeps the screen and the report stays closed; a CALLED one gives way and the
// report opens.
test.each([
  ["that is answered meanwhile stays on the screen", "ASSIGNED", true],
  ["that only waits makes way for them", "CALLED", false],
])("when a list and a report come late, a call %s", async (_what, status, isShown) => {
  const { answer, give } = laterAnswer();
  const { dispatch, getState } = startReferrer({
    "get /consultation": answer,
    "get /consultation/case/8": answer,
    "get /user/stats": {},
    "post /consultation/current": { call: { id: 1, type: "CALL", callback: true, status } },
  });
  const { FetchMessages, OpenReport } = MessageListActions.Actions;
  const asked = [dispatch(FetchMessages({ period: "completed" })), dispatch(OpenReport(8))];
  await dispatch(RefreshLiveCall());
  // One promise serves both requests, so its value carries the fields of both: cases and count for
  // the list, call for the report.
  give({ cases: [], count: 0, call: { id: 8 } });
  await Promise.all(asked);
  expect(getState().getIn(["livecall", "livecall"])).toBe(isShown);
  expect(Boolean(getState().getIn(["messageList", "openedReport"]))).toBe(!isShown);
});

// Id and status stay the same throughout; only specialistId goes from null to 8. So the second
// refresh leaves the referrer in the list, and the third, with somebody in the call, brings them
// back.
test("an invitation that somebody accepts brings the referrer back to the video call", async () => {
  const call = { id: 1, type: "VIDEO", videocall: true, status: "ASSIGNED", specialistId: null as number | null };
  const { dispatch, getState } = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /user/stats": {},
    "post /consultation/current": () => ({ call: { ...call } }),
  });
  const isCallShown = () => Boolean(getState().getIn(["livecall", "call"]));
  await dispatch(RefreshLiveCall());
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "completed" }));
  await dispatch(RefreshLiveCall());
  expect(isCallShown()).toBe(false);
  call.specialistId = 8;
  await dispatch(RefreshLiveCall());
  expect(isCallShown()).toBe(true);
});

// The finished call goes back to CREATED, which means that it can be started anew. The wizard must
// therefore still stand at step 10 of the booking, where it was before the video.
test("a booked video call to which nobody came can be started again from where it was", async () => {
  const call = { id: 1, type: "VIDEO", videocall: true, status: "ASSIGNED", specialistId: 8 };
  const answers = [{ call }, { call: null }];
  const { dispatch, getState, tell } = startReferrer({
    "get /user/stats": {},
    "post /consultation/startVideocall": { success: true },
    "post /consultation/finishVideocall": { success: true, status: "CREATED" },
    "post /consultation/current": () => answers.shift(),
  });
  tell({ type: "MakingBookingCall", args: { nhsNumber: "9434765919", step: 10 } });
  await dispatch(StartVideoCall(1));
  expect(getState().getIn(["livecall", "call", "id"])).toBe(1);
  await dispatch(FinishVideoCall({ id: 1 }));
  expect(getState().getIn(["livecall", "call"])).toBeFalsy();
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(10);
});

const VIDEO = { id: 1, type: "VIDEO", videocall: true, status: "ASSIGNED", specialistId: 8 };
const CALLBACK: CaseRecord = { id: 2, type: "CALL", callback: true, status: "CALLED" };
/**
 * The same video call, back at CREATED: the sign by which these tests tell a booked call that has
 * not taken place from one that was held.
 */
const UNMET = { call: { ...VIDEO, status: "CREATED" } };

// The columns are what the server says of the video's case, which other call waits when the video
// ends, and the status that stays on the screen. No status means that the video has left the
// screen, and only then is the message expected. A failed look-up counts as COMPLETED, so nobody
// is told to start again on a mere guess.
test.each([
  ["that has not taken place can be started again", UNMET, null, undefined],
  ["that has not taken place beside a call-back can, too", UNMET, CALLBACK, undefined],
  ["that was held is over", { call: { ...VIDEO, status: "COMPLETED" } }, null, "COMPLETED"],
  ["that can't be asked about is over", failure(500), null, "COMPLETED"],
])("a booked video call %s", async (_what, found, other, status) => {
  // One answer for each of the four refreshes: the call-back waits, the video takes over, the
  // video is gone, and the video is back. The third also decides lastCall, which is call-back 2 if
  // the server still names it and nothing otherwise.
  const answers = [CALLBACK, VIDEO, other, VIDEO].map((call) => ({ call }));
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "get /consultation/case/1": found,
    "post /consultation/current": () => answers.shift(),
  });
  const livecall = () => getState().get("livecall");
  for (const _news of ["a call-back waits", "the video begins", "it ends"]) await dispatch(RefreshLiveCall());
  expect(livecall().getIn(["call", "status"])).toBe(status);
  expect(livecall().getIn(["lastCall", "id"])).toBe(other?.id);
  const told = String(getState().getIn(["ui", "showErrorMessage"]) ?? "");
  expect(told.includes("start it again from your bookings")).toBe(!status);
  // The same id must be able to take the screen once more, even after it was shown as COMPLETED.
  await dispatch(RefreshLiveCall());
  expect(livecall().getIn(["call", "status"])).toBe("ASSIGNED");
});

const ANSWERED: CaseRecord = { id: 2, type: "CALL", status: "COMPLETED", specialistId: 8 };
const TALKED: CallRecord = { dateCreated: 1000, lastModified: 2000, outcome: "Accepted" };
/**
 * Starts at 3000, after TALKED has ended at 2000, so as it stands it is a second ringing. A row
 * that moves its start to 1000 makes it part of the same ringing as TALKED.
 */
const MISSED: CallRecord = { dateCreated: 3000, lastModified: 4000, outcome: "Unanswered" };

// Each row changes a COMPLETED call with a specialist. With calledDateTime 3000, the accepted
// record from 1000 belongs to an earlier ringing and the one from 3000 is Unanswered, so the view
// is cancelled. With both records starting at 1000, somebody accepted that ringing, so it is
// ended. Missing records don't make an answered call cancelled, but the type TEXT or the status
// HUNGUP does.
test.each<[string, CaseView, Partial<CaseRecord>, other?: CaseRecord]>([
  ["was answered", "ended", {}],
  ["was answered beside another patient's call-back", "ended", {}, { ...CALLBACK, id: 3 }],
  ["was answered, and whose specialist has called again in vain,", "ended", { followupCallStatus: "TERMINATED" }],
  ["was answered, and of which the server names no ringing,", "ended", { callRecords: null }],
  ["was answered by one of those who were rung", "ended", { callRecords: [TALKED, { ...MISSED, dateCreated: 1000 }] }],
  [
    "rang again in vain after its line had broken",
    "cancelled",
    { calledDateTime: 3000, callRecords: [TALKED, MISSED] },
  ],
  ["rang in vain, and was sent in writing,", "cancelled", { type: "TEXT" }],
  ["rang in vain", "cancelled", { status: "HUNGUP" }],
])("a call that %s while the page slept is shown as %s", async (_what, view, found, other) => {
  // Most rows leave out the other call, which must reach the store as null, the server's way to
  // name no call. The same answer comes twice, so that the third refresh shows whether the ended
  // call keeps the screen.
  const answers = [{ id: 2, type: "CALL", status: "CALLED" }, other, other].map((call) => ({ call: call ?? null }));
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "get /consultation/case/2": { call: { ...ANSWERED, ...found } },
    "post /consultation/current": () => answers.shift(),
  });
  for (const _news of ["it rings", "the page is back", "something else"]) await dispatch(RefreshLiveCall());
  const shown = getState().getIn(["livecall", "call"]);
  expect(shown?.get("id")).toBe(2);
  expect(shown && caseView(plain<CaseRecord>(shown))).toBe(view);
});

test("a specialist's further call takes the screen each time, though a call-back waits, and leaves it to who turns away", async () => {
  const again: CaseRecord = { ...ANSWERED, followupCallStatus: "CONNECTED" };
  const waiting: CaseRecord = { ...CALLBACK, id: 3 };
  let call = waiting;
  const { dispatch, getState } = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /user/stats": {},
    "post /consultation/current": () => ({ call }),
  });
  // Turns to a list after reading the result, so every step but the first starts with the referrer
  // away from the call. A false only says that call 2 is not on the screen; the waiting call 3 may
  // be.
  const isShownAfter = async (news: CaseRecord) => {
    call = news;
    await dispatch(RefreshLiveCall());
    const isShown = isSameId(getState().getIn(["livecall", "call", "id"]), ANSWERED.id);
    await dispatch(MessageListActions.Actions.FetchMessages({ period: "completed" }));
    return isShown;
  };
  // The first further call is shown, and the same one is not shown again after the referrer has
  // turned away. A refresh without it lies between, and then the next further call counts as new
  // and is shown.
  for (const [news, isShown] of [
    [waiting, false],
    [again, true],
    [again, false],
    [waiting, false],
    [again, true],
  ] as const) {
    expect(await isShownAfter(news)).toBe(isShown);
  }
});

test("a call-back keeps the screen as long as it waits, though the server names one that another page has asked for", async () => {
  const next: CaseRecord = { ...CALLBACK, id: 4 };
  // Only the first request gets call 2; from then on the server names call 3, the other page's.
  // What becomes of calls 2 and 4 can be learnt only from the requests for their own cases.
  const answers = [{ call: CALLBACK }];
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "get /consultation/case/2": { call: CALLBACK },
    "get /consultation/case/4": () => ({ call: { ...next } }),
    "post /consultation/current": () => answers.shift() ?? { call: { ...CALLBACK, id: 3 } },
  });
  const shown = () => getState().getIn(["livecall", "call"])?.toJS();
  await dispatch(Opened());
  for (const _news of ["it waits", "so does the other"]) await dispatch(RefreshLiveCall());
  expect(shown()).toMatchObject({ id: 2, status: "CALLED" });

  await dispatch(Cancel());
  // The server still names call 3 here, yet the new case keeps the screen.
  await dispatch(RefreshLiveCall());
  expect(shown(), "a new case is begun").toBeUndefined();

  await dispatch(CreatedCall({ call: next }));
  expect(shown(), "it is called back, too").toMatchObject({ id: 4, status: "CALLED" });
  // The answer for case 4 is copied from this object at the time of the request, so the next
  // refresh finds the call ended.
  next.status = "TERMINATED";
  await dispatch(RefreshLiveCall());
  expect(shown()).toMatchObject({ id: 4, status: "TERMINATED" });
});

test("a call that has ended leaves the screen, though the server fails once to say so", async () => {
  // Only setTimeout is faked, so the test can pass over the wait before the server is asked again,
  // while the rest of the clock stays real. The real timers come back even if the test fails.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const answers = [{ call: { id: 2, type: "CALL", status: "CALLED" } }, failure(500), { call: ANSWERED }];
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "post /consultation/current": () => answers.shift(),
  });
  for (const _news of ["it rings", "it has ended"]) await dispatch(RefreshLiveCall());
  // The failed refresh leaves one answer in the array. It is fetched by a retry within these five
  // seconds, without another dispatch. The async variant also lets the promises between the timers
  // run.
  await vi.advanceTimersByTimeAsync(5000);
  expect(getState().getIn(["livecall", "call", "status"])).toBe("COMPLETED");
});

test("a call is not told as cancelled because the server is still at work on its case", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const answers = [{ id: 2, type: "CALL", status: "CALLED" }, null, null].map((call) => ({ call }));
  // The 409 says nothing about how the call went, so the call must stay CALLED and not be shown as
  // cancelled. The case is asked for again within a second, and its second answer says COMPLETED.
  const found = [failure(409), { call: ANSWERED }];
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "get /consultation/case/2": () => found.shift(),
    "post /consultation/current": () => answers.shift(),
  });
  for (const _news of ["it rings", "the page is back"]) await dispatch(RefreshLiveCall());
  expect(getState().getIn(["livecall", "call", "status"])).toBe("CALLED");
  await vi.advanceTimersByTimeAsync(1000);
  expect(getState().getIn(["livecall", "call", "status"])).toBe("COMPLETED");
});

// The two functions act at different moments: one before the refresh, the other while the answer
// about the ended call is still out. So the check whether the referrer is elsewhere must hold
// after the request as well as before it.
test.each([
  [
    "has turned to a list",
    ({ dispatch }: Store) => dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" })),
    () => undefined,
  ],
  ["takes up another patient's draft meanwhile", () => undefined, ({ tell }: Store) => tell(DRAFT)],
])("a call-back that was answered while the page slept leaves alone who %s", async (_who, before, meanwhile) => {
  const ended = laterAnswer<object>();
  const answers = [{ call: CALLBACK }, { call: null }];
  const store = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /consultation/case/2": ended.answer,
    "get /user/stats": {},
    "post /consultation/current": () => answers.shift(),
  });
  await store.dispatch(Opened());
  await store.dispatch(RefreshLiveCall());
  await before(store);
  const refresh = store.dispatch(RefreshLiveCall());
  meanwhile(store);
  // A call-back that was answered needs no message about a draft to resume, and as the referrer is
  // elsewhere, its end must not take the screen either.
  ended.give({ call: { ...ANSWERED, callback: true, callbackAnswered: true } });
  await refresh;
  expect(store.getState().getIn(["livecall", "call"])).toBeFalsy();
  expect(store.getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
});

// The message about the missed video waits for a pause in writing. In the first row nothing has
// changed by then and it is shown; in the second the video has begun again, so the message would
// be out of date and is dropped.
test.each([
  ["hears of it in a pause", null, true],
  ["hears nothing once it has begun again", VIDEO, false],
])("whoever is writing when a booked video call has not taken place %s", async (_what, next, isTold) => {
  const pause = laterAnswer<boolean>();
  vi.mocked(isWriting).mockReturnValueOnce(true);
  vi.mocked(pauseInWriting).mockReturnValueOnce(pause.answer);
  const answers = [VIDEO, null, next].map((call) => ({ call }));
  const { dispatch, getState } = startReferrer({
    "get /user/stats": {},
    "get /consultation/case/1": UNMET,
    "post /consultation/current": () => answers.shift(),
  });
  const told = () => Boolean(getState().getIn(["ui", "showErrorMessage"]));
  for (const _news of ["the video begins", "it ends", "what comes next"]) await dispatch(RefreshLiveCall());
  expect(told()).toBe(false);
  pause.give(true);
  // Lets the promises that follow the pause run to their end before the store is read; otherwise a
  // message that is about to appear would be missed.
  await new Promise((resolve) => setTimeout(resolve));
  expect(told()).toBe(isTold);
});

// The finish request is answered with CREATED, which would lead back to the booking at step 10. As
// the draft was opened in the meantime, the wizard must go on holding case 60.
test("the end of a video call that comes late takes nobody out of another patient's case", async () => {
  const finished = laterAnswer<object>();
  const { dispatch, getState, tell } = startReferrer({
    "get /user/stats": {},
    "post /consultation/startVideocall": { success: true },
    "post /consultation/finishVideocall": finished.answer,
    "post /consultation/current": { call: null },
  });
  tell({ type: "MakingBookingCall", args: { nhsNumber: "9434765919", step: 10 } });
  await dispatch(StartVideoCall(1));
  const end = dispatch(FinishVideoCall({ id: 1 }));
  tell(DRAFT);
  finished.give({ success: true, status: "CREATED" });
  await end;
  expect(getState().getIn(["livecall", "newCall", "id"])).toBe(60);
});

// After a refusal the case itself decides. If it is ASSIGNED, the call is in progress and the
// referrer comes back to it from the list without a message. If it is CREATED, nothing has
// started, so they are told and stay in the list, although the current call is still named.
test.each([
  ["goes on brings its referrer back to it", "ASSIGNED", 1],
  ["could not be started is told", "CREATED", undefined],
])("a refused start of a video call that %s", async (_what, status, shown) => {
  const { dispatch, getState } = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /user/stats": {},
    "get /consultation/case/1": { call: { ...VIDEO, status } },
    "post /consultation/startVideocall": { success: false },
    "post /consultation/current": { call: VIDEO },
  });
  await dispatch(RefreshLiveCall());
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" }));
  await dispatch(StartVideoCall(1));
  expect(getState().getIn(["livecall", "call", "id"])).toBe(shown);
  expect(Boolean(getState().getIn(["ui", "showErrorMessage"]))).toBe(!shown);
});

const NOBODY = "No specialists are currently on call.";

test.each([
  ["startVideocall", StartVideoCall],
  ["sendInvitation", InvitationActions.Actions.SendInvitation],
])("a GP whom %s refuses reads why, or else that it failed", async (path, act) => {
  // A refusal may come as a 400 or as an answer without success, and the server's own words are
  // shown in both cases. Only without such words does the general text appear. A fresh store for
  // each answer keeps the former message from passing for the new one.
  for (const [answer, told] of [
    [failure(400, { message: NOBODY }), NOBODY],
    [{ success: false, message: NOBODY }, NOBODY],
    [failure(400), expect.stringContaining("error")],
  ]) {
    const { dispatch, getState } = startReferrer({
      "get /consultation/case/1": UNMET,
      "get /user/stats": {},
      "post /consultation/current": { call: null },
      [`post /consultation/${path}`]: answer,
    });
    await dispatch(act(1));
    expect(getState().getIn(["ui", "showErrorMessage"])).toEqual(told);
  }
});

// The refresh shows the call before the start request is answered, so the referrer can already
// turn away from it. The late success must respect that and not open the call a second time.
test("the start of a video call that is answered late takes nobody back from a list", async () => {
  const started = laterAnswer<object>();
  const { dispatch, getState } = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /user/stats": {},
    "post /consultation/startVideocall": started.answer,
    "post /consultation/current": { call: VIDEO },
  });
  const start = dispatch(StartVideoCall(1));
  await dispatch(RefreshLiveCall());
  expect(getState().getIn(["livecall", "call", "id"])).toBe(1);
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" }));
  started.give({ success: true });
  await start;
  expect(getState().getIn(["livecall", "call", "id"])).toBeUndefined();
});

test("a call that ends while its referrer reads a list is forgotten", async () => {
  const answers = [{ call: VIDEO }, { call: null }];
  const { dispatch } = startReferrer({
    "get /consultation": { cases: [], count: 0 },
    "get /user/stats": {},
    "post /consultation/current": () => answers.shift(),
  });
  const marks = new Map<string, string>();
  // A small storage in a Map, as the mark of having joined a call is kept there. Like the real one
  // it gives null for an unknown name. It must be in place before joinCall writes to it.
  vi.stubGlobal("sessionStorage", {
    getItem: (name: string) => marks.get(name) ?? null,
    setItem: (name: string, mark: string) => void marks.set(name, mark),
    removeItem: (name: string) => void marks.delete(name),
  });
  await joinCall(1);
  await dispatch(RefreshLiveCall());
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" }));
  // Turning to a list does not end the call, so the mark has to outlast it. Only the refresh that
  // finds no current call removes it, though the call is no longer on the screen.
  expect(isInCall()).toBe(true);
  await dispatch(RefreshLiveCall());
  expect(isInCall()).toBe(false);
});

// The failure without a status stands for a lost answer, so the case is asked what has happened.
// HUNGUP shows that the cancelling did succeed and nothing is told; ASSIGNED shows that the call
// goes on, so the failure is told.
test.each<[CaseStatus, boolean]>([
  ["HUNGUP", false],
  ["ASSIGNED", true],
])("a call-back is cancelled, the answer is lost, and it is %s by now", async (status, isFailure) => {
  const call = { id: 80, type: "CALL", status: "CALLED", callback: true } as const;
  const { dispatch, getState, tell } = startReferrer({
    "post /consultation/interrupt": failure(),
    "get /consultation/case/80": { call: { ...call, status } },
  });
  // Puts the call into the store directly; the table has no answer for the current call.
  tell({ type: "RefreshedLiveCall", args: { call } });
  await dispatch(InterruptCall());
  expect(Boolean(getState().getIn(["ui", "showErrorMessage"]))).toBe(isFailure);
});
