/*
 * Drives the report actions against a store and prepared answers, from the list and the form to
 * sending, removal and connection tests. Much of it concerns requests whose answer is lost or
 * overtaken: the tests then let the server's list or runs show what really happened, and check
 * that the page, the alerts and the number of requests fit that.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import type {
  ReportDelivery,
  ScheduledReportConfig,
} from "../../../common/records/administration/ScheduledReportConfig";
import { plain } from "../../../common/utils/store/persistent";
import { startAdministrator } from "../../fixture";
import { VornalixAdminActions } from ".";

/**
 * Created by `vi.hoisted` because `vi.mock` runs before the imports and would otherwise find no
 * function to hand out.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../../../common/actions/notify", () => ({ notify }));

const Actions = VornalixAdminActions.Actions;

const LIST = "post /api/admin/reportConfigs";
const SAVE = "post /api/admin/saveReportConfig";
/**
 * Expected as the alert where the server gives no reason of its own.
 */
const NOT_COMPLETED = "Unable to complete your request, please try again";
/**
 * What a request for the list carries while nothing is narrowed down; the tests lay their own
 * values over it.
 */
const FILTER = { offset: 0, max: 7, reportType: [], dateType: [], includePatient: null, ccgIds: [] };

function start(answers: Record<string, unknown>) {
  const page = startAdministrator(answers);
  // A function, like `question` below: changes replace the store's state, so a value read once
  // would go on showing the old one.
  const reports = () => page.admin().get("reports");
  const question = () => page.getState().get("ui").get("showConfirmation")?.toObject();
  return { ...page, reports, question };
}

test("a filter leads back to the first page, whichever page is shown", async () => {
  const items = [{ id: 15 }];
  const { dispatch, requests, reports } = start({ [LIST]: { items, count: 15 } });
  await dispatch(Actions.FetchReportConfigs({ offset: 14 }));
  // With 7 reports to a page, offset 14 is the third page, and of 15 reports it holds just the
  // last one.
  expect([reports().get("offset"), reports().get("count"), plain(reports().get("items"))]).toEqual([14, 15, items]);
  await dispatch(Actions.UpdateReportConfigParams({ includePatient: false, ccgIds: [3] }));
  // The second request is back at offset 0. Staying at 14 could show an empty page once the filter
  // leaves fewer reports.
  expect(requests).toEqual([
    [LIST, { ...FILTER, offset: 14 }],
    [LIST, { ...FILTER, includePatient: false, ccgIds: [3] }],
  ]);
  expect(reports().get("offset")).toBe(0);
});

test("a saved report is in the list before the user hears of it", async () => {
  const { dispatch, requests, reports, question } = start({
    [SAVE]: { success: true },
    [LIST]: () => {
      // Checked while the list is being fetched: the form must still be open then, and closes only
      // after the new list is there.
      expect(reports().get("page")).toBe("config");
      return { items: [{ id: 4 }], count: 1 };
    },
  });
  await dispatch(Actions.ToReportConfigPage({ currentReport: { id: 4, emails: ["ann@nhs.net"], nextSend: 99 } }));
  await dispatch(Actions.UpdateReportConfigFields({ emails: ["sam@nhs.net"] }));
  await dispatch(Actions.SaveReportConfig());
  // The whole report is sent, not just the change: `nextSend` was never touched and still goes
  // along.
  expect(requests[0]).toEqual([SAVE, { id: 4, emails: ["sam@nhs.net"], nextSend: 99 }]);
  expect([reports().get("page"), reports().get("currentReport"), reports().get("count")]).toEqual(["reports", null, 1]);
  expect(question()).toMatchObject({ title: "Confirmation", okLabel: "Close", hideCancel: true });
});

test("what somebody else has changed of a report meanwhile is saved with what was changed here", async () => {
  // Three states are merged. Both sides started from ann; cy was added here, while bo was added
  // elsewhere together with version 2 and another `includePatient`.
  const opened = { id: 4, version: 1, includePatient: true, emails: ["ann@nhs.net"], cadence: 1 };
  const stored = { ...opened, version: 2, includePatient: false, emails: ["ann@nhs.net", "bo@nhs.net"] };
  // The first save is refused with the report as it is stored now, the second is accepted.
  const answers: unknown[] = [failure(412, stored), { success: true }];
  const { dispatch, requests } = start({ [SAVE]: () => answers.shift(), [LIST]: { items: [opened], count: 1 } });
  await dispatch(Actions.ToReportConfigPage({ currentReport: opened }));
  await dispatch(Actions.UpdateReportConfigFields({ emails: ["ann@nhs.net", "cy@nhs.net"] }));
  await dispatch(Actions.SaveReportConfig());
  const emails = ["ann@nhs.net", "cy@nhs.net", "bo@nhs.net"];
  // The second save starts from the stored report, so version 2 and its `includePatient` are kept.
  // The addresses of both sides are joined, those from here first.
  expect(requests[1]).toEqual([SAVE, { ...stored, emails }]);
});

/**
 * As typed in the form. `KEPT` below is the same report as the server stores it, and the two must
 * be recognised as one despite their differences.
 */
const NEW: ScheduledReportConfig = {
  reportDataType: "UserReport",
  communicationMethod: "Email",
  emails: ["Ann@nhs.net"],
  selectedServiceIds: [31, 30],
  dateType: "Days",
  cadence: "1",
  dateRange: 7,
  meshSubject: "Typed before e-mail was chosen",
};
/**
 * The stored form differs in the case of the address, the order of the services, the cadence as a
 * number and the missing subject, which has no meaning for e-mail.
 */
const { meshSubject: _, ...KEPT } = {
  ...NEW,
  id: 9,
  emails: ["ann@nhs.net"],
  selectedServiceIds: [30, 31],
  cadence: 1,
  // Nobody has ticked it.
  includePatient: false,
};

// `before` is the list ahead of the save and `after` the one following it; `sentAs` is the id with
// which the report is sent. In the third row it is already there, so it is saved as 9 and not
// created a second time.
test.each<[string, before: unknown[], after: unknown[], sentAs: unknown, page: string]>([
  ["is there after all", [], [KEPT], undefined, "reports"],
  ["has not arrived", [], [], undefined, "config"],
  ["was there before the second try", [KEPT], [KEPT], 9, "reports"],
  ["is not one for somebody else", [{ ...KEPT, emails: ["bo@nhs.net"] }], [], undefined, "config"],
])("a new report whose answer is lost %s", async (_what, before, after, sentAs, page) => {
  const lists = [before, after];
  const { dispatch, requests, reports } = start({
    // A save with an id succeeds, while one without an id gets no answer.
    [SAVE]: ({ id }: ScheduledReportConfig) => (id ? { success: true } : failure()),
    // The first fetch gets `before`, and later ones get `after`, however many there are.
    [LIST]: () => ({ items: lists.length > 1 ? lists.shift() : lists[0], count: 1 }),
  });
  await dispatch(Actions.ToReportConfigPage({ currentReport: NEW }));
  await dispatch(Actions.SaveReportConfig());
  const sent = requests.filter(([name]) => name === SAVE).map(([, report]) => (report as ScheduledReportConfig).id);
  // One entry in the list of ids means one save: a lost answer must not lead to a second new
  // report.
  expect([sent, reports().get("page")]).toEqual([[sentAs], page]);
});

// The report was opened at version 1 with cadence 1. The change counts as arrived only if the
// version has moved on and the cadence is 2. In the third row the cadence fits but the version
// does not, so something that can't be compared may be unsaved.
test.each([
  ["is there", { version: 2, cadence: 2 }, "reports"],
  ["has not arrived", { version: 1, cadence: 1 }, "config"],
  ["has not arrived, and changes a password alone", { version: 1, cadence: 2 }, "config"],
  ["was overtaken by somebody else's", { version: 2, cadence: 3 }, "config"],
])("a change of a report whose answer is lost and that %s", async (_what, stored, page) => {
  const { dispatch, reports } = start({ [SAVE]: failure(), [LIST]: { items: [{ ...KEPT, ...stored }], count: 1 } });
  await dispatch(Actions.ToReportConfigPage({ currentReport: { ...KEPT, version: 1 } }));
  // Typed as text, while the list brings the number 2; the two have to count as equal.
  await dispatch(Actions.UpdateReportConfigFields({ cadence: "2" }));
  await dispatch(Actions.SaveReportConfig());
  expect(reports().get("page")).toBe(page);
});

test.each([
  ["for an address", { success: false, message: "invalid email" }, "Invalid Email", undefined, ""],
  ["for a reason", { success: false, error: "No <period>" }, "Saving error occurred", "No <period>", ""],
  ["without a reason", { success: false }, "Saving error occurred", undefined, ""],
  ["by a failure", failure(500), undefined, undefined, NOT_COMPLETED],
])("a report that is refused %s stays in the form", async (_why, answer, title, message, alerted) => {
  const { dispatch, requests, reports, question, alert } = start({ [SAVE]: answer, [LIST]: {} });
  await dispatch(Actions.ToReportConfigPage({ currentReport: { id: 4, emails: ["sam@example.org"] } }));
  await dispatch(Actions.SaveReportConfig());
  expect([question()?.title, question()?.message, alert()]).toEqual([title, message, alerted]);
  // A refusal is final, so the save is not repeated.
  expect(requests.filter(([name]) => name === SAVE)).toHaveLength(1);
  // The form stays open with what was typed, so that it can be corrected.
  expect([reports().get("page"), reports().getIn(["currentReport", "emails", 0])]).toEqual([
    "config",
    "sam@example.org",
  ]);
});

test.each([
  ["has gone out", { success: true }, "The report (ID: 7) has been sent.", ""],
  ["is refused", { success: false }, undefined, NOT_COMPLETED],
  ["is refused with a reason", { success: false, message: "Not confirmed" }, undefined, "Not confirmed"],
  ["fails", failure(500), undefined, NOT_COMPLETED],
])("a report that %s says so", async (_what, answer, text, alerted) => {
  // Both ways of sending get the same answer, and the list of runs holds nothing new that could
  // pass for a successful sending.
  const { dispatch, requests, alert } = start({
    "post /api/admin/sendByReportConfig": answer,
    "post /api/admin/resendReportConfigByRecord": answer,
    [RUNS]: { records: [RUN] },
  });
  for (const action of [Actions.sendByReportConfig({ id: 7 }), Actions.resendReportConfigByRecord(RUN)]) {
    // Emptied for each action, as both are checked for exactly one notice or none.
    notify.mockClear();
    await dispatch(action);
    expect(notify.mock.calls).toEqual(text ? [["success", text, { corner: "topRight" }]] : []);
    expect(alert()).toBe(alerted);
  }
  // Lookups of the runs are left out, since what counts is that each action sent once: the first
  // just the id, the second the whole run.
  const sent = requests.filter(([name]) => name !== RUNS);
  expect(sent.map(([, fields]) => fields)).toEqual([{ id: 7 }, RUN]);
});

/**
 * Also used further up, but there only within the body of a test, which runs after the module has
 * been evaluated.
 */
const RUNS = "post /api/admin/reportConfigRecords";
/**
 * The notices name the report, 7, and not the run, 31.
 */
const RUN = { id: 31, reportConfigId: 7, method: "Email" };

// A run whose `success` is null has begun and counts as sent; false means that it failed, and the
// user gets the alert.
test.each([
  ["is under way", null, "The report (ID: 7) has been sent.", ""],
  ["has failed", false, undefined, NOT_COMPLETED],
])("without an answer to its sending, a report whose new run %s is told so", async (_what, success, text, alerted) => {
  notify.mockClear();
  const runs: object[] = [RUN];
  const { dispatch, alert } = start({
    "post /api/admin/sendByReportConfig": () => {
      // The new run 32 is put in front before the answer is lost, so it differs from run 31, which
      // was there before the sending.
      runs.unshift({ ...RUN, id: 32, success });
      return failure();
    },
    // Gives back the newest run alone: 31 before the sending, 32 after it.
    [RUNS]: () => ({ records: runs.slice(0, 1) }),
  });
  await dispatch(Actions.sendByReportConfig({ id: 7 }));
  expect(notify.mock.calls).toEqual(text ? [["success", text, { corner: "topRight" }]] : []);
  expect(alert()).toBe(alerted);
});

test.each([
  ["removed", { success: true }, ["post /api/admin/removeReportConfig", LIST], ""],
  ["not removed", { success: false }, ["post /api/admin/removeReportConfig"], NOT_COMPLETED],
])("a report that was %s leaves the list or says why not", async (_what, answer, asked, alerted) => {
  const { dispatch, requests, alert } = start({
    "post /api/admin/removeReportConfig": answer,
    [LIST]: { items: [], count: 0 },
  });
  await dispatch(Actions.RemoveReportConfigPage({ id: 7 }));
  // The list is fetched again only after a removal; a refusal leaves it as it is and raises the
  // alert.
  expect([requests.map(([name]) => name), alert()]).toEqual([asked, alerted]);
});

// The report's runs tell whether it still exists: 404 means that it was removed, while an answer,
// even with no runs, means that it is still there.
test.each([
  ["is gone", failure(404), ""],
  ["is still there", { records: [] }, NOT_COMPLETED],
])("without an answer to its removal, a report that %s is told so", async (_what, runs, alerted) => {
  const { dispatch, requests, alert } = start({
    "post /api/admin/removeReportConfig": failure(),
    [RUNS]: runs,
    [LIST]: { items: [], count: 0 },
  });
  await dispatch(Actions.RemoveReportConfigPage({ id: 7 }));
  expect(alert()).toBe(alerted);
  // The list is fetched again exactly where no alert is expected.
  expect(requests.some(([name]) => name === LIST)).toBe(alerted === "");
});

test("a search that fails takes no group away that can be chosen", async () => {
  // The first search finds a group and the second one fails.
  const answers = [{ ccgs: [{ id: 1, name: "North" }] }, failure(500)];
  const { dispatch, reports } = start({ "post /api/admin/searchCcgs": () => answers.shift() });
  await dispatch(Actions.FetchCcgs({ searchKey: "n" }));
  await dispatch(Actions.FetchCcgs({ searchKey: "no" }));
  expect(reports().getIn(["ccgs", 0, "name"])).toBe("North");
});

// Both kinds of SFTP share one address. For e-mail there is nothing to test, so no request is made
// and the result is no success.
test.each<[ReportDelivery, unknown, string[], boolean]>([
  ["MESH", { success: true }, ["post /nhsMesh/testUpload"], true],
  ["MESH", { success: false }, ["post /nhsMesh/testUpload"], false],
  ["SFTP", { success: true }, ["post /sftpTest/upload"], true],
  ["SFTP/HSCN", failure(500), ["post /sftpTest/upload"], false],
  ["Email", undefined, [], false],
])("a connection by %s that gets %j is told", async (communicationMethod, answer, asked, success) => {
  const { dispatch, requests, alert } = start({ [asked[0] ?? ""]: answer });
  expect(await dispatch(Actions.ConnectionTest({ communicationMethod }))).toEqual({ success });
  // A failure is told through the returned value alone; even a 500 raises no alert.
  expect([requests.map(([name]) => name), alert()]).toEqual([asked, ""]);
});
