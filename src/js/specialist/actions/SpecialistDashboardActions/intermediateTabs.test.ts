/*
 * Runs the tab actions against a store whose server is a table of canned answers, and checks both
 * what was asked for and what the tab then holds. start() builds the store, selects a service and
 * records each filter that a case request carries, in order. Tests therefore look at the end of
 * that list for the latest request. Rows are numbered from 0 and come in pages of 8, so a row's id
 * is also its place in the whole list.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type {
  IntermediateCaseEntry,
  IntermediateTabAnswer,
  IntermediateTabFilter,
} from "../../../common/records/cases/IntermediateCases";
import { loadOf } from "../../../common/reducers/loads";
import { plain } from "../../../common/utils/store/persistent";
import type { IntermediateTab, IntermediateTabState } from "../../reducers/dashboard/DashboardState";
import { startSpecialist } from "../fixture";
import { SpecialistDashboardActions } from ".";

const {
  FetchedService,
  FetchInboxCases,
  FetchIntermediateServiceData,
  UpdateCompletedCasesDataWithoutRefresh,
  UpdateConsultation,
  UpdateInboxData,
  UpdateInboxDataWithoutRefresh,
  UpdateMyCasesDataWithoutRefresh,
} = SpecialistDashboardActions.Actions;

/**
 * Key of the answer table for saving case 5, the case that each change in these tests is made to.
 */
const CHANGE = "post /specialistDashboard/updateConsultation/5";

const MEMBERS = [1, 2, 3].map((id) => ({ id, name: `Member ${id}` }));
/**
 * Covers the three shapes a choice can have: pathway alone, pathway with hub, and hub alone. They
 * become the values "7", "7_8" and "9".
 */
const PATHWAYS = [
  { pathwayId: 7, pathwayName: "Headache" },
  { pathwayId: 7, pathwayName: "Headache", triageHubId: 8, triageHubName: "Sudden" },
  { triageHubId: 9, triageHubName: "Seizures" },
];
const OUTCOMES = [
  { id: 4, name: "Advice given" },
  { id: 5, name: "Appointment" },
];

/** A service with this many cases. */
function start({
  count = 20,
  pathways = PATHWAYS,
  ...answers
}: Record<string, unknown> & { count?: number; pathways?: typeof PATHWAYS } = {}) {
  const filters: IntermediateTabFilter[] = [];
  // Answers as the server would for one tab: count is the full number of cases, while items holds
  // at most 8 from the offset on. An offset at or past count gives an empty page.
  const page = (filter: IntermediateTabFilter): IntermediateTabAnswer => {
    filters.push(filter);
    const items = Array.from({ length: count }, (_, id) => ({ id }) as IntermediateCaseEntry);
    // A copy, so that a test which pops or pushes pathways later doesn't alter an answer already
    // given.
    return {
      items: items.slice(filter.offset, filter.offset + 8),
      count,
      pathways: [...pathways],
      specialists: MEMBERS,
      outcomesData: OUTCOMES,
    };
  };
  const single = ({ filter }: { filter: string }) => page(JSON.parse(filter));
  // The combined address gets one filter per tab. Tabs that weren't asked for have null there, and
  // the && passes that null on instead of recording a filter.
  const combined = ({ filter }: { filter: string }) => {
    const { inboxFilter, myCasesFilter, completedCasesFilter } = JSON.parse(filter);
    return {
      inboxData: inboxFilter && page(inboxFilter),
      myCasesData: myCasesFilter && page(myCasesFilter),
      completedCasesData: completedCasesFilter && page(completedCasesFilter),
    };
  };
  // The answers of a test come last and so replace the usual ones, for example a failing save
  // under CHANGE.
  const store = startSpecialist({
    "get /api/specialist/inboxCases": single,
    "get /api/specialist/myCases": single,
    "get /api/specialist/completedCases": single,
    "get /api/specialist/intermediateServiceData": combined,
    [CHANGE]: { success: true },
    ...answers,
  });
  // FetchIntermediateServiceData returns at once when the selected service has no intermediate
  // services, so one is needed for anything to load.
  const intermediateServices = [{ id: 2, name: "Elsewhere", hospitalName: "" }];
  store.dispatch(FetchedService({ department: { specialists: MEMBERS, intermediateServices } }));
  const tab = (name: IntermediateTab) =>
    plain<IntermediateTabState>(store.getState().get("dashboard").get("intermediate").get(name));
  const load = (name: IntermediateTab) => loadOf(store.getState(), `intermediate.${name}`);
  return { ...store, filters, load, tab };
}

test("a loaded tab offers everything that its cases have, ticked", async () => {
  const { dispatch, tab, filters } = start();
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  expect(tab("inbox")).toMatchObject({
    busy: false,
    count: 20,
    pathwayAndTriageHubs: [
      { value: "7", label: "Headache" },
      { value: "7_8", label: "Headache（Sudden）" },
      { value: "9", label: "（Seizures）" },
    ],
    selectedPathwayIds: ["7", "7_8", "9"],
    selectedSpecialistIds: [1, 2, 3],
  });
  expect(tab("myCases").items).toBeUndefined();
  // The first request has null ticks because no options are known yet. departmentId comes from the
  // user's currentManagingServiceId, not from the service with id 2.
  expect(filters).toEqual([
    {
      offset: 0,
      from: null,
      to: null,
      selectedSpecialistIds: null,
      selectedPathwayIds: null,
      sortByUrgent: false,
      departmentId: 31,
    },
  ]);
});

// The first row shows that ticking all three members is sent as no restriction, the last that
// ticking none is sent as an empty list and not as null.
test.each([
  [[1, 2, 3], null],
  [[2], [2]],
  [[], []],
])("with %j ticked, %j is asked for", async (selectedSpecialistIds, asked) => {
  const { dispatch, filters } = start();
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  await dispatch(UpdateInboxDataWithoutRefresh({ selectedSpecialistIds }));
  expect(filters.at(-1)?.selectedSpecialistIds).toEqual(asked);
});

test("ticks stay with the rows that were fetched under them, until something else is searched for", async () => {
  const { dispatch, tab, filters } = start();
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  await dispatch(UpdateInboxDataWithoutRefresh({ selectedPathwayIds: ["7"] }));
  await dispatch(UpdateConsultation({ id: 5, dateAppointment: "2030-01-31", updateTab: "inbox" }));
  await dispatch(FetchIntermediateServiceData({ inboxData: true, noBusy: true }));
  // Saving the appointment fetches the inbox again by itself, so these two are that request and
  // the explicit one after it; both keep the tick.
  expect(filters.slice(-2).map(({ selectedPathwayIds }) => selectedPathwayIds)).toEqual([["7"], ["7"]]);
  expect(tab("inbox").selectedPathwayIds).toEqual(["7"]);

  // UpdateInboxData without an offset sets the ticks to null, and the refresh after the fetch
  // ticks everything again.
  await dispatch(UpdateInboxData({ searchKey: "Bell" }));
  expect(filters.at(-1)).toMatchObject({ searchKey: "Bell", selectedPathwayIds: null });
  expect(tab("inbox").selectedPathwayIds).toEqual(["7", "7_8", "9"]);
});

test("a pathway that is new comes ticked for who has left another one out, and that one stays out", async () => {
  // slice makes an array of its own, so the pop and push below change this server's pathways and
  // leave PATHWAYS as it is.
  const pathways = PATHWAYS.slice(0, 2);
  const { dispatch, tab, filters } = start({ pathways });
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  await dispatch(UpdateInboxDataWithoutRefresh({ selectedPathwayIds: ["7"] }));
  // Now "7_8" is missing from the answer. It must still be remembered as unticked, or its return
  // would look like a new choice and come ticked.
  pathways.pop();
  await dispatch(FetchIntermediateServiceData({ inboxData: true, noBusy: true }));
  pathways.push(...PATHWAYS.slice(1));
  await dispatch(FetchIntermediateServiceData({ inboxData: true, noBusy: true }));
  // Both requests belong to the last fetch. The first goes out with ["7"], its answer brings "9"
  // as new, and the tab loads once more with ["7", "9"].
  expect(filters.slice(-2).map(({ selectedPathwayIds }) => selectedPathwayIds)).toEqual([["7"], ["7", "9"]]);
  expect(tab("inbox").selectedPathwayIds).toEqual(["7", "9"]);
  expect(tab("inbox").pathwayAndTriageHubs?.map(({ value }) => value)).toEqual(["7", "7_8", "9"]);
});

test("a refresh behind the page keeps to the outcomes that are ticked", async () => {
  const { dispatch, tab, filters } = start();
  await dispatch(FetchIntermediateServiceData({ completedCases: true }));
  // As long as all outcomes are ticked the combined request leaves the field out, rather than
  // sending null.
  expect(filters.at(-1)).not.toHaveProperty("selectedOutcomeIds");
  await dispatch(UpdateCompletedCasesDataWithoutRefresh({ selectedOutcomeIds: [5] }));
  await dispatch(FetchIntermediateServiceData({ completedCases: true, noBusy: true }));
  expect(filters.at(-1)?.selectedOutcomeIds).toEqual([5]);
  expect(tab("completedCases").selectedOutcomeIds).toEqual([5]);
});

test("when the last page is empty by now, the one before it is shown", async () => {
  // 16 cases fill the pages at 0 and 8 exactly, so offset 16 finds nothing and the tab ends up at
  // offset 8 with 8 rows.
  const { dispatch, tab } = start({ count: 16 });
  await dispatch(UpdateMyCasesDataWithoutRefresh({ offset: 16 }));
  expect([tab("myCases").offset, tab("myCases").items?.length]).toEqual([8, 8]);
});

test("appointment and assignee are sent one without the other, and whoever is assigned stays in sight", async () => {
  const { dispatch, requests, tab } = start();
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  await dispatch(UpdateInboxDataWithoutRefresh({ selectedSpecialistIds: [1] }));
  // Moves to the second page first, to show that assigning doesn't lead back to offset 0 as other
  // changes of the ticks do.
  await dispatch(UpdateInboxDataWithoutRefresh({ offset: 8 }));
  await dispatch(UpdateConsultation({ id: 5, dateAppointment: "", updateTab: "inbox" }));
  await dispatch(UpdateConsultation({ id: 5, assigneeId: 2, updateTab: "inbox" }));
  const sent = requests.filter(([name]) => name.startsWith("post")).map(([, fields]) => fields);
  // The id is in the address and updateTab stays on the client, so each body holds just the one
  // field that was changed.
  expect(sent).toEqual([{ dateAppointment: "" }, { assigneeId: 2 }]);
  expect(tab("inbox")).toMatchObject({ offset: 8, selectedSpecialistIds: [1, 2] });
});

const day = ({ items }: IntermediateTabState) => items?.find(({ id }) => id === 5)?.dateAppointment;

test("a change that could not be saved is told and not shown", async () => {
  const { dispatch, getState, tab } = start({ [CHANGE]: failure(500) });
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  await dispatch(UpdateConsultation({ id: 5, dateAppointment: "2030-01-31", updateTab: "inbox" }));
  expect(getState().get("ui").get("showErrorMessage")).toContain("Unable to complete your request");
  expect(day(tab("inbox"))).toBeUndefined();
});

test("a change that is saved is shown, also when the rows can't be fetched anew", async () => {
  // Only the inbox's own address fails. The first load uses the combined one and succeeds, so
  // there are rows to write the saved change into.
  const { dispatch, tab } = start({ "get /api/specialist/inboxCases": failure(500) });
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  await dispatch(UpdateConsultation({ id: 5, dateAppointment: "2030-01-31", updateTab: "inbox" }));
  await dispatch(UpdateConsultation({ id: 5, assigneeId: 2, updateTab: "inbox" }));
  const row = { id: 5, dateAppointment: "31/01/2030", assignee: { name: "Member 2" } };
  expect(tab("inbox").items?.[5]).toMatchObject(row);
  // The empty id matches no member, so the row's assignee is overwritten with undefined.
  await dispatch(UpdateConsultation({ id: 5, assigneeId: "", updateTab: "inbox" }));
  expect(tab("inbox").items?.[5]?.assignee).toBeUndefined();
});

test("of two quick changes the later one is sent when the earlier one has ended", async () => {
  const first = laterAnswer();
  // Each save takes the next answer: the first is held back until the test gives it, the second
  // succeeds at once.
  const answers = [first.answer, { success: true }];
  const { dispatch, requests } = start({ [CHANGE]: () => answers.shift() });
  await dispatch(FetchIntermediateServiceData({ myCases: true }));
  const sent = () => requests.filter(([name]) => name === CHANGE).length;
  const changes = ["2030-01-31", "2030-02-01"].map((dateAppointment) =>
    dispatch(UpdateConsultation({ id: 5, dateAppointment })),
  );
  // While the first answer is pending the second save must not have gone out. Once the first
  // fails, the second is still sent, so a failure doesn't block the queue.
  await vi.waitFor(() => expect(sent()).toBe(1));
  first.give(failure(500));
  await Promise.all(changes);
  expect(sent()).toBe(2);
});

test("who assigns a case in the inbox sees it among the cases of their own", async () => {
  const { dispatch, tab } = start();
  await dispatch(UpdateConsultation({ id: 5, assigneeId: 9, updateTab: "inbox" }));
  // The other tab is fetched without being awaited by UpdateConsultation, so its count may arrive
  // after the dispatch has settled.
  await vi.waitFor(() => expect(tab("myCases").count).toBe(20));
});

test("rows give way to a failure only when something else was searched for", async () => {
  const { dispatch, filters, load, tab } = start({ "get /api/specialist/inboxCases": failure(500) });
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  // This fails for the same filter that the rows were loaded with, so the 8 rows stay. The change
  // to offset 8 below describes other rows, and there the failure clears both items and count.
  await dispatch(FetchInboxCases());
  expect(tab("inbox").items).toHaveLength(8);

  await dispatch(UpdateInboxDataWithoutRefresh({ offset: 8 }));
  expect([load("inbox"), tab("inbox").items, tab("inbox").count]).toEqual(["failed", undefined, undefined]);
  // The combined address still works, and the offset of the failed request is kept, so the retry
  // asks for the second page.
  await dispatch(FetchIntermediateServiceData({ inboxData: true }));
  expect(filters.at(-1)?.offset).toBe(8);
  expect([load("inbox"), tab("inbox").count]).toEqual(["loaded", 20]);
});
