/*
 * Drives the practice inbox through its actions and checks the requests that go out and the state
 * that they leave in the store. The server is played by values and functions keyed by request
 * name, which open() hands to startPractice before it shows the inbox. The clock is faked for each
 * test, so a search that waits 500 ms begins only when the test moves the time on. For that reason
 * SearchPracticeConsultations is dispatched without waiting, while actions that fetch at once are
 * awaited. In sent() the opening request comes first, and tests that look at later ones cut it off
 * with slice.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { PracticeConsultationsAnswer } from "../../../common/records/cases/PracticeInbox";
import { loadOf } from "../../../common/reducers/loads";
import { ADDRESS, startPractice } from "../fixture";
import { PracticeActions } from ".";

const {
  ApproveReport,
  NarrowPracticeConsultations,
  ResendExpiredPatientQuestionnaire,
  SearchPracticeConsultations,
  ShowInbox,
} = PracticeActions.Actions;

/**
 * Serves twice: as the key of the answer that startPractice gives, and as the name by which sent()
 * picks out the list requests.
 */
const LISTS = `post ${ADDRESS}/practiceConsultations`;
const OFFERED = `get ${ADDRESS}/practiceConsultationFilter`;

const clots = { pathwayId: 1, pathwayName: "Clots", departmentId: 12, departmentName: "Haematology" };
/**
 * Has neither emisReportApproved nor emisSyncStatus, so a test can see either of them appear. The
 * id 70 is part of the approval address in the tests below.
 */
const emisCase = { id: 70, type: "TEXT", status: "COMPLETED", emisInitiatedCase: true } as const;

/** 25 answered cases; what they can be narrowed to comes when it is asked for. */
function answerOf(fields: Record<string, string | boolean>): PracticeConsultationsAnswer {
  // The filters decide which parts the answer has: a request for one list gets nothing for the
  // other two. Inbox and awaiting pathways come only with this flag, so a test can tell choices
  // that were kept from choices that were fetched anew.
  const isAskedFor = Boolean(fields.refreshPathwayAndOutcome);
  return {
    ...(Boolean(fields.inboxFilter) && {
      inboxItems: [emisCase],
      inboxCount: 25,
      ...(isAskedFor && { inboxPathways: [clots] }),
    }),
    ...(Boolean(fields.awaitingFilter) && {
      awaitingItems: [],
      awaitingCount: 0,
      ...(isAskedFor && { awaitingPathways: [] }),
    }),
    ...(Boolean(fields.deletedFilter) && { deletedItems: [], deletedCount: 0, deletedFilterPathways: [] }),
  };
}

async function open(answers: Record<string, unknown> = {}) {
  // With nobody on offer nobody can come ticked, so a test gets no additional search from here
  // unless it brings its own offer.
  const offered = { inboxClinicians: [], awaitingClinicians: [], inboxServices: [], awaitingServices: [] };
  // The caller's answers are spread last: a test that gives its own LISTS still keeps the default
  // for OFFERED, and the other way round.
  const page = startPractice({ [LISTS]: answerOf, [OFFERED]: offered, ...answers });
  await page.dispatch(ShowInbox());
  // Moves no search on, but lets timers that are due already and the promises behind them finish
  // before the test begins.
  await vi.advanceTimersByTimeAsync(0);
  // A function, so that each call reads the store as it is at that moment and not as it was on
  // opening.
  const inbox = () => page.practice().get("practiceConsultations").get("inbox");
  /** The filters of each request, by list. */
  const sent = () =>
    page.requests
      .filter(([name]) => name === LISTS)
      .map(([, fields]) => {
        // Each filter travels as a JSON string, and a list that isn't asked for as null.
        const { inboxFilter, awaitingFilter, deletedFilter, refreshPathwayAndOutcome } = fields as Record<
          string,
          string
        >;
        // The text "null" parses to null again. In an expectation, awaiting: null therefore means
        // that the request left this list out.
        const [own, awaiting, deleted] = [inboxFilter, awaitingFilter, deletedFilter].map((json) =>
          JSON.parse(json ?? "null"),
        );
        return { inbox: own, awaiting, deleted, isNewSearch: refreshPathwayAndOutcome };
      });
  return { ...page, inbox, sent };
}

beforeEach(() => {
  // A date and time without an offset is read as local time, so it is 31 March in whatever time
  // zone the tests run.
  vi.useFakeTimers({ now: new Date("2024-03-31T12:00") });
});
afterEach(() => {
  vi.useRealTimers();
});

// Opened on 31 March, the inbox reaches back 30 days, to 1 March. The awaiting list reaches back
// to 2000 from the start, and the inbox does so as soon as it has a search key.
test("the inbox opens in one request with all that waits, and days that nobody chose follow the calendar", async () => {
  const { dispatch, sent } = await open();
  const days = { from: "01/03/2024", to: "31/03/2024" };
  const allDays = { from: "01/01/2000", to: "31/03/2024" };
  expect(sent()).toEqual([
    {
      inbox: { offset: 0, max: 10, types: ["DEVEDUDE", "EMAIL", "PatientQuestionnaire", "CALL", "VIDEO"], ...days },
      awaiting: { offset: 0, max: 10, types: ["DEVEDUDE", "PatientQuestionnaire", "CALL", "VIDEO"], ...allDays },
      deleted: { offset: 0, max: 10, types: ["TEXT", "CALL", "VIDEO"], ...days },
      isNewSearch: true,
    },
  ]);

  // Changes the date without running any timer. The days are worked out for each request, so both
  // ends move on by one: 02/03 to 01/04.
  vi.setSystemTime(new Date("2024-04-01T08:00"));
  await dispatch(NarrowPracticeConsultations({ list: "inbox", offset: 10 }));
  expect(sent().at(-1)?.inbox).toMatchObject({ offset: 10, from: "02/03/2024", to: "01/04/2024" });
  dispatch(SearchPracticeConsultations({ list: "inbox", searchKey: "4711" }));
  await vi.advanceTimersByTimeAsync(500);
  expect(sent().at(-1)?.inbox).toMatchObject({ searchKey: "4711", from: "01/01/2000", to: "01/04/2024" });
});

// Counted from the first change, the inbox search is due at 500 ms, but the change at 300 ms moves
// it to 800. The awaiting search, started at 300, is due at 800 as well. The deleted list is
// fetched at once and must not disturb either timer.
test("a row of changes becomes one search for each list, whatever else happens meanwhile", async () => {
  const { dispatch, sent } = await open();
  dispatch(SearchPracticeConsultations({ list: "inbox", clinicians: [1, 2] }));
  await vi.advanceTimersByTimeAsync(300);
  dispatch(SearchPracticeConsultations({ list: "inbox", clinicians: [1] }));
  dispatch(SearchPracticeConsultations({ list: "awaiting", searchKey: "Bell" }));
  await dispatch(NarrowPracticeConsultations({ list: "deleted", offset: 0 }));
  // This ends at 799 ms. The two requests so far are the opening one and the page of deleted
  // cases.
  await vi.advanceTimersByTimeAsync(499);
  expect(sent()).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(1);
  // Two requests, not one: each list has its own timer. Clinicians [1, 2] were never asked for, as
  // [1] replaced them in time.
  expect(sent().slice(2)).toMatchObject([
    { inbox: { clinicians: [1] }, awaiting: null, deleted: null, isNewSearch: true },
    { inbox: null, awaiting: { searchKey: "Bell" }, deleted: null, isNewSearch: true },
  ]);
});

// The page request already carries the new types, so the waiting search would only repeat it, and
// from the first page at that. Fetching cancels the timer, and nothing more goes out in the 1000
// ms that follow. The request still counts as a new search, because the change of types did away
// with the choices.
test("another page takes the place of the search that is about to begin, and shows what it finds", async () => {
  const { dispatch, sent, inbox } = await open();
  dispatch(SearchPracticeConsultations({ list: "inbox", types: ["CALL"] }));
  await dispatch(NarrowPracticeConsultations({ list: "inbox", offset: 20 }));
  await vi.advanceTimersByTimeAsync(1000);
  expect(sent().slice(1)).toMatchObject([{ inbox: { types: ["CALL"], offset: 20 }, isNewSearch: true }]);
  expect(inbox().get("choices")?.get("pathways").size).toBe(1);
});

// The answer for the page at offset 20 arrives while the search for calls is waiting for its 500
// ms. If it were shown, it would bring back offset 20 and a set of choices, and the next request
// would no longer count as a new search.
test("the late answer to a former search takes nothing from the next one", async () => {
  const late = laterAnswer();
  const answers: unknown[] = [];
  const { dispatch, sent, inbox } = await open({
    // While the queue is empty, as on opening, the usual answer is given. Whatever is pushed later
    // is used up by the next request.
    [LISTS]: (fields: Record<string, string>) => answers.shift() ?? answerOf(fields),
  });
  answers.push(late.answer);
  dispatch(NarrowPracticeConsultations({ list: "inbox", offset: 20 }));
  dispatch(SearchPracticeConsultations({ list: "inbox", types: ["CALL"] }));
  // Comes with pathways on purpose: if they were stored, isNewSearch would be null in the request
  // below.
  late.give(answerOf({ inboxFilter: "{}", refreshPathwayAndOutcome: true }));
  await vi.advanceTimersByTimeAsync(500);
  expect(sent().at(-1)).toMatchObject({ inbox: { types: ["CALL"], offset: 0 }, isNewSearch: true });
  expect(inbox().get("filter").get("offset")).toBe(0);
});

// Narrowing keeps the choices, so its requests don't ask for them again. Turning to offset 20
// keeps the other filters, while a change of pathways without an offset goes back to 0.
test("what was found is narrowed down from its first page on, and what it can be narrowed to stays", async () => {
  const { dispatch, sent, inbox } = await open();
  const choices = inbox().get("choices");
  await dispatch(NarrowPracticeConsultations({ list: "inbox", offset: 20 }));
  await dispatch(NarrowPracticeConsultations({ list: "inbox", pathways: [] }));
  expect(sent().slice(1)).toMatchObject([
    { inbox: { offset: 20 }, isNewSearch: null },
    { inbox: { offset: 0, pathways: [] }, isNewSearch: null },
  ]);
  // Nothing chosen and nothing ticked are different: an absent field doesn't restrict the list,
  // whereas the empty array of the following request is sent as it is.
  expect(sent()[1]?.inbox).not.toHaveProperty("pathways");
  expect(inbox().get("filter").get("offset")).toBe(0);
  // toBe compares identity, so choices that were built anew would fail here even with the same
  // content.
  expect(inbox().get("choices")).toBe(choices);

  // A new search may find other pathways, so the ticks of the former one are dropped along with
  // its choices.
  dispatch(SearchPracticeConsultations({ list: "inbox", searchKey: "Bell" }));
  await vi.advanceTimersByTimeAsync(500);
  expect(sent().at(-1)?.inbox).not.toHaveProperty("pathways");
});

// Pathway 1 and outcome 4 are known and unticked, and have to stay so. Only pathway 2 and outcome
// 5, which turn up later, are added to the empty selections.
test("pathways and outcomes that are new come ticked for who has left others out", async () => {
  const offered = { inboxPathways: [clots], inboxOutcomes: [{ id: 4, name: "Advice given" }] };
  const { dispatch, sent } = await open({
    [LISTS]: (fields: Record<string, string>) => ({
      ...answerOf(fields),
      ...(fields.refreshPathwayAndOutcome && offered),
    }),
  });
  await dispatch(NarrowPracticeConsultations({ list: "inbox", pathways: [], outcomes: [] }));
  // Replaces the arrays in the object that the answer spreads, so the next request for all lists
  // finds one more pathway and one more outcome.
  offered.inboxPathways = [clots, { ...clots, pathwayId: 2 }];
  offered.inboxOutcomes = [...offered.inboxOutcomes, { id: 5, name: "Appointment" }];
  await dispatch(PracticeActions.Actions.FetchPracticeConsultations());
  // Fetching all lists asks for the choices even though they are known. The new ticks then cause a
  // second request, for the inbox alone and without asking for choices again.
  expect(sent().slice(2)).toMatchObject([
    { inbox: { pathways: [], outcomes: [] }, isNewSearch: true },
    { inbox: { pathways: [2], outcomes: [5] }, awaiting: null, isNewSearch: null },
  ]);
});

// Clinician 2 was left out by choice and stays out; clinician 3 was not on offer at that time and
// comes ticked, so [1] becomes [1, 3].
test("who has joined since is ticked, also for somebody who has left others out", async () => {
  const people = [1, 2].map((id) => ({ id, fullname: "", firstName: "", surname: "" }));
  const offered = { inboxClinicians: people, awaitingClinicians: people, inboxServices: [], awaitingServices: [] };
  // Given as a function, so the later change to offered reaches the second answer.
  const { dispatch, sent } = await open({ [OFFERED]: () => offered });
  dispatch(SearchPracticeConsultations({ list: "inbox", clinicians: [1] }));
  await vi.advanceTimersByTimeAsync(500);
  offered.inboxClinicians = [...people, { id: 3, fullname: "", firstName: "", surname: "" }];
  await dispatch(PracticeActions.Actions.FetchPracticeConsultationFilter());
  // New clinicians go through SearchPracticeConsultations, which waits its 500 ms here too.
  await vi.advanceTimersByTimeAsync(500);
  expect(sent().slice(1)).toMatchObject([{ inbox: { clinicians: [1] } }, { inbox: { clinicians: [1, 3] } }]);
});

// The notice depends on the search being new, that is, on the list having no choices yet. The
// second fetch has the same search key but finds the choices in place, and so says nothing.
test("that a case has been deleted is told once for a search by its number", async () => {
  const { dispatch, getState } = await open({
    // Looks for the digits in the JSON text of the filter, so only requests with that search key
    // are told of a deleted case.
    [LISTS]: (fields: Record<string, string>) => ({
      ...answerOf(fields),
      ...(fields.inboxFilter?.includes("123") && { deletedCaseId: 123 }),
    }),
  });
  const notice = () => getState().get("ui").get("showConfirmation")?.get("title");
  dispatch(SearchPracticeConsultations({ list: "inbox", searchKey: "123" }));
  await vi.advanceTimersByTimeAsync(500);
  expect(notice()).toBe("Case 123 has been deleted");
  dispatch({ type: "HideConfirmation" });
  await dispatch(PracticeActions.Actions.FetchPracticeConsultations(["inbox"]));
  expect(notice()).toBeUndefined();
});

// One failed request fails all three lists, but each has a load state of its own. Fetching the
// inbox alone afterwards changes only the first: loaded, failed, failed.
test("a first answer that fails is asked for again, each list by itself", async () => {
  let isDown = true;
  const { dispatch, getState, inbox } = await open({
    // Reads isDown on each request, so setting it to false repairs the server for whatever is
    // asked for next.
    [LISTS]: (fields: Record<string, string>) => (isDown ? failure(500) : answerOf(fields)),
  });
  const loads = () =>
    (["inbox", "awaiting", "deleted"] as const).map((list) => loadOf(getState(), `practiceInbox.${list}`));
  expect(loads()).toEqual(["failed", "failed", "failed"]);
  isDown = false;
  await dispatch(PracticeActions.Actions.FetchPracticeConsultations(["inbox"]));
  expect(loads()).toEqual(["loaded", "failed", "failed"]);
  expect(inbox().get("count")).toBe(25);
});

// The approval is refused with 400, after which the list is fetched anew. The status Synced can
// only come from that second answer, since the approval itself would have set NotSynced.
test("a report that somebody else has let into the GP system meanwhile is shown as that", async () => {
  const released = { ...emisCase, emisReportApproved: true, emisSyncStatus: "Synced" } as const;
  // The first entry answers the opening request, the second the fetch after the refused approval.
  const answers = [[emisCase], [released]];
  const { dispatch, inbox } = await open({
    [LISTS]: (fields: Record<string, string>) => ({ ...answerOf(fields), inboxItems: answers.shift() }),
    "post /consultation/approveEmisReport/70": failure(400),
  });
  const [call] = inbox().get("cases");
  if (call) await dispatch(ApproveReport({ call, isEmisCase: true }));
  expect(inbox().get("cases").first()?.get("emisSyncStatus")).toBe("Synced");
});

// The list answers properly only on opening, so a changed status can't come from a fetched row. It
// has to be set from the approval itself.
test("a report that was let into the GP system is on its way, also when the list can't be fetched anew", async () => {
  const answers: unknown[] = [answerOf({ inboxFilter: "{}", awaitingFilter: "{}", deletedFilter: "{}" }), failure(500)];
  const APPROVE = "post /consultation/approveEmisReport/70";
  // The first approval is answered, but with a refusal: an alert appears and the row keeps its
  // undefined status. Only the second may set NotSynced.
  const approvals: unknown[] = [{ success: false }, { success: true }];
  const { dispatch, inbox, alert } = await open({ [LISTS]: () => answers.shift(), [APPROVE]: () => approvals.shift() });
  const row = () => inbox().get("cases").first();
  const approve = async () => {
    const call = row();
    if (call) await dispatch(ApproveReport({ call, isEmisCase: true }));
  };
  await approve();
  expect(alert()).toContain("Unable to complete your request");
  expect(row()?.get("emisSyncStatus")).toBeUndefined();
  await approve();
  expect(row()?.get("emisSyncStatus")).toBe("NotSynced");
});

// Without an answer it is unknown whether the questionnaire went out, so the message has to leave
// both open.
test("of a questionnaire that is sent again and gets no answer nobody says that the patient has none", async () => {
  const { dispatch, getState, alert } = await open({ "post /patients/interactions/resend/12": failure() });
  // Not awaited yet: the action waits for the user's confirmation, which the next line gives.
  // Awaiting it here would never end.
  const resending = dispatch(ResendExpiredPatientQuestionnaire({ id: 12 }));
  getState().get("ui").get("showConfirmation")?.get("callback")?.(true);
  await resending;
  expect(alert()).toContain("it may have been sent, or not");
});
