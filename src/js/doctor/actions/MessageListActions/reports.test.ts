/*
 * Runs the report actions against a store with scripted server answers, and checks which report
 * ends up open and whether it counts as read. Each test gives startReferrer a table from request
 * name to an answer, a failure or a function that makes the answer, then looks at the state and
 * the recorded requests. In the usual order ReadReport puts a report into openedReport, and
 * MarkReportAsRead then looks for a newer one before it sends any mark. Each test starts its own
 * store, but typed replies are noted apart from it, so tests that note one must also forget it.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { pauseInWriting } from "../../../common/utils/session/lastPress";
import { persist } from "../../../common/utils/store/persistent";
import { forgetReply, noteReply } from "../../utils/typedReplies";
import { laterAnswer, startReferrer } from "../fixture";
import { MessageListActions } from ".";

// With spy the module keeps its real functions, yet a single test can still fix what
// pauseInWriting answers.
vi.mock("../../../common/utils/session/lastPress", { spy: true });

const { FetchedMessages, LookForNewReport, MarkReportAsRead, OpenReport, ReadReport } = MessageListActions.Actions;
const { AttachFileToConsultationReply, RemoveAttachedFileFromConsultationReply } = MessageListActions.Actions;

/**
 * The order counts: the look for a newer report comes before the mark, and the stats are fetched
 * after it.
 */
const MARKED = ["get /consultation/case/12", "post /consultation/markAsRead", "get /user/stats"];

/**
 * Doctor 7 is the signed-in user. The empty summary matters: it means there is a report, not yet
 * read, whereas without a summary neither the look nor the mark is sent.
 */
const REPORT: CaseRecord = { id: 12, type: "TEXT", status: "COMPLETED", doctor: { id: 7 }, summary: {} };

// The scripted address has the whole id encoded as one path segment, so an id that was put in raw
// would ask for another address. The error message is itself mark-up, which is why the id has to
// be escaped there as well.
test("what an address gives as a case's id is neither a path nor mark-up", async () => {
  const { dispatch, getState } = startReferrer({
    "get /consultation/case/..%2F..%2Flogout%3Fx%3D%3Cimg%3E": failure(404),
  });
  await dispatch(OpenReport("../../logout?x=<img>"));
  expect(getState().getIn(["ui", "showErrorTitle"])).toBe("Open report");
  expect(String(getState().getIn(["ui", "showErrorMessage"]))).toBe(
    '<div class="text-center">Unable to find case ../../logout?x=&lt;img&gt;.</div>',
  );
});

test("a report that comes late does not replace the one opened since", async () => {
  const first = laterAnswer();
  const { dispatch, getState } = startReferrer({
    "get /consultation/case/11": first.answer,
    "get /consultation/case/12": { call: { ...REPORT, doctor: { id: 8 } } },
  });
  const opening = dispatch(OpenReport(11));
  await dispatch(OpenReport(12));
  first.give({ call: { ...REPORT, id: 11 } });
  // The late answer must have been dealt with before the check, or the test would pass without
  // having tried it.
  await opening;
  expect(getState().getIn(["messageList", "openedReport", "id"])).toBe(12);
});

// The last column is whether the list's row turns read, false if left out. An assistant's view
// (user 7 as doctorAssistant) sends the mark but leaves the row unread for the referrer. A
// colleague's view ends after the look, as user 7 is neither doctor nor assistant of that case.
test.each([
  ["the referrer's own", REPORT, MARKED, true],
  ["one written by an assistant", { ...REPORT, doctor: { id: 8 }, doctorAssistant: { id: 7 } }, MARKED],
  ["a case still without a report", { ...REPORT, summary: undefined }, ["get /user/stats"]],
  ["a colleague's", { ...REPORT, doctor: { id: 8 } }, ["get /consultation/case/12"]],
])("%s counts as read, if at all, only once it is drawn", async (_whose, report, asked, isRead = false) => {
  const { dispatch, getState, requests } = startReferrer({
    "get /consultation/case/12": { call: report },
    "post /consultation/markAsRead": { success: true },
    "get /user/stats": {},
  });
  await dispatch(FetchedMessages({ messages: [report], period: "completed", offset: 0, count: 1 }));
  await dispatch(ReadReport(persist<CaseRecord>(report)));
  expect(getState().getIn(["messageList", "openedReport", "id"])).toBe(12);
  expect(requests).toEqual([]);
  await dispatch(MarkReportAsRead(persist<CaseRecord>(report)));
  expect(requests.map(([name]) => name)).toEqual(asked);
  expect(Boolean(getState().getIn(["messageList", "messages", 0, "summary", "readByRequester"]))).toBe(isRead);
});

// The third column is both what the server says of the case and what the row must show. After a
// lost answer, readByRequester true from the server counts as success; after the 500 the row stays
// unread and an alert appears. In the last row the look itself fails, which must not hold back the
// mark.
test.each([
  ["read", { success: true }, true],
  ["unread when the server doesn't know of it", failure(500), undefined],
  ["read when only the answer was lost", failure(), true],
  ["read when nobody could tell whether it is the latest one", { success: true }, true, failure(500)],
])("in its list the report looks %s", async (_, answer, isRead, look?: Error) => {
  const { dispatch, getState } = startReferrer({
    "get /consultation/case/12": look ?? { call: { ...REPORT, summary: { readByRequester: isRead } } },
    "get /consultation": { cases: [REPORT], count: 1 },
    "post /consultation/markAsRead": answer,
    "get /user/stats": {},
  });
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "outstanding" }));
  await dispatch(MarkReportAsRead(persist<CaseRecord>(REPORT)));
  expect(getState().getIn(["messageList", "messages", 0, "summary", "readByRequester"])).toBe(isRead);
  expect(Boolean(getState().getIn(["ui", "showErrorMessage"]))).toBe(!isRead);
});

// The number is how many looks still find the former report. With 0 the first look already brings
// two responses, so no mark is sent. With 1 the look finds nothing new, the mark is refused, and
// the look after that brings the second response.
test.each([
  ["came before it was opened", 0],
  ["arrives while it is marked", 1],
])("a report that %s takes the place of the former one, and is unread until it is drawn", async (_when, refused) => {
  const former = { ...REPORT, responses: [{}] };
  const looks = Array(refused).fill(former);
  const { dispatch, getState, requests } = startReferrer({
    "get /consultation/case/12": () => ({ call: looks.pop() ?? { ...REPORT, responses: [{}, {}] } }),
    "post /consultation/markAsRead": { success: false },
  });
  const row = persist<CaseRecord>(former);
  await dispatch(ReadReport(row));
  await dispatch(MarkReportAsRead(row));
  expect(getState().getIn(["messageList", "openedReport", "responses"])?.size).toBe(2);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBeFalsy();
  const marks = requests.filter(([name]) => name.startsWith("post"));
  // The refused mark names one report, the count that was on screen. The newer report gets no mark
  // here, as that waits until it is drawn itself.
  expect(marks).toEqual(Array(refused).fill(["post /consultation/markAsRead", { id: 12, reports: 1 }]));
});

test("an administrator who acts as the referrer reads the latest report, and leaves it unread", async () => {
  const { dispatch, getState, requests } = startReferrer({
    "get /consultation/case/12": { call: { ...REPORT, responses: [{}, {}] } },
  });
  const opened = () => getState().get("messageList").get("openedReport");
  // The id stays 7, the referrer's own, so nothing but switchFromUser keeps the mark from being
  // sent.
  dispatch({ type: "UserFetched", args: { user: { id: 7, switchFromUser: { fullName: "Victor Almeida" } } } });
  await dispatch(ReadReport(persist<CaseRecord>({ ...REPORT, responses: [{}] })));
  // Stands in for the dialog, which marks what it has drawn. The first round swaps one response
  // for two; the second finds nothing newer and stops before the mark.
  for (let times = 0; times < 2; times++) {
    const shown = opened();
    if (shown) await dispatch(MarkReportAsRead(shown));
  }
  expect(opened()?.get("responses")?.size).toBe(2);
  expect(requests.filter(([name]) => name !== "get /consultation/case/12")).toEqual([]);
});

test("whoever is writing a reply by then hears of the new report first, and keeps what is written", async () => {
  const former = persist<CaseRecord>({ ...REPORT, responses: [{}] });
  const { dispatch, getState } = startReferrer({
    "get /consultation/case/12": { call: { ...REPORT, responses: [{}, {}] } },
  });
  const opened = () => getState().get("messageList").get("openedReport");
  await dispatch(ReadReport(former));
  noteReply(12, "It has spread.");
  // Runs even if an expectation fails, so the reply can't leak into a later test on case 12.
  onTestFinished(() => forgetReply(12));
  await dispatch(MarkReportAsRead(former));
  expect(getState().getIn(["ui", "showErrorMessage"])).toMatch("A new report on case 12 has arrived");
  expect(opened()?.get("responses")?.size).toBe(1);
  await dispatch(UIActions.Actions.HideErrorModal());
  expect(opened()?.get("responses")?.size).toBe(2);
  expect(opened()?.get("typedReply")).toBe("It has spread.");
  // The former report is still older than the server's, but the latest is already on screen, so
  // there is nothing to tell.
  await dispatch(MarkReportAsRead(former));
  expect(getState().getIn(["ui", "showErrorMessage"]), "from a look that was slow").toBeFalsy();
});

test("whoever reads a report that is corrected is told once, but not while they write a reply to it", async () => {
  vi.mocked(pauseInWriting).mockResolvedValue(false);
  // Pushing to this list makes the server's case newer. The answer copies it on each request, so
  // reports handed out earlier keep their length.
  const reports = [{}];
  const { dispatch, getState } = startReferrer({
    "get /consultation/case/12": () => ({ call: { ...REPORT, responses: [...reports] } }),
    "upload /consultation/uploadFileToPatientFolder": { file: { id: 5 } },
  });
  const told = () => getState().getIn(["ui", "showErrorMessage"]) || null;
  await dispatch(LookForNewReport());
  await dispatch(ReadReport(persist<CaseRecord>({ ...REPORT, responses: [...reports] })));
  await dispatch(LookForNewReport());
  expect(told(), "nothing has changed").toBe(null);
  reports.push({});
  noteReply(12, "It has spread.");
  onTestFinished(() => forgetReply(12));
  await dispatch(LookForNewReport());
  expect(told(), "they write").toBe(null);
  forgetReply(12);
  // The typed reply is forgotten by now, so the attached file alone has to hold back the message.
  // No reply dialog is open, so the file goes to the opened report.
  await dispatch(AttachFileToConsultationReply({ id: 5, name: "rash.png" }));
  await dispatch(LookForNewReport());
  expect(told(), "they have begun with its files").toBe(null);
  await dispatch(RemoveAttachedFileFromConsultationReply(0));
  // Two looks overlap here, and both are awaited before the message is checked.
  const late = dispatch(LookForNewReport());
  await dispatch(LookForNewReport());
  await late;
  expect(told()).toBe("A new report on case 12 has arrived.");
  // This look starts while the message is still up and ends after the new report has been shown.
  // It must compare with what is on screen by then, or the reader would be told again of a report
  // they already see.
  const later = dispatch(LookForNewReport());
  await dispatch(UIActions.Actions.HideErrorModal());
  expect(getState().getIn(["messageList", "openedReport", "responses"])?.size).toBe(2);
  await later;
  expect(told(), "they read it").toBe(null);
});
