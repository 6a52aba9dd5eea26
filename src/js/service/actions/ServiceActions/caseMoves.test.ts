/*
 * Plays the moves of one case against a pretended server, and checks what the user is asked and
 * told and which requests go out. Each test builds a manager with `open` or `openCounts`,
 * dispatches a move without awaiting it, answers the dialogues that it raises, and only then
 * awaits its end. The row that a move starts from and the case that the server gives are set
 * apart, so that a list can be older than the server. The tests of the inbox lists come first,
 * then those that move a case from the figures.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { OUTDATED } from "../../../common/actions/tellOutdated";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import { persist } from "../../../common/utils/store/persistent";
import { ADDRESS, CARDIOLOGY, startManager } from "../fixture";
import { ServiceActions } from ".";

const {
  AssigningCase,
  FetchedService,
  FetchServiceInboxCases,
  FetchSpecialistCases,
  OpenRequest,
  ReassigningCase,
  ReleaseCase,
  SelectAnalyticsTab,
  SharedAssigningCase,
  WorklistReassigningCase,
} = ServiceActions.Actions;

/**
 * Ends in 31, the same department id that `heldBy` gives the case. A case with another department
 * counts as gone from this service.
 */
const LIST = "post /api/admin/getHospitalDepartmentCases/31";
const COUNTS = `get ${ADDRESS}/cases/statistics`;

const specialists = [
  { id: 5, name: "Ann Lee" },
  { id: 7, name: "Carol Young" },
] as ServiceUserEntry[];

/**
 * `answers` is spread last, so a test can replace the empty list with its own. An answer may be a
 * value or a function, which is called for each request and so can change its reply. `present` are
 * the specialists that the service has, Ann and Carol unless told otherwise.
 */
function open(answers: Record<string, unknown>, present = specialists) {
  const manager = startManager({ [LIST]: { cases: [], count: 0, pathways: [] }, ...answers });
  manager.dispatch(FetchedService({ department: { ...CARDIOLOGY, specialists: present } }));
  const ui = () => manager.getState().get("ui");
  /** Gives back what the user was asked. */
  async function answer(reply: boolean): Promise<string> {
    // The question appears some awaits after the dispatch, so it is waited for. Awaiting the move
    // itself here would hang, as the move waits for this reply.
    await vi.waitFor(() => expect(ui().get("showConfirmation")).toBeTruthy());
    // Read before the reply is given, since hiding the confirmation takes the message away.
    const question = String(ui().get("showConfirmation")?.get("message"));
    await manager.dispatch(UIActions.Actions.HideConfirmation(reply));
    return question;
  }
  // Picks `value` in the prompt, and gives back the options that were offered.
  async function choose(value: string): Promise<unknown[]> {
    await vi.waitFor(() => expect(ui().get("showPrompt")).toBeTruthy());
    const options = ui().get("showPrompt")?.get("options") ?? [];
    await manager.dispatch(UIActions.Actions.HidePrompt(value));
    return options;
  }
  const request = () => manager.getState().get("service").get("selectedRequest");
  return { ...manager, answer, choose, request };
}

const CASE = "get /api/admin/getConsultationByHospitalDepartment/12";

/** The case as the server has it, with whoever holds it. */
const heldBy = (specialist?: { id: number; name: string }, fields: Partial<CaseRecord> = {}) => ({
  call: { id: 12, type: "TEXT", status: "ASSIGNED", departmentId: 31, department: "Cardiology", specialist, ...fields },
});

const [ann, carol, bea] = [
  { id: 5, name: "Ann Lee" },
  { id: 7, name: "Carol Young" },
  { id: 8, name: "Bea Noor" },
];
/**
 * The case as a list shows it, which is what an action is given. Nothing ties it to `heldBy`: a
 * test of an old list lets the two differ.
 */
const row = (specialist?: { id: number }) =>
  persist<CaseRecord>({ id: 12, type: "TEXT", status: "ASSIGNED", specialist });

const toAnn = { item: row(), caseId: 12, specialist: ann };
const fromCarolToAnn = { ...toAnn, item: row(carol) };
/**
 * With the shared inbox as its destination, the same worklist action becomes a release, and no
 * specialist's id is sent.
 */
const fromCarolToInbox = { ...fromCarolToAnn, specialist: { id: "shared", name: "Shared inbox" } };

/**
 * For each step: the action, who holds the case on the server before the move, the fields that
 * have to be sent, and the end of the question. The keys are also the last part of the address
 * that is posted to.
 */
const MOVES = {
  assign: [SharedAssigningCase(toAnn), undefined, { id: 12, specialistId: 5 }, "assign case 12 to Ann Lee?"],
  reassign: [
    WorklistReassigningCase(fromCarolToAnn),
    carol,
    { id: 12, specialistId: 5 },
    "redirect case 12 to Ann Lee?",
  ],
  release: [WorklistReassigningCase(fromCarolToInbox), carol, { id: 12 }, "release case 12 to the shared inbox?"],
} as const;

type Step = keyof typeof MOVES;

/** Without an answer it may have been done. */
const lost = failure();
/**
 * The server did answer, but turned the move down. That is told apart from a failure with a
 * status, and from an answer that was lost.
 */
const refused = { success: false };
/**
 * Has a report, so that it no longer waits for anybody, though Carol is still named as its
 * specialist.
 */
const answered = heldBy(carol, { status: "COMPLETED", summary: {} });
const elsewhere = heldBy(undefined, { departmentId: 2, department: "Neurology" });
const failed = (what: string) => `There was an error ${what} this case [CODE:500]`;

// After the name and the step come the answer to the move, the case as it is found after that, and
// how the alert has to begin. An empty text stands for no alert: a lost answer is no error if the
// case turns out to be where it was to go.
test.each<[string, Step, unknown, unknown, string]>([
  ["fails", "assign", failure(500), heldBy(), failed("reassigning")],
  ["fails", "reassign", failure(500), heldBy(carol), failed("reassigning")],
  ["fails", "release", failure(500), heldBy(carol), failed("releasing")],
  ["is done, though its answer is lost,", "assign", lost, heldBy(ann), ""],
  ["is done, though its answer is lost,", "reassign", lost, heldBy(ann), ""],
  ["is done, though its answer is lost,", "release", lost, heldBy(), ""],
  ["may be done", "assign", lost, failure(), "No answer came: this may have been done, or not."],
  ["comes after a colleague's", "assign", refused, heldBy(bea), "Case 12 is with Bea Noor now."],
  ["comes after a colleague's", "reassign", refused, heldBy(bea), "Case 12 is with Bea Noor now."],
  ["comes after the report", "reassign", refused, answered, "Case 12 has been answered by Carol Young."],
  [
    "comes after a retraction",
    "release",
    refused,
    failure(403),
    "Case 12 is no longer open to you: it was taken back, or deleted.",
  ],
  ["is not possible at the moment", "release", refused, heldBy(carol), "Case 12 can't be moved at the moment"],
])("a move that %s says so, and the list shows why (%s)", async (_what, step, result, found, told) => {
  // The step picks both the move and the address, so one body serves all three kinds.
  const [action, holder, fields, question] = MOVES[step];
  const address = `post /consultation/${step}`;
  // Switches the server from the case before the move to the case after it. If `found` were given
  // from the start, a redirect from Carol would meet Bea at the first look and ask again, and
  // never get as far as the refusal.
  let isSent = false;
  const { dispatch, answer, alert, requests } = open({
    [CASE]: () => (isSent ? found : heldBy(holder)),
    [address]() {
      isSent = true;
      return result;
    },
  });
  // Declined first: the question comes before any request, so nothing at all may have been sent by
  // then.
  const declined = dispatch(action);
  expect(await answer(false)).toBe(`Are you sure you want to ${question}`);
  await declined;
  expect(requests).toEqual([]);

  const done = dispatch(action);
  await answer(true);
  await done;
  // Compares only the beginning, because some texts go on after it. For an empty `told` the length
  // 0 becomes `undefined`, which keeps the whole alert; `slice(0, 0)` would be empty for any alert
  // and prove nothing.
  expect(alert().slice(0, told.length || undefined)).toBe(told);
  // The list is fetched again as the last request, whether the move succeeded or not.
  const [first, last] = [requests.find(([name]) => name === address), requests.at(-1)];
  expect([first, last]).toEqual([
    [address, fields],
    [LIST, expect.objectContaining({ listType: step === "assign" ? "shared" : "worklist" })],
  ]);
});

// The row says Carol and the server says Bea, so a second question follows the first.
test("from an old list nobody loses a case unawares: whoever moves it hears who has it by now", async () => {
  const { dispatch, answer, requests } = open({
    [CASE]: heldBy(bea),
    "post /consultation/reassign": { success: true },
  });
  // First the second question is declined and nothing is sent, then it is accepted and the
  // redirect goes out. The requests add up over both rounds, so declining has to come first.
  for (const agrees of [false, true]) {
    const done = dispatch(WorklistReassigningCase(fromCarolToAnn));
    await answer(true);
    // The list was fetched at the end of the round before, so the case being the last request
    // shows that this round has looked it up, and the question that follows is the second one.
    await vi.waitFor(() => expect(requests.at(-1)?.[0]).toBe(CASE));
    expect(await answer(agrees)).toBe(
      "Case 12 is with Bea Noor now. Are you sure you want to redirect case 12 to Ann Lee?",
    );
    await done;
    expect(requests.some(([name]) => name.startsWith("post /consultation"))).toBe(agrees);
  }
});

// The row still has Carol as the holder and the case is to be released. In the last example nobody
// holds it any more: the release has nothing left to do, and no alert is shown.
test.each<[string, unknown, string]>([
  ["was answered", answered, "Case 12 has been answered by Carol Young."],
  ["went to another service", elsewhere, "Case 12 is in the shared inbox of Neurology now."],
  ["is where it was to go", heldBy(), ""],
])("nothing is sent for a case that %s meanwhile", async (_what, found, told) => {
  const { dispatch, answer, alert, requests } = open({ [CASE]: found });
  const done = dispatch(WorklistReassigningCase(fromCarolToInbox));
  await answer(true);
  await done;
  expect(alert()).toBe(told);
  // Just the look at the case and the fresh list: no post in between.
  expect(requests.map(([name]) => name)).toEqual([CASE, LIST]);
});

test("a list that is out of date after a move says so, and leaves the word to a move that failed", async () => {
  // Used up one by one: the first fills the inbox, and the two failures meet the refreshes after
  // the two moves.
  const lists: unknown[] = [{ cases: [{ id: 12 }], count: 1, pathways: [] }, failure(500), failure(500)];
  // The first move succeeds, so the failing list is what the user hears about. The second fails
  // itself, and its own error must not be replaced by the one about the list.
  const moves: unknown[] = [{ success: true }, failure(500)];
  const { dispatch, answer, alert } = open({
    [CASE]: heldBy(),
    // A function, as a plain value would give the same answer each time.
    [LIST]: () => lists.shift(),
    "post /consultation/assign": () => moves.shift(),
  });
  await dispatch(FetchServiceInboxCases());
  for (const told of [OUTDATED, "There was an error reassigning this case [CODE:500]"]) {
    const done = dispatch(SharedAssigningCase(toAnn));
    await answer(true);
    await done;
    expect(alert()).toBe(told);
  }
});

test("after a move the tabs of both lists tell how many cases they hold now", async () => {
  const manager = open({
    [LIST]: { cases: [{ id: 13 }], count: 1, pathways: [] },
    "post /api/admin/getHospitalDepartmentCasesCount/31": { sharedCount: 8, worklistCount: 9, ersCount: 0 },
    "post /consultation/assign": { success: true },
  });
  manager.dispatch(FetchedService({ department: { ...CARDIOLOGY, specialists, canReport: true } }));
  const done = manager.dispatch(SharedAssigningCase(toAnn));
  await manager.answer(true);
  await done;
  const inbox = manager.getState().get("service").get("serviceInbox");
  // The shared count is the 1 that came with the list, not the 8 of the counts; the worklist,
  // which was not fetched, takes its 9 from the counts.
  expect([inbox.get("shared").get("count"), inbox.get("worklist").get("count")]).toEqual([1, 9]);
});

const held = row(ann);

/** The figures from which a case is moved, and the list behind the count that it was in. */
async function openCounts(holder: number | null, answers: Record<string, unknown>) {
  // Only the date is pretended; timers stay real. Months count from 0, so 4 is May, and the
  // address below runs from 15-04-2026 to 15-05-2026.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 4, 15) });
  // Registered at once, so that the real clock comes back even if the test fails halfway.
  onTestFinished(() => void vi.useRealTimers());
  const counted = `get ${ADDRESS}/specialists/${holder}/cases/15-04-2026/15-05-2026/outstanding`;
  const manager = open({ [COUNTS]: [], [counted]: { items: [{ id: 13 }], count: 1 }, ...answers });
  await manager.dispatch(SelectAnalyticsTab("cases"));
  await manager.dispatch(FetchSpecialistCases({ doctorId: holder, filter: "outstanding", offset: 0 }));
  // Empties the array in place, so that the tests see only what the move sends. A new array would
  // not be the one that the manager writes to.
  manager.requests.length = 0;
  const listed = () => manager.getState().get("service").get("cases")?.get("items").size;
  return { ...manager, counted, listed };
}

test("a written case is redirected to a colleague, or back to the shared inbox, where its view closes", async () => {
  const { dispatch, answer, choose, requests, request, counted, listed } = await openCounts(5, {
    [CASE]: heldBy(ann),
    "post /consultation/reassign": { success: true },
    "post /consultation/release": { success: true },
  });
  // Opens the case first, or there would be no view for the release to close.
  dispatch(OpenRequest(held));
  const redirected = dispatch(ReassigningCase(held));
  // Ann holds the case and is not offered. The shared inbox is, because this is a written case
  // that is being redirected. The reply is the text "7", though the option has the number 7.
  expect(await choose("7")).toEqual([
    { value: "inbox", label: "Shared inbox" },
    { value: 7, label: "Carol Young" },
  ]);
  await answer(true);
  await redirected;

  // The server here goes on naming Ann, as the row does, so the second move meets no surprise
  // either.
  const released = dispatch(ReassigningCase(held));
  await choose("inbox");
  await answer(true);
  await released;
  const refreshed = [
    [COUNTS, expect.anything()],
    [counted, expect.anything()],
  ];
  // Each move looks the case up, sends one post, and then fetches both the figures and the list
  // behind the open count.
  expect(requests).toEqual([
    [CASE, undefined],
    ["post /consultation/reassign", { id: 12, specialistId: 7 }],
    ...refreshed,
    [CASE, undefined],
    ["post /consultation/release", { id: 12 }],
    ...refreshed,
  ]);
  expect(request()).toBeNull();
  expect(listed()).toBe(1);
});

test("a case that a colleague has assigned before is gone from those that nobody holds", async () => {
  const { dispatch, answer, choose, alert, listed } = await openCounts(null, {
    [CASE]: heldBy(carol),
    "post /consultation/assign": { success: false },
  });
  // Assigning sends its post without looking first. The refusal is what makes it look the case up,
  // and there it finds Carol.
  const assigned = dispatch(AssigningCase(persist<CaseRecord>({ id: 12, type: "CALL", status: "CALLED" })));
  await choose("5");
  await answer(true);
  await assigned;
  expect(alert()).toBe("Case 12 is with Carol Young now.");
  expect(listed()).toBe(1);
});

test("whoever gives a case to a colleague is told that they are away", async () => {
  // The absence is read from `person`, the specialist's own record, and not from the destination
  // itself.
  const away = { ...ann, person: persist({ ...ann, isAway: true } as ServiceUserEntry) };
  const { dispatch, answer } = open({ [CASE]: heldBy(carol) });
  for (const [action, asked] of [
    [SharedAssigningCase({ ...toAnn, specialist: away }), "assign"],
    [WorklistReassigningCase({ ...fromCarolToAnn, specialist: away }), "redirect"],
  ] as const) {
    const done = dispatch(action);
    expect(await answer(false)).toBe(
      `Ann Lee is on holiday today, or has the day off. Are you sure you want to ${asked} case 12 to Ann Lee?`,
    );
    await done;
  }
});

// In the first example neither specialist can receive cases: one is archived, the other not yet
// onboarded. In the second, Ann is the only one, and she holds the case already.
test.each([
  [
    AssigningCase,
    [
      { id: 9, name: "Dora Hale", archived: true },
      { id: 10, name: "Ada Marsh", onboarded: false },
    ] as ServiceUserEntry[],
    "There are no specialists in this service available to receive this case",
  ],
  [
    ReassigningCase,
    specialists.slice(0, 1),
    "There are no other specialists in this service available to receive this case",
  ],
])("without anybody to move a case to, nothing is asked (%#)", async (action, present, text) => {
  const { dispatch, alert } = open({}, present);
  // Can be awaited without answering anything, as no prompt is opened.
  await dispatch(action(held));
  expect(alert()).toBe(text);
});

// The release is refused while Ann still has the case, so the move reports that it was not done
// and the view is left alone.
test("a case that can't be released stays open", async () => {
  const { dispatch, answer, request } = await openCounts(5, {
    [CASE]: heldBy(ann),
    "post /consultation/release": { success: false },
  });
  dispatch(OpenRequest(held));
  const released = dispatch(ReleaseCase(held));
  await answer(true);
  await released;
  expect(request()).not.toBeNull();
});
