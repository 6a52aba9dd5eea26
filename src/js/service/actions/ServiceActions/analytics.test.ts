/*
 * Tests how the choices on a service's analytics page become requests and state. A test starts a
 * page with open, dispatches actions, and then looks at the recorded requests, the location or the
 * store. The date is faked, since the default period depends on today. Much of this is about
 * order: answers that come late, fail or belong to a former choice must not appear under the
 * present one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { ServiceRecord, ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import type { AnalyticsTab } from "../../../common/reducers/analytics";
import { loadOf } from "../../../common/reducers/loads";
import { plain } from "../../../common/utils/store/persistent";
import { ADDRESS, CARDIOLOGY, MANAGER, startManager } from "../fixture";
import { ServiceActions } from ".";

vi.mock("../../../common/actions/notify", () => ({ notify() {} }));

const {
  CreateHospitalDepartmentCaseAnalyticsReport,
  DeselectAnalyticsDoctor,
  DeselectAnalyticsRole,
  FetchedService,
  FetchServiceAnalytics,
  FetchServiceAnalyticsBasedOnTab,
  FetchServiceCases,
  FetchSpecialistCases,
  SelectAnalyticsRole,
  SelectAnalyticsTab,
  UpdateAnalyticsFilter,
  UpdateAnalyticsPeriod,
  UpdateFlowStatisticsParams,
  UpdateStatisticsPeriod,
} = ServiceActions.Actions;

/**
 * FIGURES is what the statistics tab asks for, ORDER is the request for a dataset.
 */
const FIGURES = "post /api/admin/statistics/departments/31";
const ORDER = `post ${ADDRESS}/casesReport`;

const [CONSULTANT, NURSE] = [
  { id: 1, name: "Consultant" },
  { id: 2, name: "Nurse" },
];
/**
 * Gives an entry just its id, the specialist flag and its roles; the cast covers the members that
 * are left out.
 */
const person = (id: number, ...roles: ServiceUserEntry["roles"] & object) =>
  ({ id, isSpecialist: true, roles }) as ServiceUserEntry;
/**
 * The ids 5 and 7 are consultants and 6 is a nurse. The numbers come back in the expected
 * specialistIds.
 */
const [ANN, BEN, CORA] = [person(5, CONSULTANT), person(6, NURSE), person(7, CONSULTANT)];

// Only Date is faked, so timers run as usual. Months count from 0, which makes this 15 May 2026,
// one minute before midnight, and lets a test step into the next day.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 4, 15, 23, 59) }));
afterEach(() => void vi.useRealTimers());

/** Cora looks after the service, too, and is listed for that alone. */
function open(answers: Record<string, unknown> = {}, service: Partial<ServiceRecord> = {}) {
  // The test's own answers come last and replace a default one for the same address.
  const page = startManager({ [FIGURES]: {}, [`post ${ADDRESS}/cases`]: { items: [], count: 0 }, ...answers });
  // Ann stands in both lists, which shows whether a choice of everybody would count her twice.
  const department = { ...CARDIOLOGY, roles: [CONSULTANT, NURSE], specialists: [ANN, BEN], admins: [ANN, CORA] };
  // The service is known before a test takes its first step, and its first role's people are
  // chosen by then.
  page.dispatch(FetchedService({ department: { ...department, ...service } }));
  const state = () => page.getState().get("service");
  // Sorted, as the order of the chosen people is of no concern here. A sort without a comparison
  // goes by text, which suits ids of one digit but would put 10 before 9.
  const chosen = () => [...state().get("analyticsParams").get("selectedDoctors")].sort();
  return { ...page, state, chosen };
}

test("people are chosen by role, or all, from specialists and administrators", async () => {
  const { dispatch, chosen } = open();
  // Consultant is the first role, so 5 and 7 are chosen without anybody's doing.
  expect(chosen()).toEqual([ANN.id, CORA.id]);
  await dispatch(SelectAnalyticsRole(NURSE.id));
  expect(chosen()).toEqual([BEN.id]);
  // Null stands for everybody: the specialists 5 and 6 and the administrators 5 and 7, with Ann
  // listed once.
  await dispatch(SelectAnalyticsRole(null));
  expect(chosen()).toEqual([ANN.id, BEN.id, CORA.id]);
  await dispatch(DeselectAnalyticsDoctor([BEN.id]));
  await dispatch(DeselectAnalyticsRole());
  expect(chosen()).toEqual([ANN.id, CORA.id]);
});

test("a choice of people outlives news of the service, until its role has other people, or is gone", async () => {
  const { dispatch, state, chosen } = open();
  // News of the service with other people or roles; its administrators are whatever CARDIOLOGY
  // itself has.
  const tell = (specialists: ServiceUserEntry[], roles = [CONSULTANT, NURSE]) =>
    dispatch(FetchedService({ department: { ...CARDIOLOGY, roles, specialists } }));
  tell([ANN, BEN, CORA]);
  await dispatch(SelectAnalyticsRole(null));
  await dispatch(DeselectAnalyticsDoctor([ANN.id]));
  // The same people in another order are no news, so the choice of everybody but Ann stays at 6
  // and 7.
  tell([CORA, BEN, ANN]);
  expect(chosen()).toEqual([BEN.id, CORA.id]);
  expect(state().get("analyticsParams").get("roles").size).toBe(0);

  await dispatch(SelectAnalyticsRole(NURSE.id));
  // Cora has left, but the nurses are the same as before, and so is the choice.
  tell([BEN, ANN]);
  expect(chosen()).toEqual([BEN.id]);
  // A second nurse changes the people of the chosen role. The choice falls back to the first role,
  // and among these three just Ann is a consultant.
  tell([ANN, BEN, person(8, NURSE)]);
  expect(chosen()).toEqual([ANN.id]);

  tell([ANN]);
  // Nobody is a nurse by now, yet the role can still be chosen. When it then disappears from the
  // service, the choice falls back to Ann.
  await dispatch(SelectAnalyticsRole(NURSE.id));
  tell([ANN], [CONSULTANT]);
  expect(chosen(), "the role without people is gone").toEqual([ANN.id]);
});

// The default period goes from the same day of the former month to today. The statistics tab
// writes its dates as 2026-04-15, the other tabs as 15/04/2026, and training is sent as the text
// "false".
test.each<[tab: AnalyticsTab, request: string, fields: object]>([
  ["statistics", FIGURES, { from: "2026-04-15", to: "2026-05-15", training: "false", specialistIds: [5, 7] }],
  ["cases", `get ${ADDRESS}/cases/statistics`, { from: "15/04/2026", to: "15/05/2026", training: "false" }],
  [
    "data",
    `post ${ADDRESS}/cases`,
    { type: "assigned", caseType: "TEXT", offset: 0, max: 10, from: "15/04/2026", specialistIds: [5, 7] },
  ],
  ["flow", `post ${ADDRESS}/outcomes/statistics`, { to: "15/05/2026", specialistIds: [5, 7], compareFrom: null }],
  ["referrer", `post ${ADDRESS}/referrer/statistics`, { to: "15/05/2026", specialistIds: [5, 7] }],
])("the tab %s asks for its own figures", async (tab, request, fields) => {
  const { dispatch, requests, location } = open({ [request]: {} }, { supportsMail: true, supportsVideo: true });
  await dispatch(SelectAnalyticsTab(tab));
  // Comparing the whole list of requests also proves that choosing a tab sends no more than one.
  // Fields that the table does not name are left open.
  expect(requests).toEqual([[request, expect.objectContaining(fields)]]);
  expect(location.hash).toBe(`#/analytics/${tab}`);
});

test("figures are about the last whole days, and go with the calendar where nobody chose one", async () => {
  const { dispatch, requests } = open({ [ORDER]: { success: true } });
  // Neither an empty change nor a half-typed date may ask for figures.
  await dispatch(UpdateAnalyticsPeriod({}));
  await dispatch(UpdateAnalyticsPeriod({ start: "01/0_/____" }));
  expect(requests).toEqual([]);

  // Two minutes later it is the next day. Nobody has chosen a period yet, so both of its ends move
  // on, to 16 April and 16 May.
  vi.setSystemTime(new Date(2026, 4, 16, 0, 1));
  await dispatch(UpdateAnalyticsFilter({ training: null }));
  await dispatch(UpdateAnalyticsPeriod({ start: "01/02/2026" }));
  // The unfinished end sends nothing and is not taken over: the dataset ordered next still ends on
  // 16/05/2026.
  await dispatch(UpdateAnalyticsPeriod({ end: "3_/02/2026" }));
  await dispatch(CreateHospitalDepartmentCaseAnalyticsReport({ report: true, includesNhsNumber: false }));
  // The order takes the people as the text "5,7", unlike the figures, which get a list of numbers.
  expect(requests).toMatchObject([
    [FIGURES, { from: "2026-04-16", to: "2026-05-16", training: null }],
    [FIGURES, { from: "2026-02-01", to: "2026-05-16" }],
    [ORDER, { from: "01/02/2026", to: "16/05/2026", specialistIds: "5,7", report: true, includesNhsNumber: false }],
  ]);
});

test("the counts of cases follow their own period, whichever tab is open", async () => {
  const counts = `get ${ADDRESS}/cases/statistics`;
  const { dispatch, requests, state } = open({ [counts]: [] });
  // An unfinished date sends nothing here, either; the one expected request comes from the
  // complete period after it. No tab has been chosen in this test.
  await dispatch(UpdateStatisticsPeriod({ start: "01/0_/2026" }));
  await dispatch(UpdateStatisticsPeriod({ start: "01/03/2026", end: "31/03/2026" }));
  expect(requests).toMatchObject([[counts, { from: "01/03/2026", to: "31/03/2026" }]]);
  expect(state().getIn(["flowStatistics", "params", "canCompare"])).toBe(true);
});

test("a choice that another type of case does not offer becomes the first one", async () => {
  const { dispatch, state } = open();
  await dispatch(UpdateAnalyticsFilter({ type: "cancelled" }));
  await dispatch(UpdateAnalyticsFilter({ caseType: "VIDEO" }));
  expect(state().getIn(["analyticsParams", "filter", "type"])).toBe("cancelled");
  // VIDEO offers "cancelled", so the choice survived that change. TEXT does not, and the type
  // becomes "assigned", the first one it offers.
  await dispatch(UpdateAnalyticsFilter({ caseType: "TEXT" }));
  expect(state().getIn(["analyticsParams", "filter", "type"])).toBe("assigned");
});

test("figures of one filter never stand under another, nor those of one service under another's name", async () => {
  // slow belongs to a filter that is overtaken by the next one, late to a service that is left
  // before its figures come.
  const [slow, late] = [laterAnswer(), laterAnswer()];
  const specialists = [{ id: 8, removed: true }];
  const [first, later] = [1, 2].map((averageRating) => ({ averageRating, specialists }));
  // Handed out in the order of the requests: the first load, the overtaken filter, a failure for
  // the filter after it, a repeated load, and the request still open when the service changes.
  const answers: unknown[] = [first, slow.answer, failure(500), later, late.answer];
  const { dispatch, state } = open({ [FIGURES]: () => answers.shift() });
  const rating = () => state().get("analytics")?.get("averageRating");
  const listed = () =>
    state()
      .get("reportedPeople")
      ?.map((each) => each.get("id"));
  await dispatch(FetchServiceAnalytics());
  const former = dispatch(UpdateAnalyticsFilter({ training: null }));
  // This request fails while the former one is still under way. The first load's rating of 1 has
  // to be gone, as it was about another filter.
  await dispatch(UpdateAnalyticsFilter({ training: "true" }));
  expect(rating()).toBeUndefined();
  // Who has left can still be chosen.
  expect(listed()?.toArray()).toEqual([8]);
  // The overtaken answer arrives with a rating of 3 and has to be dropped, because its filter is
  // no longer the chosen one.
  slow.give({ averageRating: 3 });
  await former;
  expect(rating()).toBeUndefined();
  await dispatch(FetchServiceAnalytics());
  expect(rating()).toBe(2);

  const ofCardiology = dispatch(UpdateAnalyticsFilter({ training: "false" }));
  // The manager turns to service 32 while figures of the former service are awaited. Rating and
  // listed people go at once, and the 4 that comes afterwards is ignored.
  dispatch({ type: "UserFetched", args: { ...MANAGER, currentManagingServiceId: 32 } });
  dispatch(FetchedService({ department: { ...CARDIOLOGY, id: 32 } }));
  expect([rating(), listed()]).toEqual([undefined, undefined]);
  late.give({ averageRating: 4 });
  await ofCardiology;
  expect(rating()).toBeUndefined();
});

test("the cases behind a count stay on their page, and the count stays marked when they can't be listed", async () => {
  // A null doctorId is written into the address as the word null, and the dates in it are divided
  // by hyphens.
  const address = `get ${ADDRESS}/specialists/null/cases/15-04-2026/15-05-2026/outstanding`;
  const answers: unknown[] = [{ items: [{ id: 12 }], count: 11 }, failure(500)];
  const { dispatch, requests, state } = open({ [address]: () => answers.shift() });
  await dispatch(FetchSpecialistCases({ doctorId: null, filter: "outstanding", offset: 10 }));
  dispatch(UpdateAnalyticsFilter({ training: null }));
  // No offset is named, yet the request asks for 10 again, the page that was open. It also carries
  // the new training filter.
  await dispatch(FetchSpecialistCases({ doctorId: null, filter: "outstanding" }));
  expect(requests.filter(([name]) => name === address).map(([, fields]) => fields)).toEqual([
    { offset: 10, max: 10, training: "false" },
    { offset: 10, max: 10, training: null },
  ]);
  const page = state().get("cases");
  // After the failure the rows and the count are emptied, while offset, doctorId and filter
  // remain; the last two tell which count the list belongs to.
  expect(page && plain(page)).toEqual({
    items: [],
    count: 0,
    offset: 10,
    max: 10,
    doctorId: null,
    filter: "outstanding",
  });
});

test("another choice closes the list behind a count, also before it has come", async () => {
  const address = `get ${ADDRESS}/specialists/5/cases/15-04-2026/15-05-2026/completed`;
  const late = laterAnswer();
  const answers: unknown[] = [{ items: [{ id: 12 }], count: 1 }, late.answer];
  const { dispatch, state } = open({ [address]: () => answers.shift() });
  const list = FetchSpecialistCases({ doctorId: 5, filter: "completed", offset: 0 });
  await dispatch(list);
  expect(state().get("cases")?.get("count")).toBe(1);
  await dispatch(UpdateAnalyticsFilter({ training: null }));
  expect(state().get("cases")).toBeNull();

  // The list is asked for once more, and the role changes before the answer is given. The late
  // answer must not open a list that the new choice has closed.
  const listed = dispatch(list);
  await dispatch(SelectAnalyticsRole(NURSE.id));
  late.give({ items: [{ id: 12 }], count: 1 });
  await listed;
  expect(state().get("cases")).toBeNull();
});

test("a list that was closed and is opened again says that it is on its way, and that it has not come", async () => {
  const address = `get ${ADDRESS}/specialists/5/cases/15-04-2026/15-05-2026/completed`;
  const answers: unknown[] = [{ items: [{ id: 12 }], count: 1 }, failure(500)];
  const { dispatch, state, alert, getState } = open({ [address]: () => answers.shift() });
  const list = FetchSpecialistCases({ doctorId: 5, filter: "completed", offset: 0 });
  await dispatch(list);
  // Taking Cora out closes the list, although it is about person 5: a change of the chosen people
  // is enough.
  await dispatch(DeselectAnalyticsDoctor([CORA.id]));
  const listed = dispatch(list);
  // Read before the request is awaited, for the waiting state is gone once the failure has come.
  expect(loadOf(getState(), "statusCases")).toBe("waiting");
  await listed;
  expect([loadOf(getState(), "statusCases"), state().get("cases")?.get("filter")]).toEqual(["failed", "completed"]);
  // The failure is told by the state of the load, not by an alert.
  expect(alert()).toBe("");
});

test("a count that is pressed while the figures are refreshed keeps its list", async () => {
  const list = (status: string) => `get ${ADDRESS}/specialists/5/cases/15-04-2026/15-05-2026/${status}`;
  const late = laterAnswer();
  const { dispatch, state } = open({
    [`get ${ADDRESS}/cases/statistics`]: [],
    [list("outstanding")]: { items: [{ id: 12 }], count: 1 },
    [list("completed")]: late.answer,
  });
  await dispatch(SelectAnalyticsTab("cases"));
  await dispatch(FetchSpecialistCases({ doctorId: 5, filter: "outstanding", offset: 0 }));
  // Not awaited, so the refresh in the next step runs to its end while this list is still on its
  // way. A refresh is no other choice: the late answer counts, and the list of "completed" takes
  // the place of "outstanding".
  const pressed = dispatch(FetchSpecialistCases({ doctorId: 5, filter: "completed", offset: 0 }));
  await dispatch(FetchServiceAnalyticsBasedOnTab());
  late.give({ items: [{ id: 13 }], count: 1 });
  await pressed;
  expect(state().get("cases")?.get("filter")).toBe("completed");
});

test("a refresh leaves the table of cases on its page, another choice begins with the first one", async () => {
  const { dispatch, requests } = open({ [`post ${ADDRESS}/cases`]: { items: [{ id: 12 }], count: 31 } });
  await dispatch(SelectAnalyticsTab("data"));
  await dispatch(FetchServiceCases(20));
  await dispatch(FetchServiceAnalyticsBasedOnTab());
  await dispatch(DeselectAnalyticsDoctor([ANN.id]));
  // The offsets in order: the tab's first load, the page that was turned to, the refresh that
  // stays on it, and 0 after a person was taken out.
  expect(requests.map(([, fields]) => (fields as { offset: number }).offset)).toEqual([0, 20, 20, 0]);
});

test("what a period is compared with goes with the period", async () => {
  const { dispatch, state } = open({ [`post ${ADDRESS}/outcomes/statistics`]: {} });
  const params = () => state().get("flowStatistics").get("params").toJSON();
  await dispatch(UpdateAnalyticsPeriod({ start: "01/03/2026", end: "31/05/2026" }));
  await dispatch(UpdateFlowStatisticsParams({ compareFrom: "01/12/2025" }));
  // An unfinished end leaves the period as it was, and so the comparison stays, too.
  await dispatch(UpdateAnalyticsPeriod({ end: "31/0_/2026" }));
  expect(params()).toEqual({ canCompare: true, compareFrom: "01/12/2025" });
  // From 1 March to 31 May the period is three whole months and can be compared. Ending it a day
  // earlier takes that away, and the chosen compareFrom goes with it.
  await dispatch(UpdateAnalyticsPeriod({ end: "30/05/2026" }));
  expect(params()).toEqual({ canCompare: false, compareFrom: null });
});

// A refusal with a message shows that message. An answer without success and a failed request have
// none to show, and both give NOT_COMPLETED.
test.each([
  [{ success: false, message: "You may not order datasets with NHS numbers." }, "You may not order datasets"],
  [{}, NOT_COMPLETED],
  [failure(500), NOT_COMPLETED],
])("whoever is refused a dataset does not wait for it (%#)", async (answer, told) => {
  const { dispatch, alert } = open({ [ORDER]: answer });
  await dispatch(CreateHospitalDepartmentCaseAnalyticsReport({ report: false, includesNhsNumber: true }));
  expect(alert()).toContain(told);
});
