/*
 * Follows a reply to a report from the opened case through attached files, interruptions and
 * sending. The case is looked up before the reply goes out, and again when sending went wrong, to
 * find out what became of it. The reports and replies live in the messageList slice, while typed
 * text is also noted outside the store by noteReply. Several tests let a call or another report
 * come between, since an answer may only touch the case it belongs to.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { persist } from "../../../common/utils/store/persistent";
import { hasToAsk, hasUnsavedWork } from "../../../common/utils/typing/unsavedWork";
import { noteReply } from "../../utils/typedReplies";
import { laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from "../LiveCallActions";
import { MessageListActions } from ".";

const { AddFurtherQuestion, AttachFileToConsultationReply, ReadReport, ShowFurtherQuestionModal } =
  MessageListActions.Actions;

const { RefreshedLiveCall } = LiveCallActions.Actions;

const CALL = { id: 71, type: "CALL" as const, status: "ASSIGNED" as const, specialistId: 7 };

/**
 * The folder's id is ten times the case's, so a request shows whose folder it used: 20 belongs to
 * case 2.
 */
const caseOf = (id: number, nhsNumber: string) =>
  persist<CaseRecord>({ id, type: "TEXT", status: "COMPLETED", patient: { nhsNumber }, folder: { id: id * 10 } });

/** Nothing has changed when the page looks before it sends. */
const thenFound = (found: unknown) => vi.fn(() => found).mockReturnValueOnce({ call: { id: 1 } });

const UPLOAD = "upload /consultation/uploadFileToPatientFolder";

// Two cases are open at once, a report and a reply over it. The reply's case decides the folder
// and the NHS number.
test("a file goes to the case whose reply is written, over another case's report, and only once", async () => {
  const { dispatch, getState, requests } = startReferrer({ [UPLOAD]: { file: { id: 5, name: "scan.pdf" } } });
  await dispatch(ReadReport(caseOf(1, "9434765919")));
  await dispatch(ShowFurtherQuestionModal(caseOf(2, "9434765870")));

  // The result tells whether the file was attached. The second attempt is turned down before any
  // request, which is why a single upload is expected below.
  expect(await dispatch(AttachFileToConsultationReply({ id: 5, name: "scan.pdf" }))).toBe(true);
  expect(await dispatch(AttachFileToConsultationReply({ id: 5, name: "scan.pdf" }))).toBe(false);

  expect(requests).toEqual([[UPLOAD, { fileId: 5, nhsNumber: "9434765870", folderId: 20, hidden: true }]]);
  expect(getState().getIn(["messageList", "consultationOfFurtherQuestion", "attachFiles"])?.size).toBe(1);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe("File already selected: ID 5");
});

test("a file that arrives after the reply was closed does not join another patient's", async () => {
  const stored = laterAnswer();
  const { dispatch, getState, requests } = startReferrer({ [UPLOAD]: stored.answer });
  await dispatch(ShowFurtherQuestionModal(caseOf(1, "9434765919")));
  // Left pending on purpose: the reply it belongs to is replaced before the server answers.
  const attaching = dispatch(AttachFileToConsultationReply(new Blob(["x"])));

  await dispatch(ShowFurtherQuestionModal(caseOf(2, "9434765870")));
  stored.give({ file: { id: 5, name: "scan.pdf" } });

  // The upload itself succeeded; false says that the file joined no reply.
  expect(await attaching).toBe(false);
  expect(requests, "nobody was asked about teaching").toMatchObject([[UPLOAD, { consented: false }]]);
  expect(getState().getIn(["messageList", "consultationOfFurtherQuestion", "attachFiles"])).toBeUndefined();
});

test("a report gives way to a call, and its reply is still there when the report is read again", async () => {
  const { dispatch, getState } = startReferrer({ [UPLOAD]: { file: { id: 5, name: "scan.pdf" } } });
  const opened = () => getState().getIn(["messageList", "openedReport"]);
  await dispatch(ReadReport(caseOf(1, "9434765919")));
  // Stands for typing into the form, whose text is kept per case and not in the opened report.
  noteReply(1, "Still itching");
  await dispatch(AttachFileToConsultationReply({ id: 5, name: "scan.pdf" }));
  await dispatch(RefreshedLiveCall({ call: CALL }));
  expect(opened()).toBeNull();
  // Once the report is closed, its text exists only on this page. Leaving the page would lose it,
  // but moving to another view would not, so only the first of the two is true.
  expect([hasUnsavedWork(), hasToAsk()], "the page would take it along, another view does not").toEqual([true, false]);

  await dispatch(ReadReport(caseOf(2, "9434765870")));
  // The same call once more, not a new one, so this time the open report is not closed.
  await dispatch(RefreshedLiveCall({ call: CALL }));
  expect(opened()?.toJS()).toMatchObject({ id: 2 });
  // The text noted for case 1 must not turn up in the reply to case 2.
  expect(opened()?.get("typedReply")).toBeUndefined();
  await dispatch(ReadReport(caseOf(1, "9434765919")));
  expect(opened()?.toJS()).toMatchObject({ typedReply: "Still itching", attachFiles: [{ id: 5 }] });
  expect(hasUnsavedWork(), "its form holds it").toBe(false);
});

test("the answer to a reply closes its own report alone, and takes nobody out of a call", async () => {
  // Sending reaches for a sound player on this global, which the test environment doesn't provide.
  globalThis.PLATFORM = { soundPlayer: { play() {} } };
  const sent = laterAnswer();
  const { dispatch, getState, requests } = startReferrer({
    "upload /consultation/addAdditionalQuestions": sent.answer,
    "get /consultation/case/1": { call: { id: 1 } },
    "get /consultation": { cases: [], count: 0 },
  });
  await dispatch(ReadReport(caseOf(1, "9434765919")));
  // Not awaited, so that the call and the second report arrive while the reply is still on its
  // way.
  const sending = dispatch(AddFurtherQuestion({ id: 1, questions: '["And now?"]' }));
  await dispatch(RefreshedLiveCall({ call: CALL }));
  await dispatch(ReadReport(caseOf(2, "9434765870")));
  sent.give({ success: true });
  await sending;

  expect(getState().getIn(["messageList", "openedReport", "id"])).toBe(2);
  expect(getState().getIn(["livecall", "call", "id"])).toBe(71);
  // The look before sending and the reply itself are all that is requested. No list is loaded
  // afterwards, as that would lead away from the call.
  expect(requests.map(([request]) => request)).toEqual([
    "get /consultation/case/1",
    "upload /consultation/addAdditionalQuestions",
  ]);
});

// The second column is what the look after the failed upload finds, and null in the third means
// that the report closes without a message. Finding one's own words, "And now?", proves that the
// reply arrived; "Any news?" from a doctor is a different reply, so the text stays with its
// writer.
test.each<[what: string, found: unknown, told: RegExp | null]>([
  ["has arrived counts as sent", { clarified: true, request: { question: [{ question: "And now?" }] } }, null],
  ["has not arrived can be sent again", { replyable: true }, /error sending your reply/],
  ["can't be asked for may have arrived", failure(), /the reply to case 1 .* may have arrived, or not/],
  [
    "is not the one that waits stays with its writer",
    { clarified: true, request: { question: [{ question: "Any news?", user: { isDoctor: true } }] } },
    /A reply to case 1 was sent already/,
  ],
])("a reply that got no answer and that %s", async (_what, found, told) => {
  globalThis.PLATFORM = { soundPlayer: { play() {} } };
  const { dispatch, getState } = startReferrer({
    "upload /consultation/addAdditionalQuestions": failure(),
    "get /consultation/case/1": thenFound(found instanceof Error ? found : { call: { id: 1, ...(found as object) } }),
    "get /consultation": { cases: [], count: 0 },
    "get /user/stats": {},
  });
  await dispatch(ReadReport(caseOf(1, "9434765919")));
  await dispatch(AddFurtherQuestion({ id: 1, questions: '["And now?"]' }));
  const isOpen = getState().getIn(["messageList", "openedReport"]) !== null;
  expect(isOpen).toBe(told !== null);
  if (told) expect(String(getState().getIn(["ui", "showErrorMessage"]))).toMatch(told);
});

const NOBODY = "Cardiology has no specialist who could answer at the moment.";

// In contrast to the table above the server did answer, so the reply is known not to have been
// taken. The message follows from the state of the case, except in the last row, where the
// server's own words are shown although the case could be replied to.
test.each<[what: string, found: object, told: string, refusal?: Error]>([
  ["is possible", { replyable: true }, "There was an error sending your reply."],
  [
    "was sent in another tab",
    { clarified: true, request: { question: [{ question: "Any news?", user: { isDoctor: true } }] } },
    "A reply to case 1 was sent already, and waits for its answer. What you have written stays here",
  ],
  ["crosses an addendum", { clarified: true, isAddendum: true }, "The specialist is adding to the report on case 1."],
  [
    "comes after a redirection",
    { clarified: true, request: { question: [{ question: "Case redirected to Cardiology" }] } },
    "Case 1 was passed on, and waits for its answer.",
  ],
  ["is not wanted", {}, "The latest report on case 1 takes no replies."],
  [
    "nobody could answer",
    { replyable: true },
    `${NOBODY} What you have written stays here`,
    failure(400, { message: NOBODY }),
  ],
])("a refused reply that %s says why, and stays", async (_what, found, told, refusal) => {
  // Without a refusal of its own, a row gets success: false. The case is the same at every look,
  // with no responses, so no row is mistaken for a new report.
  const { dispatch, getState } = startReferrer({
    "upload /consultation/addAdditionalQuestions": refusal ?? { success: false },
    "get /consultation/case/1": { call: { id: 1, ...found } },
  });
  await dispatch(ReadReport(caseOf(1, "9434765919")));
  await dispatch(AddFurtherQuestion({ id: 1, questions: '["And now?"]' }));
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain(told);
  expect(getState().getIn(["messageList", "openedReport", "id"])).toBe(1);
});

/**
 * The two differ in their number of responses, one against two, which is what makes the second a
 * newer report.
 */
const ANSWERED: CaseRecord = { id: 1, type: "TEXT", status: "COMPLETED", summary: {}, responses: [{}] };
const AMENDED = { call: { ...ANSWERED, responses: [{}, {}] } };

// The number is how many uploads are expected: 0 when the first look already finds the new report,
// 1 when only the look after the refusal does.
test.each<[when: string, answers: Record<string, unknown>, sent: number]>([
  ["before the reply is sent", { "get /consultation/case/1": AMENDED }, 0],
  [
    "while it is sent, and so is refused",
    {
      "get /consultation/case/1": thenFound(AMENDED),
      "upload /consultation/addAdditionalQuestions": { success: false },
    },
    1,
  ],
])("a report that comes %s is read first, and the reply stays", async (_when, answers, sent) => {
  const { dispatch, getState, requests } = startReferrer(answers);
  const opened = () => getState().getIn(["messageList", "openedReport"]);
  await dispatch(ReadReport(persist(ANSWERED)));
  noteReply(1, "And now?");
  await dispatch(AddFurtherQuestion({ id: 1, questions: '["And now?"]' }));

  expect(requests.filter(([name]) => name.startsWith("upload"))).toHaveLength(sent);
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toContain("A new report on case 1 has arrived.");
  expect(opened()?.get("responses")?.size, "it is not shown under the alert").toBe(1);
  // Closing the alert runs its callback, and only that replaces the report: one response before,
  // two after, with the typed text carried over.
  await dispatch(UIActions.Actions.HideErrorModal());
  expect(opened()?.toJS()).toMatchObject({ responses: [{}, {}], typedReply: "And now?" });
});

test("a report that came before a reply was sent does not cover a call", async () => {
  const look = laterAnswer();
  const { dispatch, getState, requests } = startReferrer({ "get /consultation/case/1": look.answer });
  await dispatch(ReadReport(persist(ANSWERED)));
  // Waits at the look before sending, which is answered only after the call has closed the report.
  const sending = dispatch(AddFurtherQuestion({ id: 1, questions: '["And now?"]' }));
  await dispatch(RefreshedLiveCall({ call: CALL }));
  look.give(AMENDED);
  await sending;
  await dispatch(UIActions.Actions.HideErrorModal());
  // The callback finds case 1 no longer open and leaves the screen to the call.
  expect(getState().getIn(["messageList", "openedReport"])).toBeNull();
  // The look alone; the reply was held back.
  expect(requests).toHaveLength(1);
});
