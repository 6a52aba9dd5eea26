/*
 * Drives the practice's analytics actions on a page whose server answers come from a table of
 * request names, and checks which requests go out, in what order, and what the state holds
 * afterwards. The tests begin with open(), which settles the clinicians and the days and then
 * empties the request log, so that a test sees the requests of its own steps alone. An entry in
 * the table is either a fixed answer or a function, and a function lets the answer change as the
 * test goes on.
 */
import { expect, test } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { PracticeUserEntry } from "../../../common/records/practices/PracticeRecord";
import type { AnalyticsTab } from "../../../common/reducers/analytics";
import { persist } from "../../../common/utils/store/persistent";
import { ADDRESS, GRANARY_ROAD, startPractice } from "../fixture";
import { PracticeActions } from ".";

const {
  DeselectAnalyticsDoctor,
  FetchDoctorCases,
  FetchedPractice,
  FetchPracticeAnalytics,
  OpenCase,
  ReleaseReportToEmis,
  RetractPracticeConsultation,
  SelectAnalyticsRole,
  SelectPracticeAnalyticsTab,
  UpdateAnalyticsPeriod,
  UpdateStatisticsPeriod,
} = PracticeActions.Actions;

const FIGURES = "post /api/admin/statistics/practices/6";

const PARTNER = { id: 1, name: "Partner" };
const clinician = (id: number, fields: Partial<PracticeUserEntry> = {}): PracticeUserEntry => ({
  id,
  fullname: `Dr ${id}`,
  isDoctor: true,
  ...fields,
});
/**
 * Ann holds the one role that is selected later, Ben is marked as removed and is asked about all
 * the same, and Cora joins midway.
 */
const [ANN, BEN, CORA] = [clinician(7, { roles: [PARTNER] }), clinician(8, { removed: true }), clinician(9)];

function open(answers: Record<string, unknown> = {}) {
  const page = startPractice({ [FIGURES]: {}, ...answers });
  // The answer carries the full list of clinicians, so a test names those who stay as well as
  // those who join.
  const employ = (...doctors: PracticeUserEntry[]) => page.dispatch(FetchedPractice({ ...GRANARY_ROAD, doctors }));
  // Sorted because a set promises no useful order, and copied so that the state is left alone.
  // Without a comparator numbers sort as text, 10 before 7, which matters as soon as ids have two
  // digits.
  const chosen = () => [...page.practice().get("analyticsParams").get("selectedDoctors")].sort();
  employ(ANN, BEN);
  // The end is still half typed, with an underscore for the missing digit. The next step completes
  // it to 29/02/2024, and start keeps its value although it is not given again.
  page.dispatch(UpdateAnalyticsPeriod({ start: "01/02/2024", end: "2_/02/2024" }));
  page.dispatch(UpdateAnalyticsPeriod({ end: "29/02/2024" }));
  // Drops whatever the set-up has asked for. The array is emptied in place, since the page goes on
  // writing to this same one.
  page.requests.length = 0;
  return { ...page, employ, chosen };
}

test("whoever joins comes ticked as long as all are, and figures are about those who are ticked", async () => {
  const formerClinician = clinician(6);
  const { dispatch, requests, employ, chosen } = open({ [FIGURES]: { doctors: [ANN, BEN, formerClinician] } });
  await dispatch(FetchPracticeAnalytics());
  const days = { from: "2024-02-01", to: "2024-02-29" };
  // The first answer brings clinician 6, who was not asked about and comes ticked, so the figures
  // are asked for again with 6, 7 and 8. The second answer adds nobody, which ends it at two
  // requests.
  expect(requests).toMatchObject([
    [FIGURES, { ...days, doctorIds: [ANN.id, BEN.id] }],
    [FIGURES, { ...days, doctorIds: [formerClinician.id, ANN.id, BEN.id] }],
  ]);
  // 6, 7 and 8 are ticked, which is everybody so far, so 9 comes ticked too.
  employ(ANN, BEN, CORA);
  expect(chosen()).toEqual([formerClinician.id, ANN.id, BEN.id, CORA.id]);

  // With 8 and 6 unticked the choice is no longer everybody, so the newcomer 10 stays unticked.
  // Choosing the role then narrows 7 and 9 down to 7, its one holder.
  await dispatch(DeselectAnalyticsDoctor([BEN.id, formerClinician.id]));
  employ(ANN, BEN, CORA, clinician(10));
  expect(chosen()).toEqual([ANN.id, CORA.id]);
  await dispatch(SelectAnalyticsRole(PARTNER.id));
  expect(chosen()).toEqual([ANN.id]);
});

// The period is the same for each tab but not its form: the statistics send it year first, while
// the other rows that name days have them day first, as they were typed. The paged lists start at
// offset 0 with ten rows.
test.each<[tab: AnalyticsTab, request: string, fields: object]>([
  ["statistics", FIGURES, { training: "false", from: "2024-02-01", to: "2024-02-29", doctorIds: [7, 8] }],
  ["cases", `get ${ADDRESS}/cases/statistics`, { training: "false", from: "01/02/2024", to: "29/02/2024" }],
  ["data", `post ${ADDRESS}/cases`, { type: "assigned", caseType: "CALLALL", offset: 0, max: 10, doctorIds: [7, 8] }],
  ["referrer", `post ${ADDRESS}/referrer/statistics`, { from: "01/02/2024", doctorIds: [7, 8] }],
  ["audit", `post ${ADDRESS}/audits`, { from: "01/02/2024", to: "29/02/2024", offset: 0, max: 10, doctorIds: [7, 8] }],
])("the tab %s asks for its own figures", async (tab, request, fields) => {
  const { dispatch, requests, location } = open({ [request]: {} });
  await dispatch(SelectPracticeAnalyticsTab(tab));
  // Exactly one request may go out, whereas its fields may hold more than the row names.
  expect(requests).toEqual([[request, expect.objectContaining(fields)]]);
  expect(location.hash).toBe(`#/analytics/${tab}`);
});

test("the counts follow their days once both are whole, whichever tab is open", async () => {
  const COUNTS = `get ${ADDRESS}/cases/statistics`;
  const { dispatch, requests } = open({ [COUNTS]: [] });
  // A start with an underscore is not whole, so neither it nor the end that follows sends
  // anything. The third step completes the pair and sends the one request, from 10/03/2024 to
  // 31/03/2024.
  await dispatch(UpdateStatisticsPeriod({ start: "1_/03/2024" }));
  await dispatch(UpdateStatisticsPeriod({ end: "31/03/2024" }));
  await dispatch(UpdateStatisticsPeriod({ start: "10/03/2024" }));
  expect(requests).toEqual([[COUNTS, expect.objectContaining({ from: "10/03/2024", to: "31/03/2024" })]]);
});

test("a release refreshes the counts, then the list behind them, which turns back from an emptied page", async () => {
  const LIST = `get ${ADDRESS}/doctors/7/cases/01-02-2024/29-02-2024/emisReportApproval`;
  const COUNTS = `get ${ADDRESS}/cases/statistics`;
  const RELEASE = "post /consultation/approveEmisReport/12";
  // Eleven reports are waiting: ten on the page at offset 0 and number 12 alone on the page at
  // offset 10.
  const [first, last] = [Array.from({ length: 10 }, (_, id) => ({ id })), [{ id: 12 }]];
  const released = { isDone: false };
  const { dispatch, requests, practice, alert } = open({
    [COUNTS]: [],
    [LIST]({ offset }: { offset: number }) {
      // After the release ten are left, so the page at offset 10 is empty.
      const count = released.isDone ? 10 : 11;
      return { count, items: offset === 0 ? first : released.isDone ? [] : last };
    },
    [RELEASE]() {
      // The same report can't be released twice; the last step of the test runs into this refusal
      // and expects the alert.
      if (released.isDone) return failure(400);
      released.isDone = true;
      return { success: true };
    },
  });
  await dispatch(SelectPracticeAnalyticsTab("cases"));
  await dispatch(FetchDoctorCases({ doctorId: 7, filter: "emisReportApproval", offset: 10 }));
  expect(practice().get("cases")?.get("items").size).toBe(1);
  requests.length = 0;

  const call = persist<CaseRecord>({ id: 12, type: "TEXT", status: "COMPLETED", doctor: { id: 7 } });
  await dispatch(ReleaseReportToEmis(call));
  // LIST comes twice: the page at offset 10 comes back empty, so the one at offset 0 is fetched
  // after it and shows its ten rows.
  expect(requests.map(([name]) => name)).toEqual([RELEASE, COUNTS, LIST, LIST]);
  expect(practice().get("cases")?.get("items").size).toBe(10);
  expect(practice().get("caseParams").get("offset")).toBe(0);
  expect(alert()).toBe("");

  await dispatch(ReleaseReportToEmis(call));
  expect(alert()).toBe(NOT_COMPLETED);
});

test("a released report is not offered again, also when its list can't be fetched anew", async () => {
  const LIST = `get ${ADDRESS}/doctors/7/cases/01-02-2024/29-02-2024/completed`;
  // Taken off one by one: the first fetch gets both rows, and the one after the release fails.
  const lists: unknown[] = [{ count: 2, items: [{ id: 12 }, { id: 13 }] }, failure(500)];
  const { dispatch, practice } = open({
    [`get ${ADDRESS}/cases/statistics`]: [],
    [LIST]: () => lists.shift(),
    "post /consultation/approveEmisReport/12": { success: true },
  });
  await dispatch(SelectPracticeAnalyticsTab("cases"));
  await dispatch(FetchDoctorCases({ doctorId: 7, filter: "completed", offset: 0 }));
  await dispatch(ReleaseReportToEmis(persist<CaseRecord>({ id: 12, type: "TEXT", status: "COMPLETED" })));
  const rows = practice().get("cases")?.get("items");
  // The rows are still those of the first answer, so the mark on 12 was set on the page itself; 13
  // is untouched.
  expect(rows?.map((row) => row.get("emisReportApproved")).toArray()).toEqual([true, undefined]);
});

test("a case that was opened from the counts and is taken back leaves them", async () => {
  const [RETRACT, COUNTS] = ["post /consultation/retract", `get ${ADDRESS}/cases/statistics`];
  const { dispatch, requests } = open({ [RETRACT]: { success: true }, [COUNTS]: [] });
  dispatch({ type: "SetCurrentView", args: "analytics" });
  await dispatch(SelectPracticeAnalyticsTab("cases"));
  requests.length = 0;
  await dispatch(RetractPracticeConsultation(12));
  const names = requests.map(([name]) => name);
  // The first and the last request are fixed; what goes out between them is left open.
  expect([names[0], names.at(-1)]).toEqual([RETRACT, COUNTS]);
});

test("a case opens as its report, or without one as what was asked", async () => {
  const { dispatch, practice } = open();
  const call = { id: 12, type: "TEXT", status: "ASSIGNED" } as CaseRecord;
  await dispatch(OpenCase(persist<CaseRecord>(call)));
  // The summary makes the difference: 13 has one and becomes the selected report, while 12 has
  // none and becomes the selected request.
  await dispatch(OpenCase(persist<CaseRecord>({ ...call, id: 13, summary: { id: 1 } } as CaseRecord)));
  expect([practice().get("selectedRequest")?.get("id"), practice().get("selectedReport")?.get("id")]).toEqual([12, 13]);
});
